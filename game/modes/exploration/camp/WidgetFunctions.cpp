/*
 * Decides what happens when the hero uses a widget of an exploration map. Use looks up the
 * widget's table row, answers for those already emptied or used up, and otherwise opens a panel by
 * type; function places branch once more in OpenFunction. The callbacks given to the panels hold
 * the widget's shared pointer and settle it afterwards through Finish, Leave or
 * MapElementModule::Complete. What IsDrop and IsUse() then say steers what a later use gives.
 */
#include "game/modes/exploration/camp/WidgetFunctions.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/rewards/GainToast.h"
#include "game/modes/expedition/AutumnSquarePanel.h"
#include "game/modes/expedition/OutMapDrugHousePanel.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/exploration/CollectionEventsPanel.h"
#include "game/modes/exploration/OutMapHunterShopPanel.h"
#include "game/modes/exploration/OutMapJigsawPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/camp/BlacksmithShopPanel.h"
#include "game/modes/exploration/camp/OutMapPageJumpPanel.h"
#include "game/modes/exploration/events/MapTasks.h"
#include "game/modes/exploration/events/OutMapTaskPanel.h"
#include "game/modes/exploration/lava/LavaRelic1Panel.h"
#include "game/modes/exploration/lava/LavaRelic3Panel.h"
#include "game/modes/exploration/lava/LavaRelic4Panel.h"
#include "game/modes/exploration/puzzles/OutMapTorchesPanel.h"
#include "game/modes/minigames/MazePanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/plots/NpcTalkPanel.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/elements/MapWidgetPanel_1.h"
#include "game/world/elements/MapWidgetPanel_7.h"
#include "game/world/elements/notices/NoticWidgetPanel.h"
#include "game/world/riddles/PuzzlePanel.h"
#include "game/world/riddles/SolvingPuzzlesInfoPanel.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/click_part_def.h"
#include "tables/maintask_def.h"
#include "tables/part_respond_event_def.h"

#include <algorithm>

