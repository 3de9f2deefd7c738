#pragma once

#include "game/items/PropInfo.h"

#include <functional>
#include <vector>

namespace CSV {
class museum_reward;
}

namespace Museum {

/// The rewards for the highest collection value that the museum has reached. Each step has a set for everybody, and one
/// for who has the collection card.
class MuseumRewards {
public:
	enum Set { Normal, Senior };
	using Then = std::function<void(const Records<PropInfo> &got)>;

	static bool IsReached(const CSV::museum_reward &row);
	static bool IsReceived(Set set, int id);
	static bool HasCollectionCard();
	static Records<PropInfo> Items(Set set, const CSV::museum_reward &row);
	/// What can be taken now, by id.
	static std::vector<int> Receivable(Set set);
	static bool IsAnyReceivable() { return !Receivable(Normal).empty() || !Receivable(Senior).empty(); }

	/// Puts one set into the bag, and tells what was in it. Nothing happens when it cannot be taken.
	static void Receive(Set set, int id, Then then);
	/// All that can be taken.
	static void ReceiveAll(Then then);
};

}
