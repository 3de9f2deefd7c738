#include "game/world/elements/MapWidgetJumpPanel.h"

#include "game/world/scenes/MapInfoModule.h"

COMPONENT_NAME(MapWidgetJumpPanel)

void MapWidgetJumpPanel::Init(MapWidgetNature &widgetNature, std::function<void()> callback) {
	JumpCallBack = std::move(callback);
	if (Present(&widgetNature)) ShowCost(Cost());
}

void MapWidgetJumpPanel::Init(int ID, std::function<void()> callback) {
	if (MapWidgetNature *found = MapInfoModule::GetMapWidgetNature(ID)) return Init(*found, std::move(callback));
	Close();
}

void MapWidgetJumpPanel::OnClickBtn() {
	if (Cost().IsOnlyLookedAt()) return Close();
	if (!Cost().Check()) return;
	Cost().Take();
	if (JumpCallBack) JumpCallBack();
	Close();
}
