/*
 * Turns a fight into JSON for exchange and reads that JSON back into line-ups that already stand.
 * Each side is written as an object of columns holding arrays of units, followed by the side
 * buffs, the buffs of the day and one string of totems per side. Reading creates no units: it
 * finds each by its place and lets it take in its own part. Both sides must therefore be lined up
 * before Load runs.
 */
#include "game/fight/engine/records/NewFightData.h"

#include "engine/base/Json.h"
#include "game/modes/festivals/DailyBuffModule.h"

#include <algorithm>

namespace {

const char *SideKey(bool players) { return players ? "HeroSquareDic" : "MonsterSquareDic"; }
const char *TotemKey(bool players) { return players ? "PlayerTotemFightData" : "EnemyTotemFightData"; }

void SaveSide(const FightSide &side, JsonWriter &to) {
	to.BeginObject();
	for (const auto &[column, units] : side) {
		SavedParts::Key(to, column);
		to.BeginArray();
		for (const auto &unit : units) unit->SaveFightData(to);
		to.EndArray();
	}
	to.EndObject();
}

/// The unit of a column that stands where the written one stood; null when none does.
FightUnit *UnitOf(const Json &written, const Records<FightUnit> &units) {
	int column = 0, line = 0;
	SavedAs<int>::Read(column, written["ColumnNum"]);
	SavedAs<int>::Read(line, written["StartPoint"]);
	auto found =
	    std::ranges::find_if(units, [&](auto &unit) { return unit->ColumnNum == column && unit->StartPoint == line; });
	return found == units.end() ? nullptr : found->get();
}

void LoadSide(FightSide &side, const Json &json) {
	for (size_t i = 0; i < SavedParts::CountMembers(json); i++) {
		const auto &[name, written] = json.Members()[i];
		int column = 0;
		SavedParts::ReadMember(json, i, column);
		// A column whose last unit was taken off stays in the writer's side, and a rebuilt one has none.
		if (SavedParts::CountElements(written) == 0) continue;
		// A missing column ends the load with an error, but a unit whose place in the column is
		// empty is just passed over.
		const Records<FightUnit> *units = side.Find(column);
		if (!units) throw SaveError(name + ": the line-up has no such column");
		for (const Json &one : written.Elements())
			if (FightUnit *unit = UnitOf(one, *units)) unit->LoadFightData(one);
	}
}

} // namespace

void NewFightData::SaveFightData(JsonWriter &to) {
	// Refreshed at each writing, so saving changes the fight itself.
	PlayerDailyBuffIDs = DailyBuff::DailyBuffModule::Instance->buffIdList;
	to.BeginObject();
	for (bool players : {true, false}) {
		to.Key(SideKey(players));
		SaveSide(Side(players), to);
	}
	SideMembers().Write(this, to);
	for (bool players : {true, false}) {
		std::string totems = Totems(players).GetSaveData();
		// Without totem text the key is left out.
		if (totems.empty()) continue;
		to.Key(TotemKey(players));
		to.Value(totems);
	}
	to.EndObject();
}

void NewFightData::Load(const Json &json) {
	SideMembers().Read(this, json);
	for (bool players : {true, false}) {
		LoadSide(Side(players), json[SideKey(players)]);
		std::string totems;
		SavedAs<std::string>::Read(totems, json[TotemKey(players)]);
		Totems(players).Init(totems);
	}
}
