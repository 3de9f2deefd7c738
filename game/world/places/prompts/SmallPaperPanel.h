#pragma once

#include "game/ui/dialogs/Dialog.h"

/// A note on a scrap of paper.
class SmallPaperPanel : public Dialog<SmallPaperPanel> {
public:
	/// The action runs when it is put away. With `forceQuit` it can be, even while the world stands still.
	void Init(std::string desc, std::function<void()> action, bool forceQuit);

	void Created() override { OnClick("Ret", &SmallPaperPanel::OnClickTrueBtn); }

private:
	void OnClickTrueBtn();

	std::function<void()> callAction;
	bool forceQuit = false;
};
