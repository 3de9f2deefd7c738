/*
 * Keeps an invader's life, shield, debuffs and icons, and shows them from its record. Hits from
 * bullets and blasts pass through MonsterDamage, where the shield takes its share; a death is
 * noticed only afterwards, in UpdateHp, which calls Die and removes the node a second later.
 * DeBuffDic holds one debuff of each kind, from which pace, poison damage and tint are derived.
 * Init must run first, because it binds the record and the child nodes.
 */
#include "game/home/invasion/units/monsters/MonsterBody.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/rules/FightRule.h"
#include "game/home/MapLatticeData.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/rules/HomeObstacles.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/ui/flickers/ImageFlicker.h"
#include "game/units/Attributes.h"
#include "tables/animal_attack_monster_else.h"
#include "tables/animal_attack_monster_talent.h"

#include <algorithm>

using namespace InvasionRecords;
using Lattice::CellOf;

static constexpr Color Spent = Color::Hex(0x276938), Raging = Color::Hex(0xDF3636), Fused = Color::Hex(0xFF0000),
                       Slowed = Color::Hex(0xABD9FF), Frozen = Color::Hex(0x2258FF), Snared = Color::Hex(0xAE9570);

Ref<MonsterBody> MonsterBody::Of(const Invader &monster) {
	// The cast is unchecked: it relies on a monster's record being embodied by nothing but a
	// MonsterBody.
	return static_cast<MonsterBody *>(InvasionUnit::Of(monster.get()).Get());
}

void MonsterBody::Init(Invader monster) {
	MInfo = std::move(monster);
	MInfo->isInvader = true;
	Embody(MInfo.get());
	poisonSign = At("Buff/Burn");
	shieldFill = Find<Image>("Hp/Silence");
	countdown = Find<Text>("CD");
	// The flag lives in the record, so a view made again for the same monster keeps the life it
	// had left.
	if (!std::exchange(MInfo->IsIncarnate, true)) MInfo->Hp = MInfo->MaxHp = Truncate(GetMonsterAttrib(Attributes::Hp));
	MInfo->IsShow = true;
	MoveSpeed = usualPace = GetMoveSpeed();
	talents.Init(MInfo);
	InitEffectIcon();
}

float MonsterBody::GetMonsterAttrib(int id) const { return FightRule::Monster_GetMonsterAttrib(MInfo, id); }

float MonsterBody::GetMoveSpeed() const {
	auto *habits = CSV::animal_attack_monster_else::Find(MInfo->ID);
	float speed =
	    GetMonsterAttrib(Attributes::MoveSpeed) * (CurrentLevel() ? CurrentLevel()->level_move_speed_para() : 1);
	// Turns a speed into seconds for a cell: a cell 60 wide at speed 30 takes 2. The factor from
	// the row multiplies the time, so a larger one slows the monster.
	if (speed > 0) return MapLatticeData::LatticeUnit_X / speed * (habits ? habits->monster_move_speed_para() : 1);
	ReportOnce(Format("Invader {0} has no speed", MInfo->ID));
	return 1;
}

std::optional<Rect> MonsterBody::HitBox() const {
	if (!picture->node->Shown()) return {};
	// Half the picture's size around the same centre: a picture of 80 by 100 gives a box of 40 by
	// 50.
	Vec2 size = picture->node->size / 2, corner = Vec2(node->LocalPos() + picture->node->LocalPos()) - size / 2;
	return Rect{corner.x, corner.y, size.x, size.y};
}

// Damage

int MonsterBody::MonsterDamage(int damage) {
	if (int shield = MInfo->monsterTalentState.ShieldID; shield != 0 && MInfo->Shield > 0) {
		// With a share of 0.6, a hit of 50 costs the shield 30 and the life 20. The shield may
		// drop below zero on its last hit, which is why UpdateHp clamps it for the bar.
		int absorbed = Truncate(MonsterTalents::Para(shield, 1, 0) * float(damage));
		MInfo->Shield -= absorbed;
		DamageText(AIModule::Because(AsText(damage), AIModule::Absorbed));
		damage -= absorbed;
	}
	MInfo->Hp -= damage;
	return damage;
}

void MonsterBody::Suffer(Blow blow) {
	// Overwritten so that the text shows what got past the shield.
	blow.damage = MonsterDamage(blow.damage);
	DamageText(AIModule::HintOf(blow));
}

