/*
 * Lists the decorations and coins, opens a tapped one in build mode and renews the counts in the
 * list whenever some were made.
 */
#include "game/modes/museum/workshop/MuseumSynthesisPanel.h"

#include "game/modes/museum/collection/MuseumPropList.h"
#include "game/modes/museum/workshop/MuseumBackpackPanel.h"
#include "game/modes/museum/workshop/MuseumBuildPanel.h"
#include "game/ui/Screen.h"

namespace Museum {

COMPONENT_NAME(MuseumSynthesisPanel)
SCREEN(MuseumSynthesisPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

void MuseumSynthesisPanel::Created() {
	Ref<MuseumPropList> list = Find<MuseumPropList>("List");
	// Holds the list by Ref and tests it before use, since the build panel may still report after
	// this screen is closed.
	list->chosen = [list](const MuseumProp &prop) {
		auto panel = Open<MuseumBuildPanel>();
		if (panel)
			panel->Init(MuseumBuildPanel::Build, prop, [list] {
				if (list) list->ShowCounts();
			});
	};
	list->Init({MuseumPropList::Decorations, MuseumPropList::Currencies});
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Warehouse", [] {
		if (auto panel = Open<MuseumBackpackPanel>()) panel->Init_Backpack();
	});
}

}
