/*
 * Checks the daily luck: how long buffs are held when the calendar moves on or back, which ones
 * are offered, how an offer outlives a restart, and how a buff reaches the units of a fight. The
 * tests set the date and call ClearBuffByTime, which makes the module compare that date with the
 * one it knows. The offers are tried through the real panel.
 */
#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "tables/Daily_buff_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/tasks/Calendar.h"

#include <gtest/gtest.h>

using namespace DailyBuff;

namespace {

constexpr int Attack1 = 709501, Attack2 = 709502, AllWeek = 709527; // two grades of a line, and one that lasts a week

class DailyBuffs : public testing::Test {
protected:
	DailyBuffs() { game.Begin("settled"); }
	DailyBuffModule &Luck() { return *DailyBuffModule::Instance; }
	Game game;
};

} // namespace

TEST_F(DailyBuffs, LastADayOrAWeek) {
	SetCalendar({2026, 3, 2, 12}); // a Monday
	// The module has to meet this date before a buff is added, or the first look later on would be
	// a change of day.
	Luck().ClearBuffByTime();
	float attack = Hero::GetHeroAtt(true), blow = Hero::GetHeroAttrib(Attributes::FirstAttack, true);
	EXPECT_TRUE(Luck().AddBuff(Attack1) && Luck().AddBuff(AllWeek));
	EXPECT_FALSE(Luck().AddBuff(Attack1)) << "it is held";
	EXPECT_EQ(Luck().GetBuffEffect(4, DailyBuffModule::Heroes, 1), 7);
	EXPECT_GT(Hero::GetHeroAtt(true), attack);
	EXPECT_GT(Hero::GetHeroAttrib(Attributes::FirstAttack, true), blow) << "fights on maps add up single attacks";
	EXPECT_LT(Hero::GetHeroAtt(true), attack * 1.3f) << "felt, not decisive";
	EXPECT_TRUE(Luck().AddBuff(Attack2));
	EXPECT_EQ(Luck().buffIdList, (std::vector{Attack2, AllWeek})) << "the better one takes the place of its like";
	// A jump back of years and the return to the same day must not cost a buff.
	SetCalendar({2020, 1, 1});
	Luck().ClearBuffByTime();
	SetCalendar({2026, 3, 2, 13});
	Luck().ClearBuffByTime();
	EXPECT_EQ(Luck().buffIdList, (std::vector{Attack2, AllWeek})) << "it was still the same day";
	SetCalendar({2026, 2, 28});
	Luck().ClearBuffByTime();
	EXPECT_EQ(Luck().buffIdList, (std::vector{Attack2, AllWeek})) << "the clock was wrong, and is put right";
	// A year ahead both have run out. They come back below when the date returns, so what a later
	// date clears is not lost for good.
	SetCalendar({2027, 3, 2, 12});
	Luck().ClearBuffByTime();
	EXPECT_EQ(Luck().buffIdList, std::vector<int>{});
	SetCalendar({2026, 2, 28});
	Luck().ClearBuffByTime();
	EXPECT_EQ(Luck().buffIdList, (std::vector{Attack2, AllWeek})) << "it was wrong again";
	// 28 February 2026 is a Saturday, so this Monday begins a new day and a new week, and the one
	// that lasts a week ends too.
	SetCalendar({2026, 3, 2, 12});
	Luck().ClearBuffByTime();
	EXPECT_EQ(Luck().buffIdList, std::vector<int>{}) << "days later";
	EXPECT_TRUE(Luck().AddBuff(Attack2) && Luck().AddBuff(AllWeek));
	// One minute past midnight is enough to end the buff of the day; the other one lasts until
	// Monday the 9th.
	SetCalendar({2026, 3, 3, 0, 1});
	Luck().ClearBuffByTime();
	EXPECT_EQ(Luck().buffIdList, std::vector{AllWeek});
	SetCalendar({2026, 3, 9});
	Luck().ClearBuffByTime();
	EXPECT_TRUE(Luck().buffIdList.empty());
	EXPECT_EQ(Hero::GetHeroAtt(true), attack);
}

