/*
 * Lets the player choose what to research and who works on it, then starts it. Init takes up the
 * project chosen last, ChooseTask picks a task to begin with, and ShowWork draws the rest from
 * ClickTaskID. Another project leads back through Init, while turning to another task or placing a
 * scientist only draws the work again. OnClickTrue closes the panel only when StartTask or
 * StartAdvance does not refuse. The project is shared with the list in Technology(), so changes
 * made there show here.
 */
#include "game/modes/handymen/research/ScienceResearchPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/GameCDManager.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/handymen/CityRecords.h"
#include "game/modes/handymen/HandymanListPanel.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/modes/handymen/research/GrowthList.h"
#include "game/modes/handymen/research/ResearchAddInfoPanel.h"
#include "game/modes/handymen/research/ResearchingPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/partner_def.h"
#include "tables/science_city_project.h"
#include "tables/science_city_task.h"

#include <algorithm>

COMPONENT_NAME(ScienceResearchPanel)
SCREEN(ScienceResearchPanel, .taps = Screen::Guided)

namespace {

using Rules = ScienceCityModule;
// A row divided by 100 gives the number of its icon: row 305 takes icon 3.
constexpr int Projects = 7, RowsOfAProject = 100;

std::string Researcher(int place) { return "Work/Researchers/" + AsText(place); }

} // namespace

void ScienceResearchPanel::Created() {
	enum : int { PapersLost = 1994 };
	// Must come before Init, which picks from this list.
	Rules::InitProjectList();
	// From now on HasNews reports only work that is under way and done.
	Technology().IsIntoResearch = true;
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] { OnClickTrue(); });
	OnClick("GrowthInfo", [] { Open<ResearchAddInfoPanel>(); });
	for (int i = 0; i < Projects; i++) OnClick("Projects/" + AsText(i), [this, i] { OnClickProject(i); });
	OnClick("Projects/Special", [] { Toast(PapersLost); });
	// A blank project serves only to tell how many places there are.
	for (int i = 0; i < int(ProjectsSystem().ResearcherRaic.size()); i++)
		OnClick(Researcher(i), [this, i] { OnClickResearcher(i); });
	OnClick("Work/Before", [this] { TurnTo(-1); });
	OnClick("Work/Next", [this] { TurnTo(1); });
	TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", "进入研究界面", "*");
	Init();
}

void ScienceResearchPanel::Init() {
	enum : int { Complete = 2010 };
	ClickProjectItem = Technology().LastClickProjectTips;
	// A negative index becomes huge as size_t, so it falls back to the first project, too.
	if (size_t(ClickProjectItem) >= Technology().ProjectsList.size()) ClickProjectItem = 0;
	// With an empty list a blank project stands in, so that the methods below can use the pointer
	// without asking.
	project = Technology().ProjectsList.empty() ? std::make_shared<ProjectsSystem>()
	                                            : Technology().ProjectsList[ClickProjectItem];
	ShowProject();
	ChooseTask();
	bool isKnown = CSV::science_city_project::Find(project->ID), isFinished = Rules::IsFinished(*project);
	SetText("Max", isFinished ? Word(Complete) : "");
	At("Work")->Show(isKnown && !isFinished);
	At("True")->Show(isKnown && !isFinished);
	// ShowAdvance and TaskBeside use the project's row without a check, so ShowWork may run only
	// when it is known.
	if (isKnown && !isFinished) ShowWork();
}

/// In the list above, researchers are given instruments and lose them.
void ScienceResearchPanel::Frame() {
	if (At("Work")->Shown()) ShowWork();
}

void ScienceResearchPanel::ShowProject() {
	for (int i = 0; i < Projects; i++) {
		NodeRef button = At("Projects/" + AsText(i));
		auto *row = size_t(i) < Technology().ProjectsList.size()
		                ? CSV::science_city_project::Find(Technology().ProjectsList[i]->ID)
		                : nullptr;
		// A button without a project, or whose project has no row, is hidden.
		button->Show(row);
		if (!row) continue;
		button->Find<Image>("Icon")->sprite = LoadSprite::GetSubjectsIcon(row->id() / RowsOfAProject);
		button->Find<Text>("Text")->text = DescFormat::GetDesc(row->name());
		button->At("Click")->Show(i == ClickProjectItem);
	}
	auto *row = CSV::science_city_project::Find(project->ID);
	SetText("Name",
	        row ? DescFormat::GetDesc(row->name()) + " " + ToLower(Format(Word(Words::Grade), row->level())) : "");
	SetText("Desc", row ? DescFormat::GetDesc(row->desc()) : "");
	Find<GrowthList>("Growth")->Show();
}

