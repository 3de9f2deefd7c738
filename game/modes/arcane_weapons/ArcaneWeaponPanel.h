#pragma once

#include "engine/ui/Panel.h"

namespace Entry {

/// The screen of the arcane weapons.
class ArcaneWeaponPanel : public Panel {
public:
	enum class ModeEnum { Wear, Warehouse, Synthesis, BreakDown, Refining, InformationDisplay };
};

} // namespace Entry
