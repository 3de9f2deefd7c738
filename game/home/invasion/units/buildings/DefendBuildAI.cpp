/*
 * Runs a defence building: by its type it fires at monsters in reach, hurts, freezes or snares
 * them, or blows itself up. Frame calls FindAttTarget, which keeps the pace; Attack picks the
 * targets and AttDamge deals with each, as it does for Explosion. IsTiggerBuff tells FindAttTarget
 * that Hinder has tried to catch something, so that the cooldown begins.
 */
#include "game/home/invasion/units/buildings/DefendBuildAI.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/fight/encounters/rules/FightRule.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/rules/HomeObstacles.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/home/invasion/units/bullets/BulletPool.h"
#include "game/home/invasion/units/monsters/DeBuffInfo.h"
#include "game/home/invasion/units/monsters/MonsterBody.h"
#include "game/units/Attributes.h"
#include "game/world/WorldRecords.h"
#include "tables/animal_attack_monster_else.h"
#include "tables/building_def.h"
#include "tables/game_para.h"

#include <algorithm>

using namespace InvasionRecords;
using Lattice::CellOf;

void DefendBuildAI::Init(std::shared_ptr<DefenseBuild> build, const CSV::building_def &row) {
	ThisDefendBuild = std::move(build);
	building_Def = &row;
	type = row.building_type();
	Embody(ThisDefendBuild.get(), ThisDefendBuild->Hp, ThisDefendBuild->MaxHp, ThisDefendBuild->sustainedBuff);
	DefendBuildModule::InitDefendBuff(*ThisDefendBuild);
	AttSpeed = AIModule::AttackInterval(Attribute(Attributes::AttackSpeed));
}

float DefendBuildAI::Attribute(int id) const {
	return FightRule::DefendBuildModule_GetDefendBuildAttrib(ThisDefendBuild->ID, id);
}

void DefendBuildAI::Frame() {
	if (StandsStill()) return;
	ShowLife();
	// Explosion takes all life in the middle of the blast, so the building has to stay until the
	// last picture has been shown.
	if (ThisDefendBuild->Hp <= 0 && !blast.IsPlaying()) return Fall();
	if (!IsRunning() || WorldRecords::Has(HomePanel::Me->Assists().buildings.idle, type)) return;
	if (!blast.IsPlaying() && !ThisDefendBuild->sustainedBuff.IsSilence) FindAttTarget();
	if (blast.Step(*node)) Explosion();
	UpdateSBuffState();
}

void DefendBuildAI::Fall() {
	HomeObstacles::Me->ChangeDefendBuildObstacles(*ThisDefendBuild);
	node->Remove();
}

Records<MonsterInfo> DefendBuildAI::Seen(float range) const {
	return AIModule::MonstersWithin(CellOf(*ThisDefendBuild), range, ThisDefendBuild->defendBuff.IsDetect);
}

/// The nearest; but once its eye has fallen on one that hides, only another of those draws it away.
Invader DefendBuildAI::Choose(const Records<MonsterInfo> &seen) const {
	auto distance = [this](const Invader &monster) {
		return Lattice::Distance(CellOf(*ThisDefendBuild), CellOf(*monster));
	};
	auto hides = [](const Invader &monster) { return monster->monsterTalentState.HidingID != 0; };
	// There has to be at least one; Attack returns before this when nobody is seen.
	Invader best = seen.front();
	// The order counts: with a visible one at 3, a hiding one at 2 and a visible one at 1, the
	// hiding one is kept. Had the one at 1 come first, it would win.
	for (const Invader &monster : seen)
		if (distance(monster) < distance(best) && (hides(monster) || !hides(best))) best = monster;
	return best;
}

void DefendBuildAI::FindAttTarget() {
	DefendBuff &can = ThisDefendBuild->defendBuff;
	bool isTrap = type == BuildingType::Trap;
	float last = isTrap ? can.ManacleST : AttST;
	// A time of 0 means that it has not acted yet, so the first look is not delayed.
	if (last != 0 && Now() - last <= (isTrap ? can.ManacleCDTime : AttSpeed)) return;
	Attack();
	// Towers that were built together shall not all shoot together.
	if (!isTrap) AttST = AttST == 0 ? Now() + Random::Range(0.0f, AttSpeed) : Now();
	// Only after all targets: begun in Hinder, the cooldown would let a building that strikes all
	// in range catch just the first.
	if (std::exchange(IsTiggerBuff, false)) can.ManacleST = can.FreezST = Now();
}

