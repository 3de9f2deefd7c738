#include "game/modes/minigames/TurntableSpin.h"

#include "engine/base/Whim.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float FullTurn = 360;
/// Speeds: down to which it runs out by itself, below which it brakes where it may stop, and the least at which it goes
/// on where it may not.
constexpr float Coasting = 150, Braking = 300, Creeping = 90;
constexpr float Clear = 6; ///< a miss stops so far beside the winning sector that nobody takes it for a win

} // namespace

TurntableSpin::TurntableSpin(int cellNum, bool wins) : halfSector(FullTurn / float(cellNum) / 2), wins(wins) {}

bool TurntableSpin::MayStop() const {
	float fromTop = std::min(angle, FullTurn - angle);
	return wins ? fromTop < halfSector : fromTop > halfSector + Clear;
}

void TurntableSpin::Turn(float seconds) {
	if (HasStopped()) return;
	angle = std::fmod(std::fmod(angle - speed * seconds, FullTurn) + FullTurn, FullTurn);
	if (speed >= Coasting) speed -= seconds * float(Whim::Range(80, 120));
	if (speed < Braking && MayStop())
		speed -= seconds * float(Whim::Range(3000, 4000));
	else
		speed = std::max(speed, Creeping);
}
