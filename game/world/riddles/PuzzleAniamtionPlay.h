#pragma once

#include "engine/scene/Component.h"

#include <functional>
#include <vector>

struct Sprite;

/// Plays what a riddle does to a scene, on the picture of its node: a fire, a whirlpool, water that finds its way. At
/// the end it hides the node's parent.
class PuzzleAniamtionPlay : public Component {
public:
	/// A `StartScale` of 0 keeps the scale. It lasts until its pictures have been shown once, and `PlayAllTime` seconds
	/// at the least.
	void PlayAnimation(int ID, float StartScale, float PlayAllTime, Vec3 position, std::function<void()> CallBack);
	void End();

	void Frame() override;

private:
	void Shrink();

	int AnimationID = 0; ///< 0 while nothing plays
	float PlayTime = 2, ScaleChangeSpeed = 0;
	double StartTime = 0;
	std::vector<const Sprite *> frames;
	std::function<void()> EndCallBack;
};

/// The pictures "Puzzle/NAME_1", "Puzzle/NAME_2" … as far as there are any.
std::vector<const Sprite *> PuzzleFrames(const std::string &name);
