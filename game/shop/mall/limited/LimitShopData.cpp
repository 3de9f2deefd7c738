/*
 * Keeps the weekly offer and sells its pages. TryUpdateInfo fetches an offer once the old one has
 * run out, and Init unpacks it into goodsDic, from which the other methods read. A purchase is
 * announced to the service first; if that agrees, currentBuyGoods is filled and the payment
 * starts. On delivery BuySuccess hands out what includeGoodsArr lists, which has to be set by
 * then, and marks the page as bought.
 */
#include "game/shop/mall/limited/LimitShopData.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/TimeFormat.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Payload.h"
#include "game/net/requests/Request.h"
#include "game/save/TimeSystem.h"
#include "game/save/files/FileEncryption.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/ui/Toast.h"

#include <algorithm>

using namespace NetServices;

namespace {

enum { AboutToChange = 3387 };
constexpr int64_t Day = 86400, LeastSecondsLeft = 60;
constexpr int FirstFriday = 1; ///< of the days since 1970

/// From a text such as "Keldmoor_4_501_Game".
std::optional<LimitShopData::Goods> Read(const Json &text) {
	// The example splits into four parts, of which the second and third give type 4 and id 501.
	// Too few parts, or no number in these places, gives nothing. What the first part says is not
	// tested here.
	auto parts = Split(text.Text(), "_");
	if (parts.size() < 3 || !ReadInt(parts[1]) || !ReadInt(parts[2])) return {};
	return LimitShopData::Goods{ToInt(parts[1]), ToInt(parts[2])};
}

bool WasBought(int type, int id) { return !PurchaseDropModule::IsFirstBuyShop(type, id); }

bool IsPackageSold(int id) {
	auto package = Goods::Find(ShopType::Package, id);
	// A package that the tables don't know can't be sold, so it counts as gone.
	if (!package) return true;
	return package->limit >= 1 &&
	       (ShopModule::GetShopInventory(ShopType::Package, id) == 0 || ShopModule::ShopIsHave(ShopType::Package, id));
}

bool IsSold(int type, int id) {
	// Types from MonthCard on are not looked up and count as sold, just like unknown goods.
	auto goods = type < ShopType::MonthCard ? Goods::Find(type, id) : std::nullopt;
	if (!goods) return true;
	// These goods are made up of others, and one part that was bought before is enough to make
	// them sold.
	if (type >= ShopType::HolidayMall)
		return std::ranges::any_of(goods->parts, [](auto &part) { return WasBought(part.mallType, part.mallID); });
	// What is sold once goes by whether it was ever bought; the rest goes by what is left in
	// stock.
	bool isSoldOnce = type <= ShopType::VIP || type == ShopType::Appearance ||
	                  (type == ShopType::LimitTime && goods->kind == Goods::SoldOnce);
	return isSoldOnce ? WasBought(type, id) : ShopModule::GetShopInventory(type, id) <= 0;
}

} // namespace

void LimitShopData::Init(std::string_view data) {
	if (data.empty()) return;
	Json offer = Payload::Decipher(FileEncryption::Compress::DecompressString(data));
	// Nothing has been written up to here, so a text that can't be read leaves the old offer in
	// place.
	if (!offer.IsObject()) return;
	stage = offer["stage"].Int(stage);
	// The service sends milliseconds in UTC. They become seconds, moved to the local zone, so that
	// days begin at local midnight in GetRemainingTime.
	time = offer["time"].Int64() / 1000 + TimeSystem::ZoneAhead;
	for (const auto &[key, texts] : offer["shop"].Members()) {
		if (!ReadInt(key)) continue;
		// A page in the offer replaces the old one as a whole. Goods that can't be read are left
		// out of it.
		auto &page = goodsDic[ToInt(key)] = {};
		for (const Json &text : texts.Elements())
			if (auto goods = Read(text)) page.push_back(*goods);
	}
}

bool LimitShopData::TryUpdateInfo(std::function<void()> updated) {
	// Before the first offer time is 0, which ends on the second day of 1970, so the remaining
	// time is negative and the offer is asked for.
	if (GetRemainingTime() >= 1) return false;
	ServicesDataMethod::GetLimitShopV3Info(Payload::Filler(), [this, updated](const Json &answer) {
		if (CodeOf(answer) != Codes::Done) return;
		Init(answer["data"]["limitShop_3"].Text());
		if (updated) updated();
	});
	// True says only that the question was sent. `updated` runs later, and only after a good
	// answer.
	return true;
}

