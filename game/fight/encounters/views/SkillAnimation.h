#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// The picture of a passive skill's effect over a unit: a few frames, or one that blinks. It goes by itself; only the
/// bars of an imprisonment stay.
class SkillAnimation : public Component {
public:
	std::function<void()> FightActiveEvent; ///< after the last frame, each time

	void Init(int SkillEffectID, Vec2 position);

private:
	Task PlayFrames(int effect, int frames);
	Task Twinkle();
	void ShowPicture(const std::string &name);
};
