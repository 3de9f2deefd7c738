/*
 * Shows a skill's effect either as numbered frames or as a single blinking picture. Init chooses
 * by FramesOf, where 0 means that there are no frames. Both ways end by removing the node, except
 * for an imprisonment, which repeats.
 */
#include "game/fight/encounters/views/SkillAnimation.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/rules/SkillModule.h"
#include "game/fight/encounters/views/UnitMoves.h"

COMPONENT_NAME(SkillAnimation)

static int FramesOf(int effect) {
	switch (effect) {
	case PassiveEffect::TrueSight: return 5;
	case PassiveEffect::Finish:
	case PassiveEffect::QuickKill:
	case PassiveEffect::Imprison: return 4;
	default: return 0;
	}
}

void SkillAnimation::Init(int SkillEffectID, Vec2 position) {
	node->SetLocalPos(position);
	if (int frames = FramesOf(SkillEffectID)) {
		Run(PlayFrames(SkillEffectID, frames));
	} else {
		ShowPicture(AsText(SkillEffectID));
		Run(Twinkle());
	}
}

Task SkillAnimation::PlayFrames(int effect, int frames) {
	constexpr float FrameTime = 0.2f;
	while (true) {
		for (int frame = 1; frame <= frames; frame++) {
			ShowPicture(Format("{0}_{1}", effect, frame));
			// The last frame does not wait its 0.2 here, so the event comes as it appears. The
			// four frames of an imprisonment give it after about 0.6, then hold 0.2 more and start
			// over.
			co_await Seconds(frame < frames ? FrameTime : 0);
		}
		if (FightActiveEvent) FightActiveEvent();
		if (effect != PassiveEffect::Imprison) break;
		co_await Seconds(FrameTime);
	}
	node->Remove();
}

Task SkillAnimation::Twinkle() {
	constexpr float Speed = 5;
	co_await UnitMoves::Blink(node, 2, Speed);
	co_await UnitMoves::Fade(node, 0, Speed);
	node->Remove();
}

void SkillAnimation::ShowPicture(const std::string &name) {
	auto image = node->Get<Image>();
	image->sprite = LoadSprite::GetSkillAnimation(name);
	image->NativeSize();
}
