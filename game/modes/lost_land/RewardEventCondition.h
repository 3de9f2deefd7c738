#pragma once

#include <optional>

/// What events and tasks of the Lost Land ask of the player, and what the effects of artifacts count: conditions by
/// their number, with up to three whole numbers. The last one is how much is wanted.
class RewardEventCondition {
public:
	enum { ResourceLimit = 10 }; ///< the condition of what can be carried on the present map

	static bool GetConditionState(int ConditionID, int Para1, int Para2, int Para3, int Para4 = 0);
	/// How far the player is.
	static float GetConditionProgress(int ConditionID, int Para1, int Para2, int Para3, int Para4 = 0);
	/// Whether an event of the map would give its reward now.
	static bool GetEventState(int EventID);

	/// What a condition compares or counts. None where the player has nothing of that kind yet, which is less than 0,
	/// and for what is no condition.
	static std::optional<double> Measure(int ConditionID, int Para1, int Para2);
};
