#pragma once

#include "game/modes/museum/collection/MuseumPropList.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// What the player has for the museum: to look at, or to choose an exhibit for a showcase.
class MuseumBackpackPanel : public Dialog<MuseumBackpackPanel> {
public:
	void Init_Backpack();
	/// Only one kind is offered. `selected` gets a thing of type -1 for an empty showcase.
	void Init_ShowroonSelect(MuseumPropList::Kind kind, std::function<void(const MuseumProp &)> selected);

	void Created() override;

private:
	Ref<MuseumPropList> list;
};

}
