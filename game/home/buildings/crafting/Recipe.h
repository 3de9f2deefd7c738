#pragma once

#include "game/items/costs/Costs.h"
#include "tables/device_make.h"

#include <optional>

struct FunctionBuild;

/// A row of device_make, and whether and how often the player can make it, at home or with what he carries on an
/// expedition.
class Recipe {
public:
	static constexpr int MostAtOnce = 1000;
	/// limit_type. The last one counts what lies in the bag of an expedition, and cannot be made at home.
	enum Limit { NoLimit = -1, Daily = 1, Weekly = 2, InBag = 3 };

	explicit Recipe(const CSV::device_make &row, OperationPlace place = OperationPlace::Normal)
	    : row(&row), place(place) {}
	const CSV::device_make *operator->() const { return row; }

	/// Those that a building lists, in the order of the table. They may be locked, or of a higher level.
	static std::vector<Recipe> ListedAt(const FunctionBuild &build);
	/// The same for a device on an expedition's map.
	static std::vector<Recipe> ListedAt(int makeDevice);

	bool IsUnlocked() const;
	bool IsAbove(const FunctionBuild &build) const;
	/// Whether it asks for a right that the account has not bought.
	bool LacksRight() const;

	/// Of so many units. At home vigour and food only have to be there.
	Costs Materials(int count = 1) const;
	int Vigour(int count) const;
	int Food(int count) const;
	bool LacksVigour(int count) const;
	bool LacksFood(int count) const;

	/// How many are left of the day's or the week's limit; nothing when it has neither.
	std::optional<int> Left() const;
	bool IsWithinLimit(int count) const;
	/// How many could be made now, from 1 to `needCount`.
	int GetMakeMaxCount(int needCount = MostAtOnce) const;

private:
	const CSV::device_make *row;
	OperationPlace place;
};
