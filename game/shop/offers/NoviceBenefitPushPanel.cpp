/*
 * Shows one pack in "Single" or several in "List", and takes a purchase from the question to the
 * delivery. The Init methods fill a view from copies made by OnShow, so that the good on sale
 * stays the same while the panel is open. Buy keeps the chosen pack in noviceBenefitShopInfo, and
 * AskToBuy puts the question and pays. The delivery then arrives as an event in PurchaseSuccess,
 * which closes the panel and runs the callback. Closing without a purchase lets the view fly back
 * to the button it came from, where there is one.
 */
#include "game/shop/offers/NoviceBenefitPushPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/home/invasion/levels/HomeInvasinEntryPanel.h"
#include "game/home/invasion/results/InvasionSettlePanel.h"
#include "game/items/BackpackModule.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/exploration/OutMapHunterShopPanel.h"
#include "game/pets/growth/levelup/BuddyCabinStrengthenPanel.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/shop/offers/selling/Privileges.h"
#include "game/shop/offers/selling/Selling.h"
#include "game/shop/salvage/SalvagePanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SecondaryConfirmationPanel.h"
#include "tables/novice_benefits_def.h"

COMPONENT_NAME(NoviceBenefitPushPanel)

using CSV::novice_benefits_def;

namespace {

enum { SoldOut = 3116, WasBought = 6515 };
constexpr int Hooks[] = {20001, 20002, 20003}; ///< materials with which one salvages
constexpr const char *Name = "NoviceBenefitPushPanel", *Row = "List/Viewport/Content/Pack";

std::string NameOf(const NoviceBenefitShopInfo &pack) { return ShopModule::GetShopName(pack.ShopType, pack.ShopID); }

std::string PriceOf(const NoviceBenefitShopInfo &pack) {
	auto goods = Goods::Find(pack.ShopType, pack.ShopID);
	return goods ? Selling::PriceWithUnit(goods->priceType, goods->price) : "";
}

void ShowPrice(const Ref<Text> &place, const NoviceBenefitShopInfo &pack) {
	auto goods = Goods::Find(pack.ShopType, pack.ShopID);
	// For goods that are not found the text stays as it was.
	if (goods) Selling::ShowPrice(place, PriceOf(pack), goods->priceType, goods->price);
}

void Report(std::string_view what, const NoviceBenefitShopInfo &pack) {
	TalkingDataMoudle::GameMonitorByKeyValuePair("新手礼包", what, NameOf(pack));
}

/// The silver and the gold card belong to the task screen.
bool IsOldCard(const NoviceBenefitShopInfo &pack) {
	constexpr int FirstSoldHere = 3;
	return pack.ShopType == ShopType::MonthCard && pack.ShopID < FirstSoldHere;
}

std::string LimitLine(const NoviceBenefitShopInfo &pack) {
	static constexpr int Labels[] = {2929, 2928, 2930, 2931}; ///< by the kind of limit
	if (pack.ShopType == ShopType::MonthCard) return "";
	// A limit below 1 means that there is none, so the count is left out.
	if (pack.GetLimitNum() < 1) return Word(Words::NoLimit);
	int kind = ShopModule::GetShoplimitType(pack.ShopType, pack.ShopID);
	// With kind 1, a limit of 5 and 2 left, the line is word 2928, the colon and "2/5". A kind
	// outside the table only loses its label.
	return Format("{0}{1}{2}/{3}", kind >= 0 && kind < int(std::size(Labels)) ? Word(Labels[kind]) : "",
	              Word(Words::Colon), pack.Inventory(), pack.GetLimitNum());
}

void ShowPicture(NodeRef place, const NoviceBenefitShopInfo &pack) {
	auto *picture = ShopModule::GetShopPic(pack.ShopType, pack.ShopID);
	place->Find<Image>("Icon")->sprite = picture;
	// Exactly one of the two is shown: the parcel stands in for a picture that is missing.
	place->At("Icon")->Show(picture != nullptr);
	place->At("Parcel")->Show(picture == nullptr);
}

/// Where the button is from which the screen below offers its packs; zero when there is none.
template<class Screen, class... Others> Vec3 GiftPosition() {
	// The screens are tried in the order of the template arguments, and the first that is open
	// wins. The constexpr test ends the recursion, as there is no version for an empty list.
	if (Screen::Me) return Screen::Me->GetGiftPosition();
	if constexpr (sizeof...(Others) > 0) return GiftPosition<Others...>();
	return {};
}

} // namespace

