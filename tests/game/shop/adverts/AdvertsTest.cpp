/*
 * Plays the adverts through the real panels and checks what the player gets for them. Requests go
 * through AdvertisementHintPanel, whose page 1 asks, page 2 reports a failure and page 3 shows the
 * reward, while AdFunctionPanel offers the same help for an advert, diamonds or a share.
 * DeskHost::Spoil makes the host misbehave and has to be called before the tap that starts the
 * request. Results are read from shared state: the counters in Info(), the backpack, the hero and
 * the online account. Later tests cover the owl, the attribute track, guides and the waits that a
 * help shortens.
 */
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/host/DeskHost.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/shop/Goods.h"
#include "game/shop/adverts/AdDropPanel.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/Aids.h"
#include "game/shop/adverts/playing/ADSuccedaneumModule.h"
#include "game/shop/adverts/rewards/AttribAdsPanel.h"
#include "game/shop/adverts/rewards/DrugAdPanel.h"
#include "game/shop/adverts/rewards/OwlPanel.h"
#include "game/shop/adverts/rewards/TaskAdPanel.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/Screen.h"
#include "game/units/Hero.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/advertisement_owl_drop.h"
#include "tables/aid_continue_def.h"
#include "tables/replace_ad_def.h"
#include "tables/system_mall_appear_def.h"
#include "tables/system_mall_diamond_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/adverts/AdvertsWorld.h"

using Quirk = DeskHost::Quirk;
using enum AdvertisementType;

namespace {

/// On the host's adverts, or on those of the SDK.
class BackEnds : public AdvertsWorld, public testing::WithParamInterface<bool> {
protected:
	// The parameter is true for the adverts of the SDK and false for those of the host.
	static bool IsKit() { return GetParam(); }
	void SetUp() override {
		// Set before the base SetUp, so that the start of the game in there already runs on the
		// chosen platform.
		if (IsKit()) FileSaveData::Me->Platform = "TAPTAP";
		AdvertsWorld::SetUp();
	}
};

// One way an advert can end: how the host behaves, whether the player closes the advert himself,
// and whether a reward is due.
struct Ending {
	const char *name;
	Quirk quirk;
	bool isClosedEarly, pays;
};
// A doubled answer still pays once, and a late one pays although it comes after the advert's time.
// Closing early, a failure and silence pay nothing.
constexpr Ending Endings[] = {{"watched", Quirk::None, false, true}, {"closed", Quirk::None, true, false},
                              {"broken", Quirk::Fail, false, false}, {"twice", Quirk::Twice, false, true},
                              {"late", Quirk::Late, false, true},    {"silent", Quirk::Silent, false, false}};

} // namespace

// Each ending must leave the same state behind: no panel open and the world running, whether or
// not it paid.
TEST_P(BackEnds, OnlyAnAdvertWatchedToItsEndPaysAndOnlyOnce) {
	for (auto [name, quirk, isClosedEarly, pays] : Endings) {
		SCOPED_TRACE(name);
		int before = Info().AttribAdTimes;
		DeskHost::Spoil("playVideoAd", quirk);
		AdvertisementHintPanel::Ask(属性获取);
		Do("tap AdvertisementHintPanel/1/Button");
		// The world has to stand still while the advert plays, or the hero would be at its mercy
		// unseen.
		EXPECT_TRUE(Screen::WorldStands());
		Do(isClosedEarly ? "tap PracticeAdvertPanel/Ret" : "wait 5");
		// The five seconds of the advert are too short for these two. Within 61 more the late
		// answer arrives, and the request that gets no answer gives up.
		if (quirk == Quirk::Late || quirk == Quirk::Silent) Do("later 61s");
		// Only silence leaves a message on page 2 that the player has to tap away.
		if (quirk == Quirk::Silent) Do("tap AdvertisementHintPanel/2/BG");
		if (pays) Do("tap AdvertisementHintPanel/3/Button");
		// The bool is compared as a number: the counter grows by exactly 1 if the ending pays and
		// by 0 if not, so a double payment fails too.
		EXPECT_EQ(Info().AttribAdTimes - before, pays);
		EXPECT_FALSE(IsOpen("AdvertisementHintPanel") || IsOpen("PracticeAdvertPanel"));
		EXPECT_FALSE(Screen::WorldStands());
	}
}

