/*
 * Steers an invader by two states: unitActive names its next action, such as locking a target,
 * finding a way, moving or striking, and unitNowState tells whether it heads for home buildings,
 * clears its way or wrecks what is nearest. Frame carries out the actions, and the coroutine that
 * Init starts then settles life, debuffs and looks. Walkers share the cells noted in
 * HomeObstacles, so a step is reported there. Blows and explosions alike end in TargetDamage.
 */
#include "game/home/invasion/units/monsters/MonsterAI.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/home/MapLatticeData.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/rules/HomeBuildModule.h"
#include "game/home/invasion/rules/HomeObstacles.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/rules/LevelAssists.h"
#include "game/home/invasion/units/InvasionActionAnimation.h"
#include "game/home/invasion/units/InvasionUnit.h"
#include "game/home/invasion/units/monsters/MonsterTalents.h"
#include "game/units/Attributes.h"
#include "tables/animal_attack_monster_else.h"
#include "tables/animal_attack_monster_talent.h"
#include "tables/monster_def.h"
#include "tables/pet_def.h"

#include <algorithm>

using namespace InvasionRecords;
using enum UnitActive;
using enum UnitNowState;
using Lattice::IsAmong;

// Expects a pet or a defence; a victim with only a house would leave no defence to dereference.
static bool Blocks(const Victim &victim, Cell cell) {
	if (victim.pet) return IsAmong(cell, Lattice::Footprint(*victim.pet));
	return IsAmong(cell, Lattice::Footprint(*victim.defence));
}

void MonsterAI::Init(Invader monster) {
	// Sets MInfo, which the lines below read.
	MonsterBody::Init(std::move(monster));
	AttSpeed = AIModule::AttackInterval(GetMonsterAttrib(Attributes::AttackSpeed));
	LockOnTarget();
	talents.TalentTigger_Buff(false);
	Run(buffShow());
}

void MonsterAI::Frame() {
	if (!IsRunning()) return node->Remove();
	if (IsPaused()) DropDefenders();
	if (StandsStill() || HomePanel::Me->IsOpenRoundModule) return;
	if (MInfo->Hp >= 1 && !blast.IsPlaying()) {
		talents.TalentTigger_Buff(IsHeld());
		if (!IsHeld()) UpdateUnitActive(移动, Now());
		Glide(Place(), MoveSpeed);
		UpdateShield();
	}
	// The talents only raise a request. It is taken back here as the blast begins, and Explosion
	// follows when Step reports the moment.
	if (std::exchange(talents.blowsUp, false)) blast.Begin();
	if (blast.Step(*node)) Explosion();
	Burn();
}

/// After all units have acted, and before the game can be saved: a death and its drop belong to the same frame.
Task MonsterAI::buffShow() {
	for (;;) {
		co_await NextFrame();
		if (!IsRunning() || !HomePanel::Me) co_return;
		if (!StandsStill()) UpdateHp();
		// Tested after UpdateHp, because a death talent may have given life back there.
		if (HomePanel::Me->IsOpenRoundModule || MInfo->Hp <= 0 || blast.IsPlaying()) continue;
		UpdateDeBuff();
		ShowBuffAppearance();
	}
}

/// While the clock stands the player may take them away.
void MonsterAI::DropDefenders() {
	// A monster on its way to a victim without effects, and not busy with an obstacle, keeps its
	// course.
	if (!target.Effects() && unitNowState != 清理障碍) return;
	target = obstruction = {};
	unitActive = 锁定目标;
	if (unitNowState == 清理障碍) unitNowState = 前进;
}

// Where to

Cells MonsterAI::Obstacles() const { return HomeObstacles::Me->GetMonsterFindWayObstacles(); }

void MonsterAI::LockOnTarget() {
	// One that came from a split first walks to a random spot nearby. The flag is kept in the
	// record, so this happens once for each monster.
	if (MInfo->SplitTalentID != 0 && MInfo->SplitTimes >= 1 && !std::exchange(MInfo->IsFindSplitPoint, true))
		return Scatter();
	// Once it is in 拆家 home buildings are no longer looked for, and each new lock picks the
	// nearest defender again.
	if (unitNowState != 拆家) target = FindHomeBuilding();
	if (!target.house) {
		unitNowState = 拆家;
		target = FindNearestTarget();
	}
	if (target.IsAlive()) Destination = target.Place();
	unitActive = target.IsAlive() ? 寻路 : 无;
	route.Clear();
}

void MonsterAI::Scatter() {
	float reach = GetMonsterAttrib(Attributes::HomeVision);
	// With a reach of 4 around 10 this gives a whole number from 6 to 14; RectifiesPosition then
	// corrects the cell.
	auto near = [reach](int middle) { return Truncate(Random::Range(float(middle) - reach, float(middle) + reach)); };
	Destination = MapLatticeData::RectifiesPosition(Cell{near(MInfo->x), near(MInfo->y)});
	unitActive = 寻路;
}

