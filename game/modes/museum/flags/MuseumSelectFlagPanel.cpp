/*
 * Closes itself on "Ret" and does nothing else.
 */
#include "game/modes/museum/flags/MuseumSelectFlagPanel.h"

namespace Museum {

COMPONENT_NAME(MuseumSelectFlagPanel)

void MuseumSelectFlagPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

}
