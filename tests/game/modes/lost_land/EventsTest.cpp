/*
 * Meets the events of an exploration one kind at a time and checks what they take, give and leave
 * in the list, then turns to locked boxes, the hero's health before a boss, and skills. Meet
 * changes the rows, sets out and plays the rounds, in this order, so that the rounds find the
 * wanted event. Events are addressed by their index in EventList, and a finished one is removed,
 * so the next moves to its index. A price and its prize have to go together or not at all.
 */
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/modes/lost_land/LostLandBossPanel.h"
#include "game/modes/lost_land/LostLandEvents.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/modes/lost_land/camp/LostLandSkillModule.h"
#include "game/modes/lost_land/events/BoxTerms.h"
#include "game/modes/lost_land/events/LostLandTurntablePanel.h"
#include "game/modes/lost_land/events/LostLandUnLockPanel.h"
#include "game/modes/lost_land/events/WheelOfFortune.h"
#include "game/save/FileSaveData.h"
#include "game/units/HeroInfo.h"
#include "tables/raffle_def.h"
#include "tests/game/modes/lost_land/LostLand.h"
#include "tests/game/net/Online.h"

namespace {

using Land = LostLandModule;
using Events = LostLandEvents;

class LostLandEventsTest : public LostLandTest {
protected:
	/// The hero has come upon so many of that event.
	void Meet(int kind, const std::string &columns, int times = 1) {
		PutEverywhere(kind, columns);
		SetOut(1000);
		Land::UpdateRound(times);
		// A failed ASSERT ends Meet but not the test that called it, which then goes on with the
		// wrong number of events.
		ASSERT_EQ(land().EventList.size(), size_t(times));
	}
	/// A wheel with one free spin and two more, on which only the third field can win: 2 timber.
	void MeetWheel() {
		// The other fields would give 9 of their item, so 2 timbers prove the field as well as the
		// count.
		Change(CSV::raffle_def::ms_table, R"([{"id": 9001, "drop_rand_pos": [0, 0, 10000, 0, 0, 0, 0, 0],
			"item_types": [1, 1, 1, 1, 1, 1, 1, 1], "item_ids": [10000, 10000, 10002, 10000, 10000, 10000, 10000, 10000],
			"item_nums": [9, 9, 2, 9, 9, 9, 9, 9], "diamonds": 20, "retry_times": 2}])");
		Meet(Events::Wheel, R"("event_paras1": [1], "event_paras2": [9001])");
	}
	static int OwnedTimber() { return Owned(PropType::Material, Timber); }
};

} // namespace

TEST_F(LostLandEventsTest, AWheelGivesWhatItDrewBeforeItTurns) {
	MeetWheel();
	Open<LostLandTurntablePanel>()->Init(0);
	Do("tap LostLandTurntablePanel/True");
	EXPECT_EQ(OwnedTimber(), 2);
	EXPECT_EQ(land().EventList[0]->UseTimes, 0);
	EXPECT_EQ(land().DropList.back()->Num, 2);
	// The prize was booked with the tap, so leaving in mid-turn loses nothing and books nothing
	// twice. It does end the event, although two paid spins were open.
	Do("tap LostLandTurntablePanel/Ret"); // while it turns
	EXPECT_TRUE(land().EventList.empty());
	EXPECT_EQ(OwnedTimber(), 2);
}

TEST_F(LostLandEventsTest, AWheelTellsItsPrizesInTheLanguageOfToday) {
	MeetWheel();
	WheelOfFortune wheel(land().EventList[0]);
	land().EventList[0]->RewardDesc = "第1次：石头*9\n"; // as earlier versions have kept it
	wheel.SpinForFree();
	std::string before = wheel.Winnings();
	EXPECT_TRUE(before.starts_with("第1次：石头*9\n第2次")) << before;
	// The same wheel is asked again in another language. The old line was kept as text and stays
	// as it is, counting as the first spin; the new one has to be put together again at each call.
	FileSaveData::Me->GSystem.language = 2;
	EXPECT_EQ(wheel.Winnings(), "第1次：石头*9\n" + Format(Word(1121), 2) + Word(Words::Colon) +
	                                PropModule::GetPropName(PropType::Material, Timber) + "*2\n");
	EXPECT_NE(wheel.Winnings(), before);
}

