#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The hall of a strengthen building on the world map, with its two doors: in building 1 to the hero's room and the
/// estate, in the other to the rooms for equipment and pets.
class IntoStrengthenPanel : public Dialog<IntoStrengthenPanel> {
public:
	void Init(int BuildID);

	void Created() override;

private:
	void OnClickIntoBtn();

	int buildID = 0;
	int ClickIndex = 1; ///< the chosen door, 1 or 2
};
