#pragma once

#include "engine/base/Global.h"
#include "game/save/Records.h"
#include "game/shop/offers/NewRecommendPack.h"

/// The packs that one game offers on the main screen: which of them have had their day, and which two are shown now.
class NewRecommendModule {
public:
	int updateDay = 0; ///< real day of the last update
	Records<NewRecommendPack> newRecommendPackList;

	SAVED(updateDay, newRecommendPackList)

	static constexpr int RecommendCount = 2; ///< packs shown at a time

	/// Ends what is over, finds new packs, and fills the places that are free.
	void InitNewRecommend();
	/// Those that are shown and not bought yet.
	Records<NewRecommendPack> GetNewRecommendPack() const;
	/// Looks which packs are not needed any more, after a purchase of these goods or anything else (-1, -1).
	void UpdatePurchaseState(int shopType, int shopID);

	/// Whether a pack may be offered to this player now.
	bool PackIsRecommend(int ID) const;
	/// Whether he lacks anything of what a pack is meant to supply.
	static bool PackIsRecommend_DependencyItems(int ID);

private:
	void EndBought();
	int UpdateStates();
	int AddPacks();
	void SortNewRecommendPackList();
	void StartForced();
	void FillPlaces();

	int Shown() const;
	const NewRecommendPack *Find(int ID) const;
	bool IsUnlocked(int type, int para) const;

	static Global<bool> thisLoginUpdate; ///< an update was made in this run
};
