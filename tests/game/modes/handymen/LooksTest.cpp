/*
 * Opens the helpers' screens one by one, takes a picture of each and looks for blemishes, once for
 * each of two language settings. SetUp fills the hut and the backpack so that the screens have
 * something to show. A test then brings about the state it needs and passes Look a list of panels,
 * picture names and actions that prepare the open panel. Boxes inside a panel are opened by hand
 * and checked on their own.
 */
#include "tests/game/ui/Looks.h"
#include "game/app/Words.h"
#include "game/modes/handymen/HandymanDayBossPanel.h"
#include "game/modes/handymen/HandymanEquipInfoPanel.h"
#include "game/modes/handymen/HandymanListPanel.h"
#include "game/modes/handymen/errands/HandymanDelegateRewaedPanel.h"
#include "game/modes/handymen/roster/HandymanEquipPanel.h"
#include "game/modes/handymen/roster/HandymanEquipSynthesizesPanel.h"
#include "game/modes/handymen/roster/HandymanSmallHintPanel.h"
#include "game/modes/handymen/roster/HandymanStudyPanel.h"
#include "game/modes/handymen/trials/HandymanBigBossPanel.h"
#include "game/modes/handymen/trials/HandymanTrialPanel.h"
#include "game/modes/lost_land/events/LostLandUnLockPanel.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "tests/game/modes/handymen/Helpers.h"

namespace {

/// The helpers' screens with the game's own rows.
class HelpersLooks : public HelpersTest, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		HelpersTest::SetUp();
		UseScreen(1024, 768, GetParam());
		Take(Hawser);
		Take(Engineer);
		for (int piece : {10001, 10102, 10204, 10306, 10003, 10005, 20001, 20102}) Give(Gear, piece, 3);
		Give(PropType::Material, 10016, 20);
		Give(HandymanRoster::Manual.type, HandymanRoster::Manual.id, 2);
		// The gear has to be in the backpack by now, or there would be nothing to put on.
		HandyManModule::PutOnBest(*TheCook());
		HandyManModule::UpdateHandyManSystem();
	}
	// The parameter is part of the picture's name, so the second run does not overwrite the first.
	// Panels are cleared after each exhibit, so none shows through behind the next.
	static void Look(std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) {
			LookAt(exhibit, Format("helpers-{0}-{1}", exhibit.name, GetParam()));
			LoadPanel::ClearPanel();
		}
	}
};
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, HelpersLooks, testing::Values(0, 2));

} // namespace

TEST_P(HelpersLooks, InTheHut) {
	// Each call only builds the action. Me is looked up when the action runs, not when the list is
	// put together.
	auto list = [](int mode, int place) { return [=] { HandymanListPanel::Me->Init(mode, place); }; };
	auto cook = TheCook();
	// SetUp has put on the best gear; emptying these two lets the pictures show free places as
	// well.
	cook->EquipList[6] = cook->EquipList[7] = 0;
	Look(
	    {{"HandymanPanel", "hut", [] {}},
	     {"HandymanListPanel", "workers", list(HandymanListPanel::Workers, 0)},
	     {"HandymanListPanel", "errand", list(HandymanListPanel::Errand, 1001)},
	     {"HandymanListPanel", "scientists", list(HandymanListPanel::Scientists, 0)},
	     {"HandymanStudyPanel", "training",
	      [] { HandymanStudyPanel::Me->Init(HandyManModule::GetHandymanByID(Engineer)); }},
	     {"HandymanEquipPanel", "gear", [=] { HandymanEquipPanel::Me->Init(cook, 0, HandymanEquipInfoPanel::Choice); }},
	     {"HandymanEquipInfoPanel", "piece",
	      [=] { HandymanEquipInfoPanel::Me->Init(HandymanEquipInfoPanel::Worn, cook, 0, "10001_0_10204", 10204); }},
	     {"HandymanEquipSynthesizesPanel", "combining",
	      [=] { HandymanEquipSynthesizesPanel::Me->Init(cook, 10204, 4); }},
	     {"SmallShopPanel", "shop", [] { SmallShopPanel::Me->Init(SmallShopType::帮工商店); }},
	     {"GetHandymanHelpPanel", "short-of-hands", [] {}}});
}