/// The first task that is left, rather one that can be paid.
void ScienceResearchPanel::ChooseTask() {
	auto *row = CSV::science_city_project::Find(project->ID);
	ClickTaskID = Rules::GetTaskID(*project);
	// When no task is left, ClickTaskID stays 0 and the advance is shown.
	if (!row || ClickTaskID) return;
	for (int task : row->include_task())
		if (Rules::GetTaskLv(*project, task) < row->level()) {
			ClickTaskID = task;
			return;
		}
}

void ScienceResearchPanel::ShowWork() {
	// Shown first, as ShowTask hides it again for a finished task. ShowResearchers then reads
	// whether it is visible, so it has to come after ShowTask.
	At("True")->Show(true);
	At("Work/Task")->Show(ClickTaskID);
	At("Work/Advance")->Show(!ClickTaskID);
	At("Work/Before")->Show(TaskBeside(-1).has_value());
	At("Work/Next")->Show(TaskBeside(1).has_value());
	ClickTaskID ? ShowTask() : ShowAdvance();
	ShowResearchers();
	// A task counts as prepared even when it cannot be paid; StartTask then refuses it with a
	// text. For an advance all its terms are asked about here.
	bool isPrepared = ClickTaskID || Rules::GetAdvanceIsFinish(project->ID);
	ShowAsReady(At("True"), isPrepared && Rules::MissingResearchers(*project).empty());
}

void ScienceResearchPanel::ShowTask() {
	enum { ThisStep = 1988, DoneSoOften = 2143, Done };
	auto *task = CSV::science_city_task::Find(ClickTaskID);
	int times = Rules::GetTaskLv(*project, ClickTaskID), level = Rules::GetProjectLv(project->ID);
	// A finished task can still be turned to. It then shows all it has brought instead of the next
	// gain, and no cost. At level 3 with one research done, the title says 1/3 and the effect is
	// that of the second.
	bool isDone = times >= level;
	SetText("Work/Name", Format("{0}\n{1}/{2}", task ? DescFormat::GetDesc(task->name()) : "", times, level));
	SetText("Work/Task/EffectTitle", Word(isDone ? Done : ThisStep));
	SetText("Work/Task/Effect", isDone ? Rules::GetTaskAllGrowthDesc(ClickTaskID, project->ID)
	                                   : Rules::GetTaskGrowthDesc(ClickTaskID, project->ID, times + 1));
	SetText("Work/Task/Done", isDone ? Format(Word(DoneSoOften), level) : "");
	At("Work/Task/Cost")->Show(!isDone);
	if (!isDone) Find<CostList>("Work/Task/Cost/Materials")->Show(Rules::CostOf(*project, ClickTaskID));
	// This also empties the time and the warning in ShowResearchers.
	At("True")->Show(!isDone);
}

void ScienceResearchPanel::ShowAdvance() {
	enum { Advance = 1995, Met = 1998 };
	auto *row = CSV::science_city_project::Find(project->ID);
	SetText("Work/Name", DescFormat::GetDesc(row->name()) + Word(Advance));
	std::string text;
	// The columns belong together by index. Each term becomes a numbered line, in red while it is
	// not met.
	for (int i = 0; i < row->advance_type().size(); i++) {
		int type = row->advance_type()[i], para1 = row->advance_para1()[i], para2 = row->advance_para2()[i],
		    para3 = row->advance_para3()[i];
		bool isMet = Rules::GetAdvanceIsFinish(row->id(), type, para1, para2, para3);
		std::string line = Format("{0}{1}{2} ({3})", i + 1, Punctuation::Numbered(),
		                          Rules::GetAdvanceDesc(row->id(), type, para1, para2, para3),
		                          ToLower(Word(isMet ? Met : Words::NotYet)));
		text += (isMet ? line : InRed(line)) + "\n";
	}
	SetText("Work/Advance/Terms", text);
}

