/*
 * Lists what a festival trade needs before it opens, and opens it on confirmation.
 * InitFestivalExUnLock keeps the id of the trade, and OnClickTrueBtn looks its row up again and
 * leaves the decision to FestivalTrade::Unlock.
 */
#include "game/modes/festivals/holiday/SmallUnLockPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/festivals/FestivalPanel.h"
#include "game/modes/festivals/holiday/FestivalTrade.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/holiday_exchange_def.h"
#include "tables/holiday_shop_layout_def.h"

COMPONENT_NAME(SmallUnLockPanel)
SCREEN(SmallUnLockPanel, .taps = Screen::Guided)

void SmallUnLockPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	UpdateChains::dateChanged->Add(*this, [this] { LoadPanel::ClosePanel(node); }); // its festival may be over
	OnClick("True", [this] { OnClickTrueBtn(); });
}

void SmallUnLockPanel::InitFestivalExUnLock(int ExProductID) {
	constexpr int Title = 1399;
	UnClickExProductID = ExProductID;
	SetText("Title", Word(Title));
	SetText("True/Text", Word(Words::Confirm));
	auto *row = CSV::holiday_exchange_def::Get(ExProductID);
	if (!row) return;
	UnlockTerms terms(*row);
	std::string lines;
	// Items are skipped here because they appear under Materials. The number rises just for lines
	// that are written, so a condition, an item and a condition are numbered 1 and 2, without a
	// gap.
	for (int number = 0; const auto &one : terms.conditions)
		if (!one.IsItem())
			lines += AsText(++number) + Punctuation::Numbered() +
			         UnLcokCondition::GetConditionDesc(one.type, one.para1, one.para2, one.para3) + "\n";
	SetText("Conditions", lines);
	Find<CostList>("Materials")->Show(terms.Materials());
	// This sets how the button looks on opening; the tap is judged anew by Unlock.
	ShowAsReady(At("True"), terms.AreReached());
}

void SmallUnLockPanel::OnClickTrueBtn() {
	constexpr int IsOpen = 1715;
	auto *row = CSV::holiday_exchange_def::Get(UnClickExProductID);
	if (!row) return;
	// On refusal the panel stays open, with its conditions still in view.
	if (!FestivalTrade(*row).Unlock()) return Toast(Words::ConditionsNotMet);
	// A trade whose shop has no row still unlocks, and the message then has an empty name.
	auto *shop = CSV::holiday_shop_layout_def::Get(row->shop_id());
	Toast(Format(Word(IsOpen), shop ? DescFormat::GetDesc(shop->shop_name()) : ""));
	LoadPanel::ClosePanel(node);
	// The festival panel need not be open; if it is, it has to show the trade as unlocked.
	if (*FestivalPanel::Me) FestivalPanel::Me->ResetUI();
}