TEST_P(HelpersLooks, OnErrands) {
	auto cook = TheCook();
	HandyManModule::Delegate(*cook, 1001);
	// Nine hours pass between the two departures. Hob's errand of eight is over and has a harvest
	// to show, while Hawser has only just left.
	Later(9);
	HandyManModule::Delegate(*HandyManModule::GetHandymanByID(Hawser), 1002);
	auto show = [](HandymanDelegateRewaedPanel::Entry entry, int who, int scene) {
		return [=] { HandymanDelegateRewaedPanel::Me->Init(entry, HandyManModule::GetHandymanByID(who), scene); };
	};
	Look({{"HandymanDelegatePanel", "scenes", [] {}},
	      {"HandymanDelegateRewaedPanel", "prospects", show(HandymanDelegateRewaedPanel::Departure, Hawser, 1008)},
	      {"HandymanDelegateRewaedPanel", "harvest", show(HandymanDelegateRewaedPanel::Harvest, Hob, 1001)},
	      {"LostLandUnLockPanel", "stay", [] { LostLandUnLockPanel::Me->Init(10019); }}});
}

TEST_P(HelpersLooks, WhereTheyCallThePlayer) {
	Handymen().TrialLv = 4;
	// A defeat at this very moment makes the trial panel show its wait.
	Handymen().TrialFailTime = TimeFormat::GetNowSecondsTime();
	Handymen().BigBoss->Hp /= 2;
	Look({{"HandymanTrialPanel", "trial", [] {}},
	      {"HandymanBigBossPanel", "giant", [] {}},
	      {"HandymanBigBossRewardPanel", "giant-rewards", [] {}},
	      {"HandymanDayBossPanel", "boss-of-the-day",
	       [] { HandymanDayBossPanel::Me->Init(HandymanDayBossPanel::ComesAgain); }}});
}

TEST_P(HelpersLooks, BoxesOverThem) {
	// These boxes belong to a panel that is already open, so only the box's own node is searched
	// for blemishes. The half second lets it settle before the picture is taken.
	auto look = [](NodeRef box, const char *name) {
		Game::Pass(0.5);
		TakePicture(Format("helpers-{0}-{1}", name, GetParam()));
		EXPECT_THAT(Blemishes(box), testing::IsEmpty()) << name;
		LoadPanel::ClearPanel();
	};
	Handymen().TrialFailTime = TimeFormat::GetNowSecondsTime();
	auto trial = Open<HandymanTrialPanel>();
	trial->InitSpeedUpUI();
	// Look clears the panels, so the trial panel must not be used after this.
	look(trial->node->At("SpeedUp"), "trial-hurry");
	auto giant = Open<HandymanBigBossPanel>();
	giant->InitBuyPropUI();
	look(giant->node->At("Buy"), "giant-challenges");
}

TEST_P(HelpersLooks, ChestsAndNotes) {
	Give(PropType::ChestFragment, 1, 25);
	Give(PropType::ChestFragment, 704001, 14);
	// Builds an action that waits a moment and then taps a tab by its number. Do must come back
	// false, which is how it reports that nothing went wrong.
	auto tab = [](const char *number) {
		return [=] {
			Game::Pass(0.1);
			EXPECT_FALSE(PlayHand().Do(std::string("tap HandymanChestsPanel/Tabs/") + number));
		};
	};
	// Passes whatever it gets on to Init, so one lambda serves both forms of the hint, with and
	// without a number. The arguments are copied into the action and outlive the call.
	auto hint = [](auto... of) { return [=] { HandymanSmallHintPanel::Me->Init(of...); }; };
	std::string title = Word(Words::Note), text = Word(1543);
	Look({{"HandymanChestsPanel", "chests", [] {}},
	      {"HandymanChestsPanel", "chests-gear", tab("2")},
	      {"HandymanChestsPanel", "chests-talents", tab("4")},
	      {"HandymanChestsPanel", "chests-treasures", tab("5")},
	      {"HandymanSmallHintPanel", "hint", hint(title, text, Vec3(), 1, std::function<void()>(), true)},
	      {"HandymanSmallHintPanel", "hint-untitled", hint(title, text, Vec3(), 2, std::function<void()>(), true)},
	      {"HandymanSmallHintPanel", "hint-long", hint(title, text, Vec3(), 3, std::function<void()>(), true)},
	      {"HandymanSmallHintPanel", "hint-workers", hint(title, Vec3(), std::function<void(int)>([](int) {}))}});
}
