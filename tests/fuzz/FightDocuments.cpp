// Any fight document is taken whole or changes nothing, and what was taken can be written and read again.

#include "engine/base/Report.h"
#include "game/fight/engine/records/FightProgress.h"
#include "tests/fuzz/OddJson.h"

#include <cstdlib>

namespace {

/// The hero against one monster.
FightProgress Sides() {
	// Each call makes fight data and units of its own, so two fights from here start equal but
	// share nothing, which the comparisons in Read need.
	FightProgress fight{.fightData = std::make_shared<NewFightData>()};
	fight.fightData->HeroSquareDic[0] = {std::make_shared<FightUnit>(FightUnit{.UnitType = UnitTypes::Hero})};
	fight.fightData->MonsterSquareDic[1] = {
	    std::make_shared<FightUnit>(FightUnit{.UnitType = UnitTypes::Monster, .ColumnNum = 1})};
	return fight;
}

/// A document in which every list and map has an entry.
Json WholeDocument() {
	constexpr int Hero = 10100, Monster = 30200;
	FightProgress fight = Sides();
	auto buff = std::make_shared<NewFightBuffInfo>();
	buff->PurificationBuffData["10100"] = {8};
	// One shared buff stands in both lists and again in EndBuff below, so a change to it shows in
	// all three places.
	fight.fightData->HeroBuffInfos = fight.fightData->MonsterBuffInfos = {buff};
	fight.fightData->EnemyDailyBuffIDs = {1};
	fight.fightData->EnemyTotemFightData.Init("705554,0,705611_10000_2");
	fight.fightData->ForAllUnits([](FightUnit &unit) {
		// Elements with default values are enough here. An empty list would give the edits no
		// element to go into.
		unit.passiveEffectsDatas.emplace_back();
		unit.passiveTriggerRecords.emplace_back();
		unit.ShieldDatas.emplace_back();
		unit.UnitHpDatas.emplace_back();
		unit.ShieldNumDic[1][0] = 12.5f;
		unit.HaloSkillDic[1].emplace_back();
		unit.HaloSkillTriggerHintDic[1][0] = {"hint"};
		unit.dailyBuffFightData.AttribNoDailyBuffDic["1"] = "5";
	});
	auto record = std::make_shared<FightRecord>(FightRecord{.AttCode = Hero, .SkillID = {1}});
	record->skillEffectsRecords[20200] = {{.PointToUnitCode = {Monster}}};
	record->DefendCode[0] = {{.UnitCode = Monster, .SpecialDamageList = {"line"}}};
	record->UnitTriggerBuffDic[Hero] = record->UnitTriggerTalisman[Monster] = {"2_30"};
	record->EndBuff[Monster] = {buff};
	record->ReLiveSelfDic[Hero] = record->UnitHpDic[Monster] = 7;
	fight.RoundFightProgressDic[1] = {record};
	fight.OrderDic[1] = fight.NoViewDic[2] = {{UnitTypes::Monster, 1}};
	fight.CannotAttDic[1] = fight.CannotUseSkillDic[2] = {Hero};
	fight.HeroHaloSkillIDs["Ann"] = {"20_1_text"};
	// The dead list points to the same monster that still stands in square 1.
	fight.InjuredUnitDatas[Injuries::Death] = fight.fightData->MonsterSquareDic[1];
	return fight.FightProcessToJson();
}

// Reads a document into one of two equal fights. After a refusal that fight must write the same
// text as before. After a success its own JSON must be accepted by the second fight, and both must
// then write the same text.
void Read(const Json &document) {
	FightProgress fight = Sides(), again = Sides();
	std::string before = fight.FightProcessToText();
	if (!fight.AnalyzeFightProcessJson(document)) {
		if (fight.FightProcessToText() != before) std::abort();
		return;
	}
	// The second fight has not seen the document, so whatever the written JSON lost shows as a
	// difference between the texts.
	if (!again.AnalyzeFightProcessJson(fight.FightProcessToJson())) std::abort();
	if (again.FightProcessToText() != fight.FightProcessToText()) std::abort();
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t *data, size_t size) {
	static const Json whole = [] {
		ListenToReports([](Severity, std::string_view) {});
		// The unedited document has to be accepted, or the edits below would only damage something
		// that is refused anyway.
		if (!Sides().AnalyzeFightProcessJson(WholeDocument())) std::abort();
		return WholeDocument();
	}();
	std::string_view bytes(reinterpret_cast<const char *>(data), size);
	// Bytes that are not JSON end here, and the edited document below is tried for every input.
	if (auto document = Json::Parse(bytes)) Read(*document);
	Input input(bytes);
	Json edited = whole;
	// One to three edits, each made on the result of the one before: a draw of 5 leaves 2 and
	// gives three.
	for (int edits = 1 + input.Next() % 3; edits > 0; edits--) edited = Edited(edited, input);
	Read(edited);
	return 0;
}
