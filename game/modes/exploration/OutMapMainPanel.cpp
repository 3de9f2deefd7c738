/*
 * Fits the general map display to exploration maps: which buttons each map has, where the task
 * list lies, and what the back key and the items of the bag do. Created fetches the record of the
 * map and sets up what depends on the map alone; Refresh then follows what changes during the
 * visit, such as buildings and companions. Most of the state is read from OutMapSystem and the map
 * record rather than kept here, and BuildPlacement decides whether taps are meant for building.
 */
#include "game/modes/exploration/OutMapMainPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "game/app/Words.h"
#include "game/config/GamePara.h"
#include "game/home/buildings/crafting/DrugHousePanel.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/AutumnGuidePanel.h"
#include "game/modes/expedition/OutMapBagPanel.h"
#include "game/modes/expedition/OutMapDrugHousePanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/Leaving.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/OutMapSleepPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/camp/BuildPlacement.h"
#include "game/modes/exploration/events/MapTasks.h"
#include "game/modes/exploration/events/OutMapTaskPanel.h"
#include "game/modes/exploration/throwing/ThrowControls.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/gestures/Rocker.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/elements/notices/NoticWidgetPanel.h"
#include "game/world/mainscreen/popups/MainAttribInfoPanel.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/click_part_def.h"

#include <algorithm>
#include <utility>

