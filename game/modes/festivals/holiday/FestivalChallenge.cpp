/*
 * Holds the rules and progress of the festival's fights. An object only looks at one table row,
 * while the states lie in the save under the fight's index. A fight goes from Open through Beaten
 * to Rewarded: Fight notes the index and opens the preparation, Won marks the noted fight, and
 * Claim pays for it once.
 */
#include "game/modes/festivals/holiday/FestivalChallenge.h"

#include "engine/base/Texts.h"
#include "game/fight/encounters/FightType.h"
#include "game/fight/encounters/SkillSetPanel.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/holiday/FestivalRewards.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/units/Monster.h"
#include "tables/holiday_challenge_def.h"
#include "tables/instance_event_def.h"

#include <algorithm>

static Counts &States() { return GameInfoData::Me->festival->FightChallengeDic; }

FestivalChallenge::FestivalChallenge(int id) : row(CSV::holiday_challenge_def::Find(id)) {}

// Seven monsters in the row still give 5 fights, and a missing row gives 0. Testing an index
// against Count therefore also guards against a null row.
int FestivalChallenge::Count() const { return row ? std::min<int>(row->challenge_monster_id().size(), Most) : 0; }

bool FestivalChallenge::IsUnlocked(int index) const {
	// The condition columns are read at the fight's index, so each must be at least as long as the
	// list of monsters.
	return index < Count() &&
	       UnLcokCondition::ConditionIsFinish(row->challenge_unlock_type()[index], row->challenge_unlock_para1()[index],
	                                          row->challenge_unlock_para2()[index],
	                                          row->challenge_unlock_para3()[index], OperationPlace::Normal);
}

std::string FestivalChallenge::UnlockDesc(int index) const {
	if (index >= Count()) return "";
	return UnLcokCondition::GetConditionDesc(row->challenge_unlock_type()[index], row->challenge_unlock_para1()[index],
	                                         row->challenge_unlock_para2()[index],
	                                         row->challenge_unlock_para3()[index]);
}

int FestivalChallenge::State(int index) const {
	// A fight without an entry counts as Open, so a new save needs no preparation.
	const int *state = States().Find(AsText(index));
	return state ? *state : Open;
}

int FestivalChallenge::RewardID(int index) const {
	// The reward column may be shorter than the list of monsters; fights beyond its end have no
	// reward.
	return index < Count() && index < row->challenge_reward_id().size() ? row->challenge_reward_id()[index] : 0;
}

bool FestivalChallenge::Claim(int index) const {
	if (index >= Count() || State(index) != Beaten) return false;
	// Marked before the reward is given, so a further call finds the state changed and returns
	// false.
	States()[AsText(index)] = Rewarded;
	FestivalRewards::Give(RewardID(index));
	TalkingDataMoudle::GameMonitorByKeyValuePair("领取粽子奖励", "任务名", AsText(index + 1));
	return true;
}

void FestivalChallenge::Fight(int index) const {
	if (!IsUnlocked(index) || State(index) != Open) return;
	// Won takes no index, so the save has to remember which fight was begun.
	GameInfoData::Me->festival->FightChallengeIndex = index;
	auto monster = Monster::CreateMonster(row->challenge_monster_id()[index], 0, 1, false, false, 1);
	if (!monster) return;
	// The leading colons matter: inside this class a plain Open is the state.
	if (auto panel = ::Open<SkillSetPanel>()) panel->Init(monster, 0, false, false, FightType::活动挑战);
}

/// Its beasts count for the festival's tasks. They stand on no map, so the first fight of the maps speaks for them.
void FestivalChallenge::Won() {
	constexpr int MapEvent = 200; ///< what tasks hear of
	States()[AsText(GameInfoData::Me->festival->FightChallengeIndex)] = Beaten;
	auto &events = CSV::instance_event_def::ms_table;
	// If the table has no such event, the fight still counts as beaten and only the tasks hear
	// nothing.
	auto fight = std::ranges::find(events, int(EventKind::Fight), &CSV::instance_event_def::event_type);
	if (fight != events.end()) TaskbarModule::UpdateFestivalTaskState(MapEvent, fight->id(), 0, 0);
}
