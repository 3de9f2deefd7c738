/*
 * Keeps the player's place in the campaign and pays its rewards. The place is NowChapter with Lv,
 * the number of layers won in that chapter, so Lv is also the index of the next layer. WinLayer
 * raises it, and EnterNextChapter sets it back to 0 once the chapter is complete and the next one
 * is unlocked. Idle rewards are worked out from the time since HangUpTime, where 0 means that the
 * count has not begun. All of this lives in the saved NewFightTowerSystem.
 */
#include "game/fight/campaign/NewFightTowerModule.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/encounters/rules/Spoils.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/OperationPlace.h"
#include "game/items/PropInfo.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/world/WorldRecords.h"
#include "tables/group_chapters_def.h"
#include "tables/group_layers_def.h"

#include <algorithm>

namespace {

enum : int { ChapterNumber = 2298 };

std::shared_ptr<PropInfo> Item(int type, int id, int count) {
	return std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = count});
}

// The present layer scales idle rewards, so climbing raises them. Without a row the factor is 1.
float IdleFactor() {
	auto *layer = CSV::group_layers_def::Find(NewFightTowerModule::GetNowLayerID());
	return layer ? layer->layer_handup_para() : 1;
}

} // namespace

NewFightTowerSystem &NewFightTowerModule::Ladder() { return GameInfoData::Me->newFightTypeSystem->towerSystem; }

const CSV::group_chapters_def *NewFightTowerModule::Chapter() {
	return CSV::group_chapters_def::Find(Ladder().NowChapter);
}

const CSV::group_chapters_def *NewFightTowerModule::NextChapter() {
	return CSV::group_chapters_def::Find(NumFormat::Sum(Ladder().NowChapter, 1));
}

int NewFightTowerModule::GetNowLayerID() { return GetNowLayerID(Ladder().NowChapter, Ladder().Lv); }

int NewFightTowerModule::GetNowLayerID(int ChapterID, int LvID) {
	auto *chapter = CSV::group_chapters_def::Find(ChapterID);
	if (!chapter || chapter->layers().size() == 0) return -1;
	// After the last of 10 layers Lv is 10, which the clamp turns into index 9, so a complete
	// chapter still names its last layer.
	return chapter->layers()[std::clamp(LvID, 0, int(chapter->layers().size()) - 1)];
}

std::string NewFightTowerModule::LayerTitle(int layerID) {
	auto *layer = CSV::group_layers_def::Get(layerID);
	auto *chapter = layer ? CSV::group_chapters_def::Get(layer->group_chapter_id()) : nullptr;
	if (!chapter) return "";
	int place = 0;
	while (place < chapter->layers().size() && chapter->layers()[place] != layerID) place++;
	// Stages are numbered from 1: the layer at index 2 is stage 3.
	return Format(Word(ChapterNumber), chapter->id()) + "  " + Format(Word(Words::StageNumber), place + 1);
}

// False also when the present chapter has no row, so a caller that goes on to use the row must
// check Chapter as well.
bool NewFightTowerModule::IsChapterComplete() { return Chapter() && Ladder().Lv >= Chapter()->layers().size(); }

// Climbing

Records<PropInfo> NewFightTowerModule::Roll(int dropID) {
	// Only draws the items; handing them over is left to Grant. Entries that ReadDrop cannot read
	// are left out.
	Records<PropInfo> items;
	for (const std::string &text : DropModule::AnalysisDrop(dropID, 1, 0))
		if (auto item = DropModule::ReadDrop(text)) items.push_back(std::make_shared<PropInfo>(*item));
	return items;
}

void NewFightTowerModule::Grant(const Records<PropInfo> &items) {
	Spoils spoils;
	spoils.Add(items);
	spoils.Grant(items.size());
}

Records<PropInfo> NewFightTowerModule::WinLayer(int layerID) {
	// The win counts before the layer's row is looked up, so the ladder moves on even for a layer
	// without one, which then gives nothing.
	int won = Ladder().Lv = NumFormat::Sum(Ladder().Lv, 1);
	TalkingDataMoudle::GameMonitorByKeyValuePair("新战斗通关关卡", "关卡",
	                                             Format("{0}章{1}关", Ladder().NowChapter, won));
	TaskbarModule::UpdateTaskbarState_Type240();

	Records<PropInfo> rewards;
	auto *layer = CSV::group_layers_def::Get(layerID);
	if (!layer) return rewards;
	// A holiday of 0 means none, so it must not match a layer whose own holiday id is 0. The
	// holiday items come on top of the usual drop.
	if (int holiday = ActivitiesModule::GetHappenHolidy(); holiday != 0 && holiday == layer->layer_holiday_id())
		for (int i = 0; i < layer->layer_holiday_item_type().size(); i++)
			rewards.push_back(Item(layer->layer_holiday_item_type()[i], layer->layer_holiday_item_id()[i],
			                       layer->layer_holiday_item_num()[i]));
	for (const auto &item : Roll(layer->layers_drop_id())) rewards.push_back(item);
	Grant(rewards);
	return rewards;
}

