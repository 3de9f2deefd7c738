/*
 * Runs the one piece of research that can be under way, from its cost to its reward. StartTask and
 * StartAdvance check their conditions and then let Begin write what was started, and when, into
 * the record behind Technology(). No timer runs: the time left is worked out anew from that start
 * at each call. Collect clears the record, then raises the task's count or moves the project on to
 * its next row, and gives the awards. It does not ask whether the time is up, so its caller must.
 */
#include "game/modes/handymen/research/ResearchWork.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/handymen/CityRecords.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/modes/handymen/research/ResearchingFinishPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/Aids.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "tables/science_city_def.h"
#include "tables/science_city_project.h"
#include "tables/science_city_task.h"

#include <algorithm>

using CSV::science_city_project;
using CSV::science_city_task;
using City = ScienceCityModule;

namespace {

constexpr int Places = 3, ResearchStarted = 239;

int TimesDone(const ProjectsSystem &project, int task) { return City::GetTaskLv(project, task); }

// Overwrites whatever the shared record holds, so State must have been checked before. The
// remaining time is measured from the shared start, not from the project's own copy.
void Begin(ProjectsSystem &project, TechnologySystem::Work work, int task) {
	Technology().State = work;
	Technology().ProjectID = project.ID;
	Technology().TaskID = task;
	Technology().ResearchST = project.ResearchST = TimeFormat::GetNowSecondsTime();
	project.IsResearch = true;
}

void CollectTask(ProjectsSystem &project, int task) {
	enum { YouGain = 2020, ArmourGains };
	// The research that has just ended counts as well: after two earlier ones n is 3, which is
	// stored and also decides the gain.
	int n = TimesDone(project, task) + 1, level = City::GetProjectLv(project.ID);
	project.FinishTopicsDic[AsText(task)] = n;
	auto *row = science_city_task::Find(task);
	// A task without a row keeps its new count but gives nothing.
	for (int i = 0; row && i < row->effect_type().size(); i++) {
		int type = row->effect_type()[i], id = row->effect_id()[i], gain = City::OfOneTime(task, i, level, n);
		if (type == City::Items) {
			DropModule::ShowHint(PropType::Points, id, gain);
			DropModule::AddDropProp(PropType::Points, id, gain, DropPropWay::其他);
		} else if (auto text = City::GetGrowthDesc(type, id, gain); !text.empty()) {
			// Only the text is shown here; what stays of such a gain is the count stored above.
			Toast(Word(type == City::OfHero ? YouGain : ArmourGains) + text);
		}
	}
}

/// The last row is left behind, too, but nothing follows it.
void CollectAdvance(ProjectsSystem &project) {
	constexpr int Item = 1;
	// Looked up before ID changes below, so that the awards are those of the row left behind.
	auto *row = science_city_project::Find(project.ID);
	project.Lv = NumFormat::Sum(project.Lv, 1);
	if (row && row->next_id() > 0) {
		Technology().FinishProjectList.push_back(project.ID);
		project.ID = row->next_id();
		// The counts belong to the old row's level; kept, they would make tasks of the new row
		// look partly done.
		project.FinishTopicsDic.Clear();
	}
	for (int i = 0; row && i < row->advance_award_type().size(); i++) {
		// Other awards are not handed out here; ResearchingFinishPanel names those of type 2 as
		// well.
		if (row->advance_award_type()[i] != Item) continue;
		int type = row->advance_award_para1()[i], id = row->advance_award_para2()[i],
		    num = row->advance_award_para3()[i];
		DropModule::ShowHint(type, id, num);
		DropModule::AddDropProp(type, id, num, DropPropWay::其他);
	}
}

// Points into the record itself, so a write through it moves the start and with it the time left.
// Null while nothing is under way.
double *Start() { return Technology().State ? &Technology().ResearchST : nullptr; }
const Aids::Of quicker(AdvertisementType::科技研究加速, {.start = Start, .left = City::GetResearchTimeRemaining});

} // namespace

