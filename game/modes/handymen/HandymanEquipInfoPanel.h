#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

#include <memory>

struct Handyman;

/// Tells about one piece of a handyman's equipment.
class HandymanEquipInfoPanel : public Panel {
public:
	static inline Global<Ref<HandymanEquipInfoPanel>> Me;
	/// From a list of rewards with type 1, which only shows the piece.
	void Init(int IntoType, std::shared_ptr<Handyman> handyman, int slot, const std::string &tags, int equipID) {
		NotYet();
	}
};
