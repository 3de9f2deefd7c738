#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The fragments that the player can put into a collection. A tap chooses one, a long press tells about it.
class DebrisCollectPropListPanel : public Dialog<DebrisCollectPropListPanel> {
public:
	/// Calls back with the fragment, 0 for none.
	void Init(int Type, std::function<void(int id)> callback);
	void Created() override;

private:
	void SetPropClickBG();

	std::function<void(int)> m_callBack;
	int ClickPropID = 0;
};