bool NewFightTowerModule::EnterNextChapter() {
	auto *next = NextChapter();
	// The tests run in this order because the conditions are read from the row of the next
	// chapter, which has to exist.
	if (!next || !IsChapterComplete() ||
	    !UnLcokCondition::ConditionIsFinish(next->unlock_type(), next->unlock_para1(), next->unlock_para2(),
	                                        next->unlock_para3(), next->unlock_type_is_all(), OperationPlace::Normal))
		return false;
	Ladder().NowChapter++;
	// Lv counts within a chapter. If the old value stayed, the new chapter would begin with layers
	// already won.
	Ladder().Lv = 0;
	TaskbarModule::UpdateTaskbarState_Type240(); // the present layer has changed
	return true;
}

std::string NewFightTowerModule::ConditionsOfNextChapter() {
	auto *next = NextChapter();
	std::vector<std::string> lines;
	for (int i = 0; next && i < next->unlock_type().size(); i++) {
		// Each condition is tested by itself here so that its line can be marked; EnterNextChapter
		// judges the list as a whole by unlock_type_is_all.
		bool isMet = UnLcokCondition::ConditionIsFinish(next->unlock_type()[i], Truncate(next->unlock_para1()[i]),
		                                                Truncate(next->unlock_para2()[i]),
		                                                Truncate(next->unlock_para3()[i]), OperationPlace::Normal);
		std::string line =
		    Format("{0}{1}{2}{3}", i + 1, Punctuation::Numbered(), DescFormat::GetDesc(next->unlock_desc()[i]),
		           Word(isMet ? Words::IsMet : Words::IsNotMet));
		lines.push_back(isMet ? line : InRed(line));
	}
	return Join(lines, "\n");
}

std::optional<Records<PropInfo>> NewFightTowerModule::ClaimChapterReward() {
	// In a complete chapter this is the chapter itself, otherwise the one before: at chapter 3
	// with Lv 1 of 10 it is chapter 2.
	auto *done = !Chapter() || IsChapterComplete() ? Chapter() : CSV::group_chapters_def::Find(Ladder().NowChapter - 1);
	// AddOnce enters the chapter in the saved list and fails if it is already there, so the reward
	// is given once however often this is called.
	if (!done || !WorldRecords::AddOnce(Ladder().PassChapterList, done->id())) return {};
	Records<PropInfo> rewards = Roll(done->groups_drop_id());
	Grant(rewards);
	TalkingDataMoudle::GameMonitorByKeyValuePair("新战斗通关章节", "ID", AsText(done->id()));
	return rewards;
}

// Idle rewards

int NewFightTowerModule::IdleSeconds() {
	if (Ladder().HangUpTime == 0) return 0;
	// The lower bound covers a clock that was set back behind HangUpTime; the upper one stops the
	// count at 12 hours.
	return std::clamp(Truncate(TimeFormat::Since(Ladder().HangUpTime)), 0, MostIdleSeconds);
}

// Rebuilds the list from the whole time since HangUpTime. Clearing it first keeps repeated calls
// from adding the same minutes twice, though the random part is drawn anew each time.
void NewFightTowerModule::SettlementBonus() {
	Records<PropInfo> &gathered = Ladder().DropPropList;
	gathered.clear();
	if (Ladder().HangUpTime == 0) Ladder().HangUpTime = TimeFormat::GetNowSecondsTime();
	// Only whole minutes pay: 59 seconds give nothing, and the longest wait gives 720.
	int minutes = IdleSeconds() / 60;
	auto *chapter = Chapter();
	if (minutes == 0 || !chapter) return;

	// The product is formed in 64 bits, so that a large reward times 720 minutes does not overflow
	// before Count takes it.
	for (int i = 0; i < chapter->handup_reward_type().size(); i++)
		DropModule::Merge(gathered, *Item(chapter->handup_reward_type()[i], chapter->handup_reward_id()[i],
		                                  NumFormat::Count(int64_t(chapter->handup_reward_num()[i]) * minutes)));
	float factor = IdleFactor();
	// The random reward is drawn once for every minute, and equal items are merged into one entry.
	for (int minute = 0; minute < minutes; minute++)
		for (const auto &item : Roll(chapter->handup_rand_reward_id()))
			DropModule::Merge(gathered, *Item(item->Type, item->ID, Truncate(factor * float(item->Num))));
}

Records<PropInfo> NewFightTowerModule::ClaimIdleRewards() {
	SettlementBonus();
	Records<PropInfo> given;
	// Leaving here keeps HangUpTime, so a claim that comes too early does not cost the seconds
	// already waited.
	if (Ladder().DropPropList.empty()) return given;
	// The saved list is emptied before anything is given. Items whose scaled count falls below 1
	// are dropped.
	for (const auto &item : std::exchange(Ladder().DropPropList, {}))
		if (int count = Truncate(IdleFactor() * float(item->Num)); count >= 1) {
			DropModule::AddDropProp(item->Type, item->ID, count, DropPropWay::游戏内直接掉落);
			given.push_back(Item(item->Type, item->ID, count));
		}
	// Seconds beyond the last whole minute are lost: a claim after 150 seconds pays two minutes
	// and starts again from zero.
	Ladder().HangUpTime = TimeFormat::GetNowSecondsTime();
	return given;
}