Victim MonsterAI::FindHomeBuilding() const {
	// The sequence in the row sets the priority: a later kind is considered only when no building
	// of the earlier kinds stands. A 0 in it is skipped, and a monster without a row finds
	// nothing, which sends it after the nearest defender.
	if (auto *habits = CSV::animal_attack_monster_else::Find(MInfo->ID))
		for (int kind : habits->monster_attack_seq())
			for (auto &[key, build] : Invasion().HomeBuildDic)
				if (kind != 0 && build->Hp > 0 && HomeBuildModule::KindOf(build->ID) == kind) return {.house = build};
	return {};
}

Victim MonsterAI::FindNearestTarget() const {
	auto all = AIModule::Defenders();
	return all.empty() ? Victim()
	                   : *std::ranges::min_element(all, {}, [this](const Victim &one) { return DistanceTo(one); });
}

// Walking

void MonsterAI::Move() {
	while (!route.IsWalked() && route.Next() == Place()) route.index++;
	if (route.IsWalked()) {
		unitActive = 锁定目标;
		return;
	}
	// MoveSpeed is the number of seconds for a cell, so a larger value means a slower monster.
	if (Now() - MoveST <= MoveSpeed) return;
	HomeObstacles &obstacles = **HomeObstacles::Me;
	Cell next = route.Next();
	if (IsAmong(next, obstacles.GetMonsterObstacles())) return StepAside();
	unitActive = 攻击目标查找;
	// The destination is exempt, as the target itself may stand on it. On a stop the route's index
	// stays put, so that FindObstructions can read the blocked cell from route.Next().
	if (next != Destination && obstacles.StopsMonster(next)) {
		unitNowState = 清理障碍;
		return;
	}
	// Has to come before x and y change, because Place() reads them and the old cell must be given
	// up.
	obstacles.ChangeMonsterObstacles(Place(), next);
	MInfo->x = next.x;
	MInfo->y = next.y;
	route.index++;
	MoveST = Now();
}

/// Another monster is in the way. A cell is also noted for one that has left it, until the notes are made anew here.
void MonsterAI::StepAside() {
	Cells free;
	// Its own cell counts too, so it may stay where it is. Cells of the route are left out, as
	// that way is taken.
	for (Cell step : {Cell{-1, 0}, Cell{0, -1}, Cell{0, 0}, Cell{0, 1}, Cell{1, 0}})
		if (Cell cell = Place() + step;
		    Lattice::Contains(cell) && !HomeObstacles::Me->StopsMonster(cell) && !IsAmong(cell, route.cells))
			free.push_back(cell);
	unitActive = free.empty() ? 无 : 寻路;
	if (!free.empty()) {
		Cell cell = free[size_t(Random::Range(0, int(free.size())))];
		MInfo->x = cell.x;
		MInfo->y = cell.y;
		MoveST = Now();
	}
	HomeObstacles::Me->SetMonsterObstacles();
}

void MonsterAI::FindTarget() {
	if (unitNowState == 清理障碍) return FindObstructions();
	// Also catches a monster in 前进 whose target has no house, as after scattering or a pause: it
	// must lock a target before it can strike.
	if (!target.IsAlive() || (unitNowState == 前进 && !target.house))
		unitActive = 锁定目标;
	else
		unitActive = DistanceTo(target) <= GetMonsterAttrib(Attributes::HomeVision) ? 攻击 : 移动;
}

/// Pets come before buildings, since one may stand on the other.
void MonsterAI::FindObstructions() {
	Cell next = route.Next();
	auto isInTheWay = [next](const Victim &one) {
		bool stands = one.pet || !BuildingType::LiesOnGround(DefendBuildModule::TypeOf(one.defence->ID));
		return stands && one.IsAlive() && Blocks(one, next);
	};
	// An obstruction already under attack is kept while it still blocks the cell. Testing Effects
	// first keeps an empty victim away from the dereference in isInTheWay.
	if (!obstruction.Effects() || !isInTheWay(obstruction)) {
		obstruction = {};
		// The search goes on after a building is found, since a pet may still replace it; the
		// first pet settles the choice.
		for (const Victim &one : AIModule::Defenders())
			if (isInTheWay(one) && !obstruction.pet && (one.pet || !obstruction.defence)) obstruction = one;
	}
	if (obstruction.IsAlive()) {
		unitActive = 攻击;
		return;
	}
	if (HomeObstacles::Me->StopsMonster(next)) HomeObstacles::Me->ResetObstaclse(); // whoever stood there has gone
	unitNowState = 前进;
	unitActive = 移动;
}

