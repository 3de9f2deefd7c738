#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The game pass on a screen of its own, with all three tiers. PassPage shows it.
class CodexPanel : public Dialog<CodexPanel> {
public:
	void Created() override;
	void FirstFrame() override;

private:
	void SetUIBG();
};