// AdDropPanel asks for its advert without the request panel, so it has to stop the clock, pay and
// set the clock going again by itself.
TEST_P(BackEnds, AScreenThatPlaysItsOwnAdvertPaysOnceAndLetsTimeRun) {
	constexpr int Stone = 10000;
	for (auto [name, quirk, isClosedEarly, pays] : Endings) {
		SCOPED_TRACE(name);
		int before = BackpackModule::GetPropNum(1, Stone), closings = 0;
		DeskHost::Spoil("playVideoAd", quirk);
		// The callback counts how often the screen reports its closing. It captures a local of
		// this round, so the screen must be closed before the round ends.
		Open<AdDropPanel>()->Init({PropModule::CreatProp(1, Stone, 3)}, "顺手捡到的", "捡回去？", [&] { closings++; });
		Look("AdDropPanel");
		Do("tap AdDropPanel/ViewAd");
		EXPECT_EQ(Clock::Scale(), 0);
		Do(isClosedEarly ? "tap PracticeAdvertPanel/Ret" : "wait 5");
		if (quirk == Quirk::Late) Do("later 21s");
		// A paid screen closes by itself, whereas an unpaid one waits for the player. Either way
		// the closing is reported once.
		if (!pays) Do("tap AdDropPanel/Ret");
		EXPECT_EQ(BackpackModule::GetPropNum(1, Stone) - before, pays ? 3 : 0);
		EXPECT_EQ(closings, 1);
		EXPECT_EQ(Clock::Scale(), 1);
	}
}

TEST_F(AdvertsWorld, AnAnswerAfterThePlayerGaveUpStillPaysOnce) {
	int before = Info().AttribAdTimes;
	// The host never answers by itself here, so the test can send the answers by hand at the
	// moment it wants.
	DeskHost::Spoil("playVideoAd", Quirk::Silent);
	AdvertisementHintPanel::Ask(属性获取);
	Do("tap AdvertisementHintPanel/1/Button");
	Do("wait 5");
	Do("later 61s");
	Do("tap AdvertisementHintPanel/2/BG");
	// Giving up has paid nothing so far, which shows that the reward below comes from the late
	// answers.
	EXPECT_EQ(Info().AttribAdTimes, before);
	// The same answer is sent twice: the first pays, the second must find nothing left to pay.
	for (int answer = 0; answer < 2; answer++) (*Host::Messages)("ShowViewEnd", "0");
	Do("tap AdvertisementHintPanel/3/Button");
	EXPECT_EQ(Info().AttribAdTimes, before + 1);
	(*Host::Messages)("ShowViewEnd", "0");
	// Another answer after the reward was taken must neither bring the panel back nor count again.
	EXPECT_FALSE(IsOpen("AdvertisementHintPanel"));
	EXPECT_EQ(Info().AttribAdTimes, before + 1);
}

// Gives the two runs readable names, Kit and Host, instead of numbers.
INSTANTIATE_TEST_SUITE_P(Adverts, BackEnds, testing::Bool(), [](auto kit) { return kit.param ? "Kit" : "Host"; });

TEST_F(AdvertsWorld, AnAdvertThatFailedToLoadDoesNotPlayLaterByItself) {
	// The fixture's SetUp has already run on the default platform, so the game is restarted and
	// set up again with the other one.
	game.Restart();
	FileSaveData::Me->Platform = "TAPTAP";
	SetUp();
	AdvertisementHintPanel::Ask(属性获取);
	Watch(); // uses up the one that was loaded; the world stands still, so no other is
	LoadPanel::ClosePanel("AdvertisementHintPanel");
	AdvertisementHintPanel::Ask(属性获取);
	// Loading is refused just for the coming request, after the one advert in stock has been used
	// up.
	DeskHost::Spoil("LoadAd", Quirk::Refuse);
	Do("tap AdvertisementHintPanel/1/Button");
	Do("see AdvertisementHintPanel/2/Hint 广告加载失败");
	Do("tap AdvertisementHintPanel/2/BG");
	// Time runs again, so another advert gets loaded. It has to be kept ready and must not play
	// for the request that has already failed.
	Do("wait 1");
	EXPECT_TRUE(AdManager::AdIsReady());
	Do("gone PracticeAdvertPanel");
}

