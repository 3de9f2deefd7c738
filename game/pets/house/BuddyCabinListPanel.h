#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

/// From where the pet house's list is opened.
enum class IntoBuddyCabinListPanelType : int { 点击图标 = 0, 背包跳转 = 4 };

/// The pets of the pet house to choose from.
class BuddyCabinListPanel : public Dialog<BuddyCabinListPanel> {
public:
	void Init(IntoBuddyCabinListPanelType from, int index) { NotYet(); }
};
