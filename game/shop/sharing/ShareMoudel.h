#pragma once

#include "game/items/PropInfo.h"
#include "game/shop/adverts/AdvertisementType.h"

namespace CSV {
class game_share;
}

enum class ShareTarget { Chat, Moments };

/// The pages of the island's album (game_share): when they open, and what sharing them pays.
class ShareMoudel {
public:
	static constexpr int HelpRow = 7; ///< the page that is shared for a help

	/// Something happened that may open a page. Type 1: a world day, 2: the bag has changed, 3: a rank, 4: a level.
	static void ShowPropupUI(int type, int para1, int para2, int para3);
	/// Those that are open today.
	static std::vector<const CSV::game_share *> Listed();

	/// Shares a page, for its rewards or for the help of that type.
	static void Share(int ShareID, ShareTarget target, AdvertisementType help = AdvertisementType::无);
	/// The share in progress has ended: pays its page, or its help.
	static void GetShareDrop();
	static void ADShareFinish();

	static bool IsCanShare(int clickID) { return IsFirstShareDue(clickID) || IsWeekShareDue(); }
	static bool IsFirstShareDue(int ShareID);
	static bool IsWeekShareDue();
	static Records<PropInfo> FirstReward(const CSV::game_share &page);
	static Records<PropInfo> WeekReward();
};
