#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

enum class SmallShopType : int { 帮工商店, 伙伴商店, 家园入侵商店, 科技迷城商店, 秘器 };

/// A shop that belongs to one feature.
class SmallShopPanel : public Dialog<SmallShopPanel> {
public:
	void Init(SmallShopType shopType) { NotYet(); }
};
