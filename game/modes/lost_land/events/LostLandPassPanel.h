#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class lostland_event_def;
}

/// A hidden path, on which the explorer gets on for free.
class LostLandPassPanel : public Dialog<LostLandPassPanel> {
public:
	void Init(int event);
	/// How far such a path leads, in words.
	static std::string HowFar(const CSV::lostland_event_def &path);

	void Created() override;

private:
	int EventIndex = -1;
};
