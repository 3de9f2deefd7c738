#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// The trial of the egg.
class HomeTestPanel : public Panel {
public:
	static inline Global<Ref<HomeTestPanel>> Me;

	/// Goes on with its present stage.
	void Init() { NotYet(); }
};
