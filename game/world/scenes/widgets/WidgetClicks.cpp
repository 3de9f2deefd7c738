/*
 * Decides what a tap on a map widget does. OnClickWidget finds the widget's state and passes it to
 * Use, which sends used ones to TapUsed and the others to OpenByType, where the row's type picks a
 * panel, story, fight or riddle. What happens later, when a story ends or a notice is confirmed,
 * runs in callbacks that hold the widget by shared pointer, so it lives until then. For hurrying a
 * used widget, the player's ThisAdvertisementInfo carries it from the tap to the functions given
 * to Aids.
 */
#include "game/world/scenes/widgets/WidgetClicks.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/fight/death/InheritancePanel.h"
#include "game/fight/encounters/FightEventPanel.h"
#include "game/fight/encounters/FightType.h"
#include "game/fight/encounters/SkillSetPanel.h"
#include "game/items/DropModule.h"
#include "game/modes/expedition/causeway/CollectionEventsPanel_Backup.h"
#include "game/modes/minigames/MazePanel.h"
#include "game/modes/minigames/ThreeConsumerGamePanel.h"
#include "game/modes/volcanic_island/VolcanicIsland_MapWidgetPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/Aids.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/NpcTalkPanel.h"
#include "game/tasks/plots/PlotPanel.h"
#include "game/tasks/story/MainTaskPanel.h"
#include "game/tasks/story/TaskDetails.h"
#include "game/tasks/story/TaskWightPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/Monster.h"
#include "game/world/WorldRecords.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/elements/MapWidgetJumpPanel.h"
#include "game/world/elements/MapWidgetPanel_1.h"
#include "game/world/elements/MapWidgetPanel_2.h"
#include "game/world/elements/MapWidgetPanel_6.h"
#include "game/world/elements/MapWidgetPanel_7.h"
#include "game/world/elements/notices/ComputerLogsPanel.h"
#include "game/world/elements/notices/NoticWidgetPanel.h"
#include "game/world/elements/notices/PicViewPanel.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "game/world/riddles/PuzzlePanel.h"
#include "game/world/riddles/RiddleChain.h"
#include "game/world/riddles/station/CodeLock.h"
#include "game/world/riddles/station/ComputerPanel.h"
#include "game/world/riddles/station/PasswordInputModsPanel.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/SceneMapPanel.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "game/world/scenes/widgets/WidgetRenewal.h"
#include "tables/click_part_def.h"
#include "tables/part_respond_event_def.h"

using namespace WorldRecords;

