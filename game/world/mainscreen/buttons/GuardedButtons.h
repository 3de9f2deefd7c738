#pragma once

#include "engine/ui/Panel.h"

#include <functional>

/// Base of the parts of the main screen that have buttons. All of them ask ListenMouseClick, for the tutorial's sake.
class GuardedButtons : public Panel {
protected:
	enum Kind {
		Plain,    ///< does nothing while the world stands still
		Lockable, ///< nor while the layout locks the screen (MainPanel::IsCanClickBtn)
		Always,
	};
	void Bind(const char *button, Kind kind, std::function<void()> act);
	template<class Part> void Bind(const char *button, Kind kind, void (Part::*act)()) {
		Bind(button, kind, [self = Ref(static_cast<Part *>(this)), act] { ((*self).*act)(); });
	}
};
