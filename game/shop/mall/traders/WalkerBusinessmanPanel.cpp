/*
 * Opens the trader's view for a place in a scene, with title and shop taken from the row of the
 * place's ID.
 */
#include "game/shop/mall/traders/WalkerBusinessmanPanel.h"

#include "game/app/text/DescFormat.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_event_def.h"

COMPONENT_NAME(WalkerBusinessmanPanel)
SCREEN(WalkerBusinessmanPanel, .world = Screen::SlowAsMenu)

void WalkerBusinessmanPanel::Init(MapWidgetNature &place) {
	auto *row = CSV::part_respond_event_def::Get(place.ID);
	if (!row) return LoadPanel::ClosePanel(node);
	// Passes pointers into the place, so exchanges are counted there and it must outlive the
	// panel.
	Init(DescFormat::GetDesc(row->name()), {int(row->type_para1()), &place.ShopBuyTimes, &place.UpdateShopDay,
	                                        &place.UpdataShopWeek, &place.UpdataShopMonth});
}
