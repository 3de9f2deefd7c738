/*
 * Shows the home's panels in chosen states and has each looked at and pictured on a 1024 by 768
 * screen. SetUp fixes the screen and the player's stock, each test prepares the records its panels
 * need, and Look passes the exhibits on one by one under a name that ends in the parameter. Boxes
 * that open inside a panel are reached by tapping, then pictured and checked for blemishes by
 * hand. The suite runs once for each of two language numbers.
 */
#include "game/home/buildings/BuildRepairPanel.h"
#include "game/home/buildings/BuildingWork.h"
#include "game/home/buildings/CrystalPanel.h"
#include "game/home/buildings/MaterialListInfoPanel.h"
#include "game/home/buildings/SleepPanel.h"
#include "game/home/buildings/crafting/DrugHousePanel.h"
#include "game/home/buildings/crafting/SmithyPanel.h"
#include "game/home/strengthen/IntoStrengthenPanel.h"
#include "game/home/strengthen/OutPutBuildModule.h"
#include "game/home/strengthen/OutputBuildPanel.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "tests/game/home/AtHome.h"
#include "tests/game/ui/Looks.h"

namespace {

class HomeLooks : public AtHome, public testing::WithParamInterface<int> {
protected:
	// Calls the button's handler directly, so it does not matter where the button lies or what
	// covers it, unlike a "tap" step.
	static void Press(const std::string &path) { Widget(path)->Get<Button>()->click(); }
	void Look(std::initializer_list<Exhibit> exhibits) {
		// The exhibit "bed" under parameter 2 becomes "home-bed-2", which keeps the pictures of
		// the two runs apart.
		for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("home-{0}-{1}", exhibit.name, GetParam()));
	}
	void SetUp() override {
		AtHome::SetUp();
		// The language must be set before the exhibits open their panels, since their texts are
		// filled in then.
		UseScreen(1024, 768, GetParam());
		// Fixed amounts, so that the counts and costs in the pictures are the same on each run.
		Give({{1, Timber, 34},
		      {1, Stone, 5},
		      {1, Fibre, 8},
		      {PropType::Equipment, 1011, 7},
		      {PropType::Gold, 0, 12345}});
	}
};

TEST_P(HomeLooks, OfTheBuildings) {
	using namespace DeviceType;
	// The lambdas go through each panel's Me, so they can run only after that panel has been
	// opened. Where one has two parts, the comma keeps their order: the kitchen has to stand
	// before Init, which is given no building there, looks for one.
	Look({
	    {"SmithyPanel", "site", [] { SmithyPanel::Me->Init(&Building(Smithy)); }},
	    {"SmithyPanel", "smithy", [] { SmithyPanel::Me->Init(&Stand(Smithy, 1004)); }},
	    {"DrugHousePanel", "defences", [] { DrugHousePanel::Me->Init(&Stand(DefenceWorkshop, 1203)); }},
	    {"DrugHousePanel", "kitchen", [] { Stand(Kitchen, 1102), DrugHousePanel::Me->Init(); }},
	    {"SleepPanel", "bed", [] { SleepPanel::Me->Init(&Stand(Bed, 1100)); }},
	    {"SleepPanel", "awake", [] { SleepPanel::Me->Init(nullptr), Press("SleepPanel/Content/1/2"); }, 4},
	    {"CrystalPanel", "crystal", [] { CrystalPanel::Me->Init(&Building(Crystal)); }},
	    {"BuildRepairPanel", "repair",
	     [] { Building(Smithy).Durable = 120, BuildRepairPanel::Me->Init(&Building(Smithy)); }},
	    {"MaterialListInfoPanel", "materials",
	     [] { MaterialListInfoPanel::Me->Init(Word(335), BuildingWork::StepCosts(Building(Bed))); }},
	    {"HomeAdornmentPanel", "skins", [] {}},
	    {"HomeAdornmentPanel", "decorations", [] { Press("HomeAdornmentPanel/Tips/2"); }},
	});
}

TEST_P(HomeLooks, OfTheStrengthenRooms) {
	*StrengthenMoudle::GetStrengthenAttrib(StrengthenKind::Equipment, 1) = {.StrengthenLv = 40, .AdvancedLv = 1};
	*StrengthenMoudle::GetStrengthenAttrib(StrengthenKind::Home, 1) = {.StrengthenLv = 107, .AdvancedLv = 5};
	// The output buildings have to exist before the last exhibit, which opens the panel for number
	// 100.
	for (int id = 100; id < 105; id++) OutPutBuildModule::CreateOutputBuild(id);
	Look({
	    {"IntoStrengthenPanel", "hall", [] { IntoStrengthenPanel::Me->Init(2); }},
	    {"PlayerNurturesPanel", "hero", [] {}},
	    {"EquipNurturesPanel", "equipment", [] {}},
	    {"PetNurturesPanel", "pets", [] {}},
	    {"HomeNurturesPanel", "grades", [] {}},
	    {"BuildLvUpPanel", "estate", [] {}},
	    {"OutputBuildPanel", "orchard", [] { OutputBuildPanel::Me->Init(100); }},
	});
	// Each box is a child of its panel and opens from a button there, so panel and button are
	// joined for the tap, panel and box for the check.
	struct {
		std::string panel, button, box;
	} boxes[] = {{"EquipNurturesPanel", "Right/Material/Special/Icon", "ChooseMaterialUI"},
	             {"PetNurturesPanel", "Right/TraitRaise", "TraitRaiseUI"},
	             {"PlayerNurturesPanel", "Left/CardInfo/TraitRaise", "TraitRaiseUI"}};
	for (auto [panel, button, box] : boxes) {
		LoadPanel::AddPanel(panel);
		Do("tap " + panel + "/" + button);
		TakePicture(Format("home-{0}-box-{1}", panel, GetParam()));
		// Limited to the box, since the panel beneath it is partly covered.
		EXPECT_THAT(Blemishes(Widget(panel + "/" + box)), testing::IsEmpty());
		// Closed before the next round, so that no box is left lying over the following panel.
		LoadPanel::ClosePanel(panel);
	}
}

INSTANTIATE_TEST_SUITE_P(InLanguage, HomeLooks, testing::Values(0, 2));

} // namespace
