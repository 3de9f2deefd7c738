/*
 * Shows the city's screens in many states, in two languages, and checks that odd saved values
 * cannot trap the player in one. Most tests write a state straight into the save, then let Look
 * open the screen, take its picture under a name of its own and clear the panels. States build on
 * each other within a test, so moving a step changes the later pictures. The last test opens
 * screens by hand and checks that each can be left again.
 */
#include "game/modes/handymen/ArmorMiningPanel.h"
#include "game/modes/handymen/ScienceCityPanel.h"
#include "game/modes/handymen/armour/ArmorInfoPanel.h"
#include "game/modes/handymen/armour/ArmorPartBagPanel.h"
#include "game/modes/handymen/armour/ArmorStrengthPanel.h"
#include "game/modes/handymen/mining/MiningEventPanel.h"
#include "game/modes/handymen/research/ResearchingFinishPanel.h"
#include "game/modes/handymen/research/ScienceResearchPanel.h"
#include "tables/tar_pits_event.h"
#include "tests/game/modes/handymen/City.h"
#include "tests/game/ui/Looks.h"

#include <climits>

namespace {

/// The city's screens with the game's own rows.
class CityLooks : public CityTest, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		CityTest::SetUp();
		UseScreen(1024, 768, GetParam());
	}
	void Look(std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) {
			LookAt(exhibit, Format("city-{0}-{1}", exhibit.name, GetParam()));
			// What one exhibit opened must not lie over the next.
			LoadPanel::ClearPanel();
		}
	}
};
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, CityLooks, testing::Values(0, 2));

void Nothing() {}

} // namespace

TEST_P(CityLooks, TheHub) {
	city().LookTalkPlotList = {105};
	Look({{"ScienceCityPanel", "talks", Nothing}});
	city().LookTalkPlotList = {105, 106, 107, 108};
	Look({{"ScienceCityPanel", "hub", Nothing}});
	WearSuit();
	ArmorMiningModule::ResetAttrib();
	ArmorMiningModule::StartDrilling();
	Look({{"ScienceCityPanel", "at-work", Nothing}});
}

TEST_P(CityLooks, Research) {
	Look({{"ScienceResearchPanel", "first", Nothing}});
	// The second and third scientists are not in the city yet, and Staff brings them before it
	// places them.
	Staff(0, {Engineer, TicketMachine, 704502});
	for (auto &project : city().ProjectsList) {
		// The projects are moved three stages on, except for the one in the 7047 range, which
		// stays at its first.
		project->ID += project->ID / 100 == 7047 ? 0 : 3;
		for (int task = 704501; task < 704563; task++) project->FinishTopicsDic[AsText(task)] = 3;
	}
	for (int index = 0; index < 7; index++) {
		city().LastClickProjectTips = index;
		Look({{"ScienceResearchPanel", "research", Nothing}});
		// One more completion, from three to four, for the topics of the selected project takes
		// its screen from research to advance.
		for (int task = 704501; task < 704563; task++) city().ProjectsList[index]->FinishTopicsDic[AsText(task)] = 4;
		Look({{"ScienceResearchPanel", "advance", Nothing}});
	}
	Look({{"ResearchAddInfoPanel", "growth", Nothing}});
	for (int work : {TechnologySystem::Research, TechnologySystem::Advance}) {
		city().State = work;
		city().ProjectID = 704004;
		city().TaskID = 704501;
		// A start at this moment shows the work just begun, while the 1 below lies so far back
		// that it is finished.
		city().ResearchST = TimeFormat::GetNowSecondsTime();
		Look({{"ResearchingPanel", work == 1 ? "at-it" : "advancing", Nothing}});
		city().ResearchST = 1;
		Look({{"ResearchingPanel", work == 1 ? "done" : "advanced", Nothing}});
	}
	Look({{"ResearchingFinishPanel", "next-level", [] { ResearchingFinishPanel::Me->Init(704002, 2); }},
	      {"ResearchingFinishPanel", "last-level", [] { ResearchingFinishPanel::Me->Init(704005, 5); }}});
	// Ends the work, which would otherwise still be running in the last picture.
	city().State = 0;
	city().ProjectsList[0]->ID = 704005;
	city().ProjectsList[0]->Lv = 5;
	city().LastClickProjectTips = 0;
	Look({{"ScienceResearchPanel", "complete", Nothing}});
}

TEST_P(CityLooks, Armour) {
	Look({{"ArmorPanel", "bare", Nothing},
	      {"ArmorPartBagPanel", "no-parts", [] { ArmorPartBagPanel::Me->Init(1, 0); }}});
	WearSuit();
	armour().EquipBoxLvList = {3, 12, 0, 10, 7, 1};
	Look({{"ArmorPanel", "old-tin", Nothing}});
	// The second suit pushes the first into the bag, which gives the bag panel its parts and makes
	// the InBag picture true.
	WearSuit(Deepwell);
	Look({{"ArmorPanel", "deepwell", Nothing},
	      {"ArmorPanel", "suit-effects",
	       [] {
		       // A moment for the panel to settle before its tab is tapped.
		       Game::Pass(0.1);
		       EXPECT_FALSE(PlayHand().Do("tap ArmorPanel/Tabs/2"));
	       }},
	      {"ArmorPartBagPanel", "parts", [] { ArmorPartBagPanel::Me->Init(1, 0); }},
	      {"ArmorInfoPanel", "part", [] { ArmorInfoPanel::Me->Init(Deepwell, ArmorInfoPanel::Worn); }},
	      {"ArmorInfoPanel", "simple-part", [] { ArmorInfoPanel::Me->Init(OldTin, ArmorInfoPanel::InBag); }},
	      {"ArmorStrengthPanel", "strengthening", Nothing},
	      {"ArmorResetNamePanel", "name", Nothing}});
}

