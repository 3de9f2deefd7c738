/*
 * Opens screens one after another on a prepared game and looks for faults in how they are shown.
 * Tests on the first fixture run twice, with 0 and 2 as the language given to UseScreen. Most hand
 * a list of exhibits to Look, which passes each to LookAt and then clears the panels, so that none
 * stands behind the next. The second fixture jumps to maps of a later game and searches the canvas
 * there, for Misprints before and after English is tapped in the settings, or for Blemishes around
 * a group of buttons.
 */
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/encounters/popups/IntoEventHintPanel.h"
#include "game/fight/encounters/popups/KillBossHintInfoPanel.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/login/DataExceptionPanel.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskProgressHintPanel.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/NpcTalkPanel.h"
#include "game/tasks/story/GetMainTaskRewardPanel.h"
#include "game/tasks/story/GetSideListRewardPanel.h"
#include "game/tasks/story/TaskPanel.h"
#include "game/tasks/story/TaskWightPanel.h"
#include "game/ui/GameHintPanel.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldRecords.h"
#include "game/world/entry/OfflinePanel.h"
#include "game/world/escape/EscapeInfoPanel.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/mainscreen/FunctionpenHintPanel.h"
#include "game/world/mainscreen/PlayTipsPanel.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/function_open_def.h"
#include "tables/maintask_def.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

namespace {

/// The screens that are too few in their features for a gallery of their own.
class OtherScreens : public PlayingTest, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		game.Begin("ashore");
		UseScreen(1024, 768, GetParam());
	}
	void Look(std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) {
			// The parameter is part of the name so that the two runs stay apart: "tasks" becomes
			// other-tasks-0 and other-tasks-2.
			LookAt(exhibit, Format("other-{0}-{1}", exhibit.name, GetParam()));
			LoadPanel::ClearPanel();
		}
	}
	// Gives a reference into the player's data, so setting TaskState through it changes the task
	// of the running game and not a copy.
	static MainTaskInfo &Story() { return *PlayerData::Me->mainTaskInfo; }
};
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, OtherScreens, testing::Values(0, 2));

TEST_P(OtherScreens, OfTasks) {
	constexpr int Reached = 2719, Parrot = 110102, ParrotsTask = 10111, Boathouse = 2024;
	MainTaskInfo side;
	side.TaskID = ParrotsTask;
	// The tips are looked up by the task's number, so TaskID has to be set before this.
	side.TipsID = TaskbarModule::GetSideTaskTips(side.TaskID);
	MapWidgetNature parrot;
	parrot.ID = Parrot;
	WorldRecords::Progress().PassSceneID = {1001, 1002, 1003, 1004, 1005};
	TaskbarModule::SideTipsTrigger();
	// A plot that is open by now would lie over the first exhibit.
	LoadPanel::ClosePanel("PlotPanel");
	Story().TaskState = MainTaskInfo::Runs;
	std::string name = DescFormat::GetDesc(CSV::maintask_def::Get(Story().TaskID)->task_name());
	// Some of the actions refer to side, parrot and name, which are locals here, so they must not
	// be run after this test has ended. An empty action leaves the panel as it opens by itself.
	Look({
	    {"TaskPanel", "tasks", [] { TaskPanel::Me->Init(); }},
	    {"SideTaskPanel", "side-tasks", [] {}},
	    {"TaskWightPanel", "somebody", [&] { TaskWightPanel::Me->Init(parrot); }},
	    {"GetMainTaskRewardPanel", "reward", [] { GetMainTaskRewardPanel::Me->Init(Story()); }},
	    {"GetSideListRewardPanel", "list-reward", [&] { GetSideListRewardPanel::Me->Init(side); }},
	    {"TaskProgressHintPanel", "progress", [&] { TaskProgressHintPanel::Me->Init(Word(Reached) + name); }, 1},
	    {"NpcTalkPanel", "talk", [] { NpcTalkPanel::Me->InitByPlotID(Boathouse, {}); }},
	    {"HintPlotPanel", "story", [] { HintPlotPanel::Me->Init(Boathouse, 0, HintPlotType::其他); }},
	    {"PlotTalkEffectPanel", "city-talks", [] {}},
	    {"PlotStoryPanel", "city-story", [] {}, 20},
	});
}

TEST_P(OtherScreens, OfTheIsland) {
	constexpr int TrackerResult = 269, CloseTheLocks = 265, Frog = 50801;
	Look({
	    {"IntoEventHintPanel", "warning",
	     [] {
		     // The monster is made from the same number that is passed beside it, so both
		     // arguments speak of one creature.
		     IntoEventHintPanel::Me->Init(Frog, Monster::CreateMonster(Frog, 0, 1, false, false, 1), 3, false, false,
		                                  FightType::其他);
	     }},
	    {"KillBossHintInfoPanel", "boss",
	     [] { KillBossHintInfoPanel::Me->Init(Word(TrackerResult), Word(CloseTheLocks), true); }},
	    {"MutantsWinPanel", "crab", [] {}},
	    {"PlayTipsPanel", "tip", [] { PlayTipsPanel::Me->Init(Word(TrackerResult), Word(CloseTheLocks)); }},
	    {"OpenEnergyDetectionPanel", "detector", [] {}},
	    {"EscapeInfoPanel", "clue", [] { EscapeInfoPanel::Me->Init(600001); }},
	    {"OfflinePanel", "away", [] { OfflinePanel::Me->Init(0, 120, 10000); }, 8},
	    {"ScreenPanel", "journey", [] {}, 0.1},
	    {"DeadPanel", "dead", [] {}},
	});
}

