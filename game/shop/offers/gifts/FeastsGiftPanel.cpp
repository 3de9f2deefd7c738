/*
 * Lists the packages that the present festival sells today, with the chosen one in detail beside
 * them. The festival's id comes from the login answer, and the day since its opening decides which
 * packages are on sale. Init rebuilds everything and runs at the start, on a new date, after a
 * delivery and on each choice, so ClickPackageID is the only state the panel itself keeps. Buying
 * goes through Purchase, and the list changes when the delivery is announced.
 */
#include "game/shop/offers/gifts/FeastsGiftPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/save/FileSaveData.h"
#include "game/shop/Goods.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopIntroductionPanel.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/holiday_package_def.h"
#include "tables/holiday_package_mall_def.h"

#include <algorithm>

COMPONENT_NAME(FeastsGiftPanel)

using CSV::holiday_package_def;

namespace {

enum { MoneySign = 412, OnceAnAccount = 1360, OnceAGame, Free };
constexpr const char *PackEntry = "List/Viewport/Content/Pack";

bool IsOfAccount(const holiday_package_def &pack) { return pack.package_type() == 1; }

// A package is gone after one purchase. Type 1 looks at the account's purchases, other types at
// those counted by GetExpendsBuyNum, so the same package can be gone in one case and on sale in
// the other.
bool IsSoldOut(const holiday_package_def &pack) {
	auto bought = IsOfAccount(pack) ? PurchaseDropModule::GetBuyNum : PurchaseDropModule::GetExpendsBuyNum;
	return bought(ShopType::Holiday, pack.id()) > 0;
}

/// The packages that a festival sells today.
std::vector<const holiday_package_def *> OfToday(const CSV::holiday_package_mall_def &festival) {
	std::vector<const holiday_package_def *> packs;
	// The opening day is day 1, not 0.
	int day = UpdateChains::GetNowDay() - UpdateChains::GetHoliOpenDay() + 1;
	for (int i = 0; i < festival.package_id().size(); i++) {
		// The start and duration lists run parallel to package_id and must be as long. A start of
		// 3 with a duration of 2 sells on days 3 and 4; day 5 is already too late.
		int first = festival.package_sell_start_time()[i];
		if (day < first || day >= first + festival.package_sell_continue()[i]) continue;
		if (auto *pack = holiday_package_def::Get(festival.package_id()[i])) packs.push_back(pack);
	}
	return packs;
}

int GoneText(const holiday_package_def &pack) { return pack.price() == 0 ? Words::Claimed : Words::SoldOut; }

bool HasPreview(int type) {
	using namespace PropType;
	return type == Role || type == RoleSkin || type == HomeSkin || type == HomeDecoration;
}

} // namespace

bool FeastsGiftPanel::HasGift() {
	auto *festival = CSV::holiday_package_mall_def::Find(FileSaveData::Me->GSystem.LoginCallBack.FestivalID);
	// Needs no open panel. Without a festival there is no gift, and a free package that was taken
	// does not count.
	return festival && std::ranges::any_of(OfToday(*festival), [](const holiday_package_def *pack) {
		       return pack->price() == 0 && !IsSoldOut(*pack);
	       });
}

void FeastsGiftPanel::FirstFrame() {
	UpdateChains::dateChanged->Add(*this, [this] { Init(); });
	OnClick("Ret", [] { LoadPanel::ClosePanel("FeastsGiftPanel"); });
	OnClick("Right/Buy", &FeastsGiftPanel::OnClickBuyPackage);
	// The purchase finishes outside this panel, so this is what marks a package as sold out after
	// it was bought.
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { Init(); });
	Init();
}

