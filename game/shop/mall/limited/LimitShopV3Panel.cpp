/*
 * Shows the six pages of the weekly offer as cards, and the goods of one page in "Details". The
 * offer itself stays in LimitShopData; the panel keeps just its saying and the time of the next
 * question. InitContent draws everything again at the start, after a delivery and when a new offer
 * arrives, while Frame moves the clock and asks for news. Before buying, the stage is compared
 * with the one the player was asked about, since the goods may have changed in between.
 */
#include "game/shop/mall/limited/LimitShopV3Panel.h"

#include "engine/base/Texts.h"
#include "engine/base/Whim.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/net/requests/HttpRequest.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/ShopTypes.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/limited/LimitShopData.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/offers/RecommendModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "tables/transparent_box_def.h"

#include <algorithm>

COMPONENT_NAME(LimitShopV3Panel)
SCREEN(LimitShopV3Panel, .over = "ShopPanel")

namespace {

enum { HaveChanged = 3332, FirstSaying = 3376 };

LimitShopData &Offer() { return *NewLimitStoreData::newLimitStoreData_V3; }

Purchase PageOf(int index) { return *Purchase::Of(ShopType::BlindBox, index); }

/// 0 unless the page is on sale and cheaper than its goods.
int FullPrice(const Purchase &page) {
	// Goods for 20 and 25 on a page for 30 give 45. If they came to 30 or less, the result would
	// be 0 and PutBefore would show nothing.
	if (Offer().IsPurchased(page.id)) return 0;
	int64_t sum = 0;
	for (const Goods &goods : Offer().GoodsOn(page.id)) sum += goods.price;
	return sum > page.price ? NumFormat::Count(sum) : 0;
}

const Sprite *PictureOf(const Goods &goods) {
	// The picture made for offers goes before the ordinary shop icon.
	const Sprite *own = RecommendModule::GetSpriteOrNull(goods.type, goods.id);
	return own ? own : ShopModule::GetShopIcon(goods.type, goods.id);
}

/// Each page is bought once.
void ShowPrice(Ref<Button> button, int page) {
	// Used for the card and for "Details", so both buttons agree on whether the page can still be
	// bought.
	button->usable = !Offer().IsPurchased(page);
	button->node->Find<Text>("Text")->text = button->usable ? PageOf(page).PriceText() : Word(Words::SoldOut);
}

} // namespace

void LimitShopV3Panel::Created() {
	HidesOn("Details", {"Ret"});
	// Picked once, so that it doesn't change each time the content is drawn again.
	saying = Word(FirstSaying + Whim::Range(0, 2));
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { InitContent(); });
}

void LimitShopV3Panel::FirstFrame() {
	// Draws what is known already; the answer to the question may come much later or not at all.
	InitContent();
	AskForStage();
}

void LimitShopV3Panel::Frame() {
	SetTime(Offer().GetUpdateTime());
	if (Clock::Real() >= nextQuestion) AskForStage();
}

/// Once the time has run out, the next stage has other goods.
void LimitShopV3Panel::AskForStage() {
	constexpr double Pause = 30; // seconds
	// Set before the question, so that a failed one is repeated after 30 seconds and not in each
	// frame. While the offer still runs, TryUpdateInfo sends nothing.
	nextQuestion = Clock::Real() + Pause;
	int stage = Offer().stage;
	Offer().TryUpdateInfo([stage] {
		// The panel may be closed before the answer comes, hence Me and not a captured `this`.
		if (!Me) return;
		// With a new stage the details would show goods of the old offer, so they are closed.
		if (Offer().stage != stage) Me->At("Details")->Show(false);
		Me->InitContent();
	});
}

void LimitShopV3Panel::SetTime(const std::string &time) {
	constexpr size_t Places = 6;
	// The text has eight digits and the first six are drawn: "01020304" shows 1 day, 2 hours and 3
	// minutes. When the time is over the text is empty, and the last digits stay.
	if (time.size() < Places) return;
	for (size_t place = 0; place < Places; place++)
		Put(node, Format("Time/{0}", place), LoadSprite::GetNum(time[place] - '0'));
}

