/*
 * Finds the handler for an effect number in a fixed table and runs it, and searches a side's list
 * of combination effects.
 */
#include "game/modes/arcane_weapons/EntryEffect.h"

#include "game/app/Log.h"

#include <algorithm>

namespace Entry {

bool CombinationEffectManager::EffectExists(int effectID) const {
	return std::ranges::count(combinationEffectList, effectID) > 0;
}

const std::map<int, EntryEffect::Handler> EntryEffect::_effectDelegates{{1, EntryEffect_1}};

void EntryEffect::TriggerEntryEffect(int entryID, int effectID, float value, const Callback &callback) {
	if (Handler handler = InitEntryEffect(effectID)) handler(entryID, value, callback);
}

EntryEffect::Handler EntryEffect::InitEntryEffect(int effectID) {
	// Uses find because the table is const and an unknown number has to end as null, which
	// TriggerEntryEffect tests before calling.
	auto found = _effectDelegates.find(effectID);
	if (found != _effectDelegates.end()) return found->second;
	Log::Warning("Method EntryEffect_{0} not found.", effectID);
	return nullptr;
}

} // namespace Entry