TEST_P(OtherScreens, OfEachFeatureThatOpens) {
	// Going over the table itself means that a row added to it is checked without a change here.
	for (const auto &feature : CSV::function_open_def::ms_table) {
		Open<FunctionpenHintPanel>()->Init({feature.id()});
		game.Pass(0.1);
		// A hint may have come up in the meantime; it is listened to before the panel is judged.
		if (IsOpen("HintPlotPanel")) Do("listen");
		game.Pass(0.1);
		// The id names the row at fault, since the loop goes on to the next one after a failure.
		EXPECT_THAT(Blemishes(FunctionpenHintPanel::Me->node), testing::IsEmpty()) << feature.id();
		LoadPanel::ClearPanel();
	}
}

TEST_P(OtherScreens, OfWarehousesAndTheProgram) {
	auto &store = Warehouse::WarehouseSystem::Instance;
	PropInfo axe{.ID = 1011, .Type = 102, .Num = 1, .Durable = 50};
	for (int species : {10030, 11001, 11006, 11022}) {
		auto pet = PetData::CreatPet(species);
		// This comes before the pet is stored, so what is handed to the warehouse already has its
		// unit ID.
		PetData::SetPetUnitID(PlayerData::GetPetHouse(), *pet);
		store->PutInWarehouse(pet, false);
		store->PutInWarehouse(axe, 1);
	}
	SlotSave::Begin(1); // with a single game there is nothing to choose
	SlotSave::End();
	// PetWarehousePanel stands here twice because Look clears it in between; the second time
	// Tag/Free is tapped once it has opened. That action captures this, as Do belongs to the
	// fixture.
	Look({
	    {"PropWarehousePanel", "warehouse", [] {}},
	    {"PetWarehousePanel", "pet-warehouse", [] {}, 3},
	    {"PetWarehousePanel", "pet-warehouse-free", [this] { Do("tap PetWarehousePanel/Tag/Free"); }},
	    {"QuitPanel", "quit", [] {}},
	    {"AgreementPanel", "agreement", [] {}},
	    {"PrivacyPanel", "privacy", [] {}},
	    {"BugPanel", "bug", [] {}},
	    {"GMPanel", "support", [] {}},
	    {"ReadSavePanel", "slots", [] {}},
	    {"DataExceptionPanel", "damaged", [] { DataExceptionPanel::Me->Init(1000041, ""); }},
	    {"StatementPanel", "statement", [] {}, 1},
	});
}

class MapsLateInTheGame : public PlayingTest {
protected:
	void SetUp() override { game.Begin("settled"); }
	// Jumps to the map and leaves nothing lying over it: stories are listened to until none is
	// open, then the other panels are cleared.
	void Enter(int map) {
		MapJumpModule::MapJump(map, true);
		// Stories need a moment to appear before the loop can ask for them. The loop calls the
		// hand directly so that a failed "listen" ends it at once; the assertion leaves only
		// Enter, and the test that called it goes on.
		game.Pass(1.5);
		while (IsOpen("PlotPanel") || IsOpen("HintPlotPanel")) ASSERT_FALSE(hand.Do("listen"));
		LoadPanel::ClearPanel();
		game.Pass(0.1);
	}
	void ChooseEnglish() {
		// The order is the way a player takes from the main screen through the settings and back,
		// as a button can be tapped only once the tap before has brought it up. Do lets a frame
		// pass ahead of each.
		for (const char *button : {"MainPanel/UpRight/Set", "SystemPanel/Tips/2", "SystemPanel/Music/Language",
		                           "SystemPanel/Music/LanguageList/*/*/2", "SystemPanel/Ret"})
			Do(Format("tap {0}", button));
	}
};

TEST_F(MapsLateInTheGame, SpeakEnglishAsSoonAsItIsChosen) {
	for (int map : {MapIds::HummingSlope, MapIds::WorldMap, MapIds::Home}) {
		// The round before ended in English, so each map has to start from language 0 again.
		UseScreen(1024, 768, 0);
		Enter(map);
		EXPECT_THAT(Misprints(Canvas::Node()), testing::IsEmpty()) << map;
		// Messages that still float from before the change are taken away, so that the second
		// search does not meet them.
		GameHintPanel::ClearSuspension();
		ChooseEnglish();
		EXPECT_THAT(Misprints(Canvas::Node()), testing::IsEmpty()) << map;
	}
}

TEST_F(MapsLateInTheGame, LeaveTheirButtonsFreeInEveryWindow) {
	Enter(MapIds::HummingSlope);
	// The buttons must be there first, or the next check would have nothing to judge.
	Do("see SceneMapPanel/FunctionBtn/Automatic");
	EXPECT_THAT(Blemishes(Canvas::Node()->At("SceneMapPanel/FunctionBtn")), testing::IsEmpty());
}

} // namespace