TEST_F(AdvertsWorld, WithoutAnAdvertWaitingAtAGoodCountsInstead) {
	// The round without waiting has to come first, because the count is compared as a whole: 0
	// after leaving early, then 1 after waiting.
	for (bool waits : {false, true}) {
		DeskHost::Spoil("playVideoAd", Quirk::Refuse);
		AdvertisementHintPanel::Ask(属性获取);
		Do("tap AdvertisementHintPanel/1/Button");
		// The picture is taken shortly before the end. Leaving at 13.5 seconds earns nothing,
		// while 1.5 more, about 15 in all, make it count.
		Do("wait 13.5");
		Look("ADSuccedaneumPanel");
		Do(waits ? "wait 1.5" : "tap ADSuccedaneumPanel/Content/Ret");
		EXPECT_EQ(Info().AttribAdTimes, waits);
		EXPECT_EQ(IsOpen("AdvertisementHintPanel"), waits) << "only to show the reward";
	}
}

TEST_F(AdvertsWorld, TheSubstituteShowsWhatCanStillBeBought) {
	// Both goods can be bought once, but only the first is on display. In the table below it is
	// the second that is displayed.
	OnlyRows goods(CSV::system_mall_diamond_def::ms_table,
	               R"([{"id": 1, "is_disp": 1, "limit_times": 1}, {"id": 2, "limit_times": 1}])");
	OnlyRows looks(CSV::system_mall_appear_def::ms_table, R"([{"id": 1}, {"id": 2, "is_disp": 1}])");
	// A goods_id of -1 leaves the choice open among the goods of that type, whereas a number names
	// one good.
	OnlyRows rows(CSV::replace_ad_def::ms_table, Format(R"([{"id": 1, "goods_type": [4], "goods_id": [-1]},
		{"id": 2, "goods_type": [4], "goods_id": [2]}, {"id": 3, "goods_type": [{0}], "goods_id": [-1]}])",
	                                                    int(ShopType::Appearance)));
	auto shown = [](AdvertisementType type) { return ADSuccedaneumModule::GetPushShop(type).value(); };
	// The open choice in shop 4 takes good 1, the one on display.
	EXPECT_EQ(shown(精神不足).id, 1);
	// Good 2 is named outright and is offered although it is not on display.
	EXPECT_EQ(shown(饱食不足).id, 2);
	// The open choice among the appearances skips number 1, which is not displayed.
	EXPECT_EQ(shown(斧头损坏).id, 2);
	// There is no row for the owl, so the answer falls back to shop type 9.
	EXPECT_EQ(shown(猫头鹰).type, 9);
	// Good 1 may be bought once. With that used up, the open choice finds nothing else on display
	// and falls back to type 9 as well.
	PurchaseDropModule::SetExpendsShopInfo(4, 1, 1);
	EXPECT_EQ(shown(精神不足).type, 9);
}

// Walks the whole aid table: each help is taken once by each way, then every way is used up, and
// then the offer may only be declined.
TEST_F(AdvertsWorld, EveryHelpComesByEachWayUntilThatIsUsedUpForTheDay) {
	// Enough diamonds for one paid use of each aid, so that a failure cannot come from an empty
	// purse.
	Online::LogIn(game, 100000);
	for (auto &aid : CSV::aid_continue_def::ms_table) {
		SCOPED_TRACE(aid.id());
		int helps = 0, declined = 0, diamonds = Online::Diamonds();
		// Closes a panel that may still be open, so that the new one starts with fresh callbacks
		// and counters.
		auto offer = [&] {
			LoadPanel::ClosePanel("AdFunctionPanel");
			Open<AdFunctionPanel>()->Init(
			    AdvertisementType(aid.id()), [&] { helps++; }, [&] { declined++; });
		};
		offer();
		Look("AdFunctionPanel");
		Choose("AD");
		Watch();
		offer();
		Choose("diamond");
		EXPECT_EQ(helps, 2);
		EXPECT_EQ(diamonds - Online::Diamonds(), aid.diamondnum());
		if (aid.vx_share_limit_num()) {
			offer();
			Choose("Share");
			Do("tap PracticeSharePanel/False");
			// The comparison sees 3, then the count goes back to 2, so the check further down
			// holds for aids with and without a share.
			EXPECT_EQ(helps--, 3) << "a cancelled share pays too";
		}

		for (AccessType way : {AccessType::Diamond, AccessType::Ad, AccessType::Share}) {
			// One use of each way is gone. If 5 are allowed, 4 are left and the loop below counts
			// those 4; if none are allowed, 0 are left and the loop does not run.
			int most = AidUses::GetMaxTimes(aid, way);
			EXPECT_EQ(AidUses::GetHaveTimes(aid, way), std::max(most - 1, 0));
			for (int use = 1; use < most; use++) AidUses::Count(aid, way);
		}
		offer();
		// With nothing left, both buttons must do nothing: no help is given and no advert is asked
		// for.
		for (const char *way : {"AD", "diamond"}) Choose(way);
		Do("tap AdFunctionPanel/Ret");
		EXPECT_EQ(helps, 2);
		// Exactly one refusal, the one by Ret. Neither the helps taken before nor the panels
		// closed by offer() count as declining.
		EXPECT_EQ(declined, 1);
		EXPECT_FALSE(IsOpen("AdvertisementHintPanel"));
	}
	Open<AdFunctionPanel>()->Init(精神不足);
	// The panel stays open while the day changes, and its counters have to show the full number
	// again without being reopened.
	Do("later 1d");
	Do("wait 1");
	Do("is [AdFunctionPanel/Scroll View/Viewport/Content/AD/Times] 5/5");
	Do("is [AdFunctionPanel/Scroll View/Viewport/Content/diamond/Times] 10/10");
}