namespace NewMap_2 {

COMPONENT_NAME(OutMapMainPanel)
SCREEN(OutMapMainPanel, .isMap = true, .stays = true, .under = "MainPanel")

static int MapID() { return PlayerData::GetHero()->MoveState.MapID; }

void OutMapMainPanel::Created() {
	Me = this;
	// Set before InitTaskList, which dereferences it.
	outMapData = OutMapUtil::GetOutMapData(MapID());
	MapHud::Created();
	BindButtons();
	ShowButtons();
	InitTaskList();
	Uncovered::screens->Add(*this, [this] { InitTaskList(); }); // he may have used up what a task asks for
	At("RightDown/Throw")->Add<ThrowControls>();
}

void OutMapMainPanel::FirstFrame() {
	// Only the lava map shows the joystick. RoleController::Me must exist by the first frame, as
	// it is used without a test.
	if (MapID() == MapIds::LavaMap) RoleController::Me->UseRocker(Find<Rocker>("LeftDown/Rocker"));
}

// Buttons

static void OpenPets(std::shared_ptr<Pet> chosen) {
	auto list = Open<BuddyCabinListPanel>();
	if (!list) return;
	// The chosen pet is handed over before Init; the plain pet buttons pass none and skip this.
	if (chosen) list->SetSelectPet(std::move(chosen));
	list->Init(IntoBuddyCabinListPanelType::新副本, 0);
}

void OutMapMainPanel::BindButtons() {
	// Makes a click handler for one device, so that both crafting buttons share the code.
	auto craft = [](int device) {
		return [device] {
			if (auto panel = Open<OutMapDrugHousePanel>())
				panel->Init(device, Word(OutMapDrugHousePanel::FieldWorkbench), {});
		};
	};
	OnClick("LeftDown/Buttons/FabricationStand", craft(OutMapDrugHousePanel::Stand));
	OnClick("RightDown/FunctionBtn/CookingTable", craft(OutMapDrugHousePanel::CookingTable));
	for (const char *bag : {"LeftDown/Buttons/Bag", "RightDown/FunctionBtn/Bag"})
		OnClick(bag, [] { Open<OutMapBagPanel>(); });
	for (const char *pets : {"LeftDown/Buttons/Pet", "RightDown/FunctionBtn/Pet"}) OnClick(pets, [] { OpenPets({}); });
	OnClick("RightUp/MapGuide", [] { Open<AutumnGuidePanel>(); });
	OnClick("RightDown/FunctionBtn/Sleep", [] { Open<OutMapSleepPanel>(); });
	OnClick("RightDown/FunctionBtn/Bonfire", [] {
		if (auto fire = Open<DrugHousePanel>()) fire->Init();
	});
	OnClick("RightDown/FunctionBtn/Recovery", [] { BuildPlacement::Me->SwitchRecoveryMode(); });
	OnClick("RightDown/FunctionBtn/Export", &OutMapMainPanel::OnClickExportBtn);
	OnClick("LeftDown/PetArrow", [this] {
		// Asked at each click. The arrow folds whichever of the two parts ShowButtons has left
		// visible on this map.
		bool hasPets = MapID() == MapIds::WinterMap || MapID() == MapIds::LavaMap;
		Fold(hasPets ? "LeftDown/PetList" : "LeftDown/Buttons", "LeftDown/PetArrow", "Left", "Right");
	});
}

// Sets the buttons by map alone. Refresh later decides again on those for recovery and pets, which
// also depend on what has been built.
void OutMapMainPanel::ShowButtons() {
	bool isWild = MapID() != MapIds::WinterMap && MapID() != MapIds::LavaMap;
	At("LeftDown/Buttons")->Show(isWild);
	At("LeftDown/PetList")->Show(!isWild);
	At("RightDown/FunctionBtn/Bag")->Show(!isWild);
	At("RightDown/FunctionBtn/Pet")->Show(!isWild);
	At("RightDown/FunctionBtn/Recovery")->Show(isWild);
	At("RightUp/MapGuide")->Show(MapID() == MapIds::AutumnMap);
	At("LeftDown/Rocker")->Show(MapID() == MapIds::LavaMap);
	if (MapID() != MapIds::LavaMap) return;
	// This adds to the present position, so it must run only once for a panel; Created is the one
	// caller.
	for (const char *part : {"LeftDown/PetArrow", "LeftDown/PetList"}) // to the right of the joystick
		At(part)->SetLocalPos(At(part)->LocalPos() + Vec3{218, -82});
}

/// The tasks lie where the lava has no bars. In a low window, such as a screen of 16:9, they lie beside them: at an
/// entrance the hero or what he finds there would be behind his tasks.
void OutMapMainPanel::PlaceCorners() {
	MapHud::PlaceCorners();
	constexpr float LowWindow = 680;
	bool isLow = Canvas::Size().y < LowWindow;
	// The lava map takes its own shift at any window height.
	Vec2 aside = MapID() == MapIds::LavaMap ? Vec2{0, 80} : isLow ? Vec2{301, 138} : Vec2();
	auto move = [this](const char *part, Vec2 way) { At(part)->SetLocalPos(At(part)->LocalPos() + Vec3(way)); };
	// tasksAside remembers the shift already made, and only the difference is applied. A low
	// window moves the parts by 301 and 138, a second call by nothing, and a window grown to 700
	// moves them back.
	if (Vec2 way = aside - std::exchange(tasksAside, aside); way != Vec2())
		for (const char *part : {"LeftUp/TaskBG", "LeftUp/Title", "LeftUp/TaskArrow", "LeftUp/TaskList"})
			move(part, way);
	float middle = isLow ? 130 : 0; // between the tasks and the clock
	// The same bookkeeping as for the tasks: only a change between 0 and 130 moves the part.
	if (float way = middle - std::exchange(middleAside, middle); way != 0) move("CenterUp", {way, 0});
}

/// Of this visit.
int OutMapMainPanel::Day() const { return OutMapSystem::Instance->playerData.liveDay + 1; }

void OutMapMainPanel::Refresh() {
	MapHud::Refresh();
	const auto &passed = OutMapSystem::Instance->PassEventID;
	// The cooking table appears once the event of the stove is among those passed.
	bool hasKitchen = MapID() == MapIds::LavaMap && std::ranges::find(passed, WidgetIds::Stove) != passed.end();
	At("RightDown/FunctionBtn/CookingTable")->Show(hasKitchen);
	// Elsewhere than in the woods there is something to take down once he has put it up. The row has room for six, and
	// the companions beside it open their list, too.
	bool isWild = MapID() != MapIds::WinterMap && MapID() != MapIds::LavaMap;
	// A destroyed building still counts until it is recycled.
	bool hasBuilt = std::ranges::any_of(OutMapSystem::Instance->outMapBuildDatas,
	                                    [](const auto &build) { return !build->IsRecycle; });
	// The mode itself keeps the button visible, so that it can be switched off after the last
	// building has been taken down.
	bool takesDown = isWild || hasBuilt || BuildPlacement::Me->IsRecoveryMode;
	At("RightDown/FunctionBtn/Recovery")->Show(takesDown);
	At("RightDown/FunctionBtn/Pet")->Show(!isWild && !(hasKitchen && takesDown));
	bool hasCompany = std::ranges::any_of(OutMapSystem::Instance->outBackpack.petList,
	                                      [](const auto &pet) { return pet->ID > 0; }); // some places may be empty
	At("LeftDown/PetArrow")->Show(isWild || hasCompany);
	At("CenterUp")->Show(MapID() == MapIds::AutumnMap && PlayerData::GetWorldInfo()->TimeInterval == 0);
}

/// What the map keeps is there when he comes again. Of other maps only what he brings home is left, so he is asked.
void OutMapMainPanel::OnClickExportBtn() {
	enum : int { LeaveTitle = 2698, GiveUp = 2695, Finished = 2696 };
	if (OutMapUtil::IsKept(MapID())) return Leaving::GoHome();
	// A finished run changes only the wording; agreeing leads home either way.
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(LeaveTitle), Word(outMapData->isFinish ? Finished : GiveUp), [] { Leaving::GoHome(); });
}