TEST_F(LostLandEventsTest, ASpinIsPaidAndWonTogetherOrNotAtAll) {
	struct {
		const char *answer;
		int diamonds, timber;
	} const cases[] = {{"code 20000", 50, 0}, {"code 500", 50, 0}, {"", 30, 2}};
	MeetWheel();
	Online::LogIn(game, 50);
	// With the hint off the tap pays at once instead of asking, and with UseTimes at 0 there is no
	// free spin to use first.
	FileSaveData::Me->GSystem.IsNeedShowRaffleHint = false;
	land().EventList[0]->UseTimes = 0;
	for (auto &[answer, diamonds, timber] : cases) {
		SCOPED_TRACE(answer);
		BackpackModule::ResetPropNum(PropType::Material, Timber, 0);
		if (*answer) Online::Do(std::string("spoil /pay/consumeGoods ") + answer);
		Open<LostLandTurntablePanel>()->Init(0);
		Do("tap LostLandTurntablePanel/True");
		game.Pass(1);
		EXPECT_EQ(Owned(PropType::Diamond, 200), diamonds);
		EXPECT_EQ(OwnedTimber(), timber);
		EXPECT_EQ(land().EventList[0]->DiamondsTimes, timber / 2);
		LoadPanel::ClearPanel();
		game.Pass(0.1);
	}
}

TEST_F(LostLandEventsTest, WhoDeclinesAPaidSpinIsAskedAgain) {
	MeetWheel();
	Online::LogIn(game, 50);
	land().EventList[0]->UseTimes = 0;
	Open<LostLandTurntablePanel>()->Init(0);
	for (int i = 0; i < 2; i++) {
		Do("tap LostLandTurntablePanel/True");
		Do("tap LostLandTurntablePanel/Ask/False");
	}
	EXPECT_EQ(Owned(PropType::Diamond, 200), 50);
	Do("tap LostLandTurntablePanel/True");
	Do("tap LostLandTurntablePanel/Ask/True");
	EXPECT_EQ(Owned(PropType::Diamond, 200), 30);
}

TEST_F(LostLandEventsTest, AnErrandTakesAllThatItWantsOrNothing) {
	constexpr int Stone = 10000;
	Meet(Events::Delivery, R"("event_paras1": [1, 1], "event_paras2": [10000, 10009], "event_paras3": [5, 1])", 2);
	// This is not set again for the second try. So if the failed one, with 4 stones instead of 5,
	// had taken this item, the second would fail too.
	BackpackModule::ResetPropNum(PropType::Material, 10009, 1);
	for (auto [stones, isEnough] : {std::pair{4, false}, {5, true}}) {
		BackpackModule::ResetPropNum(PropType::Material, Stone, stones);
		EXPECT_EQ(Events::Deliver(0), isEnough);
		EXPECT_EQ(Owned(1, Stone), isEnough ? 0 : stones);
		EXPECT_EQ(OwnedTimber(), isEnough ? 3 : 0);
		EXPECT_EQ(land().EventList.size(), isEnough ? 1u : 2u);
	}
}

TEST_F(LostLandEventsTest, APathLeadsOnForFree) {
	// The first round has opened 1 box, and the path adds 3 that take no supplies. Its own event
	// goes and three new ones come: 1 - 1 + 3 = 3.
	Meet(Events::Path, R"("event_paras1": [0, 10000], "event_paras2": [9, 3])");
	double supplies = land().ResourceValue;
	Events::Pass(0);
	EXPECT_EQ(land().ExploreBoxNum, 4);
	EXPECT_EQ(land().PassRoundTimes, 3);
	EXPECT_EQ(land().ResourceValue, supplies);
	EXPECT_EQ(land().EventList.size(), 3u) << "one for each round, and the first is gone";
}

TEST_F(LostLandEventsTest, APurgeBeatsABossOnce) {
	Meet(Events::Boss, R"("event_paras1": [50101])", 2);
	// One purge for two bosses: the first call wins and uses it up, the second finds none and
	// changes nothing.
	land().PurgingTimes = 1;
	for (int i = 0; i < 2; i++) Events::LostLandBossReward(0);
	EXPECT_EQ(OwnedTimber(), 3);
	EXPECT_EQ(land().ChallengeBossWinTimes, 1);
	EXPECT_EQ(land().EventList.size(), 1u);
	EXPECT_EQ(land().PurgingTimes, 0);
}

