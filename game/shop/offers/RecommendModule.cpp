/*
 * Turns offered goods into the packs that the offer screens show, and answers questions about
 * them. MakePack is the one source of packs: both ScreeningPurchasedRecommend overloads and
 * PacksOf go through it, and it gives null for goods that cannot be shown. The limit it stores
 * through SetLimit is what IsPurchaseLimit later holds against the purchase tallies. Apart from
 * that, NoteBought and RecallBought keep the bought packs of one offer in the settings, and the
 * sprite methods fall back from the goods' own picture to a random one that is remembered.
 */
#include "game/shop/offers/RecommendModule.h"

#include "engine/base/Texts.h"
#include "engine/base/Whim.h"
#include "engine/files/Settings.h"
#include "game/app/RandomUtil.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/ShopTypes.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/system_vip_function_def.h"

// Packs

static void SetLimit(recommendPack &pack, const Goods &goods) {
	auto offered = ShopTypeRow::Of(pack.type).offered;
	// A type without an offered function allows one purchase. A negative count means no limit and
	// is stored as type -1 with count 0; a count of 3 becomes type 0 with 3. A plain 0 stays a
	// limit of 0, which IsPurchaseLimit finds reached at once.
	int count = offered ? offered(goods) : 1;
	pack.limitType = count < 0 ? -1 : 0;
	pack.limitCount = std::max(count, 0);
}

/// What the card gives at once and later, a line for each, with its title in front.
static std::string DescOfCard(const CSV::system_vip_function_def &card) {
	std::string desc;
	for (CSV::Texts lines : {card.desc1(), card.desc2(), card.desc3(), card.desc4()}) {
		if (!desc.empty()) desc += '\n';
		int count = 0;
		for (std::string_view line : lines) {
			// The first text is the title, so a colon follows it and semicolons part the rest: A,
			// B, C become A:B;C with the marks that Punctuation supplies.
			if (count > 0) desc += count == 1 ? Punctuation::Colon() : Punctuation::Semicolon();
			desc += DescFormat::GetDesc(line);
			count++;
		}
	}
	return desc;
}

/// Null when the goods, or what is inside, do not exist.
static std::shared_ptr<recommendPack> MakePack(const recommendUnit &offer) {
	if (offer.type > ShopType::Recommended) return nullptr;
	auto goods = Goods::Find(offer.type, offer.id);
	if (!goods) return nullptr;
	auto contents = goods->Contents();
	if (goods->parts.empty() && contents.empty()) return nullptr;
	// A recharge is shown as exactly one part; further ones are cut off.
	if (offer.type == ShopType::Recharge) contents.resize(1);

	auto pack = std::make_shared<recommendPack>();
	pack->type = offer.type;
	pack->id = offer.id;
	pack->state = offer.state;
	for (const Goods::Part &part : contents)
		pack->recommendPackUnitList.push_back(std::make_shared<recommendPackUnit>(
		    recommendPackUnit{part.type, part.id, part.count, part.mallType, part.mallID}));
	// Values outside 0 to 2 are replaced by 2: both -1 and 5 become 2, while 1 stays.
	pack->priceType = goods->priceType < 0 || goods->priceType > 2 ? 2 : goods->priceType;
	pack->price = goods->price;
	pack->beforPrice = ToInt(goods->before);
	pack->isShowDiscount = goods->hasDiscount;
	if (goods->hasDiscount) pack->discount = goods->discount;
	SetLimit(*pack, *goods);
	auto *card = offer.type == ShopType::VIP ? CSV::system_vip_function_def::Find(offer.id) : nullptr;
	// A VIP type without a row in the card table falls back to the goods' own description.
	pack->desc = card ? DescOfCard(*card) : DescFormat::GetDesc(goods->desc);
	if (offer.type == ShopType::Recommended) pack->imageID = goods->art;
	pack->isFirst = offer.type == ShopType::Recharge && PurchaseDropModule::IsFirstBuyShop(offer.type, offer.id);
	return pack;
}

// Units that were bought stay in, with their state copied into the pack; what drops out are those
// for which MakePack gives null. The result can therefore be shorter than the offers, and indices
// into the two need not match.
Records<recommendPack> RecommendModule::ScreeningPurchasedRecommend(const Records<recommendUnit> &offers) {
	Records<recommendPack> packs;
	for (auto &offer : offers)
		if (auto pack = MakePack(*offer)) packs.push_back(pack);
	return packs;
}

Records<recommendPack> RecommendModule::PacksOf(CSV::Ints types, CSV::Ints ids) {
	Records<recommendPack> packs;
	// Types and ids belong together by position. If one list is longer, its surplus is ignored.
	for (int i = 0; i < std::min(types.size(), ids.size()); i++)
		if (auto pack = MakePack({.type = types[i], .id = ids[i]})) packs.push_back(pack);
	return packs;
}

std::shared_ptr<recommendPack> RecommendModule::ScreeningPurchasedRecommend(const recommendPack &pack) {
	// The new pack starts with state 0 and flag -1, so marks that a screen had set on the old one
	// are not carried over.
	return MakePack({.type = pack.type, .id = pack.id});
}

