/*
 * Shows what the altar wants and makes the offering at a press of the main button. A hero
 * elsewhere is sent there, an incomplete offering leaves the panel open with a toast, and a
 * complete one closes it and starts the plot.
 */
#include "game/world/places/altar/AltarsPanel.h"

#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/HintPlotType.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/world/places/Places.h"
#include "game/world/places/altar/AltarRiddle.h"
#include "game/world/places/altar/PlayerTipsModule.h"
#include "tables/altar_def.h"

COMPONENT_NAME(AltarsPanel)

namespace {
constexpr int WakingPlot = 110013;
enum : int { Incomplete = 321, Offer = 386, GroundShakes = 571 };
} // namespace

void AltarsPanel::Created() {
	OnClick("Button", [this] { OnClickTrueBtn(); });
	ClosesOn({"Ret"});
	if (auto *row = CSV::altar_def::Get(1)) SetDesc("Title", row->name());
	ShowCosts("SacrificeInfo", PlayerTipsModule::Offering());
	LabelButton("Button", Places::Altar, Offer);
}

void AltarsPanel::OnClickTrueBtn() {
	// Has to come before Sacrifice, so that nothing is paid from afar.
	if (SetsOutFor(Places::Altar)) return;
	if (!AltarRiddle::Sacrifice()) return Toast(Incomplete);
	Close();
	Toast(GroundShakes);
	if (auto plot = Open<HintPlotPanel>()) plot->Init(WakingPlot, 1, HintPlotType::其他);
}