int64_t LimitShopData::GetRemainingTime() const {
	// Day 0 was a Thursday, so Fridays are days 1, 8, 15. Whole weeks since day 1 are counted and
	// one is added: day 7 gives 13 / 7 = 1 and ends on day 8, while day 8 gives 14 / 7 = 2 and
	// ends on day 15. An offer made on a Friday thus lasts the full week.
	int64_t end = ((time / Day - FirstFriday + 7) / 7 * 7 + FirstFriday) * Day;
	auto left = int64_t(double(end) - TimeFormat::GetNowSecondsTime());
	return left > 7 * Day ? 0 : left; // told before the clock was set back
}

std::string LimitShopData::GetUpdateTime() const {
	constexpr int64_t Hour = 3600, Minute = 60;
	int64_t left = GetRemainingTime();
	if (left < 1) return {};
	std::string digits;
	// 93784 seconds are 1 day, 2 hours, 3 minutes and 4 seconds, and give "01020304".
	for (int64_t part : {left / Day, left % Day / Hour, left % Hour / Minute, left % Minute})
		digits += TimeFormat::SetDoubleDigit(part);
	return digits;
}

std::vector<::Goods> LimitShopData::GoodsOn(int index) const {
	std::vector<::Goods> all;
	// Goods missing from the tables are skipped, so the result can be shorter than the page.
	if (auto page = goodsDic.find(index); page != goodsDic.end())
		for (auto [type, id] : page->second)
			if (auto goods = ::Goods::Find(type, id)) all.push_back(*goods);
	return all;
}

bool LimitShopData::IsPurchased(int index) const {
	auto page = goodsDic.find(index);
	// A page without goods counts as bought, so nothing can be sold before there is an offer.
	if (page == goodsDic.end() || page->second.empty() ||
	    Util::ArrayContain(NewLimitStoreData::OfGame().purchasedIndexList, index))
		return true;
	for (auto [type, id] : page->second) {
		// The first package settles the answer for the whole page, and the goods after it are not
		// looked at. Before it, one sold good is enough.
		if (type == ShopType::Package) return IsPackageSold(id);
		if (IsSold(type, id)) return true;
	}
	return false;
}

void LimitShopData::OnClickBuy(int index) {
	if (GetRemainingTime() < LeastSecondsLeft) return Toast(AboutToChange);
	ServicesDataMethod::PrePaylimitShopV3(Payload::Filler().Set("index", index), [this, index](const Json &answer) {
		auto purchase = Purchase::Of(ShopType::BlindBox, index);
		if (CodeOf(answer) != Codes::Done) return answer.IsNull() ? void() : HttpRequest::ShowRefusal(answer);
		// Asked again because the answer takes time, and the page may have been bought meanwhile.
		if (!purchase || IsPurchased(index)) return;
		// Copied before Pay, so that GetPayPara_IncludeGoodsArr names the goods of this order even
		// if a new offer replaces the page.
		currentBuyGoods = goodsDic[index];
		purchase->Pay();
	});
}

std::string LimitShopData::GetPayPara_IncludeGoodsArr() const {
	Json keys = Json::Array();
	for (auto [type, id] : currentBuyGoods) keys.Add(::Goods::ProductKey(type, id));
	return FileEncryption::EncryptByRSA(keys.Write());
}

void LimitShopData::BuySuccess(int index) {
	// Taken out before anything is delivered, so a second call doesn't hand out the same order
	// again.
	Json keys = std::exchange(includeGoodsArr, {});
	if (!keys.IsArray()) return;
	std::vector<Goods> brought;
	for (const Json &key : keys.Elements())
		if (auto goods = Read(key); goods && key.Text().starts_with("Keldmoor_")) {
			brought.push_back(*goods);
			PurchaseDropModule::ToDrop(goods->shopType, goods->shopID, 1, false);
		}
	NewLimitStoreData &store = NewLimitStoreData::OfGame();
	store.InitStage();
	// The comparison includes the order of the goods. If the page differs, what was paid for has
	// still been delivered, but the page stays on sale.
	if (goodsDic[index] == brought) store.purchasedIndexList.push_back(index);
}
