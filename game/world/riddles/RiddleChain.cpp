/*
 * Finds the unit at which a riddle stands and moves it along. The element's table row names a
 * chain, the chain its first unit, and each unit the next, with 0 after the last. NowEvent and
 * puzzleProgress in the element's state hold the place. MoveOn() changes both, or at the end gives
 * the reward, completes the element and reports it.
 */
#include "game/world/riddles/RiddleChain.h"

#include "game/app/Words.h"
#include "game/items/PropType.h"
#include "game/items/rewards/GetPropHintPanel.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/part_respond_event_def.h"
#include "tables/riddle_module_def.h"
#include "tables/riddle_unit_def.h"

const CSV::riddle_unit_def *RiddleChain::PresentUnit(MapWidgetNature &nature) {
	if (nature.NowEvent != 0)
		if (auto *unit = CSV::riddle_unit_def::Get(nature.NowEvent)) return unit;
	// Reached when the riddle has not begun or the noted unit has no row; the chain then starts
	// from its first unit. If a row is missing on the way, the state stays unchanged.
	auto *element = CSV::part_respond_event_def::Get(nature.ID);
	auto *chain = element ? CSV::riddle_module_def::Get(Truncate(element->type_para1())) : nullptr;
	auto *first = chain ? CSV::riddle_unit_def::Get(chain->start_unit()) : nullptr;
	if (!first) return nullptr;
	if (nature.NowEvent != 0) nature.puzzleProgress = {}; // it was that of a unit which is no more
	nature.NowEvent = first->id();
	return first;
}

static void ReportEnd(int id) {
	constexpr int AltarUsed = 124;
	if (id == WidgetIds::RabbitHole) TalkingDataMoudle::GameEventMonitorNullPara("完成元件【兔子洞】");
	if (id == WidgetIds::Pyramid) TalkingDataMoudle::GameEventMonitorNullPara("完成元件【破损的金字塔】");
	if (!RiddleChain::IsVolcanoAltar(id)) return;
	if (auto *altar = CSV::part_respond_event_def::Get(id)) MapElementModule::ReportVolcano(*altar);
	TaskbarModule::UpdateTaskbarState_Type122_N(AltarUsed);
}

bool RiddleChain::MoveOn(MapWidgetNature &nature) {
	auto *unit = CSV::riddle_unit_def::Get(nature.NowEvent);
	if (!unit) return false;
	if (unit->next_unit() != 0) {
		nature.NowEvent = unit->next_unit();
		// The flags belong to one unit; left standing, they would make the next one pass for told
		// and solved.
		nature.puzzleProgress = {};
		TimeSchedule::KeepGains();
		return true;
	}
	AddDrop(nature);
	MapElementModule::Complete(nature);
	ReportEnd(nature.ID);
	return false;
}

void RiddleChain::AddDrop(MapWidgetNature &nature) {
	auto *element = CSV::part_respond_event_def::Get(nature.ID);
	if (nature.IsDrop || !element) return;
	auto items = MapElementModule::Roll(Truncate(element->type_para2()));
	if (!items) return;
	// Set only once there are items, so a roll without a result does not use up the reward.
	nature.IsDrop = true;
	if (auto rewards = Open<ShowRewardPanel>()) rewards->Init(Word(Words::YouReceived), *items, 0, "", {});
	ElementBag bag = ElementBag::Carried(); // what he finds there stays with him
	for (auto &item : *items) {
		bag.Give(*item, false);
		// A find gets a panel of its own only if it is the single item, a curiosity, and goes into
		// the bag of an exploration.
		if (!bag.IsOfExploration() || item->Type != PropType::Curiosity || items->size() != 1) continue;
		if (auto find = Open<GetPropHintPanel>()) find->Init(item->Type, item->ID, item->Num);
	}
}
