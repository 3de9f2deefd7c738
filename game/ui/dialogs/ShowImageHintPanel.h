#pragma once

#include "game/ui/dialogs/Dialog.h"

struct Sprite;

/// Tells the player something with a picture.
class ShowImageHintPanel : public Dialog<ShowImageHintPanel> {
public:
	void Init(const Sprite *IconImage, std::string Desc);

	void Created() override;

private:
	void OnClose() { LoadPanel::ClosePanel(node); }
};