bool RecommendModule::IsPurchaseLimit(const recommendPack &pack, int &count) {
	enum { Endless = -1, OfAccount, OfGame, OfDay };
	// The tally must cover the same span as the limit: this game, today, or else the account,
	// which also serves packs without a limit.
	auto bought = pack.limitType == OfGame  ? PurchaseDropModule::GetExpendsBuyNum
	              : pack.limitType == OfDay ? PurchaseDropModule::GetToDayBuyNum
	                                        : PurchaseDropModule::GetBuyNum;
	count = bought(pack.type, pack.id);
	if (pack.limitType == Endless) return false;
	// With a limit of 3, three purchases give true and a count of 3, while two give false and the
	// count goes back to 0 below. A pack without a limit has returned before and keeps its tally.
	if (pack.limitType >= OfAccount && pack.limitType <= OfDay && count >= pack.limitCount) return true;
	count = 0;
	return false;
}

std::vector<std::string> RecommendModule::GetRepeatGoods(const Records<recommendPackUnit> &contents) {
	std::vector<std::string> names;
	for (auto &part : contents) {
		bool isItem =
		    part->mallType == 0 || part->mallType == ShopType::Package || part->mallType == ShopType::SmallMall;
		// Among plain items just handymen are looked up, and one counts as owned when it is in
		// PlaceHandyman.
		if (isItem && part->type == PropType::Handyman &&
		    PlayerData::Me->handyManSystem->PlaceHandyman.Contains(AsText(part->id)))
			names.push_back(PropModule::GetPropName(part->type, part->id));
		// Called without a test, unlike offered in SetLimit, so the row of any type that can occur
		// here needs an isRepeated, that for mallType 0 included.
		if (ShopTypeRow::Of(part->mallType).isRepeated(part->mallType, part->mallID))
			names.push_back(ShopModule::GetShopName(part->mallType, part->mallID));
	}
	return names;
}

Records<recommendPack> RecommendModule::RandomSortList(Records<recommendPack> packs) {
	Records<recommendPack> mixed;
	while (!packs.empty()) {
		// Range must leave out its upper bound, because begin plus size is not an element. The
		// list is a copy, so erasing from it does not touch the caller's.
		auto next = packs.begin() + RandomUtil::Range(0, int(packs.size()));
		mixed.push_back(*next);
		packs.erase(next);
	}
	return mixed;
}

// What was bought of the offer for some hours

static constexpr const char *BoughtOffers = "BoughtOffers"; ///< a setting

// Type 3 with id 12 gives "3#12". NoteBought writes this form and RecallBought compares with it,
// so a change here makes stored entries unrecognisable.
static std::string PackKey(const recommendUnit &unit) { return Format("{0}#{1}", unit.type, unit.id); }

void RecommendModule::NoteBought(const recommendMsg &offer) {
	Json packs = Json::Array();
	for (auto &unit : offer.recommendPack)
		if (unit->state != 0) packs.Add(PackKey(*unit));
	// The record is replaced as a whole, so the device holds the packs of one offer at a time.
	// User and end time are stored along to tell whose and which offer it was.
	Settings::Set(
	    BoughtOffers,
	    Json::Object().Set("user", FileSaveData::UserID()).Set("end", offer.recommendEndTime).Set("packs", packs));
	Settings::Save();
}

void RecommendModule::RecallBought(recommendMsg &offer) {
	Json bought = Settings::Get(BoughtOffers);
	// A record of another account or of an offer with another end must not mark these packs, even
	// if the goods are the same.
	if (bought["user"].Text() != FileSaveData::UserID() || bought["end"].Text() != offer.recommendEndTime) return;
	// Marks are added and not taken away: a unit that came with a state keeps it when the record
	// does not list it.
	for (auto &unit : offer.recommendPack)
		for (const Json &pack : bought["packs"].Elements())
			if (pack.Text() == PackKey(*unit)) unit->state = 1;
}

// Pictures

const Sprite *RecommendModule::GetSpriteOrNull(int shopType, int id) {
	static constexpr int Plain[] = {10007, 10002, 10006, 10027, 10028, 10008}; ///< say nothing about what is inside
	auto goods = Goods::Find(shopType, id);
	// Null tells GetSprite to use the remembered parcel instead, both for unknown goods and for
	// small-mall goods with one of the plain pictures.
	if (!goods || (shopType == ShopType::SmallMall && Util::ArrayContain(Plain, goods->art))) return nullptr;
	if (shopType == ShopType::Holiday) return goods->art ? LoadSprite::GetGiftPackShopIcon(goods->art) : nullptr;
	return goods->Picture();
}

const Sprite *RecommendModule::GetCacheSprite(int shopType, int id) {
	// A reference into the map: the first request for a type and id creates a 0, and the pick is
	// written back through it, so later calls find the same picture. The map is not among the
	// SAVED fields of Recommend, so a new run picks afresh.
	int &picture = FileSaveData::Me->GProperty.recommend.recommendPakcSpriteID[shopType][id];
	if (picture == 0) picture = Whim::Range(1000, 1003);
	return LoadSprite::GetGiftPackShopIcon(picture);
}

const Sprite *RecommendModule::GetSprite(int shopType, int id) {
	const Sprite *own = GetSpriteOrNull(shopType, id);
	return own ? own : GetCacheSprite(shopType, id);
}
