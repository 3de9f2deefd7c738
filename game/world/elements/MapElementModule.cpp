/*
 * Carries out the use of a map element: its cost leaves a bag, the rewards or attribute changes of
 * its row are handed out, and its record is marked. ElementBag settles whether the exploration bag
 * or the backpack is meant, and ElementCost reads the price from the row and counts in that bag.
 * UseReward, OpenChest and UnlockRiddle take the cost without checking it, so callers have to ask
 * Check or IsAtHand first.
 */
#include "game/world/elements/MapElementModule.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/expedition/causeway/CausewayVisit.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/OpenMap.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/SceneMapPanel.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/drop_def.h"
#include "tables/part_respond_event_def.h"
#include "tables/role_attribute_def.h"

namespace {

using Row = CSV::part_respond_event_def;

enum : int { Needs = 218, Opened = 850 };
enum : int { RabbitChest = 100202, WarmAshes = 400009 };

OutBackpack &ExplorationBag() { return OutMapSystem::Instance->outBackpack; }

// Reads PlotPlayed without adding to it, so the story counts as told only once its id has got into
// that list.
void TellOnce(int plotID, HintPlotType type) {
	if (!Util::ArrayContain(PlayerData::Me->eventHappenTimes->PlotPlayed, plotID)) ArrivalPlots::Tell(plotID, type);
}

void LightFire() {
	constexpr int Fire = 1;
	if (SceneMapPanel::Me && !Util::ArrayContain(PlayerData::Me->explorationSchedule->LookPuzzleAnmationIDs, Fire))
		SceneMapPanel::Me->PlayPuzzleAnimation(PuzzleAnimationType::着火);
}

void FollowUp(int id) {
	enum : int { FoxStory = 20032, RabbitStory = 20034, StoveStory = 23070 };
	switch (id) {
	case RabbitChest: return TalkingDataMoudle::GameEventMonitorNullPara("完成元件【巨兔宝箱】");
	case WidgetIds::FoxDen: return TellOnce(FoxStory, HintPlotType::小狐狸剧情);
	case WidgetIds::WaterClue: return TellOnce(RabbitStory, HintPlotType::巨兔);
	case WidgetIds::Stove: return TellOnce(StoveStory, HintPlotType::其他);
	case WidgetIds::FireSlab: return LightFire();
	}
}

// type_para4 names the attributes and type_para5 the amounts at the same index, so the second list
// must be at least as long. With {3, 5} and {10, 2}, attribute 3 changes by 10 and attribute 5 by
// 2. An empty first list or a leading 0 means that there is nothing to change.
std::vector<MapElementModule::Gain::Attribute> Bless(const Row &row) {
	std::vector<MapElementModule::Gain::Attribute> gained;
	if (row.type_para4().empty() || row.type_para4()[0] == 0) return gained;
	for (int i = 0; i < row.type_para4().size(); i++) {
		int id = row.type_para4()[i], amount = row.type_para5()[i];
		// An id without a row in role_attribute_def is skipped, and does not appear among the
		// gains either.
		if (!CSV::role_attribute_def::Get(id)) continue;
		Hero::ChangeAttrib(id, float(amount));
		gained.push_back({id, amount});
	}
	return gained;
}

} // namespace

// The bag and the cost

ElementBag ElementBag::Carried() {
	constexpr int FirstExplorationMap = 100000, LastExplorationMap = 110000;
	int map = PlayerData::GetHero()->MoveState.MapID;
	// Both ends belong to the range: 110000 is still an exploration, 110001 is not.
	return ElementBag(map >= FirstExplorationMap && map <= LastExplorationMap);
}

bool ElementBag::LeavesBackpackAtHome() {
	// The causeway is recognised by the map in OutMapSystem, not by the hero's MapID that Carried
	// reads.
	return Carried().IsOfExploration() || OutMapSystem::Instance->playerData.MapID == CausewayVisit::Causeway;
}

