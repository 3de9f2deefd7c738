/*
 * Turns the saved line-up into a JSON snapshot through PVPModule and reads snapshots back as units
 * on a board, comparing places, levels, attributes and combat power. AnalysisSquareData expects
 * the snapshot under "data" and AnalysisSquareData_2 expects it bare; both fill the monsters'
 * side, while AnalysisSquareData_3 fills the heroes' side. Damaged or outdated snapshots are then
 * read to see what is left out. The fixture's `fight` lives through a whole test, so a later
 * reading also shows what an earlier one left behind.
 */
#include "game/app/text/TimeFormat.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/replay/views/UnitLooks.h"
#include "game/modes/arena/PVPModule.h"
#include "game/save/FileSaveData.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/units/Hero.h"
#include "tests/game/fight/campaign/Campaigner.h"

#include <gmock/gmock.h>

using enum PetProjectionType;

namespace {

class Snapshots : public testing::Test, public Campaigner {
protected:
	// `hero` is declared further down but is bound before this body runs. Emptying the pet house
	// leaves just the pets a test places itself, and "53" is the key of the line-up that the
	// snapshots take.
	Snapshots() {
		PlayerData::GetPetHouse().clear();
		hero.ProjectionDataDic["53"] = "2_0";
	}
	static std::shared_ptr<Pet> Placed(int species, int level, const std::string &place) {
		auto pet = AddPet(species, level);
		pet->ProjectionDataDic["53"] = place;
		return pet;
	}
	// Writes the board as one text in the order of ForAllUnits, so a single comparison covers who
	// stands there, where, and how strong.
	static std::string Units(const NewFightData &fight) {
		std::vector<std::string> all;
		fight.ForAllUnits([&](FightUnit &unit) {
			all.push_back(Format("{0}:{1} awake {2}, level {3}", NewFightUnitCode::GetUnitCode(fight, unit),
			                     unit.UnitID, unit.AwakeLv, unit.UnitLv));
		});
		return Join(all, "; ");
	}
	/// A snapshot with one hero.
	static Json WithHero(const Json &changes = Json::Object()) {
		Json hero = Json::Object().Set("heroID", "1").Set("position", "2_0");
		hero.Set("attribute", Json::Object().Set("1", "500").Set("4", "30"));
		// A change replaces the default of the same key as a whole: giving "attribute" drops both
		// default attributes instead of adding to them.
		for (const auto &[key, value] : changes.Members()) hero.Set(key, value);
		return Json::Object().Set("hero", hero);
	}

	HeroInfo &hero = *PlayerData::GetHero();
	NewFightData fight;
};

} // namespace

