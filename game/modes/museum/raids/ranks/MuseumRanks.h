#pragma once

#include "game/save/Records.h"

#include <functional>
#include <vector>

class Json;
struct PropInfo;
namespace CSV {
class museum_rank_list_reward;
}

namespace Museum {

/// What the museum's rank lists pay: at the end of each week or month, and once for the best place ever held.
class MuseumRanks {
public:
	/// The lists at the game service: collections and raids, of the week and of the month.
	enum List : int { Collections = 305, CollectionsOfMonth = 307, Raids = 308, RaidsOfMonth = 309 };
	static constexpr int rankIDList[] = {Collections, CollectionsOfMonth, Raids, RaidsOfMonth};
	/// Its row of rank_list_def.
	static constexpr int RowOf(int list) {
		return list == Collections ? 14 : list == CollectionsOfMonth ? 16 : list == Raids ? 17 : 18;
	}

	/// The service alone counts raids: a list with other points than the museum's own is no longer fresh.
	static void CheckRaids();
	/// Loads the first of them that comes after that one and is not fresh, and says which; 0 when there is none.
	static int LoadAfter(int list);

	/// What one past period has paid.
	struct Reward {
		int rankType = 0, rank = 0, score = 0;
		Records<PropInfo> propInfos;
	};
	/// Claims all that waits in them. It is in the bag when MuseumRankRewardPanel shows it.
	static void Claim();

	/// For the best place: whether it is good enough, and whether it was taken.
	static bool IsReached(const CSV::museum_rank_list_reward &row);
	static bool IsReceived(int id);
	static bool IsAnyReceivable();
	/// `then` gets what came, which is in the bag.
	static void Receive(int id, std::function<void(const Records<PropInfo> &got)> then);
};

}
