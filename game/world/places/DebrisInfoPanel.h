#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

#include <functional>

/// Shows a page that was found.
class DebrisInfoPanel : public Panel {
public:
	static inline Global<Ref<DebrisInfoPanel>> Me;
	void Created() override { Me = this; }

	/// A row of record_content_def; the action runs when the page is closed.
	void Init(int DebrisID, std::function<void()> action) { NotYet(); }
};
