/*
 * Sets countdowns so that they end within seconds, lets them run out while a screen is open, and
 * compares what is shown with the same screen opened anew. The fixture moves start times into the
 * past rather than waiting, since the saved state holds starts and not ends. Real time and the
 * island's time are set separately, because they run at different speeds. Two further tests follow
 * a trip whose time ends and a torch that burns down.
 */
#include "engine/base/Texts.h"
#include "game/app/GameCDManager.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/handymen/CityRecords.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/lost_land/run/Rounds.h"
#include "game/modes/lost_land/run/RunClock.h"
#include "game/save/PlayerData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/butterflies/ButterflyRiddle.h"
#include "tests/Game.h"
#include "tests/game/ui/Seen.h"

#include <gmock/gmock.h>

namespace {

/// What a screen counts down to comes while the player looks at it: then it shows what it would if he opened it anew.
class RunningOut : public testing::Test {
protected:
	Game game;

	static double Now() { return TimeFormat::GetNowSecondsTime(); }
	/// All that can be waited for in real time ends in so many seconds.
	static void LetAllEndIn(double seconds) {
		// Every start is the wanted end less the whole duration. With a repair of 2 hours and 3
		// seconds to go, the armour broke 7197 seconds ago. Most durations come in hours, but that
		// of the research comes in minutes.
		PlayerData &player = *PlayerData::Me;
		TechnologySystem &city = Technology();
		constexpr double Hour = 3600;
		double end = Now() + seconds;
		Handyman &handyman = *player.handyManSystem->PlaceHandyman["10002"];
		handyman.PlaceSceneID = 1001;
		handyman.placeTime = end - GameCDManager::GetHandyManCD() * Hour;
		player.handyManSystem->TrialFailTime = end - GameCDManager::GetHandyManTrialCD() * Hour;
		*player.HomeEggsInfo = {.StateID = 2,
		                        .IsGiveMaterial = true,
		                        .StateStartTime = end - HomeInvasionModule::GetHomeTestWaitTime(2) * Hour,
		                        .IsLoadStartPlot = true,
		                        .IsLoadMonsterPlot = true};
		Mining().Hp = 0;
		Mining().ArmorBadTime = end - GameCDManager::ArmorRepairTime() * Hour;
		city.State = TechnologySystem::Advance;
		city.ProjectID = 704002;
		city.ResearchST = end - GameCDManager::GetAdvanceTime(city.ProjectID) * 60;
		Entry::Store().Buy5001Num = 1;
		Entry::Store().Buy5001Time = end - Hour;
	}
	/// In the island's time, which runs 200 times as fast.
	static void LetTrackerEndIn(double seconds) {
		auto &progress = WorldRecords::Progress();
		progress.IsPutInTracker = true;
		progress.PutInTrackerTime = AsText(PlayerData::GetWorldInfo()->TheWorldTimeLong);
		// With the start set to this very moment, what is left is the whole duration.
		int64_t whole = ButterflyRiddle::TrackingLeft();
		// For 3 seconds the start lies so far back that 3 × 200 = 600 of the island's seconds are
		// left.
		progress.PutInTrackerTime =
		    AsText(PlayerData::GetWorldInfo()->TheWorldTimeLong - whole + int64_t(seconds * 200));
	}
};

TEST_F(RunningOut, AScreenShowsWhatHasCome) {
	const struct {
		const char *panel;
		// Does nothing by default, for panels that need only be added.
		std::function<void()> fill = [] {};
	} Screens[] = {
	    {"ArmorMiningPanel"},   {"HandymanDelegatePanel"},
	    {"HandymanTrialPanel"}, {"HomeTestPanel"},
	    {"ResearchingPanel"},   {"SmallShopPanel", [] { Open<SmallShopPanel>()->Init(SmallShopType::秘器); }},
	    {"TrackerPanel"},
	};
	game.Begin("deep-pit");
	for (auto &[panel, fill] : Screens)
		for (double asleep : {0.0, 7200.0}) {
			SCOPED_TRACE(Format("{0}, asleep for {1} s", panel, asleep));
			auto look = [&] {
				// A panel that has closed itself counts as an empty screen, which can be compared
				// like any other.
				NodeRef there = LoadPanel::GetPanelTrans(panel);
				return there ? See(*there) : Seen();
			};
			auto open = [&] {
				// Everything is closed first and given time to go, so that the panel is really
				// built anew.
				LoadPanel::ClearPanel();
				Game::Pass(0.1);
				LoadPanel::AddPanel(panel);
				fill();
				Game::Pass(0.5);
			};
			open(); // the first visit may put something right
			// The jump below takes away the time asleep, so that in both runs 3 seconds remain.
			// Opening takes 0.6 of them, and the 4 seconds after the first look go past the end.
			LetAllEndIn(asleep + 3);
			LetTrackerEndIn(3);
			open();
			Seen before = look();
			// Moves the clock at one stroke, as if the game had slept, without playing the hours
			// in between.
			TimeSystem::Me().RealTime += asleep;
			Game::Pass(4);
			Seen after = look();
			// Without a change the comparison below would pass even if the countdown had not
			// ended.
			EXPECT_NE(before, after);
			open();
			EXPECT_EQ(after, look());
		}
}

TEST_F(RunningOut, NoTripIsHurriedThatIsOver) {
	game.Begin("settled");
	WorldRecords::Progress().IsFinishLostLandGuide = true;
	Rounds::InitLostLandInfo(10000);
	LostLandInfo &land = *PlayerData::Me->ThisLostLandInfo;
	// Exactly what one round uses up.
	land.ResourceValue = RunClock::GetRoundResourceConsumption();
	LoadPanel::AddPanel("LostLandExplorePanel");
	LoadPanel::AddPanel("LostLandSpeedUpPanel");
	// The round has 2 seconds left: it still runs after the first second and is over after three
	// more.
	land.lostLandExploreState.ThisRoundStartTime = land.LastUpdateProgressTime =
	    Now() - RunClock::GetExploreRoundTime() + 2;
	Game::Pass(1);
	EXPECT_TRUE(LoadPanel::PanelIsActive("LostLandSpeedUpPanel"));
	Game::Pass(3);
	EXPECT_TRUE(land.IsFinishExplore);
	EXPECT_FALSE(LoadPanel::PanelIsActive("LostLandSpeedUpPanel"));
}

TEST_F(RunningOut, AWornTorchBurnsDownOnItsSheet) {
	constexpr int Torch = 20014;
	game.Begin("settled");
	// The kinds of equipment count from 1, the places in the array from 0.
	PropInfo &worn = HeroInfo::EquipArray()[PropModule::GetEquipType(Torch) - 1];
	worn.Type = PropType::Equipment;
	worn.ID = Torch;
	worn.WearTotalTime = 0;
	worn.WearStartTime = double(PlayerData::GetWorldInfo()->TheWorldTimeLong);
	LoadPanel::AddPanel("PropInfoPanel");
	PropInfoPanel::Me->Init({.type = PropType::Equipment, .id = Torch, .num = 1, .inBag = true, .equipped = true});
	Game::Pass(0.1);
	Seen before = See(*LoadPanel::GetPanelTrans("PropInfoPanel"));
	// Two seconds are 400 of the island's, enough for the sheet to show a difference.
	Game::Pass(2);
	EXPECT_NE(before, See(*LoadPanel::GetPanelTrans("PropInfoPanel")));

	LoadPanel::ClosePanel("PropInfoPanel");
	worn.WearTotalTime = 86400; // it has burnt for a day
	Game::Pass(2);
	// An ID of 0 means that the place is empty: the torch is gone, though no sheet was open.
	EXPECT_EQ(worn.ID, 0);
}

} // namespace
