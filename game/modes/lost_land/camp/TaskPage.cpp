/*
 * Lists the tasks of the current map with their progress, and the rewards for the steps of its
 * points. Shown updates the finished tasks, fills the page and scrolls to the first reward that
 * waits; Frame fills it again when the number of stops or of finished tasks has changed. ShowTasks
 * clears out rows of other maps, has ShowTask fill one row per task, and ends with ShowSteps. A
 * row's name is the id of its task, and by it the row is found again on the next filling.
 */
#include "game/modes/lost_land/camp/TaskPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/rewards/LookRewardPanel.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/RewardEventCondition.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/IntoView.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/WorldRecords.h"
#include "tables/lostland_map_def.h"
#include "tables/lostland_searching.h"

COMPONENT_NAME(TaskPage)

enum : int { Explored = 1199, Claim = 1526 };

void TaskPage::Created() {
	OnClick("Claim", [this] { OnClickTaskProgressRewardBtn(); });
	OnClick("GuideBg", [] {});
}

void TaskPage::Shown() {
	// Comes first because the rows and the scrolling read FinishTaskList and do not test
	// conditions themselves.
	LostLandModule::UpdateFinishTask();
	ShowTasks();
	// Looks for a task that is done but whose reward is not yet taken.
	BringFirstIntoView(At("Scroll View/Viewport/Content"), [](const Node &row) {
		int task = ToInt(row.name);
		return WorldRecords::Has(Land().FinishTaskList, task) && !WorldRecords::Has(Land().GetRewardTaskList, task);
	});
}

/// The hero goes on meanwhile, and some tasks count his stops.
void TaskPage::Frame() {
	// Comparing two numbers spares filling the page in every frame. It notices tasks that were
	// added to the list, but does not look for newly met conditions.
	if (shownStops != Land().ExploreBoxNum || shownDone != Land().FinishTaskList.size()) ShowTasks();
}

void TaskPage::ShowTasks() {
	// Both numbers are remembered at each filling; otherwise Frame would find a difference again
	// in the next frame.
	shownStops = Land().ExploreBoxNum;
	shownDone = Land().FinishTaskList.size();
	// Rows stay from one filling to the next, so after a change of map those of the former one
	// have to go.
	for (const NodeRef &row : At("Scroll View/Viewport/Content")->Children()) {
		auto *task = CSV::lostland_searching::Find(ToInt(row->name));
		if (!task || task->map() != Land().MapID) row->Remove();
	}
	int number = 0;
	// The number counts the tasks shown and not the table's rows, so it runs from 1 without gaps.
	for (const auto &task : CSV::lostland_searching::ms_table)
		if (task.map() == Land().MapID) ShowTask(task, ++number);
	ShowSteps();
}

/// Rows are kept and filled anew: at a stop the player may have his finger on one.
void TaskPage::ShowTask(const CSV::lostland_searching &task, int number) {
	NodeRef list = At("Scroll View/Viewport/Content"), row = list->Child(AsText(task.id()));
	if (!row) row = Util::CloneObj(At("Item"), list);
	// Cut, not rounded: a progress of 2.9 out of 3 reads 2/3 and does not look finished.
	int progress = Truncate(RewardEventCondition::GetConditionProgress(task.term_ids(), task.term_paras1(),
	                                                                   task.term_paras2(), task.term_paras3()));
	bool isDone = WorldRecords::Has(Land().FinishTaskList, task.id());
	bool isTaken = WorldRecords::Has(Land().GetRewardTaskList, task.id());
	// The count is left out for a finished task and for one whose third parameter is below 1, as
	// there is nothing to count towards.
	std::string count = task.term_paras3() >= 1 && !isDone
	                        ? Punctuation::Bracketed(Format("{0}/{1}", progress, task.term_paras3()))
	                        : "";
	row->name = AsText(task.id());
	row->Find<Image>("")->sprite = LoadSprite::GetLostLandRes(isDone ? "TaskBG_2" : "TaskBG_1");
	row->Find<Text>("ID")->text = AsText(number);
	row->Find<Text>("Desc")->text = DescFormat::GetDesc(task.desc()) + count;
	row->At("Done")->Show(isTaken);
	row->At("Button")->Show(!isTaken);
	// The button stays usable before the task is done; it then opens a preview of the reward.
	row->Find<Text>("Button/Text")->text = Word(isDone ? Claim : Words::RewardsInside);
	row->Find<Button>("Button")->click.Set([this, id = task.id()] { OnClickTaskRewardBtn(id); });
}

void TaskPage::OnClickTaskRewardBtn(int task) {
	// The whole page is shown anew, because a claim changes neither of the numbers that Frame
	// watches. False here leads to the preview, since a task whose reward was taken has its button
	// hidden.
	if (LostLandModule::TakeReward(task)) return Shown();
	auto *row = CSV::lostland_searching::Get(task);
	auto list = [](CSV::Ints numbers) { return std::vector<int>(numbers.begin(), numbers.end()); };
	if (auto preview = Open<LookRewardPanel>())
		preview->Init(list(row->reward_type()), list(row->reward_id()), list(row->reward_num()));
}

void TaskPage::ShowSteps() {
	int points = LostLandModule::GetTaskIntegral(Land().MapID), all = LostLandModule::GetMaxTaskIntegral(Land().MapID);
	SetText("Points", Word(Explored) + (all > 0 ? Format("{0}/{1}", points, all) : ""));
	SetText("Percent", AsText(LostLandModule::Explored(Land().MapID)) + "%");
	// The bar takes a share from 0 to 1, and a map without points leaves it empty instead of
	// dividing by zero.
	Find<Image>("Bar/Image")->fill.amount = all > 0 ? float(points) / float(all) : 0;
	ShowAsReady(At("Claim"), LostLandModule::HasStepReward(Land().MapID));
	auto *map = CSV::lostland_map_def::Find(Land().MapID);
	for (int step = 0; map && step < map->reward_type().size(); step++) {
		NodeRef slot = At("Reward/" + AsText(step));
		int type = map->reward_type()[step], id = map->reward_id()[step], num = map->reward_num()[step];
		bool isTaken = LostLandModule::IsStepTaken(Land().MapID, step);
		slot->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(type, id, -1);
		// The points that a step needs, in halves of the total: of 30 points, step 0 needs 15 and
		// step 1 needs 30. The half has to agree with the 50 percent by which SearchingTasks pays.
		slot->Find<Text>("Text")->text =
		    isTaken ? Word(Words::Claimed) : Format("{0}/{1}", 0.5f * float(all * (step + 1)), all);
		slot->At("Done")->Show(isTaken);
		slot->Find<Button>("")->click.Set([=] { PropInfoPanel::Show(type, id, num); });
	}
}

void TaskPage::OnClickTaskProgressRewardBtn() {
	enum : int { TooFewPoints = 1679, NothingNew = 15140 };
	constexpr int FirstStep = 50;
	// Separates too few points from steps already taken, which TakeStepRewards would both answer
	// with 0. FirstStep has to match the first step in SearchingTasks.
	if (LostLandModule::Explored(Land().MapID) < FirstStep) return Toast(TooFewPoints);
	if (!LostLandModule::TakeStepRewards(Land().MapID)) return Toast(NothingNew);
	// The list of tasks is not affected by this claim, so the steps alone are redrawn.
	ShowSteps();
}
