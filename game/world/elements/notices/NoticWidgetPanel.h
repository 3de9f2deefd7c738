#pragma once

#include "game/ui/dialogs/Dialog.h"

/// A notice that somebody left on the way.
class NoticWidgetPanel : public Dialog<NoticWidgetPanel> {
public:
	/// The action runs when it has been read.
	void Init(std::string Desc, std::function<void()> action);
};
