/*
 * Decides whether a lock can be tried, charges for the try and compares the code. The lock itself
 * holds only its table row; the time of the last wrong try is kept in ChapterIIOptimizationData,
 * from which the jam is worked out on each call. Try is the way in, RefusesNow asks beforehand,
 * and an opened lock gives its rewards and is noted for the tasks.
 */
#include "game/world/riddles/station/CodeLock.h"

#include "game/app/Util.h"
#include "game/app/text/IslandTime.h"
#include "game/items/DropModule.h"
#include "game/items/costs/ItemList.h"
#include "game/save/PlayerData.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "tables/password_input_mods.h"

namespace {

enum : int { LacksMaterials = 5500, JammedFor = 5501, UsedUp = 5502 };
constexpr int ComputersLock = 1;

float WorldSeconds() { return float(PlayerData::GetWorldInfo()->TheWorldTimeLong); }

/// Without the entries that have a 0 anywhere.
Costs Complete(Costs items) {
	std::erase_if(items, [](const Cost &item) { return item.type == 0 || item.id == 0 || item.count == 0; });
	return items;
}

} // namespace

bool CodeLock::RefusesNow(int id) {
	auto *row = CSV::password_input_mods::Get(id);
	// A missing row also refuses, but without a toast.
	return !row || CodeLock(*row).TellIfJammed();
}

float CodeLock::JammedSeconds() const {
	float lastWrong = ChapterIIOptimizationData::Instance->GetPassWorldErrorTime(row.id());
	// A stored time of 0 means no wrong try. With error_cd 2, a mistake 1800 world seconds ago
	// leaves 7200 - 1800 = 5400; a result of 0 or less means the jam is over.
	return lastWrong > 0 ? row.error_cd() * 3600 - (WorldSeconds() - lastWrong) : 0;
}

std::string CodeLock::ErrorCDTime() const {
	float left = JammedSeconds();
	return left > 0 ? IslandTime(Truncate(left)) : "";
}

bool CodeLock::TellIfJammed() const {
	if (!(JammedSeconds() > 0)) return false;
	Toast(Format(Word(JammedFor), ErrorCDTime()));
	return true;
}

CodeLock::Outcome CodeLock::Try(const std::vector<std::string> &entries) const {
	Costs cost = Complete(Costs::Of(row.cost_type(), row.cost_id(), row.cost_num()));
	if (!cost.AreMet()) {
		Toast(LacksMaterials);
		return Outcome::LacksCost;
	}
	if (TellIfJammed()) return Outcome::Jammed;
	// Taken only after both refusals, so a try that is turned away costs nothing, while a wrong
	// code does.
	cost.Take();
	if (!cost.empty()) Toast(Word(UsedUp) + Listed(cost));
	// Number, order and text of the entries must all match.
	if (entries == std::vector<std::string>(row.password().begin(), row.password().end())) {
		Unlock();
		return Outcome::Opened;
	}
	Toast(DescFormat::GetDesc(row.error_desc()));
	ChapterIIOptimizationData::Instance->AddPassWorldErrorTime(row.id(), WorldSeconds());
	return Outcome::Wrong;
}

void CodeLock::Unlock() const {
	Toast(DescFormat::GetDesc(row.right_desc()));
	for (auto [type, id, count] : Complete(Costs::Of(row.drop_type(), row.drop_id(), row.drop_num()))) {
		DropModule::AddDropProp(type, id, count, DropPropWay::其他);
		DropModule::ShowHint(type, id, count);
	}
	if (row.id() == ComputersLock)
		ChapterIIOptimizationData::Instance->AddFinishProcedureType(ProcedureType::CrackPassword);
	auto &opened = PlayerData::Me->eventHappenTimes->FinishCipherEvents;
	// Opening the same lock again adds no second entry, though the task state is updated each
	// time.
	if (!Util::ArrayContain(opened, row.id())) opened.push_back(row.id());
	TaskbarModule::UpdateTaskbarState_Type250(row.id());
}