namespace NewMap_2 {

namespace {

using Row = CSV::part_respond_event_def;
using Widget = std::shared_ptr<MapWidgetNature>;

constexpr int EventChain = 12, FunctionPlace = 17; ///< types of widgets
/// What a function place is: its first parameter.
enum Kinds { Camp = 1, Jigsaw, Torches, Hunter, Story, TaskGiver, Workbench, Relic1, Relic2, Relic3, Relic4, Guardian };

// Other types of widgets give 0, which matches no kind, so their first parameter is not mistaken
// for one. A function place whose parameter is 6 is a TaskGiver.
int Kind(const Row &row) { return row.type() == FunctionPlace ? Truncate(row.type_para1()) : 0; }
int Para2(const Row &row) { return Truncate(row.type_para2()); }
int Para3(const Row &row) { return Truncate(row.type_para3()); }

/// The hero is busy as long as the panel is there.
template<class Panel> Ref<Panel> OpenForHero() {
	auto panel = Open<Panel>();
	if (panel && RoleController::Me) RoleController::Me->BeginWork(panel);
	return panel;
}

void Settle(int dropID) {
	if (dropID < 1) return;
	if (auto panel = OpenForHero<OutMapEventSettlePanel>()) panel->Init(dropID, {});
}

// What lies there

/// Some riddles are only found; of the others the player is shown what he has.
bool IsShown(const PropInfo &item) {
	// Riddles 6 and 40 to 54 are left out: 39 and 55 open the panel in PickUp, while 40 only gets
	// the toast.
	return item.Type == PropType::Riddle && item.ID != 6 && (item.ID < 40 || item.ID > 54);
}

/// What is taken along, such as a letter, is gone; a sign stays, and so does most of the rest.
void Leave(MapWidgetNature &widget, const Row &row) {
	constexpr int Gone = -1; // a renew_disp
	if (row.renew_disp() == Gone)
		MapElementModule::Complete(widget);
	else
		widget.IsDrop = true, ScenePassModule::WidgetFinish(widget);
}

void PickUp(const Widget &widget, const Row &row, const CSV::click_part_def &clue) {
	// A widget that stays has IsDrop set before anything is handed out, so the check in ReadClue
	// refuses to pick up its things twice.
	Leave(*widget, row);
	for (const auto &item : DropModule::AnalysisDrop_3(clue.drop_id(), 1)) {
		OutMapSystem::Instance->outBackpack.DropProp_OutMap(item);
		if (IsShown(*item)) {
			if (auto panel = OpenForHero<SolvingPuzzlesInfoPanel>()) panel->Init(item->ID, {});
		} else if (item->Type != PropType::Gold) { // that goes home, and says so
			GainToast::Tell(PropModule::GetPropName(item->Type, item->ID), item->Num);
		}
	}
	if (clue.end_words_id() != 0) ArrivalPlots::Tell(clue.end_words_id(), [] {});
}

void ReadClue(const Widget &widget, const Row &row) {
	auto *clue = CSV::click_part_def::Find(Truncate(row.type_para1()));
	if (!clue) return;
	if (auto notice = OpenForHero<NoticWidgetPanel>())
		notice->Init(DescFormat::GetDesc(clue->icon_content()), [widget, &row, clue] {
			// Checked when the notice calls back, because a notice can be opened again after its
			// things were taken.
			if (!widget->IsDrop && !widget->IsUse()) PickUp(widget, row, *clue);
		});
	if (clue->start_words_id() != 0) MapElementModule::Tell(clue->start_words_id());
}

// Who stands there

void Accept(const Widget &widget, const Row &row) {
	// An empty fourth parameter gives drop 0, which Settle ignores.
	int gift = row.type_para4().empty() ? 0 : row.type_para4()[0];
	if (auto panel = OpenForHero<OutMapTaskPanel>())
		panel->Offer(Para3(row), [gift](int result) {
			if (result == OutMapTaskPanel::Accepted) Settle(gift);
		});
}

void TalkToTaskGiver(const Widget &widget, const Row &row) {
	auto talk = [](int plot) {
		if (auto panel = OpenForHero<NpcTalkPanel>()) panel->InitByPlotID(plot, {});
	};
	int welcome = Para2(row);
	// A task that was handed in only repeats its end plot, if it has one. For the others the state
	// is read after Recheck: while the task still runs, the welcome plot is told again; in another
	// state, or without a welcome, the task panel opens.
	if (auto task = MapTasks::Find(Para3(row))) {
		if (task->TaskState == MainTaskInfo::HandedIn)
			return task->Row()->end_plot() ? talk(task->Row()->end_plot()) : void();
		MapTasks::Recheck(*task);
		return task->TaskState == MainTaskInfo::Runs && welcome != 0 ? talk(welcome) : Accept(widget, row);
	}
	// The welcome comes before the first offer only. IsUnLock is set once it has been told, and
	// from then on the task panel opens directly.
	if (widget->IsUnLock || welcome <= 0) return Accept(widget, row);
	ArrivalPlots::Tell(welcome, [widget, &row] {
		widget->IsUnLock = true;
		Accept(widget, row);
	});
}

void TellStory(const Widget &widget, const Row &row) {
	ArrivalPlots::Tell(Para2(row), [widget, &row] {
		// Finish has to come before IsDrop is set: it returns at once for a widget that is already
		// dropped, and the ID would not reach PassEventID.
		WidgetFunctions::Finish(*widget);
		widget->IsDrop = true;
		Settle(Para3(row));
	});
}

void FightGuardian(const Widget &widget, const Row &row) {
	int event = Para2(row), before = Para3(row);
	auto fight = [widget, event] {
		if (event <= 0) return;
		if (auto lineUp = Open<AutumnSquarePanel>())
			lineUp->Init_EventID(event, [widget](int result) {
				// Without a win nothing is recorded and the widget is not completed, so the
				// guardian can be challenged again.
				if (result != FightSimulation::Won) return;
				OutMapSystem::Instance->PassEventID.push_back(widget->ID);
				MapElementModule::Complete(*widget);
			});
	};
	before > 0 ? ArrivalPlots::Tell(before, fight) : fight();
}

// Relics

std::function<void()> FinishRelic(const Widget &widget, int relic) {
	// The callback owns a share of the widget, so the widget stays valid however long the relic's
	// panel is open.
	return [widget, relic] {
		widget->UseTimes++;
		MapElementModule::Complete(*widget);
		TalkingDataMoudle::GameMonitorByKeyValuePair("熔岩", Format("遗迹{0}完成", relic), "*");
	};
}

template<class Panel> void OpenRelic(const Widget &widget, int relic) {
	if (auto panel = OpenForHero<Panel>()) panel->SetCallBack(FinishRelic(widget, relic));
}

void OpenWorkbench(int device) {
	if (auto bench = OpenForHero<OutMapDrugHousePanel>())
		bench->Init(device, Word(OutMapDrugHousePanel::FieldWorkbench), {});
}

void OpenFunction(const Widget &widget, const Row &row) {
	bool isTaken = widget->IsDrop;
	switch (Kind(row)) {
	case Camp:
		if (auto card = OpenForHero<OutMapPageJumpPanel>())
			card->Init(widget->ID, [] { OpenForHero<BlacksmithShopPanel>(); });
		return;
	case Jigsaw:
		if (isTaken) return;
		if (auto jigsaw = OpenForHero<OutMapJigsawPanel>())
			jigsaw->Init(
			    Para3(row),
			    [widget, drop = Para2(row)] {
				    WidgetFunctions::Finish(*widget);
				    Settle(drop);
			    },
			    JigsawType::新副本, {}, 0);
		return;
	case Torches:
		if (isTaken) return;
		if (auto torches = OpenForHero<OutMapTorchesPanel>())
			torches->Init([widget] { WidgetFunctions::Finish(*widget); }, {});
		return;
	case Hunter:
		if (auto shop = OpenForHero<OutMapHunterShopPanel>())
			shop->Init(OutMapSystem::Instance->playerData.MapID, widget->ID);
		return;
	case Story: return isTaken ? void() : TellStory(widget, row);
	case TaskGiver: return isTaken ? void() : TalkToTaskGiver(widget, row);
	case Workbench: return OpenWorkbench(Para2(row));
	case Relic1: return OpenRelic<LavaMap::LavaRelic1Panel>(widget, 1);
	case Relic2:
		if (auto maze = OpenForHero<Maze::MazePanel>()) maze->Init(1, FinishRelic(widget, 2));
		return;
	case Relic3: return OpenRelic<LavaMap::LavaRelic3Panel>(widget, 3);
	case Relic4: return OpenRelic<LavaMap::LavaRelic4Panel>(widget, 4);
	case Guardian: return FightGuardian(widget, row);
	default: return;
	}
}

} // namespace

bool WidgetFunctions::HasCamp(int map) {
	constexpr int OnExpeditions = 2; // an instance_type
	// Walks the table until a row fits, so the cost grows with the table. The row must have
	// instance type 2, belong to this map and be a function place with 1 as its first parameter.
	return std::ranges::any_of(Row::ms_table, [map](const Row &row) {
		return row.instance_type() == OnExpeditions && row.instance_id() == map && Kind(row) == Camp;
	});
}

int WidgetFunctions::TaskOf(const Row &row) { return Kind(row) == TaskGiver ? Para3(row) : 0; }

void WidgetFunctions::Finish(MapWidgetNature &widget) {
	auto *row = Row::Get(widget.ID);
	// A widget that is already dropped or used is left alone; push_back below does not look for
	// duplicates, so this check keeps its ID from being added again.
	if (!row || widget.IsDrop || widget.IsUse()) return;
	OutMapSystem::Instance->PassEventID.push_back(widget.ID);
	Leave(widget, *row);
}

void WidgetFunctions::Use(const Widget &widget) {
	enum : int { UsedAlready = 3228, NothingLeft = 8535 };
	auto *row = Row::Get(widget->ID);
	if (!row) return;
	// The stove is asked about first: once emptied or used up it serves as a cooking table, while
	// the checks further down would only answer with words or a toast.
	if (widget->ID == WidgetIds::Stove && (widget->IsDrop || widget->IsUse()))
		return OpenWorkbench(OutMapDrugHousePanel::CookingTable);
	// Notices come ahead of the check for emptied widgets, so that their text can be read again.
	if (row->type() == WidgetType::Notice && row->is_click() == 1) return ReadClue(widget, *row);
	// What stayed behind answers with the plot named in renew_disp: 120 tells plot 120, while 0 or
	// less only brings the toast.
	if (widget->IsDrop)
		return row->renew_disp() >= 1 ? ArrivalPlots::Tell(row->renew_disp(), [] {}) : Toast(NothingLeft);
	if (widget->IsUse()) {
		bool isRelic = Kind(*row) >= Relic1 && Kind(*row) <= Relic4;
		return Toast(isRelic ? UsedAlready : NothingLeft);
	}
	// Tested only now, so that an emptied or used-up widget still gives its answer when its row is
	// not clickable.
	if (row->is_click() != 1) return;
	switch (row->type()) {
	case WidgetType::Reward:
	case WidgetType::Blessing:
		if (auto panel = Open<MapWidgetPanel_1>()) panel->Init(*widget);
		return;
	case EventChain:
		if (auto panel = OpenForHero<CollectionEventsPanel>())
			panel->Init(
			    widget, [widget] { Finish(*widget); }, CollectionEventsPanel::IntoType::MapWidgetNature);
		return;
	case WidgetType::Puzzle:
		// A locked puzzle leads to MapWidgetPanel_7; the puzzle itself opens only when IsUnLock is
		// set.
		if (widget->IsUnLock) {
			if (auto panel = OpenForHero<PuzzlePanel>()) panel->Init(*widget);
		} else {
			if (auto panel = OpenForHero<MapWidgetPanel_7>()) panel->Init(*widget);
		}
		return;
	case FunctionPlace: return OpenFunction(widget, *row);
	default: return;
	}
}

} // namespace NewMap_2
