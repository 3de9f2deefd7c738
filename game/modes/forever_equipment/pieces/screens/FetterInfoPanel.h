#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <set>

namespace CSV {
class forever_equipment_fetters_list;
}

/// All bonds, in lists that unfold. Those with an active one come first.
class FetterInfoPanel : public Dialog<FetterInfoPanel> {
public:
	void Created() override;

private:
	void InitFetterList();
	void AddList(const CSV::forever_equipment_fetters_list &list, int active);
	void AddFetter(int id, bool isActive);
	void OnClickTitleItem(int list);

	std::set<int> OpenList; ///< ids of those that are unfolded
};