std::string ElementBag::InBackpack(const std::string &name) {
	constexpr int GoesHome = 9100;
	return LeavesBackpackAtHome() ? Format(Word(GoesHome), name) : name;
}

// Goes by the order of the types: from Diamond upwards nothing waits at home, wherever the hero
// is.
bool ElementBag::WaitsAtHome(int type) { return type < PropType::Diamond && LeavesBackpackAtHome(); }

std::string ElementBag::NameOfGift(int type, int id) {
	std::string name = PropModule::GetPropName(type, id);
	return WaitsAtHome(type) ? InBackpack(name) : name;
}

int ElementBag::Count(int type, int id) const {
	return explores ? ExplorationBag().GetPropCount(type, id) : BackpackModule::GetPropNum(type, id);
}

void ElementBag::Take(int type, int id, int num) const {
	if (explores)
		ExplorationBag().DeleteProp(type, id, num);
	else
		BackpackModule::DeleteProp(type, id, num);
}

void ElementBag::Give(const PropInfo &item, bool isShowHint) const {
	if (explores) {
		if (auto prop = PropModule::CreatProp(item.Type, item.ID, item.Num)) ExplorationBag().DropProp_OutMap(prop);
	} else if (isShowHint) {
		DropModule::AddDropProp({DropModule::DropText(item.Type, item.ID, item.Num)});
	} else {
		DropModule::AddDropProp(item.Type, item.ID, item.Num, DropPropWay::其他);
	}
}

bool ElementCost::Exists() const { return row.open_auxiliary_id() > 0; }
bool ElementCost::IsOnlyLookedAt() const { return row.open_auxiliary_id() == -1 || row.open_auxiliary_type() == -1; }

bool ElementCost::IsAtHand() const {
	// Without a cost the answer is yes at once; otherwise exactly the number asked for is enough.
	return !Exists() || bag.Count(row.open_auxiliary_type(), row.open_auxiliary_id()) >= row.open_auxiliary_num();
}

bool ElementCost::Check() const {
	if (IsAtHand()) return true;
	Toast(Costs::NotEnough);
	return false;
}

void ElementCost::Take() const {
	if (Exists()) bag.Take(row.open_auxiliary_type(), row.open_auxiliary_id(), row.open_auxiliary_num());
}

std::string ElementCost::Line() const {
	int type = row.open_auxiliary_type(), id = row.open_auxiliary_id();
	std::string line = Word(Needs) + PropModule::GetPropName(type, id) + Word(Words::OpenBracket) +
	                   Format("{0}/{1}", bag.Count(type, id), row.open_auxiliary_num()) + Word(Words::CloseBracket);
	return IsAtHand() ? line : InRed(line);
}

// Using

MapElementModule::Gain MapElementModule::UseReward(const Row &row, MapWidgetNature &state) {
	constexpr int NestDwellers = 15100;
	ElementBag bag = ElementBag::Carried();
	// Only an open_expend of 0 uses the cost up; with any other value it stays in the bag.
	if (row.open_expend() == 0) ElementCost{row, bag}.Take();
	Gain gain;
	if (row.type() != WidgetType::Reward) {
		gain.attributes = Bless(row);
	} else if (auto items = Roll(Truncate(row.type_para1()))) {
		// A roll that yields no items also lands here, as the optional still holds a list.
		gain.items = *items;
		for (auto &item : gain.items) bag.Give(*item, true);
	} else {
		gain.isDropMissing = true;
	}
	if (bag.IsOfExploration()) OutMapSystem::Instance->PassEventID.push_back(row.id());
	if (row.id() == WidgetIds::EmberNest) VolcanicIsland::VolcanicIsland::Instance->AddRace(NestDwellers);
	Complete(state);
	FollowUp(row.id());
	ReportVolcano(row);
	return gain;
}

