/*
 * Lists the goods on offer and sells the selected one, whose id is kept in ClickPropID. Shown
 * brings the shop up to date and rebuilds the list; OnClickPropItem selects a good, puts the count
 * back to 1 and has InitShopRight fill the counter. A purchase runs from OnClickBuy through
 * AskIfNeedless to Buy. What GetShopMaxNum returns is read in the same way throughout: below zero
 * there is no limit, and zero means sold out.
 */
#include "game/modes/lost_land/camp/StallPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/costs/CostLine.h"
#include "game/items/costs/ItemList.h"
#include "game/items/dialogs/AskIfNeedless.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/WorldRecords.h"
#include "tables/lostland_mall.h"

COMPONENT_NAME(StallPage)

using Good = CSV::lostland_mall;

static Costs PriceOf(const Good &good) {
	return Costs::Of(good.cost_item_types(), good.cost_item_ids(), good.cost_item_nums());
}

void StallPage::Created() {
	enum : int { HowItTrades = 2226 };
	constexpr int Endless = 100000;
	OnClick("Counter/Buy", [this] { OnClickBuy(); });
	OnClick("Help", [] {
		if (auto help = Open<SystemHelpHintPanel>()) help->Init(Word(Words::Note), Word(HowItTrades));
	});
	count = Find<CountControl>("Counter/Count");
	// The upper end is asked for through a function, since it depends on the selected good, on
	// what is left and on what the player owns. It does not fall below 1, so a good he can't
	// afford still shows the price of one, and OnClickBuy does the refusing.
	count->SetRange(1, [this] {
		int left = LostLandModule::GetShopMaxNum(ClickPropID);
		auto *good = Good::Find(ClickPropID);
		return good ? std::max(PriceOf(*good).TimesMet(left < 0 ? Endless : left), 1) : 1;
	});
	count->changed.Add([this](int) { InitShopRight(); });
}

void StallPage::Shown() {
	// Has to come before InitLeft, which reads the ShopList as it stands.
	LostLandModule::UpdateShop();
	InitLeft();
}

void StallPage::InitLeft() {
	auto &offer = Land().losLandShop.ShopList;
	Util::RemoveChildren(At("Scroll View/Viewport/Content"));
	for (int id : offer) {
		auto *good = Good::Find(id);
		if (!good) continue;
		NodeRef entry = Util::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
		entry->name = AsText(id);
		entry->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(good->type(), good->item_id(), -1);
		entry->Find<Text>("Num")->text = good->item_num() > 1 ? AsText(good->item_num()) : "";
		entry->Find<Text>("Name")->text = PropModule::GetPropName(good->type(), good->item_id());
		entry->Find<Text>("Price")->text = Listed(PriceOf(*good));
		entry->Find<Button>("")->click.Set([this, id] { OnClickPropItem(id); });
	}
	// The selection outlives a rebuild while its good is still on offer, otherwise the first good
	// is taken. The test for an empty offer keeps offer[0] from being read when there is none.
	bool isThere = WorldRecords::Has(offer, ClickPropID);
	OnClickPropItem(isThere || offer.empty() ? ClickPropID : offer[0]);
}

void StallPage::OnClickPropItem(int good) {
	ClickPropID = good;
	// InitLeft names the entries by the id of their good, which is how the selected one is
	// recognised.
	for (const NodeRef &entry : At("Scroll View/Viewport/Content")->Children())
		entry->At("Click")->Show(entry->name == AsText(good));
	// The count is set before the counter is filled, because the price there is multiplied by it.
	count->Set(1);
	InitShopRight();
}

void StallPage::InitShopRight() {
	auto *good = Good::Find(ClickPropID);
	At("Counter")->Show(good);
	if (!good) return;
	int left = LostLandModule::GetShopMaxNum(ClickPropID);
	Find<Image>("Counter/Icon")->sprite = LoadSprite::GetMaterialSprite(good->type(), good->item_id(), -1);
	SetText("Counter/Name", PropModule::GetPropName(good->type(), good->item_id()));
	SetText("Counter/Desc", PropModule::GetPropDesc(good->type(), good->item_id()));
	SetText("Counter/Left", left < 0 ? Word(Words::NoBuyingLimit) : Format(Word(Words::LeftToBuy), left));
	Find<CostList>("Counter/Price")->Show(PriceOf(*good).Times(count->Count()));
	// Compared with zero and not with "more than zero", as a negative number stands for goods
	// without a limit.
	ShowAsReady(At("Counter/Buy"), left != 0);
}

void StallPage::OnClickBuy() {
	auto *good = Good::Find(ClickPropID);
	// The number is fixed here and handed on, so what is bought is what was asked about, even if
	// the count changes before the answer.
	int wanted = count->CountInRange();
	if (!good) return;
	// Being sold out is tested before the price, so that a player who is also short of items hears
	// the reason that more items would not help.
	if (LostLandModule::GetShopMaxNum(ClickPropID) == 0) return Toast(Words::BoughtAll);
	if (!PriceOf(*good).Times(wanted).AreMet()) return Toast(Costs::NotEnough);
	// The answer may come after the page is gone, hence the Ref that is tested first, and the id
	// in place of the row.
	AskIfNeedless(good->type(), good->item_id(), [self = Ref(this), id = good->id(), wanted] {
		if (self) self->Buy(id, wanted);
	});
}

void StallPage::Buy(int goodID, int wanted) {
	enum : int { Exchanged = 206 };
	const Good &good = *Good::Get(goodID);
	// Exchange has the last word: when it refuses, neither the message nor the taskbar nor the
	// count is touched.
	if (!LostLandModule::Exchange(goodID, wanted)) return Toast(Costs::NotEnough);
	// A good may hold several pieces: 3 times a good of 5 is announced as 15.
	Toast(Word(Words::BoughtThese) + PropModule::GetPropName(good.type(), good.item_id()) + "*" +
	      AsText(good.item_num() * wanted));
	TaskbarModule::UpdateTaskbarState_Type202_232(Exchanged);
	// What is left and what can be paid have changed with the purchase, so the count starts again
	// before the counter is redrawn.
	count->StartAnew();
	InitShopRight();
}
