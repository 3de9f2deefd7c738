/*
 * Keeps the timed effects of used items in a list that belongs to the saved game. An item's table
 * row gives the kind of effect and its hours; using it starts an entry or changes the one already
 * running. Queries work out the remaining time from the entry's start and length.
 */
#include "game/items/using/FunctionPropManager.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/GameInfoData.h"
#include "game/save/TimeSystem.h"
#include "game/ui/GameHintPanel.h"
#include "tables/item_auxiliary_def.h"

#include <algorithm>

static std::vector<FunctionPropData> &Running() { return GameInfoData::Me->FunctionPropManager->FunctionPropDict; }

static auto Find(FunctionPropType type) { return std::ranges::find(Running(), type, &FunctionPropData::function); }

static FunctionPropType KindOf(int itemID) {
	auto *item = CSV::item_auxiliary_def::Get(itemID);
	return FunctionPropType(item ? Truncate(item->type_para1()) : 0);
}

FunctionPropData FunctionPropData::Start(FunctionPropType function, double continueTime) {
	return {function, TimeFormat::GetNowSecondsTime(), continueTime};
}

// 0 stands for both over and endless, so CheckEnd looks at continueTime as well.
double FunctionPropData::Left() {
	return continueTime > 0 ? TimeSystem::Left(startTime, startBefore, continueTime) : 0;
}

void FunctionPropData::CheckEnd() { isEnd = continueTime > 0 && Left() <= 0; }

bool FunctionPropData::IsEnd() {
	CheckEnd();
	return isEnd;
}

bool FunctionPropManager::UseFunctionProp(const PropInfo &prop) {
	auto kind = KindOf(prop.ID);
	// Past this check the item's row exists, since KindOf gives 0 without one.
	if (kind == FunctionPropType::无) return false;
	auto *item = CSV::item_auxiliary_def::Get(prop.ID);
	float seconds = item->type_para5() * 60 * 60;

	enum : int { WorksFromNowOn = 9600, WorksLonger = 10010 };
	std::string message = DescFormat::GetWorldStockDesc(WorksFromNowOn);
	// An effect whose time is over would swallow the time that is added to it.
	CheckFunctionProp();
	// An item without hours makes a running effect endless, and an endless one stays so whatever
	// is added.
	auto running = Find(kind);
	if (running == Running().end())
		Running().push_back(FunctionPropData::Start(kind, seconds));
	else if (seconds <= 0)
		running->continueTime = 0;
	else if (running->continueTime > 0) {
		// The start stays put: 2 hours with half an hour left, plus 2 more, become 4 in all with
		// 2.5 left.
		running->AddTime(seconds);
		message = Format(DescFormat::GetWorldStockDesc(WorksLonger), item->type_para5());
	}
	GameHintPanel::InitSuspension(message);
	return true;
}

void FunctionPropManager::CheckFunctionProp() {
	std::erase_if(Running(), [](FunctionPropData &effect) { return effect.IsEnd(); });
}

bool FunctionPropManager::IsHaveFunctionProp(FunctionPropType type) {
	auto running = Find(type);
	return running != Running().end() && !running->IsEnd();
}

double FunctionPropManager::SecondsLeft(int item) {
	auto running = Find(KindOf(item));
	return running == Running().end() ? 0 : running->Left();
}