void MapElementModule::OpenChest(const Row &row, MapWidgetNature &state) {
	// Cost and gifts go through the backpack even on an exploration map, unlike in UseReward.
	ElementCost{row, ElementBag::Backpack()}.Take();
	if (auto items = Roll(Truncate(row.type_para1()))) {
		for (auto &item : *items) ElementBag::Backpack().Give(*item, true);
		// The items have been given by now, so a panel that does not open takes nothing from the
		// player but the view.
		if (auto rewards = Open<ShowRewardPanel>()) rewards->Init(*items);
	}
	// Reached without a valid drop row too: the chest then counts as opened all the same.
	Toast(Opened);
	Complete(state);
	ReportVolcano(row);
}

void MapElementModule::UnlockRiddle(const Row &row, MapWidgetNature &state) {
	ElementCost{row, ElementBag::Backpack()}.Take();
	// Complete is not called here, so the element is unlocked but not yet marked as used.
	state.IsUnLock = true;
	ReportRiddleStep(row);
	OpenMap::Refresh();
}

void MapElementModule::NoteStory(const Row &row) {
	constexpr int FireRiddle = 2;
	ReportVolcano(row);
	if (row.id() == WidgetIds::FireRiddle || row.id() == WarmAshes || row.id() == WidgetIds::FireFind)
		ReportRiddleStep(row);
	auto &ended = PlayerData::Me->eventHappenTimes->PuzzelEventEnd;
	// The search keeps the 2 from being entered again each time the element is looked at.
	if (row.id() == WidgetIds::FireFind && !Util::ArrayContain(ended, FireRiddle)) ended.push_back(FireRiddle);
}

void MapElementModule::Complete(MapWidgetNature &state) {
	// Set before ScenePassModule gets the record, so that both calls below work on one already
	// marked.
	state.SetIsUse(true);
	ScenePassModule::WidgetUseTime(state);
	ScenePassModule::WidgetFinish(state);
}

std::optional<Records<PropInfo>> MapElementModule::Roll(int dropID) {
	// Nullopt stands for a missing row, an empty list for a roll without items. UseReward turns
	// only the first into isDropMissing.
	if (dropID == 0 || !CSV::drop_def::Get(dropID)) return std::nullopt;
	Records<PropInfo> items;
	// Entries from which ReadDrop makes no item are left out, so the list can be shorter than the
	// roll.
	for (const std::string &drop : DropModule::AnalysisDrop(dropID, 1, 0))
		if (auto item = DropModule::ReadDrop(drop)) items.push_back(std::make_shared<PropInfo>(*item));
	return items;
}

std::shared_ptr<MapWidgetNature> MapElementModule::Hold(MapWidgetNature &state) {
	// Compares addresses and not just ids: a copy with the same ID is not the record in the save.
	for (auto &[map, widgets] : PlayerData::Me->MapWidgetDic)
		if (auto *held = widgets.Find(AsText(state.ID)); held && held->get() == &state) return *held;
	// The aliasing constructor with an empty owner gives a pointer that is not null but keeps
	// nothing alive. Whoever owns the record has to outlive those who use it.
	return {std::shared_ptr<void>(), &state};
}

void MapElementModule::ReportVolcano(const Row &row) {
	if (IsOnVolcano(row.id()))
		TalkingDataMoudle::GameMonitorByKeyValuePair("火山岛", "完成" + DescFormat::GetDesc(row.name()), "*");
}

// Leaves out just those elements that ReportVolcano reports, so NoteStory can call both and a row
// is still told once: 500028 there, 500029 here.
void MapElementModule::ReportRiddleStep(const Row &row, const std::string &step) {
	if (!IsOnVolcano(row.id()))
		TalkingDataMoudle::GameEventMonitorNullPara("焦枯森林事件链_" + DescFormat::GetDesc(row.name()) + step);
}

void MapElementModule::Tell(int plotID, int eventState) {
	if (auto story = Open<HintPlotPanel>()) story->Init(plotID, eventState, HintPlotType::其他);
}
