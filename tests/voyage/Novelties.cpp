/*
 * Adds up what is open in the game and times the gaps between new heights of that sum. Look
 * compares with the highest sum so far, so what is lost and then regained does not count as new.
 */
#include "tests/voyage/Novelties.h"

#include "engine/base/Texts.h"
#include "game/home/buildings/crafting/Recipe.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/EventDispCondition.h"
#include "tables/device_make.h"
#include "tables/instance_def.h"
#include "tests/player/skills/Skills.h"

static int CountWhatIsOpen() {
	int count = int(WorldRecords::Progress().OpenFunctionList.size());
	count += WorldRecords::Progress().IsCleanTower + Defence::IsWon(Defence::FirstLevel) +
	         Defence::IsWon(Defence::SecondLevel);
	// Adds 1 at most: a second companion changes nothing.
	count += !PlayerData::GetPetHouse().empty();
	for (const auto &scene : CSV::instance_def::ms_table)
		count += scene.chapter() >= 1 && scene.chapter() <= PlayerData::GetHero()->NowOpenChapterID &&
		         EventDispCondition::SceneIsDisp(scene);
	for (const auto &recipe : CSV::device_make::ms_table) count += Recipe(recipe).IsUnlocked();
	// The third task of a chain adds 3, so each step forward raises the sum by 1.
	for (const auto &[list, task] : GameInfoData::Me->SideTaskDic)
		for (auto [first, last] :
		     {std::pair{FirstChain::FirstTask, FirstChain::LastTask}, {SecondChain::FirstTask, SecondChain::LastTask}})
			if (task->TaskID >= first && task->TaskID <= last) count += task->TaskID - first + 1;
	return count;
}

void Novelties::Look(double minute) {
	constexpr double TwoHours = 120;
	if (lastOpened > TwoHours) return;
	// Measured before lastOpened moves. A lull from minute 118 to 131 counts in full, and only
	// then does the check above end the measuring.
	if (minute - lastOpened > longest) longest = minute - lastOpened, longestFrom = lastOpened;
	if (int now = CountWhatIsOpen(); now > open) open = now, lastOpened = minute;
}

std::string Novelties::LongestLull() const {
	return Format("{0} min, from minute {1}", Fixed(longest, 1), Truncate(longestFrom));
}
