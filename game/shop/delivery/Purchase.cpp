/*
 * Holds a purchase with its price and takes it from the question to the payment. Of fills it from
 * the goods, Ask shows the question, and Pay tests stock, room and funds again before it takes
 * anything. From there the ways part: money starts an order, diamonds go through a request to the
 * service, and other prices are taken from the backpack and the goods delivered at once.
 * PayDiamonds is for callers that bring their own step to run after the payment.
 */
#include "game/shop/delivery/Purchase.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/host/Stores.h"
#include "game/items/BackpackModule.h"
#include "game/items/ItemLimits.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/currency/DiamondCount.h"
#include "game/login/channels/AndroidLoginState.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/save/LoginCallBack.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdvertisementType.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/GoToShopPanel.h"
#include "game/shop/mall/Stock.h"
#include "game/shop/mall/limited/LimitShopData.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/offers/selling/Selling.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/world/elements/MapElementModule.h"

#include <algorithm>

using namespace ShopRecords;

namespace {

enum { MoneySign = 412, NotEnoughPoints = 2095, NoPaymentHere = 5036, LogInAgain = 6300, NotEnoughVouchers = 15400 };
constexpr ItemKind Voucher{PropType::Token, 16003}, Points{PropType::Points, 201};
constexpr int Exchanged = 206; ///< event of tasks

/// A page of the weekly shop with one kind of goods is called after them.
std::string NameOf(const Goods &goods) {
	auto inside = goods.type == ShopType::BlindBox ? NewLimitStoreData::newLimitStoreData_V3->GoodsOn(goods.id)
	                                               : std::vector<Goods>();
	return DescFormat::GetDesc(inside.size() == 1 ? inside[0].name : goods.name);
}

ItemKind ItemOf(int priceType) {
	switch (priceType) {
	case PriceType::Diamonds: return Items::Diamond;
	case PriceType::Gold: return Items::Gold;
	case PriceType::Voucher: return Voucher;
	case PriceType::Points: return Points;
	// An item of type 0 stands for money and unknown price types; IsAffordable and MostAffordable
	// test for it.
	default: return {};
	}
}

bool IsAccountBound() {
	const LoginCallBack &login = Login();
	return System().userInformation.bindingType != 0 || !login.LoginID.empty() || !login.PassWorld.empty();
}

/// Of how many pieces the player can keep any of what is inside.
int MostKept(const Purchase &purchase) {
	auto goods = Goods::Find(purchase.type, purchase.id);
	auto parts = goods ? goods->Contents() : std::vector<Goods::Part>();
	// Without contents there is nothing to run out of room for, so the number is not limited.
	int most = parts.empty() ? NumFormat::Largest : 0;
	for (const Goods::Part &part : parts)
		most = std::max(most, ItemLimits::RoomFor(part.type, part.id) / std::max(part.count, 1));
	return most;
}

bool HasRoomFor(const Purchase &purchase) { return purchase.count <= MostKept(purchase); }

// True means that the order was started, not that it was paid; the goods come later with
// PurchaseDrop and the order's id.
bool PayMoney(int type, int id) {
	if (!IsAccountBound()) {
		if (auto hint = Open<ShowHintInfoPanel>())
			hint->Init(Word(Words::Note), Word(Stores::HasLogin() ? LogInAgain : NoPaymentHere));
		return false;
	}
	PurchaseDropModule::ExpectOrder(type, id);
	System().OrderForm = TalkingDataMoudle::CreateOrderID();
	AndroidLoginState::IsCanBuyShop(type, id);
	return true;
}

void SpendDiamonds(int diamonds, std::string_view reason, std::function<void()> paid, std::function<bool()> isMoot,
                   int type, int id, int count) {
	if (!Purchase::CheckDiamonds(diamonds)) return; // some may have gone since they were counted
	// The save follows the caller's step so that it includes what that step changed. An empty
	// function stays empty: wrapped, it would look callable and throw when run.
	if (paid) paid = [paid] { paid(), PurchaseDropModule::SaveNow(); };
	ListenMouseClick::LetButtonRest();
	Open<LoadingPanel>();
	ServicesDataMethod::deleteDiamondsBuyGoods(type, id, count, "diamonds", diamonds, reason, AdvertisementType::无,
	                                           paid, std::move(isMoot));
}

} // namespace

std::optional<Purchase> Purchase::Of(int type, int id, int count) {
	auto goods = Goods::Find(type, id);
	if (!goods || count < 1) return {};
	// An order for money is for one piece; PayMoney passes no count on.
	if (goods->priceType == PriceType::Money) count = 1;
	return Purchase{type, id, count, NameOf(*goods), goods->priceType, goods->price, ItemOf(goods->priceType)};
}

std::string Purchase::PriceText() const {
	constexpr int FreeOfCharge = 6301;
	if (Total() == 0) return Word(FreeOfCharge);
	if (priceType == PriceType::Money) return Word(MoneySign) + AsText(Total());
	// The unit words follow YuanUnit in the order of the price types, and this holds up to Gold.
	// Later types are named after their item.
	if (priceType <= PriceType::Gold) return AsText(Total()) + Word(Words::YuanUnit + priceType);
	return AsText(Total()) + DescFormat::GetDesc("## ") + ToLower(PropModule::GetPropName(item.type, item.id));
}

bool Purchase::IsAffordable() const {
	// Money cannot be counted here, so such a price passes as long as it is not negative. Goods
	// that cost nothing pass with each price type.
	if (Total() == 0 || priceType == PriceType::Money) return Total() >= 0;
	return Total() > 0 && item.type && BackpackModule::GetPropNum(item) >= Total();
}

