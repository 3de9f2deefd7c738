#pragma once

#include "engine/ui/Panel.h"

namespace FishSystem {

/// The fish, which swims up and down as it likes.
class FishMove : public Component {
public:
	float speed = 120;         ///< units a second
	float speedDeviation = 20; ///< percent, either way
	int sprintProbability = 0; ///< per 10000, at each decision
	int sprintCooldown = 1;    ///< seconds between two decisions
	int sprintSpeedPara = 0;   ///< so many times its speed is added in a sprint
	int TurnProbability = 0, TurnCooldown = 1;
	FIELDS(speed, speedDeviation, sprintProbability, sprintCooldown, sprintSpeedPara, TurnProbability, TurnCooldown)

	void Frame() override;

private:
	/// Decides once in so many seconds.
	static bool IsDue(double &last, int cooldown);

	int direction = 1;
	double sprintCheckTime = 0, turnCheckTime = 0; ///< 0 before the first decision
	bool isSprinting = false;
};

/// The box that has to stay with the fish: a finger on the screen lifts it.
class UIGravity : public Component {
public:
	float gravity = 9.8f, maxFallSpeed = 50, jumpForce = 30;
	FIELDS(gravity, maxFallSpeed, jumpForce)

	void Frame() override;

private:
	float verticalVelocity = -10;
};

} // namespace FishSystem

/// Fishing: the bar fills while the fish is in the box, and drains while it is not. Opened by its name only.
class FishPanel : public Panel {
public:
	float growthRate = 0.2f, attenuationRate = 0.1f; ///< of the bar, a second
	FIELDS(growthRate, attenuationRate)

	void Created() override;
	void Frame() override;

private:
	bool IsFishInBox() const;
	void End(const char *result);

	float progress = 0.3f;
	bool isEnd = false;
};