void DefendBuildAI::Attack() {
	int attackType = building_Def->home_attack_type();
	if (attackType != AIModule::OneTarget && attackType != AIModule::AllInRange) return;
	auto targets = Seen(Attribute(Attributes::HomeVision));
	if (targets.empty()) return;
	// Only starts the pictures; the harm is done by Explosion, some frames later.
	if (ThisDefendBuild->defendBuff.IsCanExplosion) return blast.Begin();
	if (attackType == AIModule::OneTarget) targets = {Choose(targets)};
	bool hasTouched = false;
	for (const Invader &monster : targets) hasTouched |= AttDamge(monster, false);
	bool hasSprung = IsTiggerBuff && attackType == AIModule::OneTarget; // even on one that was caught already
	if ((hasTouched || hasSprung) && (type == BuildingType::Sting || type == BuildingType::Trap))
		Wear(int(targets.size()));
}

void DefendBuildAI::Wear(int targets) {
	enum Parameters { ForEachAttack = 44, ForEachTarget };
	auto *once = CSV::game_para::Get(ForEachAttack), *each = CSV::game_para::Get(ForEachTarget);
	if (!once || !each) return;
	// With 2 for the attack and 0.5 for each target, four targets cost 4 life.
	ThisDefendBuild->Hp = std::max(ThisDefendBuild->Hp - Truncate(once->para() + each->para() * float(targets)), 0);
}

bool DefendBuildAI::AttDamge(const Invader &monster, bool IsExplosion) {
	AttST = Now();
	auto body = MonsterBody::Of(monster);
	if (type == BuildingType::Tower) {
		// No blow is dealt here, and false keeps the shot from counting as a touch in Attack.
		if (body) BulletPool::Fire({ThisDefendBuild, node}, *body->node);
		return false;
	}
	bool isHindered = Hinder(monster);
	// A trap only holds its monsters; the blow below is for the other types.
	if (type == BuildingType::Trap) return isHindered;
	Blow blow = AIModule::DefendBuildAtt(*ThisDefendBuild, monster);
	if (body) IsExplosion ? body->SufferBlast(blow) : body->Suffer(blow);
	return true;
}

/// Freezes or snares; false when it cannot, or the monster is caught already.
bool DefendBuildAI::Hinder(const Invader &monster) {
	const DefendBuff &can = ThisDefendBuild->defendBuff;
	auto isRested = [](float since, float seconds) { return since == 0 || Now() - since > seconds; };
	auto *habits = CSV::animal_attack_monster_else::Find(monster->ID);
	DeBuffInfo debuff;
	// Freezing goes before snaring, and a monster gets at most one of them at a time. A snare
	// holds body types up to its own number: with 2 it catches 1 and 2, but not 3.
	if (can.IsCanFreezing && isRested(can.FreezST, can.FreezingCDTime))
		debuff = {DeBuffInfo::Frozen, can.Freezing, can.FreezingTime};
	else if (can.IsCanManacle && isRested(can.ManacleST, can.ManacleCDTime) && habits &&
	         can.ManacleTarget >= float(habits->body_type()))
		debuff = {DeBuffInfo::Snared, 0, can.ManacleTime};
	else
		return false;
	// Set before it is known whether the monster takes the effect, so a vain attempt starts the
	// cooldown as well.
	IsTiggerBuff = true;
	auto body = MonsterBody::Of(monster);
	return body && body->AddDeBuff(debuff);
}

void DefendBuildAI::Explosion() {
	// Looks anew, so the blast hits whoever is in its radius now, not those who set it off.
	for (const Invader &monster : Seen(ThisDefendBuild->defendBuff.BlastRadius())) AttDamge(monster, true);
	ThisDefendBuild->Hp = 0;
}
