/*
 * Leads from a link's number to a screen. InitJump picks the case, and small helpers open the
 * panel and then hand it what it should show, skipping that step when Open yields nothing. The
 * result tells whether the number is known, not whether a panel appeared: a workshop that is not
 * built gives only a message and still counts as true. The campaign is the exception, since its
 * result is whether the tower is open.
 */
#include "game/world/LinkJump.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/campaign/NewFightTowerPanel.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/SleepPanel.h"
#include "game/home/buildings/crafting/DrugHousePanel.h"
#include "game/home/buildings/crafting/SmithyPanel.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/modes/expedition/OutMapBagPanel.h"
#include "game/modes/festivals/FestivalPanel.h"
#include "game/pets/growth/AwakenPanel.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/pets/house/assist/BuddyCabinFormUpPanel.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/mall/traders/TimePropExchangePanel.h"
#include "game/shop/salvage/SalvagePanel.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "tables/device_def.h"

namespace {

// These numbers can't be changed freely: some are used as values too. The two task links are
// passed on as tags, and a workshop's link is its building type plus 10.
enum Link {
	DailyTasks = 1,
	WeeklyTasks = 2,
	Bag = 3,
	Bed = 11,
	FirstWorkshop = 12,
	Smithy = 15,
	LastWorkshop = 16,
	ForeverEquipment = 30,
	EquipmentInBag = 31,
	TimedExchange = 500,
	Campaign = 1000,
	PetAttributes = 10300,
	PetLineUp = 10301,
	PetAwakening = 10302,
	SalvagePools = 10303,
	PetList = 10304,
	FestivalShop = 20101,
	SecondFestivalShop = 20102,
	FestivalTasks = 20203,
	FestivalDraw = 20204,
};

/// As the yard calls a building that does not stand yet.
std::string NameOfSite(int buildingType) {
	// The first row of that type gives the name; with no such row the message carries an empty
	// one.
	for (const CSV::device_def &device : CSV::device_def::ms_table)
		if (device.device_type() == buildingType) return DescFormat::GetDesc(device.device_name());
	return "";
}

template<class Workshop> void OpenWorkshop(int link) {
	constexpr int LinkOfNoBuilding = 10, BuildItFirst = 17300; // the latter is a text
	// Links 12 to 16 become building types 2 to 6; the smithy's 15, for example, is type 5.
	int type = link - LinkOfNoBuilding;
	auto *workshop = BuildGenerate::GetFunctionBuildByType(type);
	if (!workshop) return Toast(Format(Word(BuildItFirst), NameOfSite(type)));
	if (auto panel = Open<Workshop>()) panel->Init(workshop);
}

/// On an expedition he has another one with him.
void OpenBag(bool atEquipment) {
	constexpr int Equipment = 6;
	// Here atEquipment has no effect, because the expedition's bag is opened without a tab.
	if (PlayerData::GetHero()->MoveState.OnSurvivalMap()) {
		Open<OutMapBagPanel>();
		return;
	}
	auto sheet = Open<PlayerInfoPanel>();
	if (!sheet) return;
	// The tab is set before Init shows the bag page; a plain bag link leaves the tab alone.
	if (atEquipment) sheet->SetBagShowTag(Equipment);
	sheet->Init(PlayerInfoPanel::Bag);
}

void OpenPetList(IntoBuddyCabinListPanelType from) {
	if (auto list = Open<BuddyCabinListPanel>()) list->Init(from, 0);
}

void OpenFestival(FestivalActivitiesType type, int tag) {
	if (auto festival = Open<FestivalPanel>()) festival->InitTag(type, tag);
}

bool OpenCampaign() {
	constexpr int NotOpenYet = 2442; // a text
	// Read once, so that the screen shown and the result returned agree.
	bool isOpen = GameInfoData::Me->newFightTypeSystem->towerSystem.IsOpen;
	if (isOpen)
		Open<NewFightTowerPanel>();
	else
		Toast(NotOpenYet);
	return isOpen;
}

} // namespace

bool LinkJump::InitJump(int jumpID, int propType, int propID) {
	switch (jumpID) {
	case DailyTasks:
	case WeeklyTasks:
		// The link's number, 1 or 2, is itself the tag of the book to show.
		if (auto books = Open<DayAndWeekTaskPanel>()) books->InitTag(jumpID);
		break;
	case Bag:
	case EquipmentInBag: OpenBag(jumpID == EquipmentInBag); break;
	case Bed: Open<SleepPanel>(); break;
	case Smithy: OpenWorkshop<SmithyPanel>(jumpID); break;
	case ForeverEquipment: LoadPanel::AddPanel("ForeverEquipMainPanel"); break;
	case TimedExchange:
		// The only link that uses propType and propID; the others ignore them.
		if (auto exchange = Open<TimePropExchangePanel>()) exchange->Init(propType, propID, 1);
		break;
	case Campaign: return OpenCampaign();
	case PetAttributes: OpenPetList(IntoBuddyCabinListPanelType::查看属性); break;
	case PetList: OpenPetList(IntoBuddyCabinListPanelType::点击图标); break;
	case PetLineUp: Open<BuddyCabinFormUpPanel>(); break;
	case PetAwakening: Open<AwakenPanel>(); break;
	case SalvagePools: Open<SalvagePanel>(); break;
	case FestivalShop: OpenFestival(FestivalActivitiesType::商店, 1); break;
	case SecondFestivalShop: OpenFestival(FestivalActivitiesType::商店, 2); break;
	case FestivalTasks: OpenFestival(FestivalActivitiesType::任务, 2); break;
	case FestivalDraw: OpenFestival(FestivalActivitiesType::抽奖, 3); break;
	default:
		// What arrives here from the range is 12, 13, 14 and 16, as 15 has its own case above.
		// They share one panel class and differ in the building it is given.
		if (jumpID < FirstWorkshop || jumpID > LastWorkshop) return false;
		OpenWorkshop<DrugHousePanel>(jumpID);
	}
	return true;
}
