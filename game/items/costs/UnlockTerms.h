#pragma once

#include "engine/base/Texts.h"
#include "game/items/costs/Costs.h"

/// What it takes to unlock something: conditions, of which those that ask for items are also the price.
///
///     if (!UnlockTerms(*CSV::instance_slot_def::Get(id)).Pay()) return Toast(NotMet);
struct UnlockTerms {
	/// An item is asked for by its type, its id and how many.
	struct Condition {
		int type, para1, para2, para3;

		bool IsItem() const { return type == 5; }
		bool Holds() const;
	};
	std::vector<Condition> conditions;
	bool isAll = false; ///< else one of them is enough

	UnlockTerms() = default;
	/// From a row of any table with the columns of unlock conditions.
	template<class Row> explicit UnlockTerms(const Row &row) : isAll(row.unlock_type_is_all() == 1) {
		for (int i = 0; i < row.unlock_type().size(); i++)
			Add(row.unlock_type()[i], row.unlock_para1()[i], row.unlock_para2()[i], row.unlock_para3()[i]);
	}
	void Add(int type, float para1, float para2, float para3) {
		conditions.push_back({type, Truncate(para1), Truncate(para2), Truncate(para3)});
	}

	/// Open from the start.
	bool AreNone() const { return conditions.empty() || conditions[0].type == 0; }
	bool IsCanUnLock() const;
	/// Nothing but items can still be missing.
	bool AreReached() const;
	/// What it would cost now: all items or, where one condition is enough, the first that is there; nothing when
	/// something else holds.
	Costs Price() const;
	void DeleteMaterial() const { Price().Take(); }
	/// Both; false, and nothing taken, when it cannot be unlocked.
	bool Pay() const;
	Costs Materials() const;
};
