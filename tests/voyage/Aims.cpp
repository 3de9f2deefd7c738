/*
 * Turns the player's way through the game into a list of aims, each with a test of the game's
 * present state and a step towards passing it. AllAims builds the list; PresentAim searches it
 * afresh at each call and remembers nothing, so progress, or the loss of it, shows in the next
 * answer. The pointer it returns leads into the caller's vector, which must stay unchanged while
 * the pointer is in use.
 */
#include "tests/voyage/Aims.h"

#include "engine/base/Texts.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/escape/EscapeClues.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

namespace {

constexpr int LastTaskOfCoast = 24, LastTask = 30;

void AddStory(std::vector<Aim> &aims, int first, int last) {
	for (int task = first; task <= last; task++)
		aims.push_back({"task " + AsText(task), [task] { return Judgement::IsStoryPast(task); }, &Player::WorkOnStory,
		                task > LastTaskOfCoast});
}

/// 0 before the chain has begun, and one above its last task when it is done.
int PresentSideTask(int first, int last) {
	// The first entry within the range decides. Task 7 gives 7 until its state is above Done and 8
	// from then on, which makes the aim for task 7 reached.
	for (const auto &[list, task] : GameInfoData::Me->SideTaskDic)
		if (task->TaskID >= first && task->TaskID <= last) return task->TaskID + (task->TaskState > MainTaskInfo::Done);
	return 0;
}

void AddChain(std::vector<Aim> &aims, int first, int last, void (*workOn)(Player &, int)) {
	for (int task = first; task <= last; task++)
		aims.push_back({"side task " + AsText(task), [=] { return PresentSideTask(first, last) > task; },
		                [=](Player &player) {
			                // 0 means that the list holds no task of this chain yet, so there is
			                // nothing to work on.
			                PresentSideTask(first, last) ? workOn(player, task) : player.Linger("the chain to begin");
		                }});
}

} // namespace

std::vector<Aim> AllAims() {
	std::vector<Aim> aims;
	AddStory(aims, 1, LastTaskOfCoast);
	aims.push_back({"the first invasion", [] { return Defence::IsWon(Defence::FirstLevel); }, Defence::Begin});
	aims.push_back({"the campaign's first chapter", Campaign::IsFirstChapterWon, Campaign::Climb});
	AddChain(aims, FirstChain::FirstTask, FirstChain::LastTask, FirstChain::WorkOn);
	aims.push_back({"the stone table", [] { return WorldRecords::Progress().IsSearchStone; },
	                [](Player &player) { FirstChain::WorkOn(player, FirstChain::LastTask + 1); }});
	AddStory(aims, LastTaskOfCoast + 1, LastTask);
	aims.push_back({"the second invasion", [] { return Defence::IsWon(Defence::SecondLevel); }, Defence::Hold, true});
	AddChain(aims, SecondChain::FirstTask, SecondChain::LastTask, SecondChain::WorkOn);
	aims.push_back({"the crack", Campaign::IsCrackWon, Campaign::EnterCrack});
	aims.push_back({"the chart", EscapeClues::IsComplete, Chart::PlaceClues});
	return aims;
}

const Aim *PresentAim(const std::vector<Aim> &aims) {
	constexpr int HoursOfAnErrand = 6;
	auto first = std::ranges::find_if(aims, [](const Aim &aim) { return !aim.isReached(); });
	if (first == aims.end()) return nullptr;
	// No value counts as 0 hours, and exactly 6 still keep him at the first aim.
	if (FirstChain::HoursToSpare().value_or(0) <= HoursOfAnErrand) return &*first;
	// The search starts at the first aim itself, which is kept if it may be done earlier.
	auto other = std::find_if(first, aims.end(), [](const Aim &aim) { return aim.canBeEarlier && !aim.isReached(); });
	return other == aims.end() ? &*first : &*other;
}
