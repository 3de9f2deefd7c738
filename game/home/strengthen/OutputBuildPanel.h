#pragma once

#include "game/ui/dialogs/Dialog.h"

/// One of the buildings that produce: what it makes, how soon, and what waits in its store to be collected.
class OutputBuildPanel : public Dialog<OutputBuildPanel> {
public:
	void Init(int OutputBuildID);

	void Created() override;
	void Frame() override;

private:
	void OnClickGet();

	int buildID = 0;
};
