/*
 * Checks what a player meets when he comes back to the game: which windows open, that they come
 * one at a time and not twice, and that the game then goes on. Returning holds the means: it
 * pauses and restarts the game, watches the windows frame by frame and closes them as a player
 * would. Two derived fixtures repeat this for several places and lengths of absence. The last
 * tests use EntryNotices::WakeUp for a device that slept with the game still open.
 */
#include "engine/App.h"
#include "engine/base/Jobs.h"
#include "engine/ui/Control.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/pets/snares/SnareSlots.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/ui/PopupWindowManager.h"
#include "game/units/RaceInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/entry/EntryNotices.h"
#include "game/world/entry/OfflineCatchUp.h"
#include "game/world/places/ProgressInfo.h"
#include "tests/game/net/Online.h"
#include "tests/game/save/PlayedGames.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <set>

namespace {

using Names = std::vector<std::string>;

constexpr double Day = 86400, Week = 7 * Day, Hour = 3600;
// MeetAll names a question by its text, so these have to match the game's wording exactly.
constexpr const char *Mail = "信箱里有信，在“设置”里。", *Beasts = "野兽到门口了，现在开始防守吗？";

/// Where the player has left the game, and what waits for him there beside what waits everywhere.
struct Place {
	// Becomes part of the test's name through PrintTo, so it has to be unique and made of letters
	// and digits.
	const char *name;
	int map;
	Names windows;
	bool isLate = false; ///< snare and beasts are due only while he reads what happened in his absence
};
void PrintTo(const Place &place, std::ostream *to) { *to << place.name; }

/// Puts the game aside, comes back and sees what awaits him.
class Returning : public PlayingTest {
protected:
	void LeaveFor(double seconds) {
		// The game is paused before the clock jumps, so that the jump falls into its absence.
		App::Paused()(true);
		FinishWork();
		Clock::Skip(seconds);
		Return();
	}
	// Called by itself it restarts the game without a pause, as if it had been killed.
	void Return() {
		game.Restart();
		Do("until StartUIPanel/StartUI/Start 30");
		Do("wait 1");
		Do("tap StartUIPanel/StartUI/Start");
	}

	/// The windows of which anything can be read or tapped.
	static Names InSight() {
		static const Names Standing = {"MainPanel", "SceneMapPanel",     "WorldMapPanel",       "PlayerHandPanel",
		                               "HomePanel", "HomeFunctionPanel", "HomeBuildPlacePanel", "GameHintPanel",
		                               "TaskProgressHintPanel"}; // out of sight while something else is there
		auto isActive = [](auto &part) { return part->Active(); };
		Names seen;
		for (const NodeRef &panel : Canvas::Node()->Children()) {
			// A panel scaled to 0 or about to be destroyed still hangs on the canvas, but the
			// player can't see it.
			if (panel->Dying() || panel->scale.x == 0 || std::ranges::count(Standing, panel->name)) continue;
			if (std::ranges::any_of(panel->All<Control>(), isActive) ||
			    std::ranges::any_of(panel->All<Text>(), isActive))
				seen.push_back(panel->name);
		}
		return seen;
	}

	/// Lets time pass, in no frame of which a window may lie on another.
	static void Watch(double seconds) {
		// Goes frame by frame so that even a brief overlap is caught. The assertion leaves only
		// this function, which is why MeetAll looks for fatal failures itself.
		for (int frame = 0; frame < seconds * 60; frame++) {
			Game::Pass(1 / 60.0);
			ASSERT_THAT(InSight(), testing::SizeIs(testing::Le(1)));
		}
	}

	/// Taps what leads on, as soon as there is something.
	void Dismiss(const std::string &window) {
		// The first way that can be tapped wins, so the order matters: a hint inside a window is
		// closed before the window, and a question is answered with False where it can be.
		for (const char *way : {"Content/Hint/Ret", "Content/Clocks", "Frame/Success/True", "Frame/Failure/True",
		                        "False", "True", "Ret", "Content/Cards/0/Cover/Ret", "Content/Ret", "BG"})
			if (!hand.Do(Format("hold {0}/{1} 0.1", window, way))) return;
	}

