#pragma once

#include "engine/ui/Panel.h"

/// The red dots of the main screen, which tell where there is something to take, to use or to look at. They are worked
/// out one a frame, so that no frame pays for all of them.
class RedPoints : public Panel {
public:
	void Shown() override;

	/// Looks again at those that follow from what the player does. Requests during a pass make one further pass.
	void SetRedHint();
	void CheckPetAwakenRedPointHint();

private:
	Task Requested();
	Task Continuous();
	void Dot(const char *path, bool on);

	TaskRef requested;
	bool hasSetRedHintAwait = false;
};
