/*
 * Purification takes buffs off the units of a side by chance and lists on the purifying buff what
 * went from whom. The rest moves the notes that buffs and talismans left on the units into a
 * record as text, emptying them on the way. These notes gather until a record takes them, so the
 * collection decides which action they are shown with.
 */
#include "game/fight/engine/rounds/SideEffects.h"

#include "game/fight/engine/skills/Sources.h"

#include <algorithm>

static auto FirstOfType(FightUnit &unit, int type) {
	return std::ranges::find(unit.BuffList, type, &NewFightBuffInfo::type);
}

static FightUnits Carriers(const FightSide &side, int type) {
	FightUnits carriers;
	ForUnits(side, [&](FightUnit &unit) {
		if (FirstOfType(unit, type) != unit.BuffList.end()) carriers.push_back(&unit);
	});
	return carriers;
}

static void RemoveBuffs(const FightSide &side, int type, float count, NewFightBuffInfo &purification) {
	// The count is a float and a started one counts in full: 2 removes two buffs, 2.5 removes
	// three. Carriers are looked up anew in each pass, because the last removal may have freed a
	// unit. One unit can be drawn several times, and loses its first buff of the type each time.
	for (int removed = 0; float(removed) < count; removed++) {
		FightUnits carriers = Carriers(side, type);
		if (carriers.empty()) return;
		FightUnit &unit = *carriers[ThisFight::Roll(int(carriers.size()))];
		auto buff = FirstOfType(unit, type);
		// The ID has to be read before the erase, which ends the iterator.
		purification.PurificationBuffData[AsText(ThisFight::Code(unit))].push_back((*buff)->ID);
		unit.BuffList.erase(buff);
	}
}

void SideEffects::Purification(const Records<NewFightBuffInfo> &buffInfos, const FightSide &SquareDic, int EffectID) {
	constexpr int Waiting = -1;
	int type = EffectID == Effects::Cleanse ? Effects::Harmful : Effects::Beneficial;
	for (const auto &buff : buffInfos) {
		// Carriers are checked for each waiting buff, since the one before may have removed the
		// last. A buff that finds nothing stays at -1 and waits on.
		if (buff->ContinueRound != Waiting || buff->EffectID != EffectID || Carriers(SquareDic, type).empty()) continue;
		buff->ContinueRound = ThisFight::Round();
		if (const Skill *skill = Skill::Find(buff->ID)) RemoveBuffs(SquareDic, type, skill->P(0), *buff);
	}
}

static void Collect(OrderedMap<int, std::vector<std::string>> &to, const FightSide &side,
                    OrderedMap<int, int> FightUnit::*notes) {
	ForUnits(side, [&](FightUnit &unit) {
		// Units without notes are passed over, so that the record gets no empty entry for them. A
		// note of 30 under ID 12 becomes "12_30".
		if ((unit.*notes).empty()) return;
		for (auto [id, amount] : unit.*notes) to[ThisFight::Code(unit)].push_back(AsText(id) + "_" + AsText(amount));
		(unit.*notes).Clear();
	});
}

void SideEffects::AddUpUseBuff(FightRecord &record, const FightSide &SquareDic) {
	Collect(record.UnitTriggerBuffDic, SquareDic, &FightUnit::UseBuffDic);
}

void SideEffects::AddUpUseTalisman(FightRecord &record, const FightSide &SquareDic) {
	Collect(record.UnitTriggerTalisman, SquareDic, &FightUnit::UseTalisman);
}

void SideEffects::AddUpUses(FightRecord &record) {
	for (bool players : {true, false}) {
		AddUpUseBuff(record, ThisFight::Data().Side(players));
		AddUpUseTalisman(record, ThisFight::Data().Side(players));
	}
}
