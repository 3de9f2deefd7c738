/*
 * Shows what waking the altar costs on the present map and does it on a tap. It closes after
 * success and stays open when the price can't be paid.
 */
#include "game/modes/lost_land/altar/LostLandULockAltarPanel.h"

#include "game/items/costs/CostLine.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "tables/lostland_altar_def.h"

COMPONENT_NAME(LostLandULockAltarPanel)
SCREEN(LostLandULockAltarPanel, .taps = Screen::Guided)

void LostLandULockAltarPanel::Created() {
	enum : int { Woken = 1695 };
	// Set as soon as the panel is created, whether or not the player then pays.
	Land().lostLandAltars.IsLookPlot = true;
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] {
		if (!LostLandModule::UnlockAltar()) return Toast(Costs::NotEnough);
		Toast(Woken);
		LoadPanel::ClosePanel(node);
	});
	// The buttons are bound above, so the panel can be closed even without a row for this map.
	auto *altar = LostLandModule::AltarHere();
	if (!altar) return;
	SetText("Desc", DescFormat::GetDesc(altar->altar_desc()));
	SetText("UnLockDesc", DescFormat::GetDesc(altar->unlock_desc()));
	Find<CostList>("Price")->Show(LostLandModule::UnlockPrice());
}
