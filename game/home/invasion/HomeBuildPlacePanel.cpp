/*
 * Fills the placing list with buildings or pets, according to the chosen tab, and makes it
 * unusable while an invasion runs. TabNames and AddEntries must agree on the order of the tabs,
 * which is that of the building types with the pets put in at PetTab. The remaining methods serve
 * the tutorial: one starts its invasion, the other tells where the guide points.
 */
#include "game/home/invasion/HomeBuildPlacePanel.h"

#include "game/app/Words.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/PropModule.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuideRange.h"
#include "tables/building_def.h"

COMPONENT_NAME(HomeBuildPlacePanel)
SCREEN(HomeBuildPlacePanel, .isMap = true, .stays = true, .under = "MainPanel")

Global<Ref<HomeBuildPlacePanel>> HomeBuildPlacePanel::Me;

static constexpr int PetTab = 5;

std::vector<std::string> HomeBuildPlacePanel::TabNames() const {
	constexpr int PetItem = 103, Traps = 1781, OneUse = 1782;
	auto named = [](int type) { return PropModule::GetPropTypeDesc(BuildingType::ItemType(type)); };
	return {named(BuildingType::Door),
	        named(BuildingType::Wall),
	        named(BuildingType::Tower),
	        named(BuildingType::Sting),
	        PropModule::GetPropTypeDesc(PetItem),
	        Word(Traps),
	        Word(OneUse)};
}

void HomeBuildPlacePanel::AddEntries() {
	if (ClickTipsID == PetTab) {
		for (const auto &pet : PlayerData::GetPetHouse())
			if (HomeGuards::RoleOf(*pet) > HomeGuards::Fighter) ClonePetItem(pet);
		return;
	}
	// Tabs count from 1, and those behind the pets are one ahead of their type: tab 3 is Tower, 3,
	// but tab 6 is Trap, 5.
	int type = ClickTipsID < PetTab ? ClickTipsID : ClickTipsID - 1;
	for (auto &row : CSV::building_def::ms_table)
		if (row.home_is_disp() == 1 && row.building_type() == type) CloneBuildItem(row.id());
}

bool HomeBuildPlacePanel::IsUsable() const { return !InvasionRecords::IsRunning(); }

void HomeBuildPlacePanel::Confirmed() {
	if (GuidePanel::Me && WorldRecords::Progress().GuideID == GuideRange::MaxHomeGuide)
		HomePanel::Me->StartTutorialInvasion();
}

Vec3 HomeBuildPlacePanel::GetGuidePosition(int GuideID) const {
	enum { OpenList = 107, ChooseTowers, ChooseFirstTower, Confirm = 111 };
	// ChooseTowers and ChooseFirstTower continue from OpenList as 108 and 109; step 110 has no
	// target here and falls to the default.
	switch (GuideID) {
	case OpenList: return PositionOf(At("1/Image"));
	case ChooseTowers: return PositionOf(list->Child("Tips/3"));
	case ChooseFirstTower: return PositionOf(entries->Child("2200/Image"));
	case Confirm: return PositionOf(At("1/True"));
	default: return PositionOf({});
	}
}