Costs ResearchWork::CostOf(const ProjectsSystem &project, int task) {
	Costs costs;
	auto *row = science_city_task::Find(task);
	// The price rises with the level and with each research done. At level 1 with none done the
	// step is 0, which leaves para1 alone; at level 3 with one done it is 3, so 100 and 20 make
	// 160.
	int step = City::GetProjectLv(project.ID) + TimesDone(project, task) - 1;
	for (int i = 0; row && i < row->materials_type().size(); i++)
		costs.push_back({row->materials_type()[i], row->materials_id()[i],
		                 row->materials_para1()[i] + row->materials_para2()[i] * step});
	return costs;
}

// Tasks are tried in the order of the row, and one that is too dear is passed over. So 0 does not
// mean that all are done; TasksAreDone tells that.
int ResearchWork::GetTaskID(const ProjectsSystem &project) {
	if (auto *row = science_city_project::Find(project.ID))
		for (int task : row->include_task())
			if (TimesDone(project, task) < row->level() && CostOf(project, task).AreMet()) return task;
	return 0;
}

std::string ResearchWork::MissingResearchers(const ProjectsSystem &project) {
	enum : int { AtLeast = 2151 };
	int needed = ResearchersNeeded(project);
	// An empty place holds 0. Which places are filled does not matter, only how many.
	bool isEnough = std::ranges::count_if(project.ResearcherRaic, [](int id) { return id != 0; }) >= needed;
	return isEnough ? "" : Format(Word(AtLeast), needed);
}

// One at level 1, two at level 2, and three from level 3 on, as there are no more places.
int ResearchWork::ResearchersNeeded(const ProjectsSystem &project) {
	return std::min(City::GetProjectLv(project.ID), Places);
}

float ResearchWork::GetResearchPara(int id) {
	auto *settings = CSV::science_city_def::Get(1);
	auto *row = science_city_project::Find(id);
	// Scientists are looked up by the project's place in the list, not by its row.
	int project = City::GetProjectsRaic(id);
	float factor = 0;
	for (int i = 0; row && i < row->speedup_id().size(); i++)
		factor += HandyManModule::GetScienceHandymanAttrib(project, row->speedup_id()[i]) * row->speedup_rate()[i];
	// The sum of abilities, each times its rate, comes on top of a base: 0.5 and an ability of 200
	// at a rate of 0.002 give 0.9. Times are divided by this, so it must stay above 0 even without
	// scientists.
	return factor + (settings ? settings->lowest_efficiency() : 1);
}

float ResearchWork::GetResearchTime(int row, int task, int n) {
	auto *entry = science_city_task::Find(task);
	if (!entry) return 0;
	// n counts from 1 and is the research to be timed, so the step is the same as in CostOf. With
	// 10 and 5 minutes, the second research at level 3 has step 3 and takes 25 minutes, or 20 at a
	// factor of 1.25.
	return float(entry->time_para1() + entry->time_para2() * (n + City::GetProjectLv(row) - 2)) / GetResearchPara(row);
}

float ResearchWork::GetAdvanceTime(int id) {
	auto *row = science_city_project::Find(id);
	return row ? float(row->advance_time()) / GetResearchPara(id) : 0;
}

double ResearchWork::GetResearchTimeRemaining() {
	auto project = City::GetProjectsSystem(Technology().ProjectID);
	// Every state but Research is taken for an advance, so callers look at State first.
	float minutes =
	    Technology().State != TechnologySystem::Research ? GetAdvanceTime(Technology().ProjectID)
	    : project ? GetResearchTime(project->ID, Technology().TaskID, TimesDone(*project, Technology().TaskID) + 1)
	              : 0;
	// The speed is not stored at the start. If the factor falls from 1 to 0.5, work of 30 minutes
	// takes 60, still counted from the same start.
	return double(minutes) * 60 - TimeFormat::Since(Technology().ResearchST);
}

void ResearchWork::KeepDone() {
	// A start of 0 lies so far back that the work stays done, however slow the scientists become.
	if (Technology().State && GetResearchTimeRemaining() <= 0) Technology().ResearchST = 0;
}