TEST_F(AdvertsWorld, WhoFetchesDiamondsForAHelpHasNotDeclinedIt) {
	Online::LogIn(game, 9);
	int helps = 0, declined = 0;
	// Init gets no callback for a refusal here, so the test listens to the signal shared by all
	// helps.
	Aids::declined->Add(**MainApp::Me, [&](AdvertisementType) { declined++; });
	Open<AdFunctionPanel>()->Init(AdvertisementType::精神不足, [&] { helps++; });
	AdFunctionPanel::Me->HoldTime();
	// With 9 diamonds he is one short of the price of 10, so the shop opens instead of the help
	// being given.
	Choose("diamond");
	EXPECT_TRUE(IsOpen("ShopPanel"));
	Do("see GameHintPanel/SuspensionList/1 " + Word(Words::NotEnoughDiamonds));
	LoadPanel::AddPanel("LoadingPanel"); // his store takes its time
	game.Pass(16);
	Do("tap LoadingPanel");
	EXPECT_EQ(declined, 0);
	Do("tap ShopPanel/Ret");
	// The balance is raised both in the online account and in the saved copy, so that the two
	// agree.
	Online::Do("diamonds 30");
	FileSaveData::Me->GProperty.Diamond = 30;
	// An unrelated purchase must not be taken for the payment of the help that is still open.
	Purchase::PayDiamonds(5, "something else", {});
	game.Pass(1);
	EXPECT_EQ(helps, 0);
	Choose("diamond");
	game.Pass(1);
	EXPECT_EQ(helps, 1);
	EXPECT_FALSE(IsOpen("AdFunctionPanel"));
	// Of 30 diamonds, 5 went to the other purchase and 10 to the help.
	EXPECT_EQ(Online::Diamonds(), 15);
}

TEST_F(AdvertsWorld, AnAdvertAndDiamondsGiveTheSameHelp) {
	Online::LogIn(game, 1000);
	HeroInfo &hero = *PlayerData::GetHero();
	constexpr int AxeSlot = 4;
	// Each case creates a need, measures it and names the value expected after the help. Vigor is
	// divided by 20 and cut to a whole number, so 5 stands for anything from 100 to just under
	// 120.
	struct {
		AdvertisementType type;
		std::function<void()> runOut;
		std::function<int()> measure;
		int after;
	} const cases[] = {
	    {精神不足, [&] { hero.Vigor = 10; }, [&] { return int(hero.Vigor / 20); }, 5},
	    {恢复损失最大生命值, [&] { hero.DeadInfo.DeleteHp = 30; }, [&] { return hero.DeadInfo.DeleteHp; }, 0},
	    {补充斧头, [&] { hero.EquipArray()[AxeSlot] = {}; }, [&] { return hero.EquipArray()[AxeSlot].ID; }, 5011},
	    {斧头损坏, [&] { hero.EquipArray()[AxeSlot].Durable = 1; }, [&] { return hero.EquipArray()[AxeSlot].Durable; },
	     61},
	};
	for (auto &[type, runOut, measure, after] : cases)
		for (std::string way : {"AD", "diamond"}) {
			// The need is created anew for each way, or the second would pass on what the first
			// had given. The worn axe comes last because the case before it leaves axe 5011 in the
			// slot.
			runOut();
			Open<AdFunctionPanel>()->Init(type);
			Choose(way);
			// Diamonds help at once, while an advert has to be confirmed and watched first.
			if (way == "AD") Watch();
			EXPECT_EQ(measure(), after) << int(type) << way;
			EXPECT_FALSE(IsOpen("AdFunctionPanel"));
		}
}

