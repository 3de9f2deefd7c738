#pragma once

#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"

#include <functional>

/// Lets the picture of a unit lunge a little way and come back, when it attacks.
class InvasionActionAnimation : public Component {
public:
	/// A lunge that is under way goes on, and calls the new callback at its end.
	void Lunge(std::function<void()> callback = {});

	void Frame() override;

private:
	enum { AtRest, Out, Back } leg = AtRest;
	Vec2 OldPosition;
	std::function<void()> FightActiveEvent;
};
