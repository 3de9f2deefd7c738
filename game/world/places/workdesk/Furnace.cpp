/*
 * Turns timber into fuel, and equipment into energy and forgeable pieces, all in the one
 * MeltingCasting record of the player. After computes the outcome without changing anything, so
 * the panel can preview it and Melt can check it before writing. Table values are in percent and
 * are multiplied by Tenths to fit the record.
 */
#include "game/world/places/workdesk/Furnace.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "tables/smelter_def.h"
#include "tables/smelter_disassemble_def.h"

#include <algorithm>

namespace {
constexpr int TimberID = 10002;
constexpr int FuelIsFull = 1025; ///< a text
constexpr int Fuelled = 73;      ///< a condition of tasks
constexpr int Tenths = 10;
} // namespace

MeltingCastingInfo &Furnace::State() { return PlayerData::Me->progressInfo->MeltingCasting; }

Cost Furnace::Timber() {
	auto *row = CSV::smelter_def::Get(1);
	return {PropType::Material, TimberID, row ? row->item_cost() : 0};
}

void Furnace::AddFuel() {
	auto *row = CSV::smelter_def::Get(1);
	if (!row) return;
	if (!Timber().IsMet()) return Toast(Costs::NotEnough);
	// Checked only before adding, so the gauge may end above Full: 950 plus a fuel_raise of 20
	// gives 1150.
	if (State().Fuel >= Full) return Toast(FuelIsFull);
	Costs{Timber()}.Take();
	State().Fuel += row->fuel_raise() * Tenths;
	int &times = PlayerData::Me->progressInfo->AddPowerTimes;
	times = NumFormat::Sum(times, 1);
	TaskbarModule::UpdateTaskbarState_Type73_75(Fuelled);
}

bool Furnace::CanMelt(const PropInfo &piece) {
	return piece.Type == PropType::Equipment && CSV::smelter_disassemble_def::Find(piece.ID);
}

float Furnace::Condition(const PropInfo &piece) {
	int whenNew = PropModule::GetEquipAbrasion(piece.ID);
	return whenNew > 0 ? float(std::max(piece.Durable, 0)) / float(whenNew) : 1;
}

MeltingCastingInfo Furnace::After(const Records<PropInfo> &pieces) {
	int64_t energy = State().EnergyNum, fuel = State().Fuel;
	for (const auto &piece : pieces) {
		auto *row = CSV::smelter_disassemble_def::Find(piece->ID);
		if (!row) continue;
		// A piece with 30 of 120 left and an energy_raise of 6 gives 0.25 * 6 * 10 = 15; the fuel
		// cost does not depend on wear.
		energy += Truncate(Condition(*piece) * float(row->energy_raise()) * Tenths);
		fuel -= row->fuel_cost() * Tenths;
	}
	// Full gauges become pieces: 950 + 120 = 1070 leaves 70 and adds 1 to CanMakeEquipNum.
	return {int(energy % Full), Truncate(double(fuel)), NumFormat::Count(State().CanMakeEquipNum + energy / Full)};
}

bool Furnace::Melt(Records<PropInfo> pieces) {
	// Pieces that have left the backpack must not count, or they would yield energy without being
	// given up.
	std::erase_if(pieces,
	              [](auto &piece) { return !Util::ArrayContain(PlayerData::GetbackpackInfo()->PropList, piece); });
	MeltingCastingInfo after = After(pieces);
	if (after.Fuel < 0) return false;
	State() = after;
	for (const auto &piece : pieces) BackpackModule::DeleteProp(piece);
	return true;
}