namespace {

using Widget = std::shared_ptr<MapWidgetNature>;
using WidgetRow = CSV::part_respond_event_def;

// The table keeps these parameters as fractions, while ids, levels and kinds need whole numbers.
int Para1(const WidgetRow &row) { return Truncate(row.type_para1()); }
int Para2(const WidgetRow &row) { return Truncate(row.type_para2()); }

void ShowTask(MainTaskInfo &task) {
	if (auto panel = Open<MainTaskPanel>()) panel->Init(task, OpenPanelType::点击地图原件);
}

// Tasks go first; the plot in the first parameter is told only by a giver who has none. A
// parameter of 0 or less means he has nothing to say.
void TalkToTaskGiver(const MapWidgetNature &widget, const WidgetRow &row) {
	if (WidgetClicks::OpenTasksOf(widget) || row.type_para1() <= 0) return;
	if (auto talk = Open<NpcTalkPanel>()) talk->InitByPlotID(Para1(row), nullptr);
}

// What the tap does follows the main task: if it is done, its panel opens for handing in; while it
// runs, the monster of the first parameter is created; in other states nothing happens.
void FightForMainTask(const WidgetRow &row) {
	constexpr int Ambusher = 15030; // a monster that leaves no time to choose skills
	MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	if (task.TaskState == MainTaskInfo::Done) return ShowTask(task);
	auto monster =
	    task.TaskState == MainTaskInfo::Runs ? Monster::CreateMonster(Para1(row), 0, 1, false, false) : nullptr;
	if (!monster) return;
	// The ambusher's fight opens at once, while other monsters lead to the choice of skills first.
	if (Para1(row) == Ambusher) {
		if (auto fight = Open<FightEventPanel>()) fight->Init(0, monster, false, false, 1, FightType::地图元件);
	} else {
		if (auto skills = Open<SkillSetPanel>()) skills->Init(monster, 0, false, false, FightType::地图元件);
	}
}

// The widget is unlocked and completed only in the callback, not by the tap itself.
void TellStory(const Widget &widget, const WidgetRow &row) {
	ArrivalPlots::Tell(Para1(row), [widget] {
		widget->IsUnLock = true;
		MapElementModule::Complete(*widget);
		// Only a GuideID of -1 is moved on to 0, so reading the bottle cannot set back a tutorial
		// that is further on.
		if (widget->ID == WidgetIds::Bottle && Progress().GuideID == -1) Progress().GuideID = 0;
	});
}

// The first parameter is the level to start with, the second the last one. With 3 and 5 a fresh
// widget goes from NowLevel 0 to 3, levels up to 5 open the game, and at 6 a tap does nothing.
void PlayTripleTiles(const Widget &widget, const WidgetRow &row) {
	using namespace ThreeConsumerGames;
	if (row.type_para1() <= 0) return;
	if (widget->NowLevel == 0) widget->NowLevel = Para1(row);
	if (row.type_para2() < float(widget->NowLevel)) return;
	if (auto game = Open<ThreeConsumerGamePanel>()) game->Init(widget->NowLevel, IntoType::解迷入口, widget);
}

// The words at the start are told on the tap, but completion, drop and closing words wait for the
// panel to call back. An id of 0 in the notice's row means that part is left out.
void ReadNotice(const Widget &widget, const WidgetRow &row) {
	auto *notice = CSV::click_part_def::Get(Para1(row));
	if (!notice) return;
	if (notice->start_words_id() != 0) ArrivalPlots::Tell(notice->start_words_id());
	auto confirmed = [widget, notice] {
		MapElementModule::Complete(*widget);
		if (notice->drop_id() != 0) DropModule::DropForDropID(notice->drop_id());
		if (notice->end_words_id() != 0) ArrivalPlots::Tell(notice->end_words_id());
	};
	if (auto panel = Open<NoticWidgetPanel>()) panel->Init(DescFormat::GetDesc(notice->icon_content()), confirmed);
}

void TryLock(const Widget &widget, const WidgetRow &row) {
	if (CodeLock::RefusesNow(Para1(row))) return;
	// Opening the panel leaves the widget unused; it is marked only when the panel calls back.
	if (auto panel = Open<PasswordInputModsPanel>()) panel->Init(Para1(row), [widget] { widget->SetIsUse(true); });
}

void UseComputer(const WidgetRow &row) {
	constexpr int Desktop = 1, Warning = 2, WarningText = 3615;
	if (Para1(row) == Desktop) Open<ComputerPanel>();
	if (Para1(row) != Warning) return;
	if (auto logs = Open<ComputerLogsPanel>()) logs->Init(Word(WarningText));
	// The step is recorded on the tap, without waiting for the warning to be closed.
	ChapterIIOptimizationData::Instance->AddFinishProcedureType(ProcedureType::ReadWarning);
}

// The tap only makes the offer; the maze opens when the panel calls jump, and the use is counted
// when the maze calls leftMaze. For a first parameter other than 1, jump does nothing.
void OfferJump(const Widget &widget, const WidgetRow &row) {
	constexpr int IntoMaze = 1;
	auto leftMaze = [widget] {
		widget->UseTimes = NumFormat::Sum(widget->UseTimes, 1);
		MapElementModule::Complete(*widget);
	};
	// The row is held by reference, so it must be the table's own and not a copy that ends with
	// this call.
	auto jump = [&row, leftMaze] {
		auto maze = Para1(row) == IntoMaze ? Open<Maze::MazePanel>() : Ref<Maze::MazePanel>();
		if (maze) maze->Init(Para2(row), leftMaze);
	};
	if (auto panel = Open<MapWidgetJumpPanel>()) panel->Init(*widget, jump);
}

// Each type leads to its own panel or helper, and types not named here share MapWidgetPanel_2.
// That is also the one branch that passes hasLeft on; the others drop it.
void OpenByType(const Widget &widget, const WidgetRow &row, std::function<void()> hasLeft) {
	using namespace WidgetType;
	// A puzzle that is still locked is treated as a chest until IsUnLock is set. The volcano's
	// altars are exempt and open their puzzle directly.
	bool isLocked = row.type() == Puzzle && !widget->IsUnLock && !RiddleChain::IsVolcanoAltar(row.id());
	switch (isLocked ? Chest : row.type()) {
	case Reward:
	case Blessing:
		if (auto panel = Open<MapWidgetPanel_1>()) panel->Init(*widget);
		return;
	case Find:
		if (auto panel = Open<MapWidgetPanel_6>()) panel->Init(*widget);
		return;
	case Chest:
		if (auto panel = Open<MapWidgetPanel_7>()) panel->Init(*widget);
		return;
	case Puzzle:
		if (auto panel = Open<PuzzlePanel>()) panel->Init(*widget);
		return;
	case Picture:
		if (auto panel = Open<PicViewPanel>()) panel->Init(Para1(row), Para2(row), row.type_para3());
		return;
	case TaskGiver: return TalkToTaskGiver(*widget, row);
	case MainTaskFight: return FightForMainTask(row);
	case Story: return TellStory(widget, row);
	case TripleTiles: return PlayTripleTiles(widget, row);
	case IslandPlace:
		if (auto panel = Open<VolcanicIsland::VolcanicIsland_MapWidgetPanel>()) panel->Init(*widget);
		return;
	case Notice: return ReadNotice(widget, row);
	case Lock: return TryLock(widget, row);
	case Computer: return UseComputer(row);
	case Jump: return OfferJump(widget, row);
	default:
		if (auto panel = Open<MapWidgetPanel_2>()) panel->Init(*widget, std::move(hasLeft));
	}
}

// The pointer leads into the widget's own state, so a write through it shifts the time from which
// its renewal counts. It is null while no widget is chosen.
double *UsedAt() {
	auto &widget = PlayerData::Me->ThisAdvertisementInfo->widgetNature;
	return widget ? &widget->RealUseTime : nullptr;
}
// An empty text stands for several cases alike: no widget chosen, no row, no longer used, or no
// time left. The isOver below takes it as the end.
std::string UsedUpFor() {
	auto &widget = PlayerData::Me->ThisAdvertisementInfo->widgetNature;
	auto *row = widget ? WidgetRow::Find(widget->ID) : nullptr;
	return row && widget->IsUse() ? WidgetRenewal::TimeLeft(*widget, *row).value_or("") : "";
}
// This is built before a widget is chosen, so its functions look the widget up at each call and do
// not hold one.
const Aids::Of haste(AdvertisementType::元件加速,
                     {.start = UsedAt, .isOver = [] { return UsedUpFor().empty(); }, .timeLeft = UsedUpFor});

// The tombstone is asked first, since its panel opens whether or not it could be hurried. Then
// comes the offer to shorten the wait, and what is left gets a message.
void TapUsed(const Widget &widget, const WidgetRow &row) {
	enum : int { NotTimeYet = 193, NothingLeft = 8535 };
	if (row.id() == WidgetIds::Tombstone) {
		Open<Dead::InheritancePanel>();
	} else if (WidgetRenewal::CanBeHurried(*widget, row)) {
		// The widget is stored before the offer opens, because UsedAt and UsedUpFor read it from
		// there.
		PlayerData::Me->ThisAdvertisementInfo->widgetNature = widget;
		if (auto offer = Open<AdFunctionPanel>()) offer->Init(AdvertisementType::元件加速);
	} else {
		Toast(WidgetRenewal::ComesBack(*widget, row) ? NotTimeYet : NothingLeft); // its name tells how long
	}
}

void ReportTap(int ID) {
	constexpr int PyramidRiddle = 5;
	auto report = TalkingDataMoudle::GameEventMonitorNullPara;
	if (ID == WidgetIds::Puffin) report("点角海鹦元件");
	// AddOnce lets the pyramid be reported only on the tap that first enters its riddle; the
	// others are reported on each tap that gets here.
	if (ID == WidgetIds::Pyramid && AddOnce(Happened().PuzzelEventStart, PyramidRiddle))
		report("点击元件【破损的金字塔】");
	if (ID == WidgetIds::RabbitHole) report("点击元件【兔子洞】");
	if (ID == WidgetIds::WeevilChest) report("点象鼻虫宝箱");
}

} // namespace