void ScienceResearchPanel::ShowResearchers() {
	enum { Efficiency = 1991, Takes, Slow };
	std::string missing = Rules::MissingResearchers(*project);
	for (int i = 0; i < int(project->ResearcherRaic.size()); i++) {
		int id = project->ResearcherRaic[i];
		auto *row = id ? CSV::partner_def::Find(id) : nullptr;
		// An empty place, or a scientist without a row, shows the picture that invites a choice.
		Find<Image>(Researcher(i) + "/Icon")->sprite =
		    row ? LoadSprite::GetHandymanIcon(row->res_id()) : LoadSprite::GetCommen("Choose");
	}
	float factor = Rules::GetResearchPara(project->ID);
	// The time is that of the next research, as in the effect shown above it.
	float minutes = ClickTaskID ? GameCDManager::GetResearchTime(project->ID, ClickTaskID,
	                                                             Rules::GetTaskLv(*project, ClickTaskID) + 1)
	                            : GameCDManager::GetAdvanceTime(project->ID);
	// Cut, not rounded: a factor of 0.756 shows as 75%.
	SetText("Work/Factor", Word(Efficiency) + AsText(Truncate(factor * 100)) + "%");
	bool isLeft = At("True")->Shown();
	// Begun minutes count as whole ones: 12.3 minutes become 13, or 780 seconds.
	SetText("Work/Time",
	        isLeft ? Word(Takes) + TimeFormat::GetTimeFormat_2(int(std::ceil(minutes)) * 60, "时分", "") : "");
	// Missing scientists come first, since they prevent the start; a factor below 1 only makes it
	// slow.
	SetText("Work/Slow", !isLeft ? "" : !missing.empty() ? missing : factor < 1 ? Word(Slow) : "");
}

void ScienceResearchPanel::OnClickProject(int index) {
	// Stored before Init, which reads it from there. So the choice also lasts until the panel is
	// opened again.
	Technology().LastClickProjectTips = index;
	Init();
}

void ScienceResearchPanel::OnClickResearcher(int place) {
	// The list hands back only the scientist, so the place has to be remembered here.
	ClickResearchRaic = place;
	if (auto list = Open<HandymanListPanel>())
		list->Init(HandymanListPanel::Research, ClickProjectItem, [](int scientist) {
			// Goes through Me and not through a captured pointer, as this panel may be gone by the
			// time someone is picked.
			if (Me) Me->PlaceHandyMan(scientist);
		});
}

/// They work on what the player has turned to.
void ScienceResearchPanel::PlaceHandyMan(int scientist) {
	Rules::PlaceHandyMan(ClickProjectItem, ClickResearchRaic, scientist);
	ShowWork();
}

/// From the advance one comes to the last task, or to the first. Once all tasks are done it lies behind the last one.
std::optional<int> ScienceResearchPanel::TaskBeside(int step) const {
	std::vector<int> tasks = CSV::science_city_project::Find(project->ID)->include_task();
	if (tasks.empty()) return {};
	auto shown = std::ranges::find(tasks, ClickTaskID);
	// The advance is task 0, which is not in the row's list, so this is where its neighbours come
	// from.
	if (shown == tasks.end()) return step < 0 ? tasks.back() : tasks.front();
	auto next = shown - tasks.begin() + step;
	if (next >= 0 && next < int(tasks.size())) return tasks[next];
	// With three tasks, a step on from the last gives 3, and the advance follows only if all are
	// done. A step back from the first gives -1, and nothing lies there.
	return next > 0 && Rules::TasksAreDone(*project) ? std::optional(0) : std::nullopt;
}

void ScienceResearchPanel::TurnTo(int step) {
	auto task = TaskBeside(step);
	if (!task) return;
	ClickTaskID = *task;
	ShowWork();
}

void ScienceResearchPanel::OnClickTrue() {
	auto refused = ClickTaskID ? Rules::StartTask(*project, ClickTaskID) : Rules::StartAdvance(*project);
	// The panel stays open, so that the player can change what was refused.
	if (!refused.empty()) return Toast(refused);
	LoadPanel::ClosePanel(node);
	Open<ResearchingPanel>();
}
