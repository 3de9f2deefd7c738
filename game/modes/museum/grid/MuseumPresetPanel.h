#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// The layouts that the player keeps: puts one up, keeps the present one, and opens a further place for diamonds.
/// Opened by its name only.
class MuseumPresetPanel : public Dialog<MuseumPresetPanel> {
public:
	void Created() override;

private:
	void InitButton();
	void OnClickUsePreset(int index);
	void OnClickSavePreset(int index);
	void OnClickUnlock(int index);
	void OnClose() { LoadPanel::ClosePanel(node); }
};

}