void NoviceBenefitPushPanel::Created() {
	for (const char *button : {"Single/Ret", "Single/Cancel", "List/Ret"})
		OnClick(button, &NoviceBenefitPushPanel::OnClose);
	OnClick("Single/Buy", [this] {
		// The stock is asked again at the press, as it may have run out since the panel was
		// filled.
		if (!noviceBenefitShopInfo || noviceBenefitShopInfo->Inventory() == 0) return Toast(SoldOut);
		Buy(noviceBenefitShopInfo);
	});
	// This hears of deliveries in general; PurchaseSuccess picks out the one that was bought here.
	PurchaseDropModule::delivered->Add(*this, [this](int type, int id) { PurchaseSuccess(type, id); });
}

// One pack

bool NoviceBenefitPushPanel::BeginSingle(NoviceBenefit::Pack pack, std::function<void()> callback, bool isVIP) {
	// A false result tells the caller to stop. After true the row is known to exist, which is why
	// Init can use its description without a test.
	if (!pack || !novice_benefits_def::Find(pack->NoviceBenefitTabID)) {
		LoadPanel::ClosePanel(Name);
		return false;
	}
	At("Single")->Show(true);
	At("List")->Show(false);
	At("Single/Goods")->Show(!isVIP);
	At("Single/VIP")->Show(isVIP);
	BuyCallBack = std::move(callback);
	// OnShow may move the pack on to another good, so it has to come before the name and the price
	// are read. From here on the pack and its copy name the same good.
	noviceBenefitShopInfo = pack->OnShow();
	SetText("Single/Title", NameOf(*pack));
	ShowPrice(Find<Text>("Single/Price"), *pack);
	Report("推送礼包", *pack);
	return true;
}

void NoviceBenefitPushPanel::Init(NoviceBenefit::Pack pack, std::function<void()> callback) {
	if (!BeginSingle(pack, std::move(callback), false)) return;
	SetText("Single/Goods/Desc", DescFormat::GetDesc(novice_benefits_def::Get(pack->NoviceBenefitTabID)->desc()));
	ShowPicture(At("Single/Goods"), *pack);
	ItemCells::Show(At("Single/Goods/Viewport/Content/Item"), ShopModule::GetShopDrop(pack->ShopType, pack->ShopID));
}

void NoviceBenefitPushPanel::InitVIP(NoviceBenefit::Pack pack, std::function<void()> callback) {
	if (BeginSingle(pack, std::move(callback), true)) Privileges::Show(At("Single/VIP"));
}

// Several

void NoviceBenefitPushPanel::Init(const std::string &TitleDesc, const std::string &HintDesc,
                                  Records<NoviceBenefitShopInfo> packs, std::function<void()> callback) {
	At("Single")->Show(false);
	At("List")->Show(true);
	BuyCallBack = std::move(callback);
	SetText("List/Title", TitleDesc);
	SetText("List/Hint", HintDesc);
	ShowHooks();
	ItemCells::Clear(At(Row));
	for (auto &pack : packs) {
		// AddRow reads the description of the row without a test, so packs that have none are
		// dropped here.
		if (!novice_benefits_def::Find(pack->NoviceBenefitTabID)) continue;
		// The stock is asked of the copy, after OnShow has looked for a good that can be bought. A
		// row is left out only when none is left.
		if (auto shown = pack->OnShow(); shown->Inventory() != 0) AddRow(shown);
	}
}

void NoviceBenefitPushPanel::ShowHooks() {
	NodeRef pattern = At("List/Hooks/Item");
	ItemCells::Clear(pattern);
	// The cells are cleared before this test, so without the salvage screen the line of hooks
	// stays empty.
	if (!SalvagePanel::Me) return;
	for (int hook : Hooks) {
		int count = BackpackModule::GetPropNum(PropType::Material, hook);
		ItemCells::Add(pattern, PropType::Material, hook, count)->Find<Text>("Count")->text = AsText(count);
	}
}