int Purchase::MostAffordable(int most) const {
	// At least 1 comes back, even without room or funds, and Pay refuses later. With most = 10,
	// room for 4, a price of 30 and 100 owned, the limit is first 4 and then 3.
	most = std::max(std::min(most, MostKept(*this)), 1);
	if (Total() == 0 || priceType == PriceType::Money || !item.type) return most;
	return std::max(Costs{{item.type, item.id, price}}.TimesMet(most), 1);
}

bool Purchase::CheckFunds(bool offersTopUp) const {
	if (IsAffordable()) return true;
	if (priceType != PriceType::Diamonds)
		Toast(priceType == PriceType::Gold ? Words::NotEnoughGold
		      : item == Points             ? NotEnoughPoints
		      : item == Voucher            ? NotEnoughVouchers
		                                   : Words::NotEnough);
	else if (DiamondCount::Refuse() && offersTopUp)
		Open<GoToShopPanel>();
	return false;
}

/// Whoever is hungry or hurt on a map that leaves his backpack at home must not pay for what he cannot use there.
static bool WaitsAtHome(const Goods &goods) {
	return ElementBag::LeavesBackpackAtHome() && std::ranges::any_of(goods.Contents(), [](const Goods::Part &part) {
		       // The range relies on the order of the PropType values from Food to Equipment.
		       return part.type >= PropType::Food && part.type <= PropType::Equipment;
	       });
}

std::string Purchase::Warnings() const {
	constexpr int OwnsPart = 2548, ForHome = 12320;
	auto goods = Goods::Find(type, id);
	std::string lines;
	// Each warning begins with a line break, so that the text can be put right behind the
	// question. They only inform: Pay does not test for them.
	if (goods && Stock::BringsOwnedLook(*goods)) lines += "\n" + Word(OwnsPart);
	if (goods && Stock::BringsOnlyNeedless(*goods)) lines += "\n" + Word(ItemLimits::NeedsNoDraught);
	if (goods && WaitsAtHome(*goods)) lines += "\n" + Word(ForHome);
	return lines;
}

std::string Purchase::Question() const {
	constexpr int TakeThis = 6302;
	bool isMoney = priceType == PriceType::Money && Total() > 0;
	// For money the price of one piece is the whole price, since Of sets the count to 1.
	return Format(Word(Total() == 0 ? TakeThis : Words::BuyThisFor), isMoney ? Selling::Money(price) : PriceText(),
	              name, count) +
	       Warnings();
}

std::string Purchase::QuestionWithDesc() const {
	auto goods = Goods::Find(type, id);
	return (goods ? DescFormat::GetDesc(goods->desc) + "\n" : "") + Question();
}

void Purchase::Ask(std::function<void()> confirmed) const {
	// The purchase is copied into the function, because the answer comes after this call has
	// returned and the object may be gone by then.
	if (!confirmed) confirmed = [purchase = *this] { purchase.Pay(); };
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(Word(Words::Note), Question(), Word(Words::Confirm), Word(Words::Cancel), confirmed,
		                 Align::MiddleCenter, true);
}

// True means that the goods were delivered or the payment was started. Nothing has been taken when
// it returns false.
bool Purchase::Pay() const {
	if (!PurchaseDropModule::CanDeliver(type, id)) return Toast(Words::BoughtAll), false;
	if (!HasRoomFor(*this)) return Toast(ItemLimits::FullText()), false;
	if (!CheckFunds(false)) return false; // what there was when he was asked may be spent
	int total = int(Total());
	if (total > 0 && priceType == PriceType::Money) return PayMoney(type, id);
	// Orders for money have left above, so the second part of the test keeps out goods for money
	// that cost nothing; free goods of other price types are reported.
	if (total > 0 || priceType != PriceType::Money) TalkingDataMoudle::GamePurchaseMonitor(name, count, total);
	if (total > 0 && priceType == PriceType::Diamonds) {
		// Stock and room may change while the request is under way, so the same two tests are
		// handed along to be made again.
		auto isMoot = [purchase = *this] {
			return !PurchaseDropModule::CanDeliver(purchase.type, purchase.id) || !HasRoomFor(purchase);
		};
		return SpendDiamonds(total, name, {}, isMoot, type, id, count), true;
	}
	// Free goods skip this and are delivered without anything being taken.
	if (total > 0) ListenMouseClick::LetButtonRest(), BackpackModule::DeleteProp(item, total);
	if (priceType > PriceType::Gold) TaskbarModule::UpdateTaskbarState_Type202_232(Exchanged);
	PurchaseDropModule::PurchaseDrop(type, id, count, true);
	return true;
}

bool Purchase::CheckDiamonds(int diamonds) {
	// A purchase without goods, made just to use CheckFunds and its messages for a bare sum of
	// diamonds.
	return Purchase{.priceType = PriceType::Diamonds, .price = diamonds, .item = Items::Diamond}.CheckFunds();
}

void Purchase::PayDiamonds(int diamonds, std::string_view reason, std::function<void()> paid, int type, int id,
                           int count) {
	SpendDiamonds(diamonds, reason, std::move(paid), {}, type, id, count);
}

void Purchase::PayDiamonds(int diamonds, std::string_view reason, std::function<void()> paid,
                           std::function<bool()> isMoot) {
	// Type and id are 0 because no goods are bought here; what the diamonds pay for is done by
	// paid.
	SpendDiamonds(diamonds, reason, std::move(paid), std::move(isMoot), 0, 0, 1);
}
