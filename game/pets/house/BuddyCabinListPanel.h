#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

/// From where the pet house's list is opened.
enum class IntoBuddyCabinListPanelType : int { 点击图标, 查看属性, 伙伴上阵, 伙伴助阵, 背包跳转, 野外副本, 新副本 };

/// The pets of the pet house to choose from.
class BuddyCabinListPanel : public Dialog<BuddyCabinListPanel> {
public:
	void Init(IntoBuddyCabinListPanelType from, int index) { NotYet(); }
};
