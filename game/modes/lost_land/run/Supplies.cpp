/*
 * Values what is packed, proposes a packing and finally trades it for resource value. The worth of
 * a unit comes from the map, so it is 0 without one. Choose and AddFood just change the two lists
 * of units; SetOut pays for them, raises Land().ResourceValue and starts the exploration.
 */
#include "game/modes/lost_land/run/Supplies.h"

#include "engine/base/Texts.h"
#include "game/items/Backpack.h"
#include "game/items/PropType.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "tables/food_def.h"

#include <cmath>

Global<int> packsFor;

namespace {

int Limit() { return LostLandModule::GetResourceValueLimit(); }

} // namespace

float Supplies::FoodWorth(int food) {
	auto *row = CSV::food_def::Find(food);
	return row && Map() ? Map()->satiation_material_rate() * float(row->increase_food()) : 0;
}

float Supplies::MaterialWorth(int index) { return Map() ? Map()->materials_rate()[index] : 0; }

Cost Supplies::Material(int index) {
	return Map() ? Cost{Map()->materials_carried_type()[index], Map()->materials_carried_ids()[index]} : Cost();
}

std::vector<Cost> Supplies::Foods() {
	constexpr int FirstHeartFruit = 13, LastHeartFruit = 15;
	std::vector<Cost> foods;
	// Food that is worth nothing on this map is left out, so nobody can spend it in vain.
	for (const auto &prop : PlayerData::GetbackpackInfo()->PropList)
		if (prop->Type == PropType::Food && (prop->ID < FirstHeartFruit || prop->ID > LastHeartFruit) &&
		    FoodWorth(prop->ID) > 0)
			foods.push_back({prop->Type, prop->ID, prop->Num});
	return foods;
}

int Supplies::FoodResValue() const {
	int value = 0;
	for (auto &[food, units] : FoodDic) value += Truncate(FoodWorth(food) * float(units));
	return value;
}

int Supplies::MaterialValue(int index) const { return Truncate(MaterialWorth(index) * float(MaterialNumList[index])); }

int64_t Supplies::GetAllResourceValue() const {
	auto packed = float(FoodResValue());
	// Materials are added up before the fraction is cut, unlike in MaterialValue: three times 1.5
	// gives 4 here, but 1 + 1 + 1 on the single labels.
	for (int i = 0; i < Materials; i++) packed += MaterialWorth(i) * float(MaterialNumList[i]);
	return int64_t(Land().ResourceValue + packed);
}

int Supplies::Least() { return Map() ? Map()->energy_cost_per_round() * Map()->min_round_num() : 0; }

void Supplies::Choose() {
	const int64_t limit = Limit();
	if (GetAllResourceValue() >= limit) return;
	FoodDic.Clear();
	// Three materials and the food share the room: 1000 free makes 250 for each. At a worth of 8
	// that takes 32 units, rounded up from 31.25.
	int quarter = int((limit - GetAllResourceValue()) / (Materials + 1));
	auto unitsFor = [](int64_t value, float worth) { return int(std::ceil(float(value) / worth)); };
	for (int i = 0; i < Materials; i++) {
		int owned = Material(i).Owned();
		// A material worth 0 does not come to the division, as its value is not above the quarter.
		MaterialNumList[i] =
		    Truncate(MaterialWorth(i) * float(owned)) > quarter ? unitsFor(quarter, MaterialWorth(i)) : owned;
	}
	if (AddFood(quarter)) return;
	// Food was too scarce to fill up, so the materials are raised in turn until one covers what is
	// missing.
	for (int i = 0; i < Materials; i++) {
		int64_t missing = limit - GetAllResourceValue();
		int owned = Material(i).Owned(), more = owned - MaterialNumList[i];
		bool isEnough = Truncate(MaterialWorth(i) * float(more)) > missing;
		MaterialNumList[i] = isEnough ? MaterialNumList[i] + unitsFor(missing, MaterialWorth(i)) : owned;
		if (isEnough) return;
	}
	AddFood(Limit());
}

/// One unit after the other, until the food is worth more than that. True when the explorer can carry no more.
bool Supplies::AddFood(int most) {
	for (const Cost &food : Foods())
		while (FoodDic[food.id] < food.count) {
			// The unit that crosses the line stays packed: with 250 allowed and 60 a unit, it
			// stops at 5 units, worth 300.
			FoodDic[food.id]++;
			if (GetAllResourceValue() > Limit()) return true;
			if (FoodResValue() > most) return false;
		}
	return false;
}

Supplies::Start Supplies::SetOut() const {
	LostLandInfo &land = Land();
	if (!Map()) return Start::TooLittle;
	if (land.IsFirstExplore) {
		TalkingDataMoudle::GameEventMonitor("开启迷失之地");
		land.ResourceValue = Limit();
	} else {
		if (GetAllResourceValue() < Least()) return Start::TooLittle;
		Costs costs;
		for (auto &[food, units] : FoodDic) costs.push_back({PropType::Food, food, units});
		double value = land.ResourceValue + FoodResValue();
		for (int i = 0; i < Materials; i++) {
			costs.push_back({Material(i).type, Material(i).id, MaterialNumList[i]});
			value += MaterialValue(i);
		}
		// Paid before anything in Land() changes, so a failed payment leaves the exploration as it
		// was.
		if (!costs.Pay()) return Start::ItemsAreGone;
		// The inner limit cuts off what the last unit brought too much; the outer one keeps 1200
		// carried over when this map holds just 1000.
		land.ResourceValue =
		    std::max(land.ResourceValue, std::min(value, double(Limit()))); // another map may hold more
	}
	land.IsFirstExplore = false;
	land.ExploreTimes++;
	LostLandModule::InitLostLandInfo(Map()->id());
	TaskbarModule::UpdateTaskbarState_Type73_75(74);
	TalkingDataMoudle::GameEventMonitor("探索迷失之地");
	return Start::Begun;
}
