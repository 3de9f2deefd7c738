/*
 * A dialog that needs nothing from its opener, since Created calls Init itself.
 */
#pragma once

#include "game/ui/dialogs/Dialog.h"

/// A letter to read.
class LettersPanel : public Dialog<LettersPanel> {
public:
	void Created() override;
	void Init();

private:
	void OnClose() { LoadPanel::ClosePanel(node); }
};
