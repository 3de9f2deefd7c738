/*
 * Decides whether unlock conditions hold, works out what they cost and takes it. Materials reads
 * the item conditions as type, id and count, Price picks from these, and Pay takes that pick only
 * after IsCanUnLock has agreed.
 */
#include "game/items/costs/UnlockTerms.h"

#include "game/items/OperationPlace.h"
#include "game/tasks/UnLcokCondition.h"

#include <algorithm>

bool UnlockTerms::Condition::Holds() const {
	return UnLcokCondition::ConditionIsFinish(type, para1, para2, para3, OperationPlace::Normal);
}

bool UnlockTerms::IsCanUnLock() const {
	if (!isAll) return std::ranges::any_of(conditions, &Condition::Holds);
	return std::ranges::all_of(conditions, &Condition::Holds) && Materials().AreMet();
}

bool UnlockTerms::AreReached() const {
	auto isReached = [](const Condition &condition) { return condition.IsItem() || condition.Holds(); };
	// On an empty list all_of is true and any_of false, so terms without conditions count as
	// reached only when isAll is set.
	return isAll ? std::ranges::all_of(conditions, isReached) : std::ranges::any_of(conditions, isReached);
}

Costs UnlockTerms::Materials() const {
	Costs materials;
	for (const Condition &condition : conditions)
		if (condition.IsItem()) materials.push_back({condition.para1, condition.para2, condition.para3});
	return materials;
}

Costs UnlockTerms::Price() const {
	if (isAll) return Materials();
	// A condition that holds and asks for no item makes it free, even when the player also has the
	// items.
	if (std::ranges::any_of(conditions, [](const Condition &one) { return !one.IsItem() && one.Holds(); })) return {};
	for (const Cost &material : Materials())
		if (Costs{material}.AreMet()) return {material};
	return {};
}

bool UnlockTerms::Pay() const {
	if (!IsCanUnLock()) return false;
	DeleteMaterial();
	return true;
}