void OutMapMainPanel::ShowAd() {
	const HeroInfo &hero = *PlayerData::GetHero();
	// The flags are references into the map record, so an offer made is remembered there and not
	// in this local table.
	const struct {
		double value;
		bool &wasOffered;
		AdvertisementType help;
	} Offers[] = {{hero.Vigor, outMapData->isShowAd_Vigor, AdvertisementType::新副本精神不足},
	              {hero.Food, outMapData->isShowAd_Food, AdvertisementType::新副本饱食不足}};
	for (auto &[value, wasOffered, help] : Offers) {
		// The order matters: while the value is above 0 the flag is not touched. At 0 the exchange
		// sets it and skips an offer already made.
		if (value > 0 || std::exchange(wasOffered, true)) continue;
		if (auto offer = Open<AdFunctionPanel>()) offer->Init(help, {}, {});
		// One offer for each call: with both values at 0, vigour comes first and food at the next
		// call.
		return;
	}
}

// Tasks and companions

void OutMapMainPanel::InitTaskList() {
	TaskbarModule::GetOutMapNewMainTask(OutMapSystem::Instance->playerData.MapID, *outMapData->mainTaskInfo);
	MapTasks::Recheck(*outMapData->mainTaskInfo); // he may have done it already
	// Goes over a copy, so the loop holds even if a recheck changes sceneTaskList.
	for (const auto &task : Records<MainTaskInfo>(OutMapSystem::Instance->sceneTaskList)) MapTasks::Recheck(*task);
	BeginTasks();
	int count = 0;
	auto add = [&](const MainTaskInfo &task, bool isSide) {
		NodeRef item = AddTask(task, isSide);
		// A task for which AddTask returns no item is not counted, so it does not make room in the
		// list either.
		if (!item) return;
		item->Find<Button>("")->click.Add([] { Open<OutMapTaskPanel>(); });
		count++;
	};
	const MainTaskInfo &main = *outMapData->mainTaskInfo;
	// The main task stays listed up to HandedIn. A side task is listed up to Done, and only with a
	// TipsState of at least 1.
	if (main.TaskID > 0 && main.TaskState <= MainTaskInfo::HandedIn) add(main, false);
	for (const auto &task : OutMapSystem::Instance->sceneTaskList)
		if (task->TipsState >= 1 && task->TaskState <= MainTaskInfo::Done) add(*task, true);
	// The list covers no more of the map than it needs.
	constexpr float Item = 70;
	NodeRef list = At("LeftUp/TaskList");
	// The arrow tells whether the group is visible. Its parts are switched only when the first
	// task appears or the last one goes; other calls leave them as they are.
	if (At("LeftUp/TaskArrow")->Shown() != (count > 0))
		for (const char *part : {"TaskBG", "Title", "TaskArrow", "TaskList"})
			At(Format("LeftUp/{0}", part))->Show(count > 0);
	// One task gives a height of 84, two or more give 154.
	list->SetSize({list->Size().x, 14 + Item * float(std::clamp(count, 1, 2))});
}

