#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace Entry {

/// The combinations of a side by their effects. Nothing fills it yet: fights ask TotemFightData.
class CombinationEffectManager {
public:
	std::vector<int> combinationEffectList;

	bool EffectExists(int effectID) const;
	void CheckCombinationEffect(int) {}
	std::string GetEffectName(int) const { return ""; }
	std::string GetEffectDesc(int) const { return ""; }
};

/// What an ability does at once when it is triggered. Nothing triggers one yet.
class EntryEffect {
public:
	using Callback = std::function<void(const std::string &)>;
	using Handler = void (*)(int entryID, float value, const Callback &callback);

	static void TriggerEntryEffect(int entryID, int effectID, float value, const Callback &callback);
	/// Null when there is none, which the log tells each time.
	static Handler InitEntryEffect(int effectID);

private:
	static void EntryEffect_1(int, float, const Callback &) {}
	static const std::map<int, Handler> _effectDelegates; ///< by the effect
};

} // namespace Entry