	/// Reads and closes whatever comes, until nothing has come for a while. A question is named by its text.
	Names MeetAll(bool isLate = false) {
		// Counted in turns of 1.5 seconds: 9 seconds without a window end the search, and after 60
		// it ends in any case.
		constexpr int Patience = 40, QuietEnough = 6;
		Names met;
		for (int turn = 0, quiet = 0; turn < Patience && quiet < QuietEnough && !HasFatalFailure(); turn++) {
			Watch(1.5);
			Names seen = InSight();
			quiet = seen.empty() ? quiet + 1 : 0;
			if (seen.empty()) continue;
			std::string window = seen[0] == "SmallHintPanel" ? Read("SmallHintPanel/Desc") : seen[0];
			// A window still open from the turn before is noted once. One that returns after
			// another is noted again, so the tests can notice repetitions.
			if (met.empty() || met.back() != window) met.push_back(window);
			// The hour passes while the report is still open, so that snare and beasts become due
			// behind it.
			if (window == "OfflinePanel" && isLate) Clock::Skip(Hour), Watch(0.5);
			Dismiss(seen[0]);
		}
		return met;
	}
};

/// A week away, with mail, an offer, an invasion that is due and a snare that has shut.
class ComingBack : public Returning, public testing::WithParamInterface<Place> {
protected:
	void LeaveForAWeek() {
		constexpr int Basket = 5, FirstSlot = 10011;
		game.GoOnline();
		game.Begin("week-away");
		HeroMoveState &place = WorldRecords::Whereabouts();
		// The snare is laid while the hero counts as being in the first scene; his real place is
		// written after that.
		place.StartPlaceID = MapIds::FirstScene;
		DropModule::AddDropProp(PropType::Snare, Basket, 1, DropPropWay::其他);
		ASSERT_TRUE(SnareSlots::Set(FirstSlot, Basket));
		if (GetParam().isLate) {
			// A week added here cancels the week of absence: on his return no more time has run
			// for snare and beasts than when he left. The hour that MeetAll skips then makes them
			// due.
			SnareSlots::Find(FirstSlot)->PlaceTime += Week;
			PlayerData::Me->homeInvasion->InitTime += Week;
		}
		place.MapID = GetParam().map;
		place.StartPlaceID = place.DestinationID = place.MapID == MapIds::FirstScene ? place.MapID : MapIds::Home;
		Online::Do("mail 100:11:2 Something for the way");
		Online::Do("offers on");

		LeaveFor(Week);
	}
};

TEST_P(ComingBack, TheWindowsComeOneAtATimeAndThenTheClockRuns) {
	LeaveForAWeek();
	Names expected = {"LoginRecommendPanel", "OfflinePanel", Mail};
	expected.insert(expected.end(), GetParam().windows.begin(), GetParam().windows.end());
	// The order is left open; that no two windows overlap is checked inside MeetAll.
	EXPECT_THAT(MeetAll(GetParam().isLate), testing::UnorderedElementsAreArray(expected));

	EXPECT_FALSE(LoadPanel::ExistenceOtherPanel("")) << "a window waits out of sight";
	EXPECT_FALSE(PopupWindowManager::Instance->IsPopupWindow());
	EXPECT_TRUE(HomeInvasionModule::IsReady());
	auto before = PlayerData::GetWorldInfo()->TheWorldTimeLong;
	game.Pass(2);
	// World time runs at 200 seconds to the second, so 2 seconds make 400; a window that still
	// held the clock would show here.
	EXPECT_NEAR(double(PlayerData::GetWorldInfo()->TheWorldTimeLong - before), 400, 10) << "world seconds";
	Do("tap MainPanel/UpRight/Set");
	Do("see SystemPanel");
}

// The snare is reported only on the beach and the beasts only at the gate. Elsewhere neither is
// mentioned, though the invasion stays ready.
const Place Places[] = {
    {"OnTheBeach", MapIds::FirstScene, {"SnaresReapedPanel"}},
    {"OnTheBeachAsTheSnareShuts", MapIds::FirstScene, {"SnaresReapedPanel"}, true},
    {"AtTheGate", MapIds::InvadedHome, {Beasts}},
    {"AtTheGateAsTheBeastsCome", MapIds::InvadedHome, {Beasts}, true},
    {"AtHome", MapIds::Home, {}},
    {"OnTheWorldMap", MapIds::WorldMap, {}},
};
INSTANTIATE_TEST_SUITE_P(AfterAWeek, ComingBack, testing::ValuesIn(Places), testing::PrintToStringParamName());

class AfterDays : public Returning, public testing::WithParamInterface<int> {
protected:
	/// He closes what waits for him in a few taps, and nothing comes twice.
	void ComeBack() {
		LeaveFor(GetParam() * Day);
		Names met = MeetAll();
		EXPECT_THAT(met, testing::SizeIs(testing::Le(3)));
		EXPECT_THAT(met, testing::Contains("OfflinePanel").Times(1));
		// A set drops repetitions, so equal sizes mean that no window came twice.
		EXPECT_EQ(std::set(met.begin(), met.end()).size(), met.size()) << testing::PrintToString(met);
		EXPECT_FALSE(LoadPanel::ExistenceOtherPanel("")) << "a window waits out of sight";
		Do("tap MainPanel/RightDown/Bag");
		Do("see PlayerInfoPanel");
	}
};

TEST_P(AfterDays, TheBeginnerIsSoonAtHisGame) {
	game.Begin("at-home");
	// Clears away what the start of the game itself brings, so that ComeBack counts only what the
	// absence causes.
	MeetAll();
	ComeBack();
}

TEST_P(AfterDays, PlayedGamesSoonGoOn) {
	for (const char *played : {"before-the-maps", "middle-of-the-story", "end-of-the-story"}) {
		SCOPED_TRACE(played);
		// The files are replaced under the running game, and Return then starts it on them without
		// the pause that LeaveFor sends first.
		CopyPlayedGame(played, game.data.path);
		Return();
		MeetAll();
		ComeBack();
	}
}
INSTANTIATE_TEST_SUITE_P(Away, AfterDays, testing::Values(1, 7, 30));

/// A device that sleeps at night with the game open.
TEST_F(Returning, AfterANightWithTheGameOpenHeHearsWhatHappenedMeanwhile) {
	game.Begin("settled");
	MeetAll();
	auto &herd = *(PlayerData::Me->RaceDic["1"] = std::make_shared<RaceInfo>());
	// Serves as a gauge: this number falls when the game catches up on lost time.
	herd.DeadTime = "9000000";
	auto worldTime = PlayerData::GetWorldInfo()->TheWorldTimeLong;
	Do("tap MainPanel/RightDown/Bag");
	// Two sleeps behind the open bag are added up and told as one of 9 hours when it is closed.
	EntryNotices::WakeUp(5 * Hour);
	Watch(1);
	EntryNotices::WakeUp(4 * Hour);
	Watch(1);
	EXPECT_EQ(herd.DeadTime, "9000000") << "nothing changes behind an open screen";
	Do("tap PlayerInfoPanel/Content/Property/Ret");
	Do("until OfflinePanel/Content/Clocks 5");
	// Of the 540 minutes asleep, 120 are made up for here.
	EXPECT_EQ(herd.DeadTime, AsText(9000000 - 120 * OfflineCatchUp::WorldSecondsPerMinute));
	Do("tap OfflinePanel/Content/Clocks");
	Do("see OfflinePanel/Content/Hint/Text1 9小时");
	Do("tap OfflinePanel/Content/Hint/Ret");
	EXPECT_THAT(MeetAll(), testing::Not(testing::Contains("OfflinePanel"))) << "told once";
	// The world clock itself does not leap by the night; it moves by less than 36000 world seconds
	// in the whole test.
	EXPECT_LT(PlayerData::GetWorldInfo()->TheWorldTimeLong - worldTime, int64_t(Hour * 10));

	// Ten minutes are too short to be reported.
	EntryNotices::WakeUp(10 * 60);
	EXPECT_THAT(MeetAll(), testing::IsEmpty()) << "not after a call";
}

TEST_F(Returning, NobodyIsAskedToHurryWhatANightHasFinished) {
	game.Begin("valley");
	MeetAll();
	Do("tap WorldMapPanel/ProcessBuild");
	Do("tap IntoProcessBuildPanel/True");
	Do("tap [ProcessingPanel/Desk/Scroll View/Viewport/Content/2]");
	Do("tap ProcessingPanel/ProcessInfoUI/True");
	Do("tap ProcessingPanel/Desk/Fast");
	// The night falls while the window for hurrying the work is open. The report has to come
	// through nevertheless, and the order is finished by then.
	EntryNotices::WakeUp(5 * Hour);
	Do("until OfflinePanel/Content/Clocks 5");
	EXPECT_EQ(PlayerData::Me->progressInfo->ID, 0) << "the rope is done";
}

TEST_F(Returning, WhoEndsTheGameBeforeHeHearsOfTheNightHearsAtTheNextEntry) {
	for (bool isKilled : {false, true}) {
		SCOPED_TRACE(isKilled);
		game.Begin("settled");
		MeetAll();
		// The open bag holds the report back, so the game ends before the player has heard it.
		Do("tap MainPanel/RightDown/Bag");
		EntryNotices::WakeUp(5 * Hour);
		Watch(1);
		// Either killed at once, or paused properly and left for a minute. Both ways the 5 hours
		// must have been kept for the next entry.
		isKilled ? Return() : LeaveFor(60);
		Do("until OfflinePanel/Content/Clocks 30");
		Do("tap OfflinePanel/Content/Clocks");
		Do("see OfflinePanel/Content/Hint/Text1 5小时");
		Do("tap OfflinePanel/Content/Hint/Ret");
		EXPECT_THAT(MeetAll(), testing::Not(testing::Contains("OfflinePanel"))) << "told once";
	}
}

TEST_F(Returning, WhoLeavesTheTitleOpenOvernightIsToldOfTheMailThatHasCome) {
	game.GoOnline();
	game.Begin("settled");
	MeetAll();
	App::Paused()(true);
	FinishWork();
	// Return() would tap Start as well; here the game has to remain at the title.
	game.Restart();
	Do("until StartUIPanel/StartUI/Start 30");
	Do("wait 1");
	// Sent only once the title is open, so that it arrives during the night and not before it.
	Online::Do("mail 100:11:2 Good morning");
	EntryNotices::WakeUp(26 * Hour);
	Do("tap StartUIPanel/StartUI/Start");
	EXPECT_THAT(MeetAll(), testing::Contains(Mail));
}

TEST_F(Returning, WhoWasHaltedOnTheWayWalksOn) {
	constexpr int ReedMarsh = 1003;
	game.Begin("settled");
	// A destination other than the present place is the state of a hero who was stopped on his
	// way.
	WorldRecords::Whereabouts().DestinationID = ReedMarsh;
	LeaveFor(5);
	Do("until SceneMapPanel 60");
	EXPECT_EQ(WorldRecords::Whereabouts().MapID, ReedMarsh);
}

} // namespace
