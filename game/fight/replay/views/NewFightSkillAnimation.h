#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Image.h"

/// The picture of one skill in a replay. It flies to its target, bursts there and removes itself.
class NewFightSkillAnimation : public Component {
public:
	enum PlayType { Wide = 1, InPlace = 2, Aimed = 3 };
	/// Seconds that the burst takes; the flight takes half as long.
	static Global<float> AnimationTime;

	void Init(int SkillID, int AnimationType, Vec2 from, Vec2 to);
	void Frame() override;

private:
	void ShowPicture(const Sprite *picture, float scale);
	void BeginBurst();
	void Finish() { node->Remove(); }

	Ref<Image> SkillImage;
	int burstPicture = 0, effect = 0;
	Vec2 StartPosition, EndPosition;
	float StartSize = 1, SizeMaxNum = 2;
	float duration = 1, progress = 0;
	bool IsMoveEnd = false;
};