void FeastsGiftPanel::Init() {
	std::vector<const holiday_package_def *> packs;
	ItemCells::Clear(At(PackEntry));
	if (auto *festival = CSV::holiday_package_mall_def::Get(FileSaveData::Me->GSystem.LoginCallBack.FestivalID)) {
		SetText("Title", DescFormat::GetDesc(festival->name()));
		SetText("Duration", DescFormat::GetDesc(festival->holiday_continue_desc()));
		packs = OfToday(*festival);
	}
	// A choice survives the rebuild while its package is still on sale. Otherwise 0 lets AddEntry
	// choose the first package, and it stays 0 when there is none.
	if (!Util::ArrayContain(packs, holiday_package_def::Find(ClickPackageID))) ClickPackageID = 0;
	for (auto *pack : packs) AddEntry(*pack);
	ShowDetail();
}

void FeastsGiftPanel::AddEntry(const holiday_package_def &pack) {
	// Has to come before the Chosen mark below, which compares with it.
	if (ClickPackageID == 0) ClickPackageID = pack.id();
	NodeRef entry = ItemCells::Add(At(PackEntry), AsText(pack.id()));
	entry->Find<Text>("Name")->text = DescFormat::GetDesc(pack.name());
	entry->Find<Text>("Price")->text = pack.price() ? Word(MoneySign) + AsText(pack.price()) : Word(Free);
	entry->Find<Image>("Icon")->sprite = LoadSprite::GetGiftPackShopIcon(pack.res());
	entry->At("SoldOut")->Show(IsSoldOut(pack));
	entry->Find<Text>("SoldOut")->text = Word(GoneText(pack));
	entry->At("Chosen")->Show(pack.id() == ClickPackageID);
	// The id is held by value, as the row reference belongs to this call. Init then redraws the
	// whole list to move the mark.
	entry->Get<Button>()->click.Set([this, id = pack.id()] {
		ClickPackageID = id;
		Init();
	});
}

void FeastsGiftPanel::ShowDetail() {
	auto *pack = holiday_package_def::Find(ClickPackageID);
	At("Right")->Show(pack != nullptr);
	At("Null")->Show(pack == nullptr);
	if (!pack) return;
	std::string desc;
	// The description is a list of parts divided by "|". Each is looked up by itself and they are
	// joined with nothing between.
	for (const std::string &part : Split(pack->desc(), "|")) desc += DescFormat::GetDesc(part);
	SetText("Right/Name", DescFormat::GetDesc(pack->name()));
	SetText("Right/Desc", desc);
	SetText("Right/Hint", Word(IsOfAccount(*pack) ? OnceAnAccount : OnceAGame));
	ShowAsReady(At("Right/Buy"), !IsSoldOut(*pack));
	// A free package reads Free until it is taken and Claimed after that; a paid one goes from Buy
	// to SoldOut.
	SetText("Right/Buy/Text", Word(IsSoldOut(*pack) ? GoneText(*pack) : pack->price() != 0 ? Words::Buy : int(Free)));

	NodeRef pattern = At("Right/Viewport/Content/Item");
	ItemCells::Clear(pattern);
	// Type, id and quantity are parallel lists, one place for each item.
	for (int i = 0; i < pack->drop_type().size(); i++) {
		int type = pack->drop_type()[i], id = pack->drop_id()[i];
		NodeRef cell = ItemCells::Add(pattern, type, id, pack->drop_quantity()[i]);
		if (HasPreview(type))
			cell->Get<Button>()->click.Set([type, id] {
				if (auto preview = Open<ShopIntroductionPanel>()) preview->Init(type, id);
			});
	}
}

void FeastsGiftPanel::OnClickBuyPackage() {
	auto purchase = Purchase::Of(ShopType::Holiday, ClickPackageID);
	if (!purchase) return;
	// Tested again at the click, whatever the button shows.
	if (IsSoldOut(*holiday_package_def::Get(ClickPackageID))) return Toast(Words::BoughtAll);
	// The purchase is captured by value to last until the player has answered. Pay also runs at a
	// price of 0; only the event is special to free packages.
	purchase->Ask([purchase] {
		if (purchase->price == 0) TalkingDataMoudle::GameEventMonitor("春节礼包免费获取_" + FileSaveData::Me->Platform);
		purchase->Pay();
	});
}
