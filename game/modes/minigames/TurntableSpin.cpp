#include "game/modes/minigames/TurntableSpin.h"

#include "engine/base/Whim.h"

#include <cmath>

namespace {

constexpr float FullTurn = 360;
/// Speeds: down to which it runs out by itself, below which it brakes where it may stop, and the least at which it goes
/// on where it may not.
constexpr float Coasting = 150, Braking = 300, Creeping = 90;

} // namespace

TurntableSpin::TurntableSpin(int cellNum, bool wins) : halfSector(FullTurn / float(cellNum) / 2), wins(wins) {}

bool TurntableSpin::PointsAtPrize() const { return angle < halfSector || angle > FullTurn - halfSector; }

void TurntableSpin::Turn(float seconds) {
	if (HasStopped()) return;
	angle = std::fmod(std::fmod(angle - speed * seconds, FullTurn) + FullTurn, FullTurn);
	if (speed >= Coasting) speed -= seconds * float(Whim::Range(80, 120));
	if (speed < Braking && PointsAtPrize() == wins)
		speed -= seconds * float(Whim::Range(3000, 4000));
	else
		speed = std::max(speed, Creeping);
}
