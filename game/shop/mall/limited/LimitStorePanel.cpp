/*
 * Shows the chests on sale as cards and sells them through a preview. Opening the panel puts up a
 * loading text and asks the service; Frame repeats the question until an answer lets InitChest
 * swap the text for the list. A card opens the preview of its chest, where the player compares
 * multiples and buys. A delivery, a new period or wheel, or the answer for the free chest hides
 * the preview and builds the list again, so the counts on the cards follow the store.
 */
#include "game/shop/mall/limited/LimitStorePanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropInfo.h"
#include "game/items/rewards/RewardList.h"
#include "game/save/Records.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/limited/NewLimitDrawPanel.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/effects/UIGray.h"

COMPONENT_NAME(LimitStorePanel)
SCREEN(LimitStorePanel, .over = "ShopPanel")

namespace {
enum { Left = 3160, NewGoodsIn = 3165, AboutStore = 3185, Fold = 6309 };
constexpr int Chests = 5;

const Sprite *PictureOf(int chest) { return LoadSprite::GetLimitShop_NewPic(Format("Chest_{0}", chest)); }
} // namespace

void LimitStorePanel::Created() {
	OnClick("Ret", [this] {
		if (ShopPanel::Me) ShopPanel::Me->OnClose();
		LoadPanel::ClosePanel(node);
	});
	OnClick("Content/Draw", OnClickDraw);
	OnClick("Content/Help", [] {
		if (auto help = ::Open<LongHintPanel>()) help->Init(Word(Words::Note), Word(AboutStore));
	});
	OnClick("ChestDataUI/Ret", &LimitStorePanel::OnCloseChestDataUI);
	OnClick("ChestDataUI/Switch", &LimitStorePanel::OnClickChestPreviewSwitch);
	OnClick("ChestDataUI/Buy", &LimitStorePanel::OnClickBuy);
	// Both arguments are ignored: a delivery of whatever kind rebuilds the list, since a card
	// keeps the count it was built with.
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { OnCloseChestDataUI(); });
	NewLimitStoreData::renewed->Add(*this, [this] { OnCloseChestDataUI(); });
}

void LimitStorePanel::FirstFrame() {
	Loading();
	AskForChests();
}

// The time of the next question is set before asking. UpdateRequest drops the callback while
// another question is out and when the answer fails, so Frame tries again after five seconds.
void LimitStorePanel::AskForChests() {
	constexpr double Pause = 5; // seconds
	nextQuestion = Clock::Real() + Pause;
	// The answer can come after the panel has closed, hence Me and not `this`.
	NewLimitStoreData::UpdateRequest(nullptr, [] {
		if (Me) Me->InitChest();
	});
}

void LimitStorePanel::Loading() {
	loadingSince = Clock::Real();
	At("LoadingPanel")->Show(true);
	At("Content")->Show(false);
}

void LimitStorePanel::Frame() {
	constexpr double DotTime = 0.5;
	constexpr int MostDots = 5;
	if (At("LoadingPanel")->Shown() && Clock::Real() >= nextQuestion) AskForChests();
	// Runs from 0 to 5 dots and starts over: after 1.7 s there are 3, after 3 s it is 6 % 6 = 0.
	int dots = int((Clock::Real() - loadingSince) / DotTime) % (MostDots + 1);
	SetText("LoadingPanel", Word(Words::OneMoment) + std::string(dots, '.'));
	SetText("Content/Countdown", Word(NewGoodsIn) + NewLimitStoreData::OfGame().GetChestUpdateTime());
}

void LimitStorePanel::InitChest() {
	At("LoadingPanel")->Show(false);
	At("Content")->Show(true);
	Empty("Content/List");
	// A type that has no chest in the table yields 0 and gets no card.
	for (int type = 1; type <= Chests; type++)
		if (int id = NewLimitStoreData::GetChestIDByType(type)) AddChest(id);
}

void LimitStorePanel::AddChest(int id) {
	NodeRef card = AddEntry("Content/List", id);
	Purchase chest = *Purchase::Of(ShopType::Chest, id);
	int left = NewLimitStoreData::OfGame().GetChestInventory(id);
	Put(card, "Name", chest.name);
	Put(card, "Icon", PictureOf(id));
	if (left == 0) card->At("Icon")->Add<UIGray>();
	Put(card, "Before", Format("{0}{1}/{2}", Word(Left), left, NewLimitStoreData::GetChestLimitNum(id)));
	// With none left, a chest that has a price reads as sold out, one with price 0 as claimed.
	Put(card, "Buy/Text", left ? chest.PriceText() : Word(chest.price ? Words::SoldOut : Words::Claimed));
	for (const char *button : {"Buy", "Icon"}) {
		card->Find<Button>(button)->usable = left > 0;
		Tap(card, button, [this, id] { InitChestDataUI(id); });
	}
}

void LimitStorePanel::InitChestDataUI(int ChestID) {
	Purchase chest = *Purchase::Of(ShopType::Chest, PreviewChestID = ChestID);
	At("ChestDataUI")->Show(true);
	Put(node, "ChestDataUI/Chest", PictureOf(ChestID));
	SetText("ChestDataUI/Title", chest.name);
	SetText("ChestDataUI/Desc", NewLimitStoreData::GetDiscountsDesc(ChestID));
	SetText("ChestDataUI/Buy/Text", chest.PriceText());
	// The switch goes from 0 to the smallest multiple, so each preview starts there.
	PreviewSwitchMultiple = 0;
	OnClickChestPreviewSwitch();
}

void LimitStorePanel::OnClickChestPreviewSwitch() {
	PreviewSwitchMultiple = NewLimitStoreData::GetNextMultiple(PreviewChestID, PreviewSwitchMultiple);
	SetText("ChestDataUI/Switch/Text", Format(Word(Fold), PreviewSwitchMultiple));
	Find<RewardList>("ChestDataUI/Preview")
	    ->Show(NewLimitStoreData::GetChestPreviewByID(PreviewChestID, PreviewSwitchMultiple));
}

void LimitStorePanel::OnCloseChestDataUI() {
	At("ChestDataUI")->Show(false);
	InitChest();
}

void LimitStorePanel::OnClickBuy() {
	if (NewLimitStoreData::OfGame().GetChestInventory(PreviewChestID) < 1) return Toast(Words::BoughtAll);
	// For a paid chest the preview stays open until the delivery signal closes it. The free chest
	// is closed by its own answer below.
	if (PreviewChestID != NewLimitStoreData::freeGiftPackID)
		return void(Purchase::Of(ShopType::Chest, PreviewChestID)->Pay());
	NewLimitStoreData::BuyFreeRandomMultipleGiftPack(PreviewChestID, [] {
		if (Me) Me->OnCloseChestDataUI();
	});
}

// The wheel opens once the count of draws is known; a question that fails opens nothing.
void LimitStorePanel::OnClickDraw() {
	NewLimitStoreData::QueryTokens([] { ::Open<NewLimitDrawPanel>(); });
}
