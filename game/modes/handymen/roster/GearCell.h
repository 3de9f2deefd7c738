#pragma once

#include "engine/ui/Panel.h"

/// Shows one piece that helpers wear, with its level, or an empty place. "Image" is a mark whose meaning the screen
/// gives it. Layouts place it with <helpergear>.
class GearCell : public Panel {
public:
	void Show(int EquipID, std::string num = {}, bool isMarked = false);
};

/// Lists six abilities, from that one on, as the texts "0" to "5".
void ShowAbilities(const NodeRef &lines, int first, const std::function<std::string(int)> &value);
