/*
 * Settles what an expedition event has brought. The Init overloads gather items by rolling drops
 * or from a given list, Lay puts them into a list kept with the bag, and InitWin shows both side
 * by side; a lost fight gets the loss view instead. Gold and an event's second drops are sent home
 * rather than laid there. Each move changes the two lists directly and redraws them. On leaving,
 * what fits is taken, precious leftovers raise a question, and the tasks are told before Finish
 * clears the list, because they are counted from what still lies there.
 */
#include "game/modes/expedition/OutMapEventSettlePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/items/DropModule.h"
#include "game/items/ItemProtection.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/expedition/BagShelf.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/bag/ItemCountPanel.h"
#include "game/modes/expedition/bag/Packing.h"
#include "game/modes/expedition/causeway/CausewayVisit.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/events/EventType.h"
#include "game/modes/minigames/MazeScreen.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/PetData.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/maintask_def.h"
#include "tables/survive_instance_event.h"

#include <algorithm>

namespace NewMap_2 {

COMPONENT_NAME(OutMapEventSettlePanel)
SCREEN(OutMapEventSettlePanel, .world = Screen::Still)

namespace {

enum : int {
	TaskDone = 1387,
	Leave = 2293,
	TakeThem = 6960,
	LeaveThese = 7100,
	NoRoomFor = 7101,
	LeaveThem = 7102,
	MakeRoom = 7103,
	LeftBehind = 7104,
	Found = 7105,
	AllYours = 7106
};

OutBackpack &Bag() { return OutMapSystem::Instance->outBackpack; }
/// Saved with the bag, so that whoever ends the game here finds it again.
Records<PropInfo> &Lying() { return Bag().offeredPropList; }

std::string Named(const Records<PropInfo> &items) {
	std::vector<std::string> names;
	for (const auto &item : items)
		names.push_back(PropModule::GetPropName(item->Type, item->ID) + (item->Num > 1 ? "*" + AsText(item->Num) : ""));
	return Join(names, Punctuation::Also());
}

} // namespace

void OutMapEventSettlePanel::Created() {
	SettlePanel::Created();
	drops = Find<BagShelf>("Pack/DropList");
	bag = Find<BagShelf>("Pack/BagList");
	drops->tapped = [this](const auto &item) {
		// Taking one needs room in the bag and otherwise ends in a message; putting one down,
		// below, needs no such check.
		Packing::FitsIn(*item) > 0 ? Move(item, 1, true) : Packing::TellNoRoom(*item);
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
		// Stays null after a loss and in the other overloads, so Finish has a closing text only
		// for an event that was won.
		survive_Instance_Event = CSV::survive_instance_event::Get(EventID);
		return survive_Instance_Event ? ShowSpoils() : InitWin(Word(Found));
	}
	// The fight's data come from the fight panel; when there is none, LookBtn is hidden.
	fought = {ResultID, EventID, NewFightPanel::Me ? NewFightPanel::Me->Data() : nullptr};
	ShowLoss("", Maze::MazeScreen::IsPlayedNearHome() ? LinksOfIsland : LinksOfExpeditions);
	At("Fail/LookBtn")->Show(fought.data != nullptr);
}

void OutMapEventSettlePanel::ShowSpoils() {
	const auto &event = *survive_Instance_Event;
	bool isAtHome = Maze::MazeScreen::IsPlayedNearHome();
	Records<PropInfo> found, forHome;
	Roll(event.drop_id(), found);
	// Near home both kinds of drop end in one list. Elsewhere the second kind is kept apart, so
	// that it goes past the bag.
	for (int dropID : event.drop_id2()) Roll(dropID, isAtHome ? found : forHome);
	if (isAtHome) return TakeHome(found);
	Lay(found);
	for (const auto &item : forHome) SendHome(*item);
	// Has to be set before InitWin, which reads it to choose the description and to decide whether
	// the view opens at all.
	wasFight = EventType::IsFight(event.event_type()) && NewFightPanel::Me; // not what a snare or a javelin has caught
	InitWin(Word(wasFight ? Words::Victory : Found));
}

/// Nobody is on an expedition: everything goes into the backpack.
void OutMapEventSettlePanel::TakeHome(const Records<PropInfo> &items) {
	for (const auto &item : items) DropModule::AddDropProp(item->Type, item->ID, item->Num, DropPropWay::其他);
	// An empty roll opens no reward panel, but Finish still runs the callback.
	auto rewards = items.empty() ? Ref<ShowRewardPanel>() : Open<ShowRewardPanel>();
	if (rewards) rewards->Init(items);
	Finish();
}

void OutMapEventSettlePanel::Init(int dropID, Callback callback) {
	endCallback = std::move(callback);
	Records<PropInfo> found;
	Roll(dropID, found);
	Lay(found);
	InitWin(Word(Found));
}

void OutMapEventSettlePanel::Init(const std::string &title, const Records<PropInfo> &propInfos, Callback callback) {
	endCallback = std::move(callback);
	Lay(propInfos);
	InitWin(title);
}

void OutMapEventSettlePanel::Init(const MainTaskInfo &task, Callback callback) {
	endCallback = std::move(callback);
	Records<PropInfo> rewards;
	// The three reward columns run in step: entry i of type, id and number makes one item. A task
	// without a row leaves the list empty, and the panel opens all the same.
	if (auto *row = CSV::maintask_def::Get(task.TaskID))
		for (int i = 0; i < row->reward_auxiliary_type().size(); i++)
			Packing::Add(rewards, row->reward_auxiliary_type()[i], row->reward_auxiliary_id()[i],
			             row->reward_auxiliary_num()[i]);
	Lay(rewards);
	InitWin(Word(TaskDone));
}

void OutMapEventSettlePanel::GoOn() {
	if (Lying().empty()) return;
	// No Init has run here, so there is no callback, and the list is shown just as it was kept.
	if (auto panel = Open<OutMapEventSettlePanel>()) panel->InitWin(Word(Found));
}

void OutMapEventSettlePanel::Roll(int dropID, Records<PropInfo> &into) {
	// An id below 1 means no drop. Results are added to the list, so several rolls can share one.
	if (dropID < 1) return;
	for (const std::string &text : DropModule::AnalysisDrop(dropID, 1, 0))
		if (auto drop = DropModule::ReadDrop(text)) Packing::Add(into, drop->Type, drop->ID, drop->Num);
}

void OutMapEventSettlePanel::SendHome(const PropInfo &item) {
	OutMapUtil::DropReward(item.Type, item.ID, item.Num);
	hasSentHome = true;
}

/// Nothing costs gold out here, so it goes home.
void OutMapEventSettlePanel::Lay(Records<PropInfo> items) {
	// Walks a copy, because Packing::Move is handed the list itself to take from.
	for (const auto &item : Records<PropInfo>(items))
		if (item->Type == PropType::Gold)
			SendHome(*item);
		else
			Packing::Move(item, item->Num, items, Lying());
}

/// When all of it went home there is nothing to choose; but a fight has something to tell.
void OutMapEventSettlePanel::InitWin(const std::string &title) {
	// An event that gave nothing but 50 gold ends here: the gold has gone home, nothing lies
	// there, and the callback runs without the view. One that gave nothing at all still opens it,
	// because hasSentHome is false.
	if (Lying().empty() && hasSentHome && !wasFight) return Finish();
	// Copies the records and not just the pointers, so that later moves cannot change the numbers
	// that TellTasks compares with.
	for (const auto &item : Lying()) offered.push_back(std::make_shared<PropInfo>(*item));
	At("Pack")->Show(true);
	SetText("Pack/Title", title);
	SetText("Pack/Desc", Word(wasFight ? Words::AfterVictory : AllYours));
	SetText("Pack/T1", Word(Words::Spoils));
	SetText("Pack/T3", Word(Words::InTheBag));
	bag->ShowTabs();
	UpdatePanel();
}

void OutMapEventSettlePanel::UpdatePanel() {
	drops->Show(Lying());
	bag->Show(Bag().propList);
	SetText("Pack/TrueBtn/Text", Word(Lying().empty() ? Leave : TakeThem));
	SetText("Pack/T2", WeightOf(Bag()));
}

// Taking and leaving

void OutMapEventSettlePanel::Move(const std::shared_ptr<PropInfo> &item, int count, bool intoBag) {
	if (intoBag && item->Type == PropType::Pet) {
		Records<PropInfo> pets;
		Packing::Move(item, count, Lying(), pets);
		// A pet does not go into the bag's item list but becomes an entry of petList. The list in
		// between shows how many really came over: if 3 were asked for and 2 came, 2 are made.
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
	// The answer may come when this panel is gone, hence the checked reference.
	ItemCountPanel::Ask(item, intoBag, [=, self = Ref(this)](int count) {
		if (self) self->Move(item, count, intoBag);
	});
}

/// In their order. What is lighter than something that has no room may still find some.
void OutMapEventSettlePanel::TakeWhatFits() {
	// Walks a copy, because Move changes the list. Room is measured anew for each item, after the
	// earlier ones have gone in.
	for (const auto &next : Records<PropInfo>(Lying()))
		if (int fits = Packing::FitsIn(*next); fits > 0) Move(next, fits, true);
}

void OutMapEventSettlePanel::OnClickTrueBtn() {
	TakeWhatFits();
	auto isPrecious = [](const auto &item) { return ItemProtection::IsPrecious(item->Type, item->ID); };
	// Asked after the taking, so it concerns just what found no room. No action is passed for the
	// MakeRoom answer: the panel stays, with what did fit already in the bag.
	if (std::ranges::none_of(Lying(), isPrecious)) return LeaveRest();
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(
		    Word(LeaveThese), Format(Word(NoRoomFor), Named(Lying())), Word(LeaveThem), Word(MakeRoom),
		    [self = Ref(this)] {
			    if (self) self->LeaveRest();
		    },
		    Align::MiddleCenter, true);
}

void OutMapEventSettlePanel::LeaveRest() {
	if (!Lying().empty()) Toast(Format(Word(LeftBehind), Named(Lying())));
	for (const auto &item : Lying()) Bag().ReturnContainer(item->Type, item->ID, item->Num);
	// Has to come before Finish: with 5 offered and 2 left behind 3 are counted, but from a
	// cleared list it would be 5.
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
		// The sums cover all stacks of a kind. Stacks of 3 and 2 give 5 at the first one, and the
		// second is passed over, or the 5 would be told twice.
		bool isFirst = std::none_of(offered.begin(), kind, [&](const auto &before) {
			return before->Type == (*kind)->Type && before->ID == (*kind)->ID;
		});
		// Things of the same kind put down from the bag lower the difference: 5 offered and 7
		// lying there give -2, and nothing is told.
		int taken = count(offered, **kind) - count(Lying(), **kind);
		if (!isFirst || taken < 1) continue;
		TaskbarModule::UpdateTaskbarState_Type5((*kind)->Type, (*kind)->ID, taken);
		// From there he carries it all home.
		if (OutMapSystem::Instance->playerData.MapID == CausewayVisit::Causeway)
			TaskbarModule::UpdateTaskbarState_Type223((*kind)->Type, taken);
	}
	TaskbarModule::UpdateTaskbarState_Type5_2();
}

void OutMapEventSettlePanel::Finish() {
	Lying().clear();
	// Taken out before the call, so that another Finish, as from OnClose, does not run it again.
	// The list is cleared earlier still, or whatever the callback lays there anew would be lost.
	if (auto callback = std::exchange(endCallback, nullptr)) callback(FightResultID);
	TimeSchedule::KeepGains();
	// A text of "0" counts as none.
	if (std::string text = survive_Instance_Event ? DescFormat::GetDesc(survive_Instance_Event->post_event_text()) : "";
	    !text.empty() && text != "0")
		Toast(text);
	if (RoleController::Me) RoleController::Me->StopMove();
	CloseWithFight();
}

} // namespace NewMap_2