void MonsterBody::SufferBlast(Blow blow) {
	blow.damage = MonsterDamage(blow.damage);
	if (MInfo->AttribAttPara == "1") {
		MInfo->monsterTalentState.IsGetExplosionDamage = true;
		CloseEffectIcon(MonsterTalents::Mortification);
	}
	// Must be set at once, as the death talents run later, when UpdateHp calls Die.
	if (MInfo->Hp < 1) MInfo->monsterTalentState.ForbadeDeadBuff = true;
	// A blast thaws the monster; its pace recovers at the next UpdateDeBuff.
	DeBuffDic.erase(DeBuffInfo::Frozen);
	DamageText(AIModule::Because(AIModule::HintOf(blow), AIModule::Explosion), 爆炸伤害);
}

void MonsterBody::DamageText(const std::string &hint, DamageType type) {
	// Showing a hit also sets off the talents, so damage that bypasses this method would not
	// trigger them.
	talents.TalentTigger_Att();
	InvasionUnit::DamageText(hint, type);
}

void MonsterBody::UpdateHp() {
	lifeFill->fill.amount = std::max(LifeShare(*MInfo), 0.0f);
	shieldFill->fill.amount = MInfo->MaxShield > 0 ? float(std::max(MInfo->Shield, 0.0) / MInfo->MaxShield) : 0;
	if (blast.IsPlaying()) return;
	if (MInfo->Hp <= 0 && !IsDead) Die();
	if (!IsDead || Now() - DeadST <= 1) return;
	MInfo->IsDead = true;
	node->Remove();
}

/// It may have faded in its own explosion before.
void MonsterBody::Rise() {
	picture->node->Show(true);
	lifeBar->Show(true);
	InitEffectIcon();
}

void MonsterBody::Die() {
	for (const auto &child : talents.TalentTigger_Dead()) {
		// Added to the list before its view is made, since the view is given the index of the last
		// entry: 5 when five were there before.
		Invaders().push_back(child);
		HomePanel::Me->InitMonsterItem(child, int(Invaders().size()) - 1);
	}
	// Only meaningful after the death talents have run, as they may have restored life.
	if (MInfo->Hp > 0) return Rise();
	IsDead = true;
	DeadST = Now();
	// The second cell lies off the map: the monster gives up its place and takes no other.
	HomeObstacles::Me->ChangeMonsterObstacles(CellOf(*MInfo), {-1, -1});
	if (MInfo->SplitTimes == 0) HomeInvasionModule::KillMonsterDrop();
	for (const char *part : {"Image", "Buff", "Hp", "CD", "EffectIcon", "Boundary", "Ground"}) At(part)->Show(false);
}

// The shield

void MonsterBody::UpdateShield() {
	// ShieldBreak makes the break a single event; without it the neighbours would be silenced
	// again in each frame.
	if (MInfo->monsterTalentState.ShieldID <= 0 || MInfo->ShieldBreak) return;
	if (MInfo->Shield > 0) {
		// Uses the share that UpdateHp worked out, so half a shield shows the boundary at half
		// opacity.
		Find<Image>("Boundary")->color.a = shieldFill->fill.amount;
		return;
	}
	MInfo->ShieldBreak = true;
	SilenceBreakEffect();
	for (const char *part : {"Boundary", "Ground"}) {
		auto blinking = At(part)->Add<ImageFlicker>();
		blinking->FlickerSpeed = 20;
		blinking->FlickerTimes = 5;
	}
}

void MonsterBody::SilenceBreakEffect() {
	constexpr float Further = 3;
	CloseEffectIcon(MonsterTalents::Shield);
	for (const Victim &near : AIModule::Defenders()) {
		bool hears =
		    near.pet ? !near.pet->IsPhantoms : DefendBuildModule::TypeOf(near.defence->ID) > BuildingType::Wall;
		// With a HomeVision of 4 it reaches those nearer than 7 cells.
		if (hears &&
		    Lattice::Distance(CellOf(*MInfo), near.Place()) < GetMonsterAttrib(Attributes::HomeVision) + Further)
			near.Effects()->IsSilence = true;
	}
}

// Debuffs

bool MonsterBody::AddDeBuff(DeBuffInfo debuff) {
	debuff.TriggerTime = Now();
	// A debuff of a kind already present is refused: the old one keeps its strength and its end,
	// and the caller gets false.
	return DeBuffDic.try_emplace(debuff.effectID, debuff).second;
}

void MonsterBody::UpdateDeBuff() {
	// Expired ones go first, so that the pace below depends only on those still in force.
	std::erase_if(DeBuffDic, [](auto &entry) { return Now() - entry.second.TriggerTime > entry.second.ContinueTime; });
	float charge = MonsterTalents::Para(MInfo->monsterTalentState.ChargeID, 1, 1);
	// The pace is in seconds, so a charge of 2 halves it. It starts from usualPace each time,
	// otherwise the changes would pile up from frame to frame.
	MoveSpeed = charge > 0 ? usualPace / charge : usualPace;
	// Either kind replaces the effect of the charge, and a snare, coming second, overrides frost.
	// A factor of 0 gives a pace of 0, which stands for being held fast.
	for (auto kind : {DeBuffInfo::Frozen, DeBuffInfo::Snared})
		if (auto found = DeBuffDic.find(kind); found != DeBuffDic.end())
			MoveSpeed = usualPace * std::max(found->second.effectPara, 0.0f);
}