TEST_F(Snapshots, BringTheSameLineUpToAnotherBoard) {
	// Stored as 2, the awakening is expected on the board as 3.
	Placed(Boarlet, 12, "0_1")->awakenLv = 2;
	Placed(Albatross, 3, "2_1");
	AddPet(Dog)->ProjectionDataDic["54"] = "0_0"; // stands in another line-up
	MonthCardManager::IsBuyMonthCard = true;
	MonthCardManager::Present().MonthCardSkillIDs = {0, 3, 999999};
	FileSaveData::Me->GSystem.LoginCallBack.userID = "1000007";

	// The inner call builds the board for this kind of fight, the outer one turns that board into
	// the snapshot.
	Json snapshot = PVPModule::GetFightData(PVPModule::GetFightData(PVP挑战));
	EXPECT_EQ(snapshot["userID"], Json("1000007"));
	EXPECT_EQ(snapshot["dailyBuffUpDays"].Int(), TimeFormat::GetNowDay());
	// 28800 seconds are eight hours, by which the date lies behind GetNowSecondsTime.
	EXPECT_EQ(snapshot["date"].Int64(), int64_t(TimeFormat::GetNowSecondsTime()) - 28800);
	EXPECT_EQ(snapshot["hero"]["attribute"].Size(), 25u);
	EXPECT_FALSE(snapshot["hero"]["attribute"].Has("29"));
	EXPECT_EQ(snapshot["petList"][0]["combat"].AsText(),
	          AsText(PVPModule::GetCombat(*PlayerData::GetPetHouse()[0], true)));

	// Writing and parsing again makes sure the snapshot survives as text and not just as an object
	// in memory.
	PVPModule::AnalysisSquareData(fight, Json::Object().Set("data", *Json::Parse(snapshot.Write())));
	NewFightUnitCode::InitMatrices(fight);
	// The first digit depends on side and kind: here the hero has 4 and pets have 5, and on the
	// heroes' side further down they have 1 and 2. The dog is missing because its place belongs to
	// "54".
	EXPECT_EQ(Units(fight), "40300:1 awake 0, level 0; 50301:11020 awake 1, level 3; 50100:11002 awake 3, level 12");
	EXPECT_EQ(fight.EnemyMonthCardSkill, std::vector{3}) << "only skills that exist";
	// The snapshot holds rounded attributes, so the combat power may differ by a few points.
	EXPECT_NEAR(PVPModule::GetAllCombat(fight, fight.MonsterSquareDic), PVPModule::GetAllCombat(), 3);
	EXPECT_EQ(fight.MonsterSquareDic[2][0]->MaxHp, Truncate(Hero::GetHeroAttrib(Attributes::Hp)));

	PVPModule::AnalysisSquareData_3(fight, snapshot);
	NewFightUnitCode::InitMatrices(fight);
	EXPECT_THAT(Units(fight),
	            testing::StartsWith("10300:1 awake 0, level 0; 20301:11020 awake 1, level 3; 20100:11002 "));
	EXPECT_NEAR(PVPModule::GetAllCombat(fight, fight.HeroSquareDic), PVPModule::GetAllCombat(), 3);
	FightUnit &hisHero = *fight.HeroSquareDic.begin()->second[0];
	EXPECT_EQ(UnitLooks::Name(hisHero), NewFightTypeModule::GetUnitName(hisHero)) << "a teammate is not the player";

	NewFightData own = PVPModule::GetFightData(PVP挑战);
	NewFightTypeModule::InitHeroUnit_2(own, true, NewFightType::巅峰对决);
	EXPECT_EQ(UnitLooks::Name(*own.HeroSquareDic[2][0]), "主角");
	NewFightTypeModule::InitHeroUnit_3(own, true, NewFightType::巅峰对决);
	EXPECT_EQ(UnitLooks::Name(*own.MonsterSquareDic[2][0]), "主角") << "as his opponent saw it";
}

TEST_F(Snapshots, HaveNoHeroWhoStandsNowhere) {
	hero.ProjectionDataDic.Clear();
	Json snapshot = PVPModule::GetFightData();
	// The key must be there with a null value, whereas dailyBuffIDs below must be missing
	// altogether.
	EXPECT_TRUE(snapshot.Has("hero") && snapshot["hero"].IsNull());
	EXPECT_EQ(snapshot["petList"].Write() + snapshot["monthCardSkillIDList"].Write(), "[][]");
	EXPECT_FALSE(snapshot.Has("dailyBuffIDs"));
	PVPModule::AnalysisSquareData_2(fight, snapshot);
	EXPECT_TRUE(fight.MonsterSquareDic.empty());
}

TEST_F(Snapshots, RoundAttributesHalfToEven) {
	constexpr int HomeAttack = Attributes::HomeAttack; // nothing else changes it
	float base = Hero::GetHeroAttrib(HomeAttack);
	// 3.125 and 3.375 are exact in binary and so real ties, which go to the even digit: 3.12 and
	// 3.38. 12.345f is stored slightly above its decimal value and goes up to 12.35.
	for (auto [value, text] :
	     {std::pair(3.125f, "3.12"), {3.375f, "3.38"}, {12.345f, "12.35"}, {350, "350"}, {12.5f, "12.5"}}) {
		// Attributes count from 1 and the list from 0. Storing the value less the base makes the
		// total come out as the value itself.
		hero.AttribList[HomeAttack - 1] = AsText(value - base);
		EXPECT_EQ(PVPModule::GetHero(PVP挑战)["attribute"][AsText(HomeAttack)], Json(text));
	}
}