TEST_F(DailyBuffs, OffersOnlyWhatCanBeTaken) {
	for (auto &row : CSV::Daily_buff_def::ms_table)
		if (row.buff_type() == 0 && !Luck().BuffIsFull()) Luck().AddBuff(row.id());
	ASSERT_TRUE(Luck().BuffIsFull());
	// Eight are kept, so that there is room again while many buffs are already held and may not be
	// offered.
	Luck().buffIdList.resize(8);
	for (int seed = 0; seed < 60; seed++) {
		// An offer waits until it is answered, so the old one has to go before a new one can be
		// drawn.
		Luck().ClearSelectData();
		auto offer = Luck().GetExhibitionBuff(seed % 2 ? BuffUpdataTypeEnum::Diamond : BuffUpdataTypeEnum::AD);
		ASSERT_EQ(offer.size(), 4u);
		for (int id : offer) EXPECT_TRUE(Luck().CanAdd(id)) << id;
	}
	// With eight held the last place is 7, so 8 is out of range. The second is refused because
	// that buff is held in place 1 already.
	EXPECT_FALSE(Luck().CanReplace(8, Attack1) || Luck().CanReplace(0, Luck().buffIdList[1]));
	EXPECT_TRUE(Luck().ReplaceBuff(0, Attack1));
}

/// Also when it was paid for, and the game ends.
TEST_F(DailyBuffs, AnOfferWaitsForTheChoice) {
	// Gives the name on the first card, or an empty text if no offer was opened. The short pass
	// lets the panel fill its cards before they are read.
	auto enter = [&](PushUIEnum place) {
		bool isOpen = DailyBuffModule::PushDailyBuff(place);
		game.Pass(0.1);
		return isOpen ? Canvas::Node()->At("DailyBuffSelectPanel/Cards/1/Name")->Get<Text>()->text : "";
	};
	ASSERT_NE(enter(PushUIEnum::争霸赛), "");
	Luck().OfferAnew(BuffUpdataTypeEnum::Diamond);
	// A copy, because the restart below replaces what the module holds.
	std::vector<int> offered = Luck().offered;
	// Do gives back a complaint if a step fails, so false means that it went well.
	EXPECT_FALSE(PlayHand().Do("later 1s"));
	game.Restart();
	EXPECT_FALSE(PlayHand().Do("resume"));
	std::string first = DescFormat::GetDesc(CSV::Daily_buff_def::Get(offered.at(0))->name());
	EXPECT_EQ(enter(PushUIEnum::群岛争夺), first);
	EXPECT_EQ(Luck().offered, offered);
	EXPECT_EQ(Luck().paidOffers, 1);
	EXPECT_FALSE(PlayHand().Do("tap DailyBuffSelectPanel/Skip"));
	EXPECT_EQ(Luck().offered, offered) << "he is asked first";
	EXPECT_FALSE(PlayHand().Do("tap SmallHintPanel/True"));
	EXPECT_TRUE(Luck().offered.empty());
	EXPECT_NE(enter(PushUIEnum::群岛争夺), "") << "the first one of this place was still to come";
	EXPECT_EQ(Luck().paidOffers, 0);
	Luck().OfferAnew(BuffUpdataTypeEnum::AD);
	EXPECT_FALSE(PlayHand().Do("tap DailyBuffSelectPanel/Skip"));
	EXPECT_FALSE(PlayHand().Do("wait 0.3"));
	EXPECT_FALSE(PlayHand().Do("tap SmallHintPanel/False"));
	EXPECT_FALSE(Luck().offered.empty()) << "an advert is a price, too";
}

TEST_F(DailyBuffs, ChoosingTheStrongestLeavesTheLineUpAsItIs) {
	ChangedRows skill(CSV::Daily_buff_def::ms_table,
	                  R"([{"id": 709501, "effect_type": [2], "para1": [2], "para2": [0], "is_percent": [0],
		"point_to_object": [4], "point_to_object_para1": [0], "point_to_object_para2": [5], "point_to_object_para3": [1]}])");
	NewFightData fight;
	for (int health : {10, 30, 20}) {
		auto unit = std::make_shared<FightUnit>();
		unit->UnitType = UnitTypes::Pet;
		unit->UnitIndex = -1;
		unit->AttribDic["1"] = AsText(health);
		unit->MaxHp = health;
		fight.HeroSquareDic[0].push_back(unit);
	}
	fight.IsUseServerData = true;
	// Copies the pointers and not the units: the comparison below shows that the order is
	// untouched, and the effects can be read through either list.
	auto before = fight.HeroSquareDic[0];
	ASSERT_TRUE(Luck().AddBuff(Attack1));
	DailyBuffModule::InitUnitDailyBuff(fight);
	EXPECT_EQ(fight.HeroSquareDic[0], before);
	int chosen = 0;
	for (auto &unit : before) chosen += int(unit->dailyBuffFightData.DailyBuffProvideSkillSets.size());
	EXPECT_EQ(chosen, 1);
	// The second unit has the most health, 30 against 10 and 20, so choosing by strength must not
	// take the first one in the row.
	EXPECT_EQ(before[1]->dailyBuffFightData.DailyBuffProvideSkillSets, std::vector{2});
	EXPECT_EQ(before[1]->dailyBuffFightData.AttribNoDailyBuffDic["1"], "30");
}