void LimitShopV3Panel::InitContent() {
	NewLimitStoreData::OfGame().InitStage();
	// Without an offer the list and the clock give way to a text that says why.
	bool isKnown = Offer().stage >= 0;
	SetText("Saying", isKnown ? saying : "");
	SetText("Unknown", isKnown ? "" : NetServices::HttpRequest::WhyUnknown(false));
	At("Time")->Parent()->Show(isKnown);
	At("List")->Show(isKnown);
	InitShop();
	SetTime(Offer().GetUpdateTime());
}

void LimitShopV3Panel::InitShop() {
	Empty("List");
	for (int index = 1; index <= LimitShopData::Pages; index++) AddPage(index);
}

void LimitShopV3Panel::AddPage(int index) {
	// Tested first because PageOf takes it for granted that the page can be purchased.
	if (!CSV::transparent_box_def::Find(index)) return;
	Purchase page = PageOf(index);
	std::vector<Goods> goods = Offer().GoodsOn(index);
	NodeRef card = AddEntry("List", index);
	Put(card, "Name", page.name);
	card->Find<Image>("Icon")->Show(Format("Shop/Page_{0}", index));
	// A page with a single good shows that good's picture in place of the page's own, if there is
	// one.
	if (const Sprite *own = goods.size() == 1 ? PictureOf(goods[0]) : nullptr) Put(card, "Icon", own);
	PutBefore(card, page.priceType, FullPrice(page));
	ShowPrice(card->Find<Button>("Buy"), index);
	Tap(card, "Buy", [this, index] { OnClickBuy(index); });
	Tap(card, "Icon", [this, index] { OnClickPack(index); });
}

void LimitShopV3Panel::OnClickBuy(int index) {
	// The stage is noted when the question is put. If the week ends while it is open, the player
	// would pay for goods that he hasn't seen, so he gets a toast and the new pages.
	PageOf(index).Ask([index, stage = Offer().stage] {
		if (Me) Me->At("Details")->Show(false);
		NewLimitStoreData::OfGame().InitStage();
		if (Offer().stage == stage) return Offer().OnClickBuy(index);
		Toast(HaveChanged);
		if (Me) Me->InitContent();
	});
}

void LimitShopV3Panel::OnClickPack(int index) {
	Purchase page = PageOf(index);
	At("Details")->Show(true);
	SetText("Details/Title", page.name);
	PutBefore(At("Details"), page.priceType, FullPrice(page));
	ShowPrice(Find<Button>("Details/Buy"), index);
	Tap(node, "Details/Buy", [this, index] { OnClickBuy(index); });
	Empty("Details/List");
	for (const Goods &goods : Offer().GoodsOn(index)) {
		NodeRef entry = AddEntry("Details/List", goods.id);
		// Here an entry must have some picture, so GetSprite stands in when PictureOf finds none.
		Put(entry, "Icon", PictureOf(goods) ? PictureOf(goods) : RecommendModule::GetSprite(goods.type, goods.id));
		Put(entry, "Name", DescFormat::GetDesc(goods.name));
		Tap(entry, "", [type = goods.type, id = goods.id] { OnClickGoods(type, id); });
	}
}

bool LimitShopV3Panel::GoToShop(int shopType, int shopID) {
	auto place = Goods::Find(shopType, shopID) ? ShopTypeRow::Of(shopType).place : nullptr;
	MallPlace where = place ? place(shopID) : MallPlace();
	if (auto shop = where.page ? ::Open<ShopPanel>() : nullptr) shop->Init(where.page, where.tab, shopID);
	// True means that the goods have a place in the mall, even if the panel could not be opened.
	return where.page != 0;
}

void LimitShopV3Panel::OnClickGoods(int type, int id) {
	// Goods with a place in the mall lead there. The two types named here show nothing without
	// one; for the others a list of their contents opens, unless it would be empty.
	if (GoToShop(type, id) || type == ShopType::FirstPay || type == ShopType::LimitTime) return;
	auto items = ShopModule::GetShopDrop(type, id);
	if (auto list = items.empty() ? nullptr : ::Open<ShowRewardPanel>())
		list->Init(ShopModule::GetShopName(type, id), items, 0, "", nullptr);
}
