/*
 * Fills one panel with either a map's tasks or what is known of a riddle, chosen by tabs. Init
 * sets the map, makes the tabs and opens tab 0, the tasks; each further tab carries its riddle's
 * id as its node name, which OnClickTips reads back. While the tasks are shown, Frame rebuilds
 * them when the watch reports a change. Handing in a task and closing the panel also bring the
 * open map's own marks up to date.
 */
#include "game/world/scenes/tasks/SceneTaskPanel.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/widgets/IntoView.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/tasks/SceneTasks.h"
#include "tables/instance_def.h"
#include "tables/maintask_def.h"
#include "tables/riddle_event_def.h"

#include <algorithm>

using namespace WorldRecords;

COMPONENT_NAME(SceneTaskPanel)
SCREEN(SceneTaskPanel, .taps = Screen::Guided)

namespace {

enum : int {
	TasksTab = 32,
	HowToPass = 2551,
	TasksHere = 2552,
	ThePlace = 2553,
	RiddleTitle = 2655,
	TheRiddle = 2656,
	KnownSoFar = 2657
}; // texts
constexpr const char *Rows = "Task/Scroll View/Viewport/Content";

void ShowRewards(Node &slots, const CSV::maintask_def &task) {
	// The three reward columns are read with one index, so they must be equally long. Rewards
	// beyond the number of slots are left out.
	for (int i = 0; i < std::min(task.reward_auxiliary_type().size(), slots.Count()); i++) {
		int type = task.reward_auxiliary_type()[i], id = task.reward_auxiliary_id()[i],
		    count = task.reward_auxiliary_num()[i];
		// Type 0 stands for no reward, and its slot is left as the row's template has it.
		if (type == 0) continue;
		NodeRef slot = slots.Child(i);
		slot->Show(true);
		slot->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(type, id);
		slot->Find<Text>("Num")->text = AsText(count);
		slot->Find<Button>("")->click.Set([=] { PropInfoPanel::Show(type, id, count); });
	}
}

/// As far as it can be read, and what it takes to read on. What was read is no longer news.
std::string StoryOf(const CSV::riddle_event_def &riddle) {
	std::string story = DescFormat::GetDesc(riddle.summary_part1());
	// Part 1 opens summary_part2, and part 2 opens summary_part3. With part 1 open and part 2
	// closed, the text is the first two summaries and then unlock_tips2. The first closed part
	// ends the story, so later parts are not asked about.
	for (int part : {1, 2}) {
		if (!ScenePassModule::IsRiddlePartOpen(riddle.id(), part))
			return story + "\n" + DescFormat::GetDesc(part == 1 ? riddle.unlock_tips1() : riddle.unlock_tips2());
		AddOnce(Happened().FinishPuzzleEvents, ScenePassModule::RiddlePartID(riddle.id(), part));
		story += "\n" + DescFormat::GetDesc(part == 1 ? riddle.summary_part2() : riddle.summary_part3());
	}
	return story;
}

} // namespace

void SceneTaskPanel::Created() {
	OnClick("Ret", [this] { OnClose(); });
}

void SceneTaskPanel::Init(int MapID) {
	_MapID = MapID;
	// A map without tasks has nothing to list, so the panel closes before any tab is made.
	if (!SceneTasks::Of(MapID)) return LoadPanel::ClosePanel(node);
	InitTips();
	OnClickTips(0);
}

/// What a task waits for may come while he reads.
void SceneTaskPanel::Frame() {
	// Asked only while the task page is shown, as InitTaskList switches to that page and would
	// take a riddle away from its reader.
	auto *tasks = At("Task")->Shown() ? SceneTasks::Of(_MapID) : nullptr;
	if (tasks && watch.HasChanged(*tasks)) InitTaskList();
}

void SceneTaskPanel::ShowHead(int title, int left, std::string right, std::string name, std::string hint) {
	SetText("Title", Word(title));
	SetText("T1", Word(left));
	SetText("T2", std::move(right));
	SetText("Name", std::move(name));
	SetText("Hint", std::move(hint));
	// The title alone decides between the two pages, so exactly one of them is shown.
	At("Task")->Show(title == TasksHere);
	At("Event")->Show(title != TasksHere);
}

void SceneTaskPanel::InitTaskList() {
	Util::RemoveChildren(At(Rows));
	auto *tasks = SceneTasks::Of(_MapID);
	if (!tasks) return;
	// Called for its effect: the watch takes in the present state, so Frame does not rebuild the
	// list that is being made now.
	watch.HasChanged(*tasks); // from here on
	int taken = 0;
	for (auto &task : *tasks) {
		AddRow(task);
		// Counts what neither runs nor is done, the same test by which AddRow shows the mark
		// "Taken". One running, one done and two others give 2/4.
		taken += task->TaskState != MainTaskInfo::Runs && task->TaskState != MainTaskInfo::Done;
	}
	ShowHead(TasksHere, ThePlace,
	         Word(TasksHere) + Punctuation::Bracketed(Format("{0}/{1}", taken, int(tasks->size()))),
	         GetSceneInfo::GetSceneName(_MapID), Word(HowToPass));
	if (auto *scene = CSV::instance_def::Find(_MapID))
		Find<Image>("Picture")->sprite = LoadSprite::GetSmallMap(scene->instance_resource());
	// The red point marks a task that is done and can be handed in, so the list opens at the first
	// of these.
	BringFirstIntoView(At(Rows), [](Node &row) { return row.At("RedPoint")->Shown(); });
}

