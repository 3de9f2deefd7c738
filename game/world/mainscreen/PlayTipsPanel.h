#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <string>

/// A tip for the way: a title, a text and one button.
class PlayTipsPanel : public Dialog<PlayTipsPanel> {
public:
	void Created() override;
	void Init(std::string titleName, std::string Desc);
};
