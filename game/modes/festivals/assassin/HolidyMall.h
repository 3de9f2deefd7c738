#pragma once

#include "game/save/Records.h"

namespace IslandAssassin {

/// One of the event's two shops. Goods are rows of holiday_mall.
class HolidyMall {
public:
	bool IsCheckMall = false; ///< the player has looked into it
	int ActivityID = 0;
	int MallID = 0; ///< row of holiday_shop_layout_def
	Counts buyRecord;
	Counts periodsRecord;          ///< the sale in which each was last seen
	std::vector<int> StorageRacks; ///< what is on sale, since somebody has looked
	int MallResetDay = 0, MallResetWeek = 0;

	SAVED(buyRecord, periodsRecord, StorageRacks, ActivityID, MallID, MallResetDay, MallResetWeek)

	void Init(int activityID, int mallID);
	/// Lists what is on sale. Goods of a new sale can be bought again.
	const std::vector<int> &InitShopItems();
	int GetBuyNum(int id) const;
	int ItemInventory(int id) const; ///< how many are left
	void AddBuyRecord(int id, int count);
	/// Goods with a daily limit can be bought again.
	void ResetShopInventory();
	/// Whether something can be had for nothing.
	bool IsShowRedHint() const;
	/// Whether all is sold out.
	bool MallIsNull() const;
};

} // namespace IslandAssassin
