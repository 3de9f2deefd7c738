#pragma once

#include "game/ui/dialogs/Dialog.h"

/// A letter that is a picture. A tap anywhere closes it.
class PictureLettersPanel : public Dialog<PictureLettersPanel> {
public:
	void Created() override;
	/// The picture of a row of riddle_def, in the player's language if there is one.
	void Init(int PicId);

private:
	void OnClose() { LoadPanel::ClosePanel(node); }
};
