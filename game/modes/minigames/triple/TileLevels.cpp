/*
 * Turns a won level into a reward, a record of the win and a step towards the next level. Both
 * forms of Win first move progress on, either the player's own or that of a map element, and then
 * share Give. Give asks RewardOf what is due, hands it out and ends in NoteWin. Whether a level
 * counts as cleared rests on its key in ThreeConsumerLevelStartNmDic, which NoteWin adds.
 */
#include "game/modes/minigames/triple/TileLevels.h"

#include "game/items/DropModule.h"
#include "game/modes/minigames/ThreeConsumerData.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/sharing/ShareMoudel.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_event_def.h"
#include "tables/remove_stack_def.h"

namespace ThreeConsumerGames {

static ThreeConsumerData &Record() { return *GameInfoData::Me->threeConsumerData; }

bool TileLevels::Exists(int level) { return CSV::remove_stack_def::Find(level); }

TileLevels::Reward TileLevels::RewardOf(int level) {
	auto *row = CSV::remove_stack_def::Get(level);
	if (!row) return {};
	bool isCleared = Record().ThreeConsumerLevelStartNmDic.Contains(AsText(level));
	// With multiple_drop 0 a repeated win still rolls first_drop, but isTaken is then true and
	// Give hands nothing out.
	bool isAgain = isCleared && row->multiple_drop() != 0;
	auto items = MapElementModule::Roll(isAgain ? row->multiple_drop() : row->first_drop());
	return {items.value_or(Records<PropInfo>()), isCleared && !isAgain};
}

void TileLevels::NoteWin(int level, int seconds) {
	constexpr int LevelWon = 4, AllStars = 3;
	bool isFirst = Record().ThreeConsumerLevelStartNmDic.Add(AsText(level), AllStars);
	Record().ThreeConsumerLevelUseTimeDic[AsText(level)] = seconds;
	if (isFirst) ShareMoudel::ShowPropupUI(LevelWon, level, 0, 0);
	TimeSchedule::KeepGains(); // nobody would like to win it again
}

TileLevels::Reward TileLevels::Give(int level, int seconds) {
	// Has to come before NoteWin, which marks the level as cleared; otherwise a first win would be
	// taken for a repeat.
	Reward reward = RewardOf(level);
	if (!reward.isTaken)
		for (auto &item : reward.items) DropModule::AddDropProp(item->Type, item->ID, item->Num, DropPropWay::其他);
	NoteWin(level, seconds);
	return reward;
}

TileLevels::Reward TileLevels::Win(int level, int seconds) {
	// Winning an older level again must not set progress back: at NowLevel 9, a win of level 3
	// leaves 9.
	if (Exists(level + 1)) Record().NowLevel = std::max(Record().NowLevel, level + 1);
	return Give(level, seconds);
}

TileLevels::Reward TileLevels::Win(int level, int seconds, MapWidgetNature &widget) {
	if (Exists(level + 1)) widget.NowLevel = level + 1;
	if (!HasNext(level, widget)) MapElementModule::Complete(widget);
	return Give(level, seconds);
}

bool TileLevels::HasNext(int level, const MapWidgetNature &widget) {
	auto *row = CSV::part_respond_event_def::Get(widget.ID);
	// With type_para2 at 5, level 4 is followed by level 5 if that exists, and level 5 is the
	// last. Without a row there is no next level, so Win completes the element.
	return row && row->type_para2() > float(level) && Exists(level + 1);
}

void TileLevels::NoteEntry(int level) {
	int times = ++Record().IntoLevelTimesDic[AsText(level)];
	TalkingDataMoudle::GameEventMonitorNullPara("方块战记_进入");
	TalkingDataMoudle::GameMonitorByKeyValuePair("方块战记_进入关卡次数", {"关卡", "次数"},
	                                             {AsText(level), AsText(times)});
}

} // namespace ThreeConsumerGames
