/*
 * Uses one list in two ways: as a warehouse whose things open for a look, or as a choice that
 * hands one thing to the caller and closes. Created has to find the list before either Init sets
 * its callback and fills it.
 */
#include "game/modes/museum/workshop/MuseumBackpackPanel.h"

#include "game/app/Words.h"
#include "game/modes/museum/workshop/MuseumBuildPanel.h"

namespace Museum {

COMPONENT_NAME(MuseumBackpackPanel)

void MuseumBackpackPanel::Created() {
	list = Find<MuseumPropList>("List");
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void MuseumBackpackPanel::Init_Backpack() {
	constexpr int Warehouse = 3042;
	SetText("Title", Word(Warehouse));
	list->chosen = [](const MuseumProp &prop) {
		if (auto panel = Open<MuseumBuildPanel>()) panel->Init(MuseumBuildPanel::View, prop);
	};
	list->hidesStolen = false;
	list->Init({MuseumPropList::Decorations, MuseumPropList::Elements, MuseumPropList::ElementPets});
}

void MuseumBackpackPanel::Init_ShowroonSelect(MuseumPropList::Kind kind,
                                              std::function<void(const MuseumProp &)> selected) {
	constexpr int ChooseExhibit = 3441;
	SetText("Title", Word(ChooseExhibit));
	list->chosen = [this, selected](const MuseumProp &prop) {
		// Handed over before closing, while the panel and this callback still exist.
		selected(prop);
		LoadPanel::ClosePanel(node);
	};
	list->Init({kind}, true);
}

}