std::string ResearchWork::StartTask(ProjectsSystem &project, int task) {
	enum : int { MaterialsMissing = 2000 };
	auto *row = science_city_task::Find(task);
	// An unknown task, work under way and a task at its limit are refused with the same text as
	// missing materials.
	if (!row || Technology().State || TimesDone(project, task) >= City::GetProjectLv(project.ID))
		return Word(MaterialsMissing);
	Costs costs = CostOf(project, task);
	if (!costs.AreMet()) return Word(MaterialsMissing);
	if (auto text = MissingResearchers(project); !text.empty()) return text;
	// Paid only after the last check that can refuse, so a refusal costs nothing.
	costs.Pay();
	Begin(project, TechnologySystem::Research, task);
	TaskbarModule::UpdateTaskbarState_Type202_232(ResearchStarted);
	TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", "研究", Split(row->name(), "#")[0]);
	return "";
}

std::string ResearchWork::StartAdvance(ProjectsSystem &project) {
	enum : int { NotMet = 2005 };
	if (Technology().State || !City::GetAdvanceIsFinish(project.ID)) return Word(NotMet);
	if (auto text = MissingResearchers(project); !text.empty()) return text;
	Begin(project, TechnologySystem::Advance, 0);
	return "";
}

void ResearchWork::Collect() {
	auto project = City::GetProjectsSystem(Technology().ProjectID);
	auto work = TechnologySystem::Work(Technology().State);
	// Kept because the record is cleared next and CollectAdvance changes the project's ID, while
	// the panel needs the row left behind.
	int row = Technology().ProjectID, task = Technology().TaskID;
	Technology().State = TechnologySystem::Nothing;
	Technology().ProjectID = Technology().TaskID = 0;
	if (project && work == TechnologySystem::Research) CollectTask(*project, task);
	if (work != TechnologySystem::Advance) return;
	if (project) CollectAdvance(*project);
	if (auto panel = Open<ResearchingFinishPanel>()) panel->Init(row, project ? project->Lv : City::GetProjectLv(row));
}

void ResearchWork::PlaceHandyMan(int index, int place, int scientist) {
	enum { Free, AtResearch = 2 };
	auto &projects = Technology().ProjectsList;
	auto handyman = HandyManModule::GetHandymanByID(scientist);
	// As size_t a negative index becomes huge, so this refuses it, too.
	if (!handyman || size_t(index) >= projects.size() || place < 0 || place >= Places) return;
	handyman->OtherUserType = AtResearch;
	// The place in the list is kept, as the project's ID changes when it advances. One scientist
	// can hold several.
	handyman->OtherUserPara2.push_back(index);
	handyman->placeTime = TimeFormat::GetNowSecondsTime();
	int &there = projects[index]->ResearcherRaic[place];
	if (auto before = there ? HandyManModule::GetHandymanByID(there) : nullptr) {
		auto &places = before->OtherUserPara2;
		// Only one entry goes. Someone put where he already is has [0], then [0, 0], then [0]
		// again, and stays at research.
		if (auto found = std::ranges::find(places, index); found != places.end()) places.erase(found);
		if (places.empty()) before->OtherUserType = Free;
	}
	there = scientist;
}

bool ResearchWork::IsNeedShowRedPoint() {
	if (Technology().State) return GetResearchTimeRemaining() <= 0;
	for (auto &project : Technology().ProjectsList) {
		int task = GetTaskID(*project);
		bool canAdvance = City::TasksAreDone(*project) && !City::IsFinished(*project);
		if (canAdvance && City::GetAdvanceIsFinish(project->ID)) return true;
		if (!task) continue;
		if (HandyManModule::GetHandymanNum(1) < ResearchersNeeded(*project)) return false;
		// A task that was already researched at this level does not call the player again.
		if (!TimesDone(*project, task)) return true;
	}
	return false;
}

bool ResearchWork::HasNews() { return (Technology().State || !Technology().IsIntoResearch) && IsNeedShowRedPoint(); }
