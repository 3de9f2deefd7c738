#pragma once

#include "engine/base/Json.h"
#include "game/fight/lineups/LineUp.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>

namespace Museum {

/// The three line-ups that attack or guard, from where each can be changed; or those of somebody else, to be looked at.
class MuseumFormationPanel : public Dialog<MuseumFormationPanel> {
public:
	/// `closeCallback` hears whether any of them was changed.
	void Init(PetProjectionType museumPetProjectionType, std::function<void(bool formationChanged)> closeCallback = {});
	/// One as the game service has it, unpacked.
	void Init_Preview(std::string title, const Json &formation);

	void Created() override;
	void OnClickEditor(int formationIndex);
	void OnClose();

private:
	void InitFormation_Edit();
	NodeRef AddFormation(int index, int combat);
	NodeRef AddUnit(const NodeRef &item, const LineUp::Member &member);
	void OnClickHelp();

	PetProjectionType museumPetProjectionType = PetProjectionType::博物馆进攻;
	bool isPreview = false, formationChanged = false;
	std::function<void(bool)> closeCallback;
};

}
