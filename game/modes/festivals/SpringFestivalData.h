#pragma once

#include "game/items/Items.h"
#include "game/items/PropInfo.h"
#include "game/modes/festivals/KumquatData.h"
#include "game/save/InSlot.h"

#include <functional>

namespace SpringFestival {

/// New Year at home: a couplet of fourteen words, a tree that grows with manure, and a market.
class SpringFestivalData : public InSlot<SpringFestivalData> {
public:
	static constexpr int MallID = 2004; ///< the market, a row of holiday_shop_layout_def
	static constexpr int WordCount = 14;
	static constexpr ItemKind Coin{PropType::Token, 10222}, Finished{PropType::Token, 10237};
	static constexpr ItemKind WordItem(int number) { return {PropType::Material, Coin.id + number}; }

	int UpdataDay = 0;                   ///< on which the daily limits were last lifted
	int BillboardSkinID = 1;             ///< picture of the billboard at home, 1 or 2
	bool IsShowHint = false;             ///< the player has looked at the tree
	Counts ExchangRecodes;               ///< what was bought, by row of holiday_mall
	std::vector<int> CoupletActivateIDs; ///< words in the order in which they were pasted; a 0 for one that was full
	KumquatData kumquatData;

	SAVED(UpdataDay, BillboardSkinID, IsShowHint, ExchangRecodes, CoupletActivateIDs, kumquatData)

	static bool IsOpen();
	/// A word that the player has already becomes fertilizer: the callback gets the id and count of that. For other
	/// items nothing happens.
	static void WordToFertilizer(int pType, int pID, int pNum, const std::function<void(int id, int num)> &callback);
	/// Up to three gifts beside what an event on a map yields.
	static Records<PropInfo> ExtraDrop2(int eventID);

	bool IsPasted(int word) const;
	/// Pastes a word that the player has, which brings coins; the last one also what the couplet is worth.
	bool Paste(int word);

	int GetExchangeNum(int ShopID) const;
	int GetInventoryNum(int ShopID) const; ///< -1 without a limit
	void AddRecords(int ShopID, int Num);
	/// Lifts the daily limits once a day. With the year the market begins anew, and a couplet that is full.
	void UpdateShopRecodes();
};

} // namespace SpringFestival
