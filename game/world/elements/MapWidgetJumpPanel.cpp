/*
 * Shows an entrance with its cost; the button checks and takes that cost, then runs the opener's
 * callback and closes.
 */
#include "game/world/elements/MapWidgetJumpPanel.h"

COMPONENT_NAME(MapWidgetJumpPanel)

void MapWidgetJumpPanel::Init(MapWidgetNature &widgetNature, std::function<void()> callback) {
	JumpCallBack = std::move(callback);
	if (Present(&widgetNature)) ShowCost(Cost());
}

void MapWidgetJumpPanel::OnClickBtn() {
	// With a cost that is only looked at, the button closes without paying and without the
	// callback.
	if (Cost().IsOnlyLookedAt()) return Close();
	if (!Cost().Check()) return;
	Cost().Take();
	if (JumpCallBack) JumpCallBack();
	Close();
}
