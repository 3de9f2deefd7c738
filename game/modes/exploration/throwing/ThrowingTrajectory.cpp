/*
 * Supplies AimLine with the hero's firing point, direction and shot, and keeps a reload time for
 * each arrow. Throw starts an arrow's time, IsReady runs it down and blocks aiming until it is
 * over, and CD reports what is left for the button. Weapons without an arrow row have no reload
 * time.
 */
#include "game/modes/exploration/throwing/ThrowingTrajectory.h"

#include "engine/scene/Clock.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/throwing/ThrowingBullet.h"
#include "tables/survive_arrow_def.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace NewMap_2 {

Global<Ref<ThrowingTrajectory>> ThrowingTrajectory::Me;

COMPONENT_NAME(ThrowingTrajectory)

static const CSV::survive_arrow_def *Arrow() {
	auto &hero = *RoleController::Me;
	return hero->IsHandCrossbow() && hero->GetArrowID() > 0 ? CSV::survive_arrow_def::Find(hero->GetArrowID())
	                                                        : nullptr;
}

float ThrowingTrajectory::CD() const {
	auto *arrow = RoleController::Me ? Arrow() : nullptr;
	auto left = arrow ? CDTimerDic.find(arrow->id()) : CDTimerDic.end();
	// A null arrow always comes with end(), so the first test keeps the later ones from reading
	// it. With 3 of 4 seconds left the result is 0.75; a reload time below 1 gives 0 and is never
	// divided by.
	return left == CDTimerDic.end() || arrow->reload_time() < 1 ? 0 : left->second / float(arrow->reload_time());
}

/// An arrow is ready sooner when he stands still.
bool ThrowingTrajectory::IsReady() {
	if (!RoleController::Me) return false;
	auto *arrow = Arrow();
	auto left = arrow ? CDTimerDic.find(arrow->id()) : CDTimerDic.end();
	if (left == CDTimerDic.end() || left->second <= 0) return true;
	// Entry 0 of the factors is for standing, entry 1 for any other animation, and a missing entry
	// counts as 1. A factor of 2 takes two seconds off for each second that passes.
	int pace = RoleController::Me->RoleAnimationState() == SpineAnimationState::daiji ? 0 : 1;
	float factor = pace < arrow->reload_time_para().size() ? arrow->reload_time_para()[pace] : 1;
	left->second = std::max(0.0f, left->second - Clock::Step() * factor);
	return left->second <= 0;
}

Vec2 ThrowingTrajectory::Start() const { return RoleController::Me->GetBulletFirePosition(); }

std::vector<Vec2> ThrowingTrajectory::Directions() const {
	constexpr int Triple = 2;
	constexpr float Aside = std::numbers::pi_v<float> / 12;
	auto turned = [this](float angle) {
		float c = std::cos(angle), s = std::sin(angle);
		return Vec2{direction.x * c - direction.y * s, direction.x * s + direction.y * c};
	};
	auto *arrow = Arrow();
	if (!arrow || arrow->arrow_type() != Triple) return {direction};
	// The two extra arrows fly 15 degrees to either side of the aim.
	return {direction, turned(Aside), turned(-Aside)};
}

void ThrowingTrajectory::Throw(Vec2 start, const std::vector<Vec2> &ends) {
	auto &hero = *RoleController::Me;
	if (hero->GetEquipID() < 1) return;
	auto *arrow = Arrow();
	for (Vec2 end : ends)
		ThrowingBullet::CreateBullet(start, end, OutMapUnitType::Player, hero->GetEquipID(), arrow ? arrow->id() : -1);
	// The reload and the wear count once for a throw, even when three arrows fly.
	if (arrow) CDTimerDic[arrow->id()] = float(arrow->reload_time());
	hero->EquipWear();
}

} // namespace NewMap_2
