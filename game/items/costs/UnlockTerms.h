#pragma once

#include "engine/base/Texts.h"
#include "game/items/costs/Costs.h"

/// What it takes to open a map, a level or a skill of the invasion: conditions, of which those that ask for items are
/// also the price.
struct UnlockTerms {
	struct Condition {
		int type, para1, para2, para3;

		bool IsItem() const { return type == 5; }
		bool Holds() const;
	};
	std::vector<Condition> conditions;
	int isAll = 0; ///< else one of them is enough

	template<class Row> explicit UnlockTerms(const Row &row) : isAll(row.unlock_type_is_all()) {
		for (int i = 0; i < row.unlock_type().size(); i++)
			conditions.push_back({row.unlock_type()[i], Truncate(row.unlock_para1()[i]),
			                      Truncate(row.unlock_para2()[i]), Truncate(row.unlock_para3()[i])});
	}

	/// Open from the start.
	bool AreNone() const { return conditions.empty() || conditions[0].type == 0; }
	bool IsCanUnLock() const;
	/// Takes all items or, where one condition is enough, the first that is there; none when something else held.
	void DeleteMaterial() const;
	/// Both; false, and nothing taken, when it cannot be unlocked.
	bool Pay() const;
	Costs Materials() const;
};