void OutMapMainPanel::ShowPets() {
	constexpr size_t Most = 3;
	const auto &pets = OutMapSystem::Instance->outBackpack.petList;
	// Each handler holds a share of its pet, so the pet lives as long as the handler, even if it
	// leaves petList.
	for (size_t i = 0; i < std::min(Most, pets.size()); i++) AddPet(*pets[i], [pet = pets[i]] { OpenPets(pet); });
	if (OutMapSystem::Instance->playerData.MapID != MapIds::WinterMap) return;
	// The winter map fills the row up to three: one companion is followed by two empty places
	// without a handler.
	for (size_t i = pets.size(); i < Most; i++) AddPet(Pet(), {}); // a fight leaves out the empty places
}

/// The days of the visit, not those of his diary.
void OutMapMainPanel::OnClickDay() {
	if (auto info = Open<MainAttribInfoPanel>()) info->Init(MainAttribInfoPanel::Time, Place());
}

void OutMapMainPanel::OnClickSmallBag() {
	// While a building is being placed, the button does nothing.
	if (!BuildPlacement::Me->IsPlaceBuild) MapHud::OnClickSmallBag();
}

/// The back key is easily pressed once too often, and each way here costs food.
static bool AskToLeave() {
	constexpr int LeaveTitle = 2698, WaitsForHim = 12801, FoodOfEntry = 49; // texts, and a game parameter
	auto question = Open<SmallHintPanel>();
	// False tells ClosePart that the key was not used, as no question could be opened.
	if (!question) return false;
	RoleController::Me->BeginWork(question);
	// The text names the cost of entry, taken from the game parameter at this moment.
	question->Init(Word(LeaveTitle), Format(Word(WaitsForHim), GamePara(FoodOfEntry)), [] { Leaving::GoHome(); });
	return true;
}

// Each press undoes one layer: placing a building, then recovery mode, then whatever MapHud can
// close. With nothing left, a kept map asks whether to leave, and on other maps the result is
// false.
bool OutMapMainPanel::ClosePart() {
	BuildPlacement &placement = **BuildPlacement::Me;
	// The comma runs the call and still returns true, which marks the press as used.
	if (placement.IsPlaceBuild) return placement.ClosePlaceBuildMode(), true;
	if (placement.IsRecoveryMode) return placement.SwitchRecoveryMode(), true;
	return MapHud::ClosePart() || (OutMapUtil::IsKept(MapID()) && AskToLeave());
}

void OutMapMainPanel::UseItem(const std::shared_ptr<PropInfo> &item) {
	constexpr int Letter = 57; // a riddle that is read on the way
	// A plan closes the bag first, so that the map is free for placing. The letter needs row 1 of
	// click_part_def for its text; without it the item goes to MapHud like the rest.
	if (item->Type == MapItems::Plan) {
		CloseBag();
		BuildPlacement::Me->PlaceBuild(item->ID);
	} else if (auto *text = CSV::click_part_def::Find(1);
	           text && item->Type == PropType::Riddle && item->ID == Letter) {
		if (auto notice = Open<NoticWidgetPanel>()) notice->Init(DescFormat::GetDesc(text->icon_content()), {});
	} else {
		MapHud::UseItem(item);
		// Asked after MapHud::UseItem, since it depends on what is worn once the item has been
		// used.
		if (item->Type == PropType::Equipment && HeroInfo::Wears(1, item->ID)) RoleController::Me->ThrowWhatIsWorn();
	}
}

} // namespace NewMap_2
