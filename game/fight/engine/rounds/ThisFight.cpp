/*
 * Holds the one pointer pair that tells the rules which fight they work on, and falls back to the
 * published fight or an empty one. Scopes may be nested, since each puts back what it found.
 */
#include "game/fight/engine/rounds/ThisFight.h"

#include "engine/base/Random.h"
#include "game/fight/engine/FightSimulation.h"

Global<ThisFight::State> ThisFight::now;

static Global<NewFightData> noFight;

NewFightData &ThisFight::Published() { return FightContext::fightData ? **FightContext::fightData : *noFight; }

// The other constructor saves the old pair first. Used alone it changes only the data, so an
// enclosing simulation stays in force.
ThisFight::Scope::Scope(FightSimulation &running) : Scope(*running.fightData) { now->simulation = &running; }

std::vector<int> ThisFight::Codes(const FightUnits &units) {
	std::vector<int> codes;
	codes.reserve(units.size());
	for (const FightUnit *unit : units) codes.push_back(Code(*unit));
	return codes;
}

int ThisFight::Roll(int count) { return IsSimulated() ? now->simulation->dice.Below(count) : Random::Range(0, count); }

void ThisFight::NoteUse(FightUnit &unit, int skillID, float amount) {
	if (IsSimulated()) AddWhole(unit.UseBuffDic[skillID], amount);
}

void ThisFight::NoteHint(FightUnit &unit, std::string text) {
	if (IsSimulated()) unit.HaloSkillTriggerHintDic[Round()][Data().NumberOfActions].push_back(std::move(text));
}

void ThisFight::NoteInjury(FightUnit &unit, int injury) {
	if (IsSimulated()) now->simulation->AddInjuredUnit(unit, injury);
}

void ThisFight::CountAction() {
	// Counted before measuring, so that the measurements are filed under the new number.
	Data().NumberOfActions++;
	if (!IsSimulated()) return;
	FightStatistics::StatisticalShildData(Data(), Round());
	FightStatistics::StatisticalUnitHp(Data(), Round());
}
