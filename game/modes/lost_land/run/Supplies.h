#pragma once

#include "engine/base/OrderedMap.h"
#include "game/items/costs/Costs.h"

#include <array>

/// What the explorer packs for the present map. Food and three materials become resource value, which the rounds use
/// up. Nothing leaves the bag before he sets out.
class Supplies {
public:
	static constexpr int Materials = 3;
	OrderedMap<int, int> FoodDic; ///< units of each food
	std::array<int, Materials> MaterialNumList{};

	/// What one unit is worth.
	static float FoodWorth(int food);
	static float MaterialWorth(int index);
	static Cost Material(int index);
	/// Food that the bag has and that may come along, in its order.
	static std::vector<Cost> Foods();

	int FoodResValue() const;
	int MaterialValue(int index) const;
	/// All of it, with what is left of earlier explorations.
	int64_t GetAllResourceValue() const;

	/// With less than that nobody may set out.
	static int Least();

	/// Fills up to the limit: a quarter of each kind, and then what there is.
	void Choose();

	enum class Start { Begun, TooLittle, ItemsAreGone };
	/// Takes it all and begins the exploration. The first one of a game costs nothing.
	Start SetOut() const;

private:
	bool AddFood(int most);
};
