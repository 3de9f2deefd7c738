#pragma once

#include "game/items/PropType.h"

/// A kind of item: its type code and its id within that type.
struct ItemKind {
	int type = 0, id = 0;
	bool operator==(const ItemKind &) const = default;
};

/// Items that several features name. One that a single feature needs has its name there.
namespace Items {
constexpr ItemKind Diamond{PropType::Diamond, 200};
constexpr ItemKind Gold{PropType::Gold, 0};
} // namespace Items