void SceneTaskPanel::AddRow(const std::shared_ptr<MainTaskInfo> &task) {
	// The help buttons below keep a reference to this row, so it must outlive them.
	const CSV::maintask_def &def = *task->Row();
	NodeRef row = Util::CloneObj(At("Task/Item"), At(Rows));
	// GetGuidePosition finds a row by this name.
	row->name = AsText(task->TaskID);
	ShowRewards(*row->At("Drop"), def);
	bool runs = task->TaskState == MainTaskInfo::Runs, isDone = task->TaskState == MainTaskInfo::Done;
	std::string text =
	    DescFormat::GetDesc(def.task_desc()) +
	    Punctuation::Bracketed(runs ? SceneTasks::GetTaskProgressString(*task) : ToLower(Word(Words::Done)));
	row->Find<Text>("Text")->text =
	    isDone ? text : Format("<color={0}>{1}</color>", runs ? "#ab0e0e" : "#393838", text);
	row->At("RedPoint")->Show(isDone);
	row->At("Taken")->Show(!runs && !isDone);
	// The button holds a share in the task, so the task lives at least as long as the row.
	if (isDone) row->Find<Button>("")->click.Set([this, task] { OnClickTaskItem(*task); });
	if (!runs || def.task_tips().empty()) return;
	row->At("Help")->Show(true);
	// The whole row explains the task, not only the small button. A done row never gets here, so
	// its click keeps the hand-in.
	for (const NodeRef &button : {row, row->At("Help")})
		button->Find<Button>("")->click.Set([&def] {
			if (auto help = Open<ShowHintInfoPanel>())
				help->Init(Word(Words::Note), DescFormat::GetDesc(def.task_tips()));
		});
}

void SceneTaskPanel::InitTips() {
	NodeRef tabs = At("Tips");
	int count = 0;
	auto add = [&](std::string caption) {
		NodeRef tab = tabs->Child(count);
		tab->Show(true);
		tab->Find<Text>("Text")->text = std::move(caption);
		// The capture takes the count before it is raised: the tasks' tab gets 0 and the first
		// riddle 1, matching the order of the children.
		tab->Find<Button>("")->click.Set([this, index = count++] { OnClickTips(index); });
		return tab;
	};
	add(Word(TasksTab));
	for (auto &riddle : CSV::riddle_event_def::ms_table) {
		// Only riddles that have begun get a tab, as noted in PuzzelEventStart by ScenePuzzles.
		// When the prepared tabs are used up, further riddles are left out.
		if (riddle.instance_id() != _MapID || !Has(Happened().PuzzelEventStart, riddle.id()) || count == tabs->Count())
			continue;
		NodeRef tab = add(DescFormat::GetDesc(riddle.riddle_name()));
		tab->name = AsText(riddle.id());
		tab->At("RedPoint")->Show(ScenePassModule::IsHaveNewFinishEventByEventID(riddle.id()));
	}
}

void SceneTaskPanel::InitEvent(int EventID) {
	auto *riddle = CSV::riddle_event_def::Get(EventID);
	if (!riddle) return;
	ShowHead(RiddleTitle, TheRiddle, Word(KnownSoFar), DescFormat::GetDesc(riddle->riddle_name()), "");
	SetText("Event/Desc", StoryOf(*riddle));
	Find<Image>("Picture")->sprite = LoadSprite::GetSmallMap("Riddle_" + AsText(EventID));
}

void SceneTaskPanel::OnClickTips(int TipsID) {
	NodeRef tabs = At("Tips");
	for (int i = 0; i < tabs->Count(); i++)
		tabs->Child(i)->Find<Image>("")->sprite = LoadSprite::GetCommen(i == TipsID ? "TagBG_2" : "TagBG_1");
	// The first tab has no riddle's id for a name, so it must be dealt with before the name is
	// read as a number.
	if (TipsID == 0) return InitTaskList();
	// InitEvent marks the open parts as read, but the tabs are not made again, so the point is
	// taken off here.
	tabs->Child(TipsID)->At("RedPoint")->Show(false);
	InitEvent(ToInt(tabs->Child(TipsID)->name));
}

void SceneTaskPanel::OnClickTaskItem(MainTaskInfo &task) {
	// Handed in before the list and the map's data are rebuilt, so that both show the new state.
	SceneTasks::HandIn(task);
	InitTaskList();
	if (OpenMap::Me) OpenMap::Me->InitTaskData();
}

void SceneTaskPanel::OnClose() {
	LoadPanel::ClosePanel(node);
	// Reading a riddle or taking a reward may have settled what the map's red point stood for.
	if (OpenMap::Me) OpenMap::Me->SetTaskRedPoint();
}

Vec3 SceneTaskPanel::GetGuidePosition(int GuideID) const {
	// Step 17 points at the row of task 1100100, which is found by its name, and step 19 at the
	// button that closes the panel. Any other step passes an empty node.
	constexpr int TakeReward = 17, CloseList = 19;
	return PositionOf(GuideID == CloseList    ? At("Ret")
	                  : GuideID == TakeReward ? At(Rows)->Child("1100100")
	                                          : NodeRef());
}