void WidgetClicks::OnClickWidget(int ID) {
	if (!OpenMap::TakesTap()) return;
	constexpr auto Whirl = PuzzleAnimationType::漩涡;
	// Until the whirlpool's animation has been seen, a tap on its cause plays it and does nothing
	// else; the widget is neither marked as clicked nor opened.
	if (ID == WidgetIds::WhirlpoolCause && !Has(Progress().LookPuzzleAnmationIDs, int(Whirl)))
		return SceneMapPanel::Me->PlayPuzzleAnimation(Whirl);
	Use(MapInfoModule::FindMapWidgetNature(ID));
}

// A widget that is null or has no row ends here, so callers may pass on what a search gave them.
// hasLeft is kept only if the type leads to MapWidgetPanel_2, so a caller must not count on being
// called back.
void WidgetClicks::Use(const Widget &widget, std::function<void()> hasLeft) {
	auto *row = widget ? CSV::part_respond_event_def::Get(widget->ID) : nullptr;
	if (!row) return;
	if (widget->IsUse()) return TapUsed(widget, *row);
	// This is set even for a row whose is_click is not 1, and it takes the click hint off the
	// pyramid in MapWidgetShow.
	widget->IsClicked = true;
	ReportTap(widget->ID);
	if (row->is_click() == 1) OpenByType(widget, *row, std::move(hasLeft));
}

void WidgetClicks::OnClickEventMultiple(int multipleID) {
	if (!OpenMap::TakesTap()) return;
	if (auto chain = Open<CollectionEventsPanel_Backup>()) chain->Init(multipleID);
}

// Several tasks open a list to choose from, a single one opens directly. The answer tells whether
// the giver has tasks, not whether a panel opened, so TalkToTaskGiver stays silent even if the one
// task could not be found.
bool WidgetClicks::OpenTasksOf(const MapWidgetNature &giver) {
	std::vector<int> tasks = TaskbarModule::WeightIsHaveTask(giver.ID);
	if (tasks.size() > 1) {
		if (auto panel = Open<TaskWightPanel>()) panel->Init(giver);
	} else if (MainTaskInfo *task = tasks.empty() ? nullptr : TaskbarModule::GetTask(tasks[0])) {
		// A task that still waits, or is a story, is told in the plot panel; one that is under way
		// or further shows its details.
		if (task->TaskState != MainTaskInfo::Waits && !task->IsStory())
			ShowTask(*task);
		else if (auto story = Open<PlotPanel>())
			story->Init(*task, 0);
	}
	return !tasks.empty();
}
