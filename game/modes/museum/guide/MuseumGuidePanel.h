#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// Explains the museum, page by page. Who reads it for the first time closes it on the last one.
class MuseumGuidePanel : public Dialog<MuseumGuidePanel> {
public:
	void Created() override;

private:
	void TipsChange(int tips);
	void OnClose();
};

}
