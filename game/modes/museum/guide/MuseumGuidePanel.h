/*
 * GuidePages does the showing; this class only supplies the read mark.
 */
#pragma once

#include "game/ui/dialogs/Dialog.h"
#include "game/ui/dialogs/GuidePages.h"

namespace Museum {

/// Explains the museum.
class MuseumGuidePanel : public Dialog<MuseumGuidePanel, GuidePages> {
	bool &WasRead() override;
};

}