void MonsterBody::Burn() {
	auto found = DeBuffDic.find(DeBuffInfo::Poisoned);
	poisonSign->Show(found != DeBuffDic.end());
	// Poison bites at most once a second, and no longer once the life is below 1.
	if (found == DeBuffDic.end() || MInfo->Hp < 1 || Now() - found->second.updateTime <= 1) return;
	found->second.updateTime = Now();
	int damage = 0;
	// Each kind of attack meets the defence at the same offset. Strengths of 30 and 10 against
	// defences of 12 and 25 give 18 and 0, so 18 in all; the sum counts as at least 1.
	for (auto [attack, strength] : found->second.effectBaseDamage)
		damage += std::max(
		    Truncate(strength - GetMonsterAttrib(attack - Attributes::FirstAttack + Attributes::FirstDefence)), 0);
	DamageText(AIModule::Because(AsText(MonsterDamage(std::max(damage, 1))), AIModule::Burning));
}

// Looks

void MonsterBody::InitEffectIcon() {
	// Starts from nothing, so that Rise can call this again without doubling the icons.
	Util::RemoveChildren(At("EffectIcon"));
	if (MInfo->SplitTimes > 0) AddEffectIcon(MInfo->SplitTalentID);
	for (const MonsterTalentInfo &use : MInfo->monsterTalentInfos) AddEffectIcon(use.TalentID);
	for (const char *part : {"Boundary", "Ground"})
		At(part)->Show(MInfo->monsterTalentState.ShieldID > 0 && !MInfo->ShieldBreak);
}

void MonsterBody::AddEffectIcon(int talentID) {
	auto *talent = CSV::animal_attack_monster_talent::Find(talentID);
	if (!talent) return;
	auto icon = Util::CloneObj(At("Item"), At("EffectIcon"))->Get<Image>();
	int effect = talent->effect_id();
	// CloseEffectIcon and ShowBuffAppearance find the icon by this name.
	icon->node->name = AsText(talentID);
	icon->sprite = LoadSprite::GetHomeEffectIcon(effect);
	if (effect == MonsterTalents::Split || (effect == MonsterTalents::Mortification && MInfo->AttribAttPara != "1"))
		icon->color = Spent;
	if (talent->trigger_type() == MonsterTalents::AtDeath) icon->node->SetOrder(0);
}

void MonsterBody::CloseEffectIcon(int effect) {
	if (auto *talent = MonsterTalents::Find(*MInfo, effect)) At("EffectIcon")->At(AsText(talent->id()))->Show(false);
}

Color MonsterBody::Tint() const {
	// Frost hides the other tints, then the snare, then the coming explosion, and rage shows last.
	if (DeBuffDic.contains(DeBuffInfo::Frozen)) return IsHeld() ? Frozen : Slowed;
	if (DeBuffDic.contains(DeBuffInfo::Snared)) return Snared;
	return talents.IsGlimmer ? Fused : talents.isRed ? Raging : Color();
}

/// Its opacity, which swings the faster the nearer the explosion is.
float MonsterBody::Flicker() {
	constexpr float FlickerSpeed = 10;
	float goal = IsFlicker ? 0 : 1;
	// The swing quickens as the countdown falls: at 5 the opacity moves by 2 a second, at 1 by 10.
	// At 0 it jumps straight to its goal, which also avoids the division.
	float alpha = talents.ShowCD > 0
	                  ? MoveTowards(picture->color.a, goal, Clock::Step() * FlickerSpeed / float(talents.ShowCD))
	                  : goal;
	if (alpha == goal) IsFlicker = !IsFlicker;
	return alpha;
}

void MonsterBody::ShowBuffAppearance() {
	bool hides = MInfo->monsterTalentState.HidingID != 0;
	// The flicker takes precedence over the half opacity of a hiding monster.
	picture->color = Tint().WithAlpha(talents.IsGlimmer ? Flicker() : hides ? 0.5f : 1);
	countdown->text = talents.ShowCD > 0 ? AsText(talents.ShowCD) : "";
	if (auto *talent = MonsterTalents::Find(*MInfo, MonsterTalents::Hiding))
		At("EffectIcon")->Find<Image>(AsText(talent->id()))->color.a = hides ? 0.5f : 1;
}
