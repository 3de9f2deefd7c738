#pragma once

#include "game/modes/exploration/map/MoveBase.h"

class Rocker;

namespace NewMap_2 {

/// How the hero moves: to where the player taps and, on maps with a joystick, as that is held.
class UnitMove : public MoveBase {
public:
	Ref<Rocker> rocker; ///< none on most maps
	/// The joystick moves him, or did so a frame ago. What stands on the map takes no taps then.
	bool IsSteered() const { return steers || didSteer; }

	void StopMove() override;
	void Created() override;
	void Frame() override;

protected:
	Coordinates Passable() const override;
	Coordinates CannotGo() const override;
	Coordinates Avoided() const override;
	bool MayEnter(Coordinate box) override;
	void WalkBegins(const Coordinates &way) override;
	void Reached(Coordinate box) override;
	void MoveOrientation(OrientationEnum way) override;
	void ShowWalking(bool isWalking) override;

private:
	void Walk();
	void UseRockerMove(Vec2 direction);
	bool AbleMove(Vec2 next) const;
	void TakeJoystick();

	bool steers = false, didSteer = false;
	Coordinate currentCoordinate; ///< while he is steered
	double ShowHintTime = -1;     ///< when the player last heard that a box is closed
};

} // namespace NewMap_2
