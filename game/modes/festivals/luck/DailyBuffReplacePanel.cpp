/*
 * Lets the player choose which held buff gives way to a new one, and takes the price. Init sets
 * the new buff and lists the held ones, and a tap sets replaceIndex. OnClickReplace then pays and
 * changes the list through DailyBuffModule.
 */
#include "game/modes/festivals/luck/DailyBuffReplacePanel.h"

#include "game/app/Words.h"
#include "game/items/currency/CurrencyMananger.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/Daily_buff_def.h"

#include <algorithm>

COMPONENT_NAME(DailyBuffReplacePanel)

using DailyBuff::DailyBuffModule;

void DailyBuffReplacePanel::Created() {
	SetText("False/Text", Word(Words::Skip));
	SetText("NoChoice", Word(Words::PickOne));
	OnClick("False", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Receive", [this] { OnClickReplace(); });
	UpdateChains::dateChanged->Add(*this, [this] {
		// A new day can end buffs. If the list is still full it is shown afresh, which also drops
		// a choice whose index may have shifted; otherwise nothing has to be replaced.
		DailyBuffModule::Instance->BuffIsFull() ? Init(buffID) : LoadPanel::ClosePanel(node);
	});
}

void DailyBuffReplacePanel::Init(int id) {
	buffID = id;
	// No choice yet; the button also looks unready until a card is tapped.
	replaceIndex = -1;
	ShowBuff(At("New"), id);
	SetText("Receive/Text", PriceOr(Words::Claim, id));
	At("NoChoice")->Show(true);
	ShowAsReady(At("Receive"), false);
	ShowList(DailyBuffModule::Instance->buffIdList, [this](int index) {
		replaceIndex = index;
		MarkInList(index);
		At("NoChoice")->Show(false);
		ShowAsReady(At("Receive"), true);
	});
}

void DailyBuffReplacePanel::OnClickReplace() {
	if (replaceIndex < 0) return Toast(Words::PickOne);
	auto *row = CSV::Daily_buff_def::Get(buffID);
	if (!row || !DailyBuffModule::Instance->CanReplace(replaceIndex, buffID)) return;
	// The old one may have ended by itself before the payment is confirmed.
	auto place = [old = DailyBuffModule::Instance->buffIdList[size_t(replaceIndex)]] {
		// Finds the old buff by id, since indexes shift: with 4, 7 and 9 held and 7 chosen, the
		// end of 4 moves 7 from index 1 to 0.
		auto &held = DailyBuffModule::Instance->buffIdList;
		auto at = std::ranges::find(held, old);
		return at == held.end() ? -1 : int(at - held.begin());
	};
	// The same test as in the replacement below, to tell before payment whether the buff could
	// still be taken.
	auto isMoot = [place, id = buffID] {
		DailyBuffModule &luck = *DailyBuffModule::Instance;
		return !(place() < 0 ? luck.CanAdd(id) : luck.CanReplace(place(), id));
	};
	auto replace = [place, id = buffID](bool paid) {
		DailyBuffModule &luck = *DailyBuffModule::Instance;
		// If the old buff has ended meanwhile, the new one is simply added in the room it left.
		if (!paid || !(place() < 0 ? luck.AddBuff(id) : luck.ReplaceBuff(place(), id))) return;
		// Closed by name, because the callback does not hold the panel, which may be gone by the
		// time the payment ends.
		LoadPanel::ClosePanel("DailyBuffReplacePanel");
		LoadPanel::ClosePanel("DailyBuffSelectPanel");
	};
	if (CurrencyTypeEnum(row->price_type()) == CurrencyTypeEnum::free) return replace(true);
	CurrencyMananger::DeleteCurrency(CurrencyTypeEnum(row->price_type()), 0, row->price(), replace, isMoot);
}