TEST_P(CityLooks, ThePit) {
	WearSuit();
	Give(PropType::Material, Oil, 5);
	Look({{"ArmorMiningPanel", "pit", Nothing}});
	ArmorMiningModule::StartDrilling();
	Look({{"ArmorMiningPanel", "drilling", Nothing, 3}});
	for (int depth : {60, 250}) {
		// Assigns the whole record, so fields without a name here return to their defaults and
		// nothing of the drilling before remains.
		mining() = {.depth = double(depth), .Hp = 100, .MaxHp = 300, .Oil = 20, .MaxOil = 300};
		Look({{"ArmorMiningPanel", depth == 60 ? "closed" : "deep", Nothing}});
	}
	// Both the stock in the bag and the oil in the tank have to be gone for this state.
	BackpackModule::ResetPropNum(PropType::Material, Oil, 0);
	mining().Oil = 0;
	Look({{"ArmorMiningPanel", "no-oil", Nothing}});
	ArmorMiningModule::Break(TimeFormat::GetNowSecondsTime());
	Look({{"ArmorMiningPanel", "broken", Nothing}, {"MiningLookSettingPanel", "survey", Nothing}});
	Look({{"ArmorMiningBagPanel", "empty", Nothing}});
	// The remainder gives each find a different amount, such as 30 for 10020 and 72 for 10152.
	for (int id : {10020, 10009, 10023, 10024, 10152}) MiningBag::AddPropToAromorBag(1, id, id % 90);
	Look({{"ArmorMiningBagPanel", "finds", Nothing}});
	mining().depth = 400.5;
	mining().Hp = 200;
	// Marks one of the events below as failed, so the list and its own screen show that state too.
	MiningEvents::EventFail(704503);
	for (int event : {704501, 704502, 704503, 704506}) { // one of each kind
		std::string kind = AsText(MiningEvents::Row(event)->event_type());
		// The exhibits take plain pointers to these texts, so both strings have to live until Look
		// returns.
		std::string list = "events-" + kind, alone = "event-" + kind;
		Look({{"MiningEventListPanel", list.c_str(),
		       [&] {
			       Game::Pass(0.1);
			       EXPECT_FALSE(PlayHand().Do(Format("tap MiningEventListPanel/List/Viewport/Content/{0}", event)));
		       }},
		      {"MiningEventPanel", alone.c_str(), [&] { MiningEventPanel::Me->Init(event); }}});
	}
}

/// Of tables that have changed, and of files that somebody has edited.
TEST_P(CityLooks, OddValuesShutNobodyIn) {
	PlayerData::Me->handyManSystem->PlaceHandyman["99"] = std::make_shared<Handyman>(Handyman{.ID = 99});
	// Ids that no suit has, a negative one and a part in a place that is not its own, mixed with
	// real ones.
	ArmorModule::PartsOf(1) = {123, OldTin, -4, 704504, 704505, 99999999};
	armour().EquipBoxLvList = {-3, 5000, 0, 0, 0, 0};
	city().ProjectsList[0]->ID = 5;
	city().ProjectsList[1]->FinishTopicsDic["704511"] = INT_MAX;
	city().ProjectsList[1]->ResearcherRaic = {99, 98, 0};
	// Leaves three projects, after the first two were spoiled. Of the selections tried below, 77
	// and -2 then lie outside the list.
	city().ProjectsList.resize(3);
	city().FinishProjectList = {17, 704001};
	mining().FinishEventList = {3};
	// At the top of the range, where adding even one unit would overflow.
	mining().Oil = mining().LookOil = mining().MaxOil = INT_MAX;
	mining().IsWorking = true;
	mining().ModuleType = MiningSystem::Surveys;
	// The last update lies immensely far back while work is running, so the time to catch up on is
	// huge.
	mining().MiningUpdateTime = -1e15;
	mining().BagList.push_back(std::make_shared<PropInfo>(PropInfo{.ID = 10020, .Type = 1, .Num = 3}));
	for (double depth : {-5.0, 20.0, 99999.0})
		for (int selected : {0, 1, 77, -2}) {
			// Set anew for each pair of depth and selection, because the screens opened in between
			// may have changed these fields.
			mining().depth = depth;
			mining().EventID = mining().MiningEvent4ID = 31;
			mining().IsMiningEvent4 = true;
			city().LastClickProjectTips = selected;
			city().State = selected == 1 ? 2 : selected == 77 ? 1 : 0;
			city().ProjectID = city().TaskID = 31;
			for (const char *screen : {"ScienceCityPanel", "ScienceResearchPanel", "ResearchingPanel",
			                           "ResearchAddInfoPanel", "ArmorPanel", "ArmorStrengthPanel", "ArmorMiningPanel",
			                           "ArmorMiningBagPanel", "MiningLookSettingPanel", "MiningEventListPanel"}) {
				SCOPED_TRACE(Format("{0} at {1}", screen, depth));
				Do(std::string("open ") + screen);
				game.Pass(0.2);
				// Leaving by the screen's own button is the point of the test, and ClearPanel
				// afterwards keeps one failure from spoiling the next screen.
				Do(Format("tap {0}/Ret", screen));
				EXPECT_FALSE(IsOpen(screen));
				LoadPanel::ClearPanel();
			}
		}
}
