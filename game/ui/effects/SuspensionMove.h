#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// Lets a short message rise to the place that its number, the node's name, gives it. "1" is the topmost; when it has
/// been read, the event is told, and whoever is numbered "0" then goes.
class SuspensionMove : public Component {
public:
	int MaxY = 250, Speed = 300; ///< units, units a second
	int WaitTime = 2;            ///< seconds to read it
	FIELDS(MaxY, Speed, WaitTime)
	std::function<void()> SuspensionMoveEvent;

	void Init(std::function<void()> callback) { SuspensionMoveEvent = std::move(callback); }
	/// It is said again, and can be read for as long as a new one.
	void StayOn() { hasArrived = false, rested = 0; }
	/// The height at which it rests.
	float GetDestinationY() const;

	void Frame() override;

private:
	bool hasArrived = false;
	double rested = 0; ///< real seconds since then: the player reads it whether the game's time stands or not
};