TEST_F(AdvertsWorld, TheOwlBringsThreeDifferentGiftsAndIsChasedOffTwiceADay) {
	// Checks that the owl is away at the start and still away after the first wait, then back
	// after the second. The return thus lies between the first wait and the sum of both.
	auto comesAfter = [&](const std::string &early, const std::string &rest) {
		for (const std::string &wait : {early, rest}) {
			EXPECT_FALSE(Info().IsShowOwl) << wait;
			Do("later " + wait);
			AdvertisementModule::UpdateOwl();
		}
		EXPECT_TRUE(Info().IsShowOwl);
		// A set drops duplicates, so a size of 3 means three different gifts.
		EXPECT_EQ(std::set(Info().OwlBagList.begin(), Info().OwlBagList.end()).size(), 3u);
	};
	AdvertisementModule::UpdateOwl();
	for (int drive = 0; drive < 2; drive++) {
		Open<OwlPanel>();
		Look("OwlPanel");
		Do("tap OwlPanel/Drive");
		Do("tap OwlPanel/DriveUI/True");
		// Chased off, the owl stays away for more than 290 seconds and is back by 310.
		comesAfter("290s", "20s");
	}
	Open<OwlPanel>();
	// After two times the button is gone, and the third owl can only be accepted.
	Do("gone OwlPanel/Drive");
	// The list counts from 0 and the panel from 1, so entry 2 is the gift tapped as Reward/3. It
	// is read now, before the owl leaves.
	auto *gift = CSV::advertisement_owl_drop::Get(Info().OwlBagList[2]);
	Info().AttribAdTimes = 100; // beyond the track, which has gifts of its own
	int before = BackpackModule::GetPropNum(gift->drop_item_type(), gift->drop_item_id());
	Do("tap OwlPanel/Reward/3/Name");
	Do("tap OwlPanel/ViewAd");
	Watch();
	Do("tap AdvertisementHintPanel/3/Button");
	EXPECT_EQ(BackpackModule::GetPropNum(gift->drop_item_type(), gift->drop_item_id()) - before,
	          gift->drop_item_quantity());
	// After a gift the owl stays away far longer: not back after 119 minutes, but back after 121.
	comesAfter("119m", "2m");
}

TEST_F(AdvertsWorld, TheTrackRaisesTheHeroAndEndsInABonusForEachChapter) {
	// One short of 20, where the track has a gift, so a single advert is enough to reach it.
	Info().AttribAdTimes = 19;
	float health = Hero::GetHeroAttrib(1);
	Open<AttribAdsPanel>();
	Look("AttribAdsPanel");
	Do("tap AttribAdsPanel/Content/1/ViewAd");
	Watch();
	Look("AdvertisementHintPanel");
	Do("see AdvertisementHintPanel/3/Reward_3 +20");
	Do("tap AdvertisementHintPanel/3/Button");
	Do("see AttribAdsPanel/Content/1/Progress/Num 20/100");
	EXPECT_EQ(Hero::GetHeroAttrib(1) - health, 20);

	// The bonus needs both the full 100 adverts and the second chapter. The last case repeats the
	// one before it, as a second Init must not add another 40.
	struct {
		int watched, chapter, bonus;
	} const cases[] = {{99, 2, 0}, {100, 1, 0}, {100, 2, 40}, {100, 2, 40}};
	for (auto [watched, chapter, bonus] : cases) {
		Info().AttribAdTimes = watched;
		PlayerData::GetHero()->NowOpenChapterID = chapter;
		AttribAdsPanel::Me->Init();
		EXPECT_EQ(Hero::GetHeroChangeAttrib(1), bonus) << watched << " " << chapter;
	}
	Look("AttribAdsPanel", "-chapters");
}

