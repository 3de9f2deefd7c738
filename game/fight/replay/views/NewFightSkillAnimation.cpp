/*
 * Plays a skill on a single image in two phases, a flight to the target and a burst that grows
 * while it fades. Init picks the first phase, Frame moves progress from 0 to 1 within the current
 * one, and BeginBurst switches over.
 */
#include "game/fight/replay/views/NewFightSkillAnimation.h"

#include "engine/scene/Clock.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/media/LoadSprite.h"
#include "tables/group_skill_passivity_def.h"

#include <cmath>
#include <numbers>

Global<float> NewFightSkillAnimation::AnimationTime{1};

static void PlaySound(int effect) {
	if (AudioPanel::Me) AudioPanel::Me->SetNewFightSkillSound(effect);
}

void NewFightSkillAnimation::Init(int SkillID, int AnimationType, Vec2 from, Vec2 to) {
	constexpr int AnySkill = 0;
	constexpr float BulletScale = 0.8f;
	auto *row = CSV::group_skill_passivity_def::Get(SkillID);
	// An unknown skill removes the node at once. SkillImage is still unset then, so Frame does
	// nothing.
	if (!row) return Finish();
	SkillImage = node->Get<Image>();
	burstPicture = row->shoot_res();
	effect = row->effect_id();
	StartPosition = from;
	EndPosition = AnimationType == InPlace ? from : to;
	duration = *AnimationTime;
	if (AnimationType == Wide) StartSize = 2, SizeMaxNum = 5;

	PlaySound(AnySkill);
	// An InPlace skill ends where it starts and so skips the flight.
	if (StartPosition == EndPosition) return BeginBurst();
	Vec2 way = to - from;
	node->SetLocalPos(from);
	// The picture is taken to point upwards: a way straight up gives 0 degrees, one to the right
	// gives -90.
	node->angles.z = std::atan2(-way.x, way.y) * 180 / std::numbers::pi_v<float>;
	ShowPicture(LoadSprite::GetNewFightBullet(row->bullet()), BulletScale);
}

void NewFightSkillAnimation::Frame() {
	if (!SkillImage) return;
	progress += Clock::Step() / (IsMoveEnd ? duration : duration / 2);
	if (!IsMoveEnd) {
		node->SetLocalPos(Lerp(StartPosition, EndPosition, progress));
		if (progress >= 1) BeginBurst();
		return;
	}
	// A Wide burst grows from 2 to 5, so halfway it has scale 3.5 and half its opacity.
	float size = Lerp(StartSize, SizeMaxNum, progress);
	node->scale = {size, size, 1};
	SkillImage->color.a = Lerp(1.0f, 0.0f, progress);
	if (progress >= 1) Finish();
}

void NewFightSkillAnimation::BeginBurst() {
	IsMoveEnd = true;
	progress = 0;
	node->SetLocalPos(EndPosition);
	node->angles.z = 0;
	ShowPicture(LoadSprite::GetNewFightSkillPic(burstPicture), StartSize);
	PlaySound(effect);
}

void NewFightSkillAnimation::ShowPicture(const Sprite *picture, float scale) {
	SkillImage->sprite = picture;
	node->scale = {scale, scale, 1};
}
