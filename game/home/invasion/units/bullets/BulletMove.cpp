/*
 * Flies shots over the invasion map and lands their damage. The Shooter supplies look, sight and
 * damage, from a defence building's row and buffs or else from the hero and the crystal. A bullet
 * keeps the direction it got at launch and returns to BulletPool after its first hit or outside
 * the field; the ring stays in place, widens and remembers whom it has reached. Both stand still
 * while the invasion is paused.
 */
#include "game/home/invasion/units/bullets/BulletMove.h"

#include "engine/scene/Clock.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/units/bullets/BulletCollision.h"
#include "game/home/invasion/units/bullets/BulletPool.h"
#include "game/home/invasion/units/monsters/MonsterBody.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "tables/building_def.h"
#include "tables/effect_def.h"
#include "tables/role_def.h"

#include <cmath>
#include <numbers>

COMPONENT_NAME(BulletMove)
COMPONENT_NAME(BulletDiffused)

template<class Row> static int BulletOf(int id) {
	auto *row = Row::Get(id);
	return row ? row->fly_effect_id() : 0;
}

bool Shooter::Dress(Image &picture) const {
	int id = build ? BulletOf<CSV::building_def>(build->ID) : BulletOf<CSV::role_def>(PlayerData::GetHero()->ID);
	auto *effect = id >= 1 ? CSV::effect_def::Get(id) : nullptr;
	if (!effect) return false;
	picture.sprite = LoadSprite::GetBullet(id);
	picture.node->SetSize({float(effect->scaling_x()), float(effect->scaling_y())});
	return true;
}

bool Shooter::CanSee(const MonsterInfo &monster) const {
	// Sight is limited for defence buildings only: without detection they miss a monster that is
	// hiding, while the crystal sees it.
	return !build || build->defendBuff.IsDetect || monster.monsterTalentState.HidingID == 0;
}

Blow Shooter::Roll(const Invader &monster) const {
	if (build) return AIModule::DefendBuildAtt(*build, monster);
	auto *crystal = BuildGenerate::GetFunctionBuildByType(DeviceType::Crystal);
	return crystal ? AIModule::FunctionBuildAtt(*crystal, monster) : Blow();
}

void BulletMove::Init(Shooter from, const Node &target) {
	constexpr float Muzzle = 10;
	shooter = std::move(from);
	auto picture = Find<Image>("Image");
	if (!shooter.Dress(*picture)) {
		node->Show(false);
		// A bullet without a look is removed instead of being pooled, so it is not handed out
		// again.
		return node->Remove();
	}
	// The box that hits is half as long as the picture, in whole units, but of full height: 45 by
	// 12 becomes 22 by 12.
	size = {std::trunc(picture->node->size.x / 2), picture->node->size.y};
	Vec2 way = target.LocalPos() + target.Child("Image")->LocalPos() - node->LocalPos();
	// A target on the very same spot gives no direction, so the bullet flies right. The length
	// must be 1, since BulletCollision uses this as an axis.
	direction = way.Length() > 1e-5f ? way / way.Length() : Vec2{1, 0};
	picture->node->angles.z = std::atan2(direction.y, direction.x) * 180 / std::numbers::pi_v<float>;
	node->SetLocalPos(Vec2(node->LocalPos()) + direction * Muzzle);
}

void BulletMove::Frame() {
	constexpr float Speed = 800, Field = 1200;
	if (InvasionRecords::IsPaused()) return;
	// The step grows with the frame time: 0.05 seconds make 40 units.
	BulletCollision flight{node->LocalPos(), direction * (Speed * Clock::Step()), direction, size};
	for (const Invader &monster : flight.Touched()) {
		// An unseen monster is flown through and the next one tried. Once the shooter's view is
		// gone, the first monster touched stops the bullet without being hurt.
		if (shooter.view && !shooter.CanSee(*monster)) continue;
		if (shooter.view) MonsterBody::Of(monster)->Suffer(shooter.Roll(monster));
		return BulletPool::AddBullet(node);
	}
	Vec2 next = flight.from + flight.step;
	node->SetLocalPos(next);
	if (std::abs(next.x) > Field || std::abs(next.y) > Field) BulletPool::AddBullet(node);
}

void BulletDiffused::Init(Shooter from) {
	shooter = std::move(from);
	shooter.Dress(*Find<Image>("Image"));
	node->scale = {0, 0, 1};
}

void BulletDiffused::Frame() {
	constexpr float DiffusedTime = 1;
	if (InvasionRecords::IsPaused()) return;
	node->scale.y = node->scale.x += Clock::Step() / DiffusedTime;
	if (node->scale.x > 1) return node->Remove();
	// The step is left at zero, so the sweep becomes a plain overlap test around the ring's
	// centre, with a box that grows along with the scale.
	for (const Invader &monster :
	     BulletCollision{.from = node->LocalPos(), .size = At("Image")->size * node->scale.x}.Touched()) {
		if (Util::ArrayContain(reached, monster)) continue;
		reached.push_back(monster);
		Blow blow = shooter.Roll(monster);
		monster->Hp -= blow.damage;
		MonsterBody::Of(monster)->DamageText(AIModule::HintOf(blow));
	}
}
