/*
 * Keeps the hero busy while the camp is open, and leads from it to the screens of its devices. The
 * map's ID is read once on creation and copied into the handlers, so what they open belongs to the
 * map on which the camp was entered.
 */
#include "game/modes/exploration/camp/BlacksmithShopPanel.h"

#include "game/app/Words.h"
#include "game/modes/expedition/OutMapDrugHousePanel.h"
#include "game/modes/expedition/OutMapSmithyPanel.h"
#include "game/modes/exploration/OutMapSleepPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/ui/Screen.h"

namespace NewMap_2 {

COMPONENT_NAME(BlacksmithShopPanel)
SCREEN(BlacksmithShopPanel, .taps = Screen::Guided)

/// Each map has devices of its own.
void BlacksmithShopPanel::Created() {
	constexpr int Workbench = 248, FurnaceOfMap = 10;
	if (RoleController::Me) RoleController::Me->BeginWork(this);
	int map = OutMapSystem::Instance->playerData.MapID;
	OnClick("Export", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Image/Furnace", [map] {
		// The furnace's device ID follows from the map: map 3 gives 30.
		if (auto panel = Open<OutMapDrugHousePanel>()) panel->Init(map * FurnaceOfMap, Word(Workbench), {});
	});
	OnClick("Image/Bed", [] { Open<OutMapSleepPanel>(); });
	OnClick("Image/CastingTable", [map] {
		if (auto panel = Open<OutMapSmithyPanel>()) panel->Init(map, Word(Workbench));
	});
}

} // namespace NewMap_2
