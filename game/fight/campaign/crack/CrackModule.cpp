/*
 * Keeps the progress of the crack in the saved record: the day's try, the chosen and the deepest
 * level, and the stories told. Enter puts the record in order, FightBegins only tells stories, and
 * a finished fight goes to either Win or Lose. Most answers depend on currentLevel, which Win
 * moves on, so whatever concerns the fought level has to be read before that. A loss costs no try.
 */
#include "game/fight/campaign/crack/CrackModule.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/SavedDate.h"
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/fight/campaign/crack/CrackChallenge.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/items/PropInfo.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/units/Pet.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "tables/crack_def.h"

#include <algorithm>

namespace {

using WorldRecords::AddOnce;
using WorldRecords::Has;

enum Plots : int {
	Welcome = 6940,
	LostWithout = 6965,
	BeginsWithout = 6966,
	LostWith = 6969,
	FirstWin = 6970,
	LastLevelBegins = 6971,
	LastLevelLost = 6972,
	LastLevelWon = 6973
};
constexpr int Pangolin = 11030;
constexpr int TriesLeft = 853; // a text

/// Tells a story until it has been heard once. The others that could have been told in its place never will be.
void Tell(int plot, std::initializer_list<int> others = {}) {
	// A reference into the save: adding a plot here marks it as told, whether or not it was ever
	// shown.
	std::vector<int> &told = CrackModule::Record().unlockPlotList;
	for (int other : others)
		if (other != plot) AddOnce(told, other);
	// The plot is noted by the callback, not here. The callback fetches the record again instead
	// of keeping `told`.
	if (!Has(told, plot)) ArrivalPlots::Tell(plot, [plot] { AddOnce(CrackModule::Record().unlockPlotList, plot); });
}

bool HasPangolin(const NewFightData &fight) {
	return std::ranges::any_of(fight.UnitList, [](const auto &pet) { return pet->ID == Pangolin; });
}

// The last level is the one whose id plus one has no row, so the ids in crack_def have to be
// consecutive: a gap would count as the end. A chosen level without a row is not the last one
// either.
bool IsAtLastLevel() {
	int level = CrackModule::Record().currentLevel;
	return CSV::crack_def::Find(level) && !CSV::crack_def::Find(level + 1);
}

// Raises the count stored under the level's number and reports the new total, so the first call
// for a level reports 1 if nothing was counted before.
void CountAndReport(Counts &counts, const char *event, int level) {
	int &count = counts[AsText(level)];
	count = NumFormat::Sum(count, 1);
	TalkingDataMoudle::GameMonitorByKeyValuePair(event, Format("关卡-{0}", level), AsText(count));
}

} // namespace

CrackChallenge &CrackModule::Record() { return *GameInfoData::Me->crackChallenge; }

void CrackModule::Enter() {
	CrackChallenge &crack = Record();
	crack.times = std::clamp(crack.times, 0, 1);
	// A chosen level beyond the deepest open one falls back to it: 105 with maxUnlockLvel 103
	// becomes 103.
	crack.currentLevel = std::min(crack.currentLevel, crack.maxUnlockLvel);
	if (SavedDate::DaysSince(crack.lastAddTimesTime)) {
		// Set, not added, so tries that were not used do not pile up over several days.
		crack.times = 1;
		crack.lastAddTimesTime = SavedDate::Today();
	}
	Tell(Welcome);
}

std::string CrackModule::LevelName() {
	auto *level = CSV::crack_def::Get(Record().currentLevel);
	return level ? DescFormat::GetDesc(level->name()) : "";
}

bool CrackModule::IsCleared() { return Has(Record().unlockIDList, Record().currentLevel); }

int CrackModule::DropID() {
	auto *level = CSV::crack_def::Find(Record().currentLevel);
	// The first win has a drop of its own. The answer changes as soon as the level is in
	// unlockIDList.
	return !level ? 0 : IsCleared() ? level->layers_drop_id() : level->frist_layers_drop_id();
}

std::string CrackModule::TriesText() {
	return Format("{0} <color='{1}'>{2}/1</color>", Word(TriesLeft), Record().times < 1 ? "#AB0E0EFF" : "#323232FF",
	              Record().times);
}

void CrackModule::FightBegins(const NewFightData &fight) {
	if (!HasPangolin(fight)) Tell(BeginsWithout);
	if (IsAtLastLevel()) Tell(LastLevelBegins);
}

Records<PropInfo> CrackModule::Win() {
	CrackChallenge &crack = Record();
	int level = crack.currentLevel;
	if (!CSV::crack_def::Get(level)) return {};
	crack.times--;
	// A win also retires both stories of a loss, so a later defeat no longer tells them.
	Tell(FirstWin, {LostWithout, LostWith});
	if (IsAtLastLevel()) Tell(LastLevelWon, {LastLevelLost});
	// This list of passed levels is separate from unlockIDList, which decides the drop and is
	// extended further down.
	if (AddOnce(WorldRecords::Happened().CrackPassIds, level))
		TalkingDataMoudle::GameMonitorByKeyValuePair("塔楼-通关关卡", "关卡", AsText(level));
	else
		CountAndReport(WorldRecords::Happened().CrackRepeatPassTimes, "塔楼-重复挑战胜利", level);

	// Has to run before the level joins unlockIDList; otherwise DropID would already pick the drop
	// for repeated wins.
	Records<PropInfo> rewards = NewFightTowerModule::Roll(DropID());
	NewFightTowerModule::Grant(rewards);
	AddOnce(crack.unlockIDList, level);
	// Only a win at the deepest level opens another. Winning 103 with maxUnlockLvel 103 gives 104
	// for both values; winning 101 again leaves the deepest at 103 and chooses 102. On the last
	// level nothing opens, and the minimum below keeps it chosen.
	if (level == crack.maxUnlockLvel && !IsAtLastLevel()) crack.maxUnlockLvel++;
	crack.currentLevel = std::min(crack.maxUnlockLvel, level + 1);
	return rewards;
}

void CrackModule::Lose(const NewFightData &fight) {
	// The list may name the chosen story too, since Tell skips it. Lost with the pangolin,
	// LostWith is told, while LostWithout and FirstWin are retired.
	Tell(HasPangolin(fight) ? LostWith : LostWithout, {LostWithout, LostWith, FirstWin});
	if (IsAtLastLevel()) Tell(LastLevelLost, {LastLevelWon});
	CountAndReport(WorldRecords::Happened().CrackRepeatFailTimes, "塔楼-挑战失败", Record().currentLevel);
}
