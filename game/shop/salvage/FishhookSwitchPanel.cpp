/*
 * Drives a dialog that trades gold or copper hooks for silver ones. The direction lives in the
 * hooks member and the amount in the Count control, and Refresh redraws from both, so a handler
 * changes them first and refreshes after. The trade itself is left to Hooks::Convert.
 */
#include "game/shop/salvage/FishhookSwitchPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/CostLine.h"
#include "game/shop/salvage/SalvageDraw.h"
#include "game/shop/salvage/SalvagePanel.h"
#include "game/shop/salvage/SalvageTrades.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"

#include <algorithm>

COMPONENT_NAME(FishhookSwitchPanel)

using Hooks = SalvageTrades::Hooks;

void FishhookSwitchPanel::Created() {
	auto count = Find<CountControl>("Count");
	// The limit is a function because it depends on the direction; at least 1 keeps the range from
	// being empty when nothing can be exchanged.
	count->SetRange(1, [this] { return std::max(hooks.GetExchangMaxNum(), 1); });
	count->changed.Add([this](int) { Refresh(); });
	ClosesOn("Ret");
	OnClick("Switch", [this, count] {
		hooks.direction = hooks.direction == Hooks::金转银 ? Hooks::铜转银 : Hooks::金转银;
		// An amount picked for one direction may exceed what the other allows.
		count->Set(1);
		Refresh();
	});
	OnClick("True", [this, count] {
		if (hooks.Convert(count->Count())) count->StartAnew();
		Refresh();
		if (SalvagePanel::Me) SalvagePanel::Me->UpdateCount();
	});
	Refresh();
}

void FishhookSwitchPanel::Refresh() {
	constexpr int Left = 2475, Special = 3181;
	auto text = [](Hooks::Ratio ratio) { return Format("{0}:{1}", ratio.given, ratio.got); };
	int units = Find<CountControl>("Count")->Count();
	Hooks::Ratio ratio = hooks.RatioOf(Hooks::HasDiscount());
	Find<CostLine>("Given")->Show(hooks.Price(units));
	// At a ratio of 2 given for 5 got, 3 units show 15 silver hooks here and 2:5 below.
	PutItem(At("Got"), PropType::Material, Hooks::Silver, units * ratio.got);
	SetText("Got/Name", PropModule::GetPropName(PropType::Material, Hooks::Silver));
	SetText("Ratio", text(ratio));
	SetText("Discount", Hooks::HasDiscount()
	                        ? Word(Special) + "\n" + Format(Word(Words::WasBefore), text(hooks.RatioOf(false)))
	                        : "");
	SetText("Limit", Format("{0}{1}/{2}", Word(Left), hooks.GetFishhookInventory(),
	                        SalvageDraw::Record().FishhookExchangeMaxNum));
	ShowAsReady(At("True"), hooks.GetFishhookInventory() > 0);
}