// Fighting

void MonsterAI::Att() {
	// Leaves unitActive alone, so the monster keeps attacking from where it stands until the
	// interval is over.
	if (Now() - AttST <= AttSpeed) return;
	auto *kind = CSV::monster_def::Find(MInfo->ID);
	int attackType = kind ? kind->home_attack_type() : 0;
	const Victim &victim = unitNowState == 清理障碍 ? obstruction : target;
	if (attackType == AIModule::OneTarget && victim.IsAlive()) AttDamge(victim);
	if (attackType == AIModule::AllInRange)
		for (const Victim &near : AIModule::Defenders())
			if (DistanceTo(near) < GetMonsterAttrib(Attributes::HomeVision)) AttDamge(near);
	AttST = Now();
	unitActive = 攻击目标查找;
	talents.TalentTigger_Att();
}

void MonsterAI::AttDamge(const Victim &victim) {
	const LevelAssists &assists = HomePanel::Me->Assists();
	int weakness = 1;
	if (victim.defence) weakness = assists.buildings.DamagPara(DefendBuildModule::TypeOf(victim.defence->ID));
	if (auto *row = victim.pet && !victim.pet->IsPhantoms ? CSV::pet_def::Find(victim.pet->ID) : nullptr)
		weakness = assists.pets.DamagPara(row->pet_type());
	Blow blow = AIModule::MonsterAtt(victim, MInfo);
	// The fraction is cut off after each stage: a blow of 10 with a HomeAttack of 1.5 and a
	// weakness of 2 makes 30, and a rage factor of 1.25 then makes 37, not 37.5.
	blow.damage = Truncate(GetMonsterAttrib(Attributes::HomeAttack) * float(blow.damage) * float(weakness));
	blow.damage = Truncate(MonsterTalents::Para(MInfo->monsterTalentState.RageID, 1, 1) * float(blow.damage));
	TargetDamage(victim, blow.damage, AIModule::HintOf(blow), 普通伤害);
}

void MonsterAI::Explosion() {
	// Needs talents.explosion to be set. Its first trigger parameter is the radius, and a victim
	// exactly on the edge is spared.
	const CSV::animal_attack_monster_talent &talent = *talents.explosion;
	auto victims = AIModule::Defenders();
	for (auto &[key, build] : Invasion().HomeBuildDic) victims.push_back({.house = build});
	for (const Victim &victim : victims) {
		if (DistanceTo(victim) >= talent.trigger_type_para1()) continue;
		Blow blow = AIModule::MonsterAtt(victim, MInfo);
		blow.damage = Truncate(GetMonsterAttrib(Attributes::HomeAttack) * float(blow.damage));
		// Parameters of 1 and 2 would double the damage; with another first value it stays
		// unscaled.
		if (talent.effect_para()[0] == 1) blow.damage = Truncate(talent.effect_para()[1] * float(blow.damage));
		TargetDamage(victim, blow.damage, AIModule::Because(AIModule::HintOf(blow), AIModule::Explosion), 爆炸伤害);
	}
	// The death itself is handled later by UpdateHp, which waits until the blast has finished
	// playing.
	MInfo->Hp = 0;
}

void MonsterAI::TargetDamage(const Victim &victim, int damage, const std::string &hint, DamageType type) {
	Find<InvasionActionAnimation>("Image")->Lunge();
	victim.Hurt(damage);
	// Victims without effects are hurt but cannot catch fire.
	if (SustainedBuff *effects = victim.Effects()) Ignite(*effects);
	if (auto unit = InvasionUnit::Of(victim.Record())) unit->DamageText(hint, type);
}

void MonsterAI::Ignite(SustainedBuff &effects) const {
	enum { Duration = 0, Attribute = 2, Chance = 3 };
	auto para = [this](int index) { return MonsterTalents::Para(MInfo->monsterTalentState.BurnID, index, 0); };
	// The chance is in ten-thousandths: 2500 sets fire to about one victim in four.
	if (MInfo->monsterTalentState.BurnID == 0 || para(Chance) <= float(Random::Range(1, 10000))) return;
	effects.IsBurning = true;
	effects.BurningAttribID = Truncate(para(Attribute));
	// Reads the attribute chosen just above: a value of 40 with a HomeAttack of 1.5 burns for 60.
	// A further ignition overwrites all of this and starts the time anew.
	effects.BurningBaseDamage =
	    Truncate(GetMonsterAttrib(effects.BurningAttribID) * GetMonsterAttrib(Attributes::HomeAttack));
	effects.BurningTime = Truncate(para(Duration));
	effects.BurnST = TimeFormat::GetNowSecondsTime();
}
