/*
 * A dialog with a fixed text, so opening it is enough.
 */
#pragma once

#include "game/ui/dialogs/Dialog.h"

/// What a tape says.
class MagneticTapePanel : public Dialog<MagneticTapePanel> {
public:
	void Created() override;
	void Init();

private:
	void OnClose() { LoadPanel::ClosePanel(node); }
};