TEST_F(AdvertsWorld, AGuideIsShownForAnAdvertAndNoneWithoutANetwork) {
	Open<TaskAdPanel>()->Init(201);
	Look("TaskAdPanel");
	Do("tap TaskAdPanel/ViewAd");
	// Without a network the tap opens no advert. The question stays, so Watch can tap the same
	// button once the network is back.
	Network::Pretend(false);
	Do("tap AdvertisementHintPanel/1/Button");
	Do("gone PracticeAdvertPanel");
	Network::Pretend(true);
	Watch();
	EXPECT_TRUE(IsOpen("TaskMethodPanel"));
	// The guide is noted exactly once, although the button was tapped twice.
	EXPECT_EQ(Info().ViewAdTaskID, std::vector{201});
}

// A help shortens a wait by moving its start into the past. Ten features are set up with such a
// start; the test gives each a help and then takes the targets of four of them away.
TEST_F(AdvertsWorld, AHelpShortensTheWaitOfItsFeature) {
	PlayerData &player = *PlayerData::Me;
	constexpr int Place = 7, RenewedEachDay = 100054;
	auto snares = std::make_shared<Snares>(Snares{.ID = 2});
	auto handyman = std::make_shared<Handyman>();
	auto element = std::make_shared<MapWidgetNature>();
	element->ID = RenewedEachDay;
	element->SetIsUse(true);
	element->puzzleProgress.pyramidData = {.id = 1, .RepairPointID = 3}; // two minutes
	player.snaresSystem->PlaceSnaresDic[AsText(Place)] = snares;
	player.handyManSystem->PlaceHandyman[AsText(Place)] = handyman;
	player.HomeEggsInfo->StateID = 2;
	player.homeInvasion->InvasionCDTime = 8;
	// The helps find their target through these numbers, which must match the keys used for the
	// dictionaries above.
	Info().SnaresID = Info().HandymanID = Info().MiningEventID = Place;
	Info().widgetNature = element;
	GameInfoData &info = *GameInfoData::Me;
	info.technologySystem->State = TechnologySystem::Advance;
	info.technologySystem->ProjectID = 704002;
	struct {
		AdvertisementType type;
		// A reference into the live data, so a case sets the start of the real wait and sees what
		// the help does to it.
		double &start;
		bool staysOpen = true; ///< the offer, until the wait is over
	} const cases[] = {
	    {陷阱加速, snares->PlaceTime},
	    {家园试炼加速, player.HomeEggsInfo->StateStartTime},
	    {帮工加速, handyman->placeTime},
	    {帮工试炼加速, player.handyManSystem->TrialFailTime},
	    {入侵时间加速, player.homeInvasion->InitTime},
	    {装甲修复加速, info.miningSystem->ArmorBadTime},
	    {科技研究加速, info.technologySystem->ResearchST},
	    {挖掘战斗事件CD加速, info.miningSystem->EventFailTimeDic[AsText(Place)]},
	    {元件加速, element->RealUseTime, false},
	    {维修金字塔加速, element->puzzleProgress.pyramidData.RepairStartTime, false},
	};
	for (auto &[type, start, staysOpen] : cases) {
		SCOPED_TRACE(int(type));
		// Each wait began a minute ago.
		double began = start = TimeFormat::GetNowSecondsTime() - 60;
		EXPECT_EQ(Aids::IsStillWaiting(type), staysOpen);
		EXPECT_FALSE(Aids::HasEnded(type));
		Aids::Give(type, 3, Aids::Way::Diamonds);
		// The 3 are hours: the start moves back by 10800 seconds.
		EXPECT_EQ(start, began - 3 * 3600);
		// The repair takes two minutes and one has passed, so three hours are more than enough to
		// finish it.
		if (type == 维修金字塔加速) EXPECT_TRUE(Aids::HasEnded(type)) << "it lacked a minute";
		// A hundred hours outlast each of the waits set up here.
		Aids::Give(type, 100, Aids::Way::Advert);
		EXPECT_FALSE(Aids::IsStillWaiting(type));
	}
	// Nothing was placed under number 8, and the element is gone as well, so the helps now have no
	// target.
	Info().SnaresID = Info().HandymanID = Place + 1;
	Info().widgetNature = nullptr;
	for (auto type : {陷阱加速, 帮工加速, 元件加速, 维修金字塔加速}) {
		// Giving a help without a target has to pass quietly, and the wait then counts as over.
		Aids::Give(type, 3, Aids::Way::Diamonds);
		EXPECT_FALSE(Aids::IsStillWaiting(type)) << "what it was meant for is gone";
		EXPECT_TRUE(Aids::HasEnded(type));
	}
}
