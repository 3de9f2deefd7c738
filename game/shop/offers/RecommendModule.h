#pragma once

#include "game/config/CSVRecord.h"
#include "game/shop/offers/Recommend.h"

struct Sprite;

/// Makes of the goods that are offered what the offer screens show: contents, price, limit and picture.
class RecommendModule {
public:
	/// A pack for each offer whose goods exist.
	static Records<recommendPack> ScreeningPurchasedRecommend(const Records<recommendUnit> &allRecommendPackList);
	static Records<recommendPack> PacksOf(CSV::Ints types, CSV::Ints ids);
	/// The same pack as it is now, after a purchase; null when there is none.
	static std::shared_ptr<recommendPack> ScreeningPurchasedRecommend(const recommendPack &pack);

	/// Whether no more of it can be bought. `count` gets the purchases that decide that; without a limit, all.
	static bool IsPurchaseLimit(const recommendPack &pack, int &count);
	/// The names of contents that the player owns already.
	static std::vector<std::string> GetRepeatGoods(const Records<recommendPackUnit> &contents);
	static Records<recommendPack> RandomSortList(Records<recommendPack> packs);

	/// The service knows only what was paid for with money. The device remembers the rest until that offer ends.
	static void NoteBought(const recommendMsg &offer);
	static void RecallBought(recommendMsg &offer);

	/// The goods' own picture, or else a parcel that stays the same for the whole run.
	static const Sprite *GetSprite(int shopType, int id);
	static const Sprite *GetSpriteOrNull(int shopType, int id);
	static const Sprite *GetCacheSprite(int shopType, int id);
};