TEST_F(LostLandEventsTest, ALockedBoxOpensWhenAllOfItsTermsHold) {
	// The lists are read across: term 3 gets 1, 10002 and 4, which is 4 timbers, and term 5 gets
	// 10000, 1 and 0. The timbers are there at the first try but stay, because nothing is taken
	// before both terms hold.
	ChangeBox(2, R"("is_locked": 1, "unlock_term_ids": [3, 5], "unlock_term_paras1": [1, 10000],
		"unlock_term_paras2": [10002, 1], "unlock_term_paras3": [4, 0])");
	BoxTerms terms(*CSV::lostland_grid_def::Get(2));
	BackpackModule::ResetPropNum(PropType::Material, Timber, 4);
	EXPECT_FALSE(terms.UnLock()) << "nobody has been beaten";
	EXPECT_EQ(OwnedTimber(), 4);
	land().BossList = {703001};
	EXPECT_TRUE(terms.UnLock());
	EXPECT_EQ(OwnedTimber(), 0);
	EXPECT_FALSE(Land::IsLocked(*CSV::lostland_grid_def::Get(2)));
}

TEST_F(LostLandEventsTest, TheHerosHealthIsSeenBeforeAFightWhereNoBarTellsIt) {
	SetOut(1000);
	PlayerData::GetHero()->Hp = 300;
	// The explore panel stays open once it is there, so the case without it has to come first.
	for (bool isOnTheWay : {false, true}) {
		if (isOnTheWay) Open<LostLandExplorePanel>();
		Open<LostLandBossPanel>()->Init(50101, {}, FightType::迷失之地Boss);
		EXPECT_EQ(Read("LostLandBossPanel/Health").find("300/") != std::string::npos, isOnTheWay);
		LoadPanel::ClosePanel("LostLandBossPanel");
	}
}

TEST_F(LostLandEventsTest, WhoeverBeatsTheGuardianOpensItsBox) {
	ChangeBox(2, R"("is_locked": 1, "unlock_term_ids": [1], "unlock_term_paras1": [50101], "unlock_term_paras2": [9001],
		"unlock_term_paras3": [0])");
	SetOut(1000);
	land().NowClickGridID = 2;
	// The test goes all the way through the fight, because the win has to find its way back to the
	// box: it opens, gives its reward, and its panel closes.
	Open<LostLandUnLockPanel>()->Init(2);
	Do("tap LostLandUnLockPanel/True");
	Do("tap SkillSetPanel/Fight");
	Do("until FightEventPanel/Ret 90");
	Do("unbox");
	Do("tap FightEventPanel/Ret");
	EXPECT_EQ(land().UnLockBox, std::vector{2});
	EXPECT_FALSE(IsOpen("LostLandUnLockPanel"));
	EXPECT_EQ(OwnedTimber(), 3);
}

TEST_F(LostLandEventsTest, ASkillIsPaidOnceAndLasts) {
	Change(CSV::lostland_skill_def::ms_table, R"([
		{"id": 9001, "map_id": 1, "sub_id": [9002], "unlock_tools_types": [500], "unlock_tools_ids": [1],
			"unlock_tools_nums": [20], "effect_types": [5, 1], "effect_paras1": [20, 3], "effect_paras2": [0, 0]},
		{"id": 9002, "map_id": 1, "parent_id": 9001, "sub_id": [0], "unlock_tools_types": [500], "unlock_tools_ids": [1],
			"unlock_tools_nums": [20], "effect_types": [7], "effect_paras1": [50], "effect_paras2": [1]}])");
	// Each skill costs 20, so 39 pay for one and fall short of two by one.
	land().ExpendsDic["1"] = 39;
	SetOut(1000);
	EXPECT_FALSE(LostLandSkillModule::Learn(9002)) << "the one before it comes first";
	EXPECT_TRUE(LostLandSkillModule::Learn(9001));
	EXPECT_FALSE(LostLandSkillModule::Learn(9001));
	EXPECT_FALSE(LostLandSkillModule::Learn(9002)) << "too little lore";
	EXPECT_EQ(land().ExpendsDic["1"], 19);
	EXPECT_EQ(Land::GetExploreRoundTime(), 80);
	EXPECT_EQ(Land::GetBoxLv(3), 1);
	land().ExpendsDic["1"] = 20;
	EXPECT_TRUE(LostLandSkillModule::Learn(9002));
	Land::UpdateRound(1);
	EXPECT_EQ(land().ExpendsDic["1"], 7);
	// Both skills belong to map 1, but their rows differ in effect_paras2: 9001 has 0 and does not
	// count here, while 9002 has 1 and still gives 100 + 50 = 150.
	land().MapID = 10000;
	EXPECT_EQ(LostLandSkillModule::GetSkillEffect(LostLandSkillModule::ShorterRounds), 100) << "of the other map";
	EXPECT_EQ(LostLandSkillModule::GetSkillEffect(LostLandSkillModule::MoreExperience), 150) << "of every map";
}
