/*
 * Lends GuidePages the place where it is kept whether this guide was read.
 */
#pragma once

#include "game/ui/dialogs/Dialog.h"
#include "game/ui/dialogs/GuidePages.h"

namespace IslandsPlunder {

/// Explains the islands.
class IslandsPlunderGuidePanel : public Dialog<IslandsPlunderGuidePanel, GuidePages> {
	bool &WasRead() override;
};

} // namespace IslandsPlunder
