/*
 * Creates bullets from the map's templates and flies them frame by frame until they meet a unit
 * they can hurt or reach their end. CreateBullet picks the look and the mover, then Init gives the
 * mover its goal and starts it. Frame finishes in one of two ways, CauseDamage on a hit or MoveEnd
 * at the goal, and the subclasses override both to leave a bait or set off a blast. IsMove is
 * cleared before either, so a bullet acts once, even if its node stays a while.
 */
#include "game/modes/exploration/throwing/ThrowingBullet.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/invasion/units/bullets/BulletCollision.h"
#include "game/modes/exploration/AStarFindPath.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapBuffManager.h"
#include "game/modes/exploration/throwing/TransmitObject.h"
#include "game/modes/exploration/units/Hits.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/survive_arrow_def.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace NewMap_2 {

COMPONENT_NAME(ThrowingBulletMove)
COMPONENT_NAME(BaitArrow)
COMPONENT_NAME(ExplodingArrow)

void ThrowingBullet::CreateBullet(Vec2 start, Vec2 end, OutMapUnitType attacker, int equipID, int bulletID) {
	if (!NewSceneMapPanel::Me) return;
	NodeRef bullets = NewSceneMapPanel::Me->node->At("Map/Bullets");
	// An arrow without a template of its own, like any thrown weapon, uses "Item".
	NodeRef own = bulletID > 0 ? bullets->Child(AsText(bulletID)) : NodeRef();
	NodeRef bullet = PanelUtil::CloneObj(own ? own : bullets->At("Item"), bullets);
	// Copies lie beside the templates, so the new name keeps a later lookup by arrow ID from
	// finding a bullet in flight.
	bullet->name = "Bullet";
	if (bulletID < 1) bullet->Get<Image>()->sprite = LoadSprite::GetEquipPic(equipID);
	bullet->SetLocalPos(start);
	// A mover that the template brings along is kept. Otherwise two arrows get the exploding one
	// and the rest the plain one.
	auto move = bullet->Get<ThrowingBulletMove>();
	if (!move && (bulletID == 71013 || bulletID == 71016)) move = bullet->Add<ExplodingArrow>();
	if (!move) move = bullet->Add<ThrowingBulletMove>();
	move->Init(end, attacker, equipID, bulletID);
}

// In the air

void ThrowingBulletMove::Init(Vec2 end, OutMapUnitType attacker, int equipID, int bulletID) {
	this->end = end;
	this->attacker = attacker;
	this->equipID = equipID;
	this->bulletID = bulletID;
	survive_Arrow_Def = bulletID > 0 ? CSV::survive_arrow_def::Find(bulletID) : nullptr;
	Vec2 way = end - Vec2(node->LocalPos());
	// When start and end coincide, the direction stays (1, 0), which avoids a division by zero and
	// gives an angle of 0.
	if (way.Length() > 1e-5f) direction = way / way.Length();
	node->angles.z = std::atan2(direction.y, direction.x) * 180 / std::numbers::pi_v<float>;
	IsMove = true;
}

void ThrowingBulletMove::Frame() {
	constexpr float MoveSpeed = 2000;
	constexpr float Kept = 1; // seconds that it sticks in a fish
	if (!IsMove || Screen::WorldStands()) return;
	Vec2 here = node->LocalPos(), next = MoveTowards(here, end, MoveSpeed * Clock::Step());
	// The whole step is searched, not just its end: at 2000 a second, a frame of 0.02 seconds
	// covers 40 units and could jump over a target.
	for (auto &unit : IAttacked::Along({here, next - here, direction, node->Size()})) {
		if (!AbleAttack(*unit)) continue;
		IsMove = false;
		node->Remove(unit->UnitType() == OutMapUnitType::Fish ? Kept : 0);
		// The bullet has not been moved to `next` here, so a bait or a blast is centred where this
		// step began.
		return CauseDamage(*unit);
	}
	node->SetLocalPos(next);
	if (next != end) return;
	IsMove = false;
	MoveEnd();
}

/// Not his own kind, and with an arrow only whom that can hurt.
bool ThrowingBulletMove::AbleAttack(const IAttacked &target) const {
	OutMapUnitType kind = target.UnitType();
	if (kind == attacker) return false;
	HitTarget asArrowsSay = kind == OutMapUnitType::Monster       ? HitTarget::Monster
	                        : kind == OutMapUnitType::PresetBuild ? HitTarget::Building
	                                                              : HitTarget::Player;
	// Without an arrow row, all but the attacker's own kind can be hit. Fish are let through for
	// every arrow, because FishController checks the weapon itself.
	if (!survive_Arrow_Def || kind == OutMapUnitType::Fish) return true;
	return std::ranges::any_of(survive_Arrow_Def->damage_target_type(),
	                           [&](int type) { return type == int(asArrowsSay); });
}

// Bait

void BaitArrow::CauseDamage(IAttacked &target) {
	Hurt(target);
	InstantiateEffect();
}

void BaitArrow::MoveEnd() {
	InstantiateEffect();
	node->Remove();
}

void BaitArrow::InstantiateEffect() {
	constexpr float Smell = 10 * AStarFindPath::GridBoxX;
	NodeRef bait = TransmitManager::CreateTransmit(TransmitType::Bait, node->LocalPos())->node;
	// A bait from another kind of attacker still lies on the map, but gives no beast the buff.
	if (attacker != OutMapUnitType::Player) return;
	// Each beast in reach at this moment gets the buff together with the bait's node; one that
	// comes near later gets nothing from here.
	for (auto &unit : IAttacked::Within(node->LocalPos(), Smell))
		if (unit->UnitType() == OutMapUnitType::Monster) unit->Buffs()->AddBuff(OutMapBuffManager::BaitBuffID, bait);
}

// Blasts

void ExplodingArrow::MoveEnd() {
	Explode();
	node->Remove();
}

void ExplodingArrow::Explode() {
	// The table gives the radius in boxes, so 3 becomes three times GridBoxX. Without a row it is
	// 0.
	float radius = survive_Arrow_Def ? float(survive_Arrow_Def->blast_radius() * AStarFindPath::GridBoxX) : 0;
	// A unit that was struck directly is hurt only as one of those in the circle, not a second
	// time for the hit.
	for (auto &unit : IAttacked::Within(node->LocalPos(), radius))
		if (unit && AbleAttack(*unit)) Hurt(*unit);
}

} // namespace NewMap_2
