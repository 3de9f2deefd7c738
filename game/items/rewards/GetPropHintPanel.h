#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

/// Shows off curiosities that the player was just given. Further ones join while it stays open; a tap beside them
/// closes it.
class GetPropHintPanel : public Dialog<GetPropHintPanel> {
public:
	void Created() override;
	void Init(int type, int ID, int count);

private:
	struct Shown {
		PropInfo prop;
		NodeRef icon;
	};
	Shown *Find(int type, int ID);
	void OnClickItem(int type, int ID);
	void OnClickTrue();

	std::vector<Shown> propInfos;
	NodeRef contentParent, propItemUI;
};
