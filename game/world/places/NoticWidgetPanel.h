#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>
#include <string>

/// A notice that somebody left on the way.
class NoticWidgetPanel : public Dialog<NoticWidgetPanel> {
public:
	void Init(std::string desc, std::function<void()> callback) { NotYet(); }
};