TEST_F(Snapshots, LoseTheBuffsOfAnotherDay) {
	struct {
		int day;
		const char *buffs;
		float attack;
		int hp;
	} const cases[] = {{0, "[7]", 30, 500}, {-1, "[]", 20, 400}};
	for (auto [day, buffs, attack, hp] : cases) {
		Json own =
		    *Json::Parse(R"({"AttribNoDailyBuffDic": {"1": "400", "4": "20"}, "DailyBuffProvideSkillSets": [3]})");
		own.Set("DailyDay", TimeFormat::GetNowDay() + day);
		Json snapshot = WithHero(Json::Object().Set("dailyBuffFightData", own));
		snapshot.Set("dailyBuffUpDays", TimeFormat::GetNowDay() + day).Set("dailyBuffIDs", Json::Array().Add(7));
		// Clears the units but not EnemyDailyBuffIDs, so the second reading has to drop the id
		// that the first one left.
		fight.MonsterSquareDic.Clear();
		PVPModule::AnalysisSquareData_2(fight, snapshot);
		FightUnit &unit = *fight.MonsterSquareDic[2].at(0);
		EXPECT_EQ(NewFightTypeModule::GetUnitAttrib(fight, unit, Attributes::AllAttacks), attack);
		EXPECT_EQ(unit.Hp, hp);
		EXPECT_EQ(unit.dailyBuffFightData.DailyBuffProvideSkillSets.size(), day == 0 ? 1u : 0u);
		EXPECT_EQ(fight.EnemyDailyBuffIDs.size(), day == 0 ? 1u : 0u) << "also where an earlier enemy had some";
	}
}

TEST_F(Snapshots, LeaveOutWhoCannotStandThere) {
	// An unknown or null hero, a place without its second number, and places off the board. The
	// board is never cleared in between, so one unit let in by mistake would fail the following
	// checks too.
	for (const char *change : {R"({"heroID": "777"})", R"({"heroID": null})", R"({"position": "2"})",
	                           R"({"position": "5_0"})", R"({"position": "-1_0"})", R"({"position": "2_4"})"}) {
		PVPModule::AnalysisSquareData_2(fight, WithHero(*Json::Parse(change)));
		EXPECT_TRUE(fight.MonsterSquareDic.empty()) << change;
	}
	// Wrong kinds of value must be passed over without stopping the reading: a number for the
	// hero, and among the pets a number, an empty object and one without a place.
	PVPModule::AnalysisSquareData_2(fight, *Json::Parse(R"({"hero": 5, "petList": [1, {}, {"ID": "11002"}]})"));
	PVPModule::AnalysisSquareData(fight, Json());
	EXPECT_TRUE(fight.MonsterSquareDic.empty());
}

TEST_F(Snapshots, TellTheirCombatPower) {
	Json attributes = *Json::Parse(R"({"1": "300", "4": "30", "5": "10", "9": "10", "14": "10", "15": "90", "16": "5",
		"17": "500", "18": "50", "19": "7", "20": "300", "21": "50", "22": "3", "23": "400", "24": "150", "25": "2"})");
	PVPModule::AnalysisSquareData_2(fight, WithHero(Json::Object().Set("attribute", attributes)));
	// 40 attack, 10 defence, 417 of the single ones, 520 + 320 + 460 of chances with their powers
	EXPECT_EQ(PVPModule::GetAllCombat(fight, fight.MonsterSquareDic), 1767);

	auto pet = Placed(Boarlet, 1, "0_0");
	// tmp_Combat keeps the last figure. Asked with true, GetCombat returns it as it is; with false
	// it counts anew and stores the result, which the next call with true then returns.
	pet->tmp_Combat = 1500;
	EXPECT_EQ(PVPModule::GetCombat(*pet, true), 1500);
	int fresh = PVPModule::GetCombat(*pet, false);
	EXPECT_NE(fresh, 1500);
	EXPECT_EQ(PVPModule::GetCombat(*pet, true), fresh);
	EXPECT_EQ(PVPModule::GetAllCombat(), fresh + PVPModule::GetCombat(hero));

	pet->StarStrengthenLV = 24; // its attributes have fractions now
	fight.UnitList = {pet};
	// The unit on the board has no attributes of its own here: UnitIndex 0 leads to the pet in
	// UnitList, whose combat power must come out the same.
	FightUnit onBoard{.UnitType = UnitTypes::Pet, .UnitID = Boarlet, .UnitIndex = 0};
	EXPECT_EQ(PVPModule::GetCombat(fight, onBoard), PVPModule::GetCombat(*pet, false));
}
