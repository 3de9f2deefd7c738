#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Shows a page that was found. A tap anywhere puts it away.
class DebrisInfoPanel : public Dialog<DebrisInfoPanel> {
public:
	/// A row of record_content_def, which counts as read from now on. The action runs when the page is closed.
	void Init(int DebrisID, std::function<void()> action);

	void Created() override;

private:
	void OnClickClose();

	std::function<void()> callBack;
};
