#include "game/modes/expedition/OutMapEventSettlePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/items/DropModule.h"
#include "game/items/ItemProtection.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/expedition/BagShelf.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/bag/Packing.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/minigames/MazeScreen.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/QuantityControlPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/PetData.h"
#include "tables/maintask_def.h"
#include "tables/survive_instance_event.h"

#include <algorithm>

namespace NewMap_2 {

COMPONENT_NAME(OutMapEventSettlePanel)
static const Screen::Of<OutMapEventSettlePanel> screen({.world = Screen::Still});

namespace {

enum Texts : int {
	Victory = 25,
	TaskDone = 1387,
	Leave = 2293,
	Spoils = 2295,
	AfterVictory = 2301,
	InTheBag = 2520,
	Load = 2526,
	LeaveThese = 7100,
	NoRoomFor = 7101,
	LeaveThem = 7102,
	MakeRoom = 7103,
	LeftBehind = 7104
};

OutBackpack &Bag() { return GameInfoData::Me->outMapSystem->outBackpack; }
/// Saved with the bag, so that whoever ends the game here finds it again.
Records<PropInfo> &Lying() { return Bag().offeredPropList; }

std::string Named(const Records<PropInfo> &items) {
	std::vector<std::string> names;
	for (const auto &item : items)
		names.push_back(PropModule::GetPropName(item->Type, item->ID) + (item->Num > 1 ? "*" + AsText(item->Num) : ""));
	return Join(names, DescFormat::GetDesc("、#、#, "));
}

} // namespace

void OutMapEventSettlePanel::Created() {
	SettlePanel::Created();
	drops = Find<BagShelf>("Pack/DropList");
	bag = Find<BagShelf>("Pack/BagList");
	drops->tapped = [this](const auto &item) {
		if (Packing::FitsIn(*item) > 0) Move(item, 1, true);
	};
	bag->tapped = [this](const auto &item) { Move(item, 1, false); };
	drops->held = [this](const auto &item) { AskHowMany(item, true); };
	bag->held = [this](const auto &item) { AskHowMany(item, false); };
	OnClick("Pack/TrueBtn", &OutMapEventSettlePanel::OnClickTrueBtn);
}

// What has come of it

void OutMapEventSettlePanel::Init(int EventID, int ResultID, Callback callback) {
	FightResultID = ResultID;
	endCallback = std::move(callback);
	if (ResultID == FightSimulation::Won) {
		survive_Instance_Event = CSV::survive_instance_event::Get(EventID);
		if (survive_Instance_Event) {
			AnalysisDrop(survive_Instance_Event->drop_id());
			if (Maze::MazeScreen::IsPlayedNearHome()) return TakeHome();
			for (int dropID : survive_Instance_Event->drop_id2()) AnalysisDrop2(dropID);
		}
		return InitWin(Word(Victory));
	}
	fought = {ResultID, EventID, NewFightPanel::Me ? NewFightPanel::Me->Data() : nullptr};
	ShowLoss("", LinksOfIsland);
	At("Fail/LookBtn")->Show(fought.data != nullptr);
}

/// Nobody is on an expedition: everything goes into the backpack.
void OutMapEventSettlePanel::TakeHome() {
	for (int dropID : survive_Instance_Event->drop_id2()) AnalysisDrop(dropID);
	Records<PropInfo> items = std::exchange(Lying(), {});
	for (const auto &item : items) DropModule::AddDropProp(item->Type, item->ID, item->Num, DropPropWay::其他);
	auto rewards = items.empty() ? Ref<ShowRewardPanel>() : Open<ShowRewardPanel>();
	if (rewards) rewards->Init(items);
	Finish();
}

void OutMapEventSettlePanel::Init(int dropID, Callback callback) {
	endCallback = std::move(callback);
	AnalysisDrop(dropID);
	InitWin(Word(Victory));
}

void OutMapEventSettlePanel::Init(const std::string &title, const Records<PropInfo> &propInfos, Callback callback) {
	endCallback = std::move(callback);
	for (const auto &item : propInfos) Lying().push_back(item);
	InitWin(title);
}

void OutMapEventSettlePanel::Init(const MainTaskInfo &task, Callback callback) {
	endCallback = std::move(callback);
	if (auto *row = CSV::maintask_def::Get(task.TaskID))
		for (int i = 0; i < row->reward_auxiliary_type().size(); i++)
			Packing::Add(Lying(), row->reward_auxiliary_type()[i], row->reward_auxiliary_id()[i],
			             row->reward_auxiliary_num()[i]);
	InitWin(Word(TaskDone));
}

void OutMapEventSettlePanel::GoOn() {
	if (Lying().empty()) return;
	if (auto panel = Open<OutMapEventSettlePanel>()) panel->InitWin(Word(Victory));
}

void OutMapEventSettlePanel::AnalysisDrop(int dropID) {
	if (dropID == 0) return;
	for (const std::string &text : DropModule::AnalysisDrop(dropID, 1, 0))
		if (auto drop = DropModule::ReadDrop(text)) Packing::Add(Lying(), drop->Type, drop->ID, drop->Num);
}

/// These are for the player's home, and lie here too.
void OutMapEventSettlePanel::AnalysisDrop2(int dropID) {
	if (dropID < 1) return;
	for (const std::string &text : DropModule::AnalysisDrop(dropID, 1, 0)) {
		auto drop = DropModule::ReadDrop(text);
		if (!drop) continue;
		DropModule::ShowHint(drop->Type, drop->ID, drop->Num);
		Packing::Add(Lying(), drop->Type, drop->ID, drop->Num);
		OutMapUtil::DropReward(drop->Type, drop->ID, drop->Num);
	}
}

void OutMapEventSettlePanel::InitWin(const std::string &title) {
	for (const auto &item : Lying()) offered.push_back(std::make_shared<PropInfo>(*item));
	At("Pack")->Show(true);
	SetText("Pack/Title", title);
	SetText("Pack/Desc", Word(AfterVictory));
	SetText("Pack/T1", Word(Spoils));
	SetText("Pack/T3", Word(InTheBag));
	SetText("Pack/TrueBtn/Text", Word(Leave));
	bag->ShowTabs();
	UpdatePanel();
}

void OutMapEventSettlePanel::UpdatePanel() {
	drops->Show(Lying());
	bag->Show(Bag().propList);
	SetText("Pack/T2", Format("{0}{1}/{2}", Word(Load), Bag().GetPropWeight(), Bag().GetLoadWeight()));
}

// Taking and leaving

void OutMapEventSettlePanel::Move(const std::shared_ptr<PropInfo> &item, int count, bool intoBag) {
	if (intoBag && item->Type == PropType::Pet) {
		Records<PropInfo> pets;
		Packing::Move(item, count, Lying(), pets);
		for (int i = 0; i < std::min(count, pets.empty() ? 0 : pets[0]->Num); i++)
			if (auto pet = PetData::CreatPet(pets[0]->ID)) Bag().petList.push_back(pet);
	} else if (intoBag) {
		Packing::Move(item, count, Lying(), Bag().propList);
	} else {
		Packing::Move(item, count, Bag().propList, Lying());
	}
	UpdatePanel();
}

void OutMapEventSettlePanel::AskHowMany(const std::shared_ptr<PropInfo> &item, bool intoBag) {
	int most = intoBag ? Packing::FitsIn(*item) : item->Num;
	if (most < 1) return;
	if (most == 1 || item->Type == PropType::Equipment) return Move(item, 1, intoBag);
	if (auto question = Open<QuantityControlPanel>())
		question->Init(PropModule::GetPropName(item->Type, item->ID), 1, 1, most, [=, self = Ref(this)](int count) {
			if (self) self->Move(item, count, intoBag);
		});
}

/// In their order, up to the first that does not fit whole.
void OutMapEventSettlePanel::TakeWhatFits() {
	while (!Lying().empty()) {
		auto next = Lying().front();
		int fits = Packing::FitsIn(*next);
		bool isWhole = fits >= next->Num;
		if (fits > 0) Move(next, fits, true);
		if (!isWhole) return;
	}
}

void OutMapEventSettlePanel::OnClickTrueBtn() {
	TakeWhatFits();
	Records<PropInfo> precious;
	std::ranges::copy_if(Lying(), std::back_inserter(precious),
	                     [](const auto &item) { return ItemProtection::IsPrecious(item->Type, item->ID); });
	if (precious.empty()) return LeaveRest();
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(
		    Word(LeaveThese), Format(Word(NoRoomFor), Named(precious)), Word(LeaveThem), Word(MakeRoom),
		    [self = Ref(this)] {
			    if (self) self->LeaveRest();
		    },
		    Align::MiddleCenter, true);
}

void OutMapEventSettlePanel::LeaveRest() {
	if (!Lying().empty()) Toast(Format(Word(LeftBehind), Named(Lying())));
	TellTasks();
	Finish();
}

/// They count what was taken, however often it went to and fro.
void OutMapEventSettlePanel::TellTasks() const {
	auto count = [](const Records<PropInfo> &list, const PropInfo &kind) {
		int sum = 0;
		for (const auto &item : list)
			if (item->Type == kind.Type && item->ID == kind.ID) sum += item->Num;
		return sum;
	};
	for (auto kind = offered.begin(); kind != offered.end(); ++kind) {
		bool isFirst = std::none_of(offered.begin(), kind, [&](const auto &before) {
			return before->Type == (*kind)->Type && before->ID == (*kind)->ID;
		});
		int taken = count(offered, **kind) - count(Lying(), **kind);
		if (isFirst && taken > 0) TaskbarModule::UpdateTaskbarState_Type5((*kind)->Type, (*kind)->ID, taken);
	}
	TaskbarModule::UpdateTaskbarState_Type5_2();
}

void OutMapEventSettlePanel::Finish() {
	Lying().clear();
	if (auto callback = std::exchange(endCallback, nullptr)) callback(FightResultID);
	if (std::string text = survive_Instance_Event ? DescFormat::GetDesc(survive_Instance_Event->post_event_text()) : "";
	    !text.empty() && text != "0")
		Toast(text);
	if (RoleController::Me) RoleController::Me->StopMove();
	CloseWithFight();
}

} // namespace NewMap_2
