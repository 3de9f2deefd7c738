#pragma once

#include "game/ui/dialogs/Dialog.h"
#include "game/world/riddles/station/Evolution.h"

/// A device that turns a pet into another kind: the choice of pet and kind, the waiting, and the result.
class EvolvePanel : public Dialog<EvolvePanel> {
public:
	void Init(EvolveData &data, int deviceID);

	void Created() override;

private:
	void InitContent();
	void Select(std::shared_ptr<Pet> pet);
	void AddTarget(const CSV::pet_evolve &target);
	void OnClickEvolve(const CSV::pet_evolve &target);
	void OnClickTarget(int target);
	Task InitEvolving();
	void OnClickReceive();
	void OnClose() { LoadPanel::ClosePanel(node); }

	EvolveData *evolveData = nullptr;
	int deviceID = 0;
	std::shared_ptr<Pet> SelectPet;
};
