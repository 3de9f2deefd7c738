/*
 * Keeps the mark that the guide was read in the museum's data.
 */
#include "game/modes/museum/guide/MuseumGuidePanel.h"

#include "game/modes/museum/Museum.h"

namespace Museum {

COMPONENT_NAME(MuseumGuidePanel)

bool &MuseumGuidePanel::WasRead() { return Museum::Instance->finishGuide2; }

}