void NoviceBenefitPushPanel::AddRow(NoviceBenefit::Pack pack) {
	NodeRef row = ItemCells::Add(At(Row), AsText(pack->NoviceBenefitTabID));
	auto contents = ShopModule::GetShopDrop(pack->ShopType, pack->ShopID);
	ShowPicture(row, *pack);
	row->Find<Text>("Name")->text = NameOf(*pack);
	// The stock is read anew whenever this function runs, so the line can follow purchases.
	Uncovered::Keep(row->Find<Text>("Limit"), [pack] { return LimitLine(*pack); });
	ShowPrice(row->Find<Text>("Price"), *pack);
	// The description fills in for packs that have no contents to list, such as a card might be.
	if (contents.empty())
		row->Find<Text>("Desc")->text = DescFormat::GetDesc(novice_benefits_def::Get(pack->NoviceBenefitTabID)->desc());
	ItemCells::Show(row->At("Viewport/Content/Item"), contents);
	row->Find<Button>("Buy")->click.Set([this, pack] { Buy(pack); });
	// Old cards lead to the task screen, other cards have nothing to look at, and everything else
	// lists its contents.
	row->Find<Button>("Look")->click.Set([pack, contents] {
		if (IsOldCard(*pack)) return LoadPanel::AddPanel("DayAndWeekTaskPanel");
		if (pack->ShopType == ShopType::MonthCard) return;
		if (auto list = Open<ShowRewardPanel>()) list->Init(NameOf(*pack), contents, 0, "", nullptr);
	});
	Report("推送礼包", *pack);
}

// Buying

void NoviceBenefitPushPanel::Buy(NoviceBenefit::Pack pack) {
	// Nothing is sold here for these cards, so the pack chosen before stays in place.
	if (IsOldCard(*pack)) return LoadPanel::AddPanel("DayAndWeekTaskPanel");
	// Has to be set before the payment, as PurchaseSuccess compares the delivery with it.
	noviceBenefitShopInfo = pack;
	AskToBuy(pack, nullptr);
}

// Without a purchase for these goods, or if the question does not open, nothing happens at all. A
// "no" or a lack of funds ends it before chosen runs, so chosen can count on Pay being called
// next.
void NoviceBenefitPushPanel::AskToBuy(NoviceBenefit::Pack pack, std::function<void()> chosen) {
	auto purchase = Purchase::Of(pack->ShopType, pack->ShopID);
	auto question = purchase ? Open<SecondaryConfirmationPanel>() : Ref<SecondaryConfirmationPanel>();
	if (!question) return;
	question->Init(Format(Word(Words::BuyThisFor), PriceOf(*pack), purchase->name, 1) + purchase->Warnings(),
	               [purchase, chosen](bool yes) {
		               if (!yes || !purchase->CheckFunds(false)) return;
		               if (chosen) chosen();
		               purchase->Pay();
	               });
}

void NoviceBenefitPushPanel::TellBought(const NoviceBenefitShopInfo &pack, std::string_view key) {
	if (pack.ShopType == ShopType::MonthCard) Toast(Format(Word(WasBought), NameOf(pack)));
	Report(key, pack);
}

void NoviceBenefitPushPanel::PurchaseSuccess(int type, int id) {
	auto pack = noviceBenefitShopInfo;
	// The event carries only type and ID. A delivery of other goods leaves the panel open and the
	// callback waiting.
	if (!pack || pack->ShopType != type || pack->ShopID != id) return;
	// Pack and callback are copied before the panel closes, so that the lines after it need none
	// of its members. The callback comes last and finds the purchase already reported.
	auto callback = BuyCallBack;
	LoadPanel::ClosePanel(Name);
	TellBought(*pack, "推送礼包购买");
	if (callback) callback();
}

void NoviceBenefitPushPanel::OnClose() {
	// A second press during the flight would start another one from a view that is already on its
	// way.
	if (leaving.Running()) return;
	Vec3 gift = GiftPosition<BuddyCabinStrengthenPanel, SalvagePanel, InvasionSettlePanel, HomeInvasinEntryPanel,
	                         NewMap_2::OutMapHunterShopPanel>();
	// Zero stands for no such screen; the panel then closes at once.
	if (gift != Vec3())
		leaving = Run(FlyTo(At(At("Single")->Shown() ? "Single" : "List"), gift, Name));
	else
		LoadPanel::ClosePanel(Name);
}

// The name is taken by value because a coroutine keeps its own copy of such a parameter, while a
// reference could outlive what it refers to.
Task NoviceBenefitPushPanel::FlyTo(NodeRef view, Vec3 gift, std::string panel) {
	Vec3 start = view->WorldPos();
	for (float done = 0; done < 1; done += float(Clock::Step())) {
		// Reckoned from the start and not from the last frame, so no errors add up. At 0.25 the
		// view has gone a quarter of the way and has shrunk to 0.75 of its size.
		view->SetWorldPos(start + (gift - start) * done);
		view->scale = {1 - done, 1 - done, 1};
		co_await NextFrame();
	}
	LoadPanel::ClosePanel(panel);
}
