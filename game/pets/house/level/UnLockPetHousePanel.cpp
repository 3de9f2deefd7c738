/*
 * Asks the player to confirm opening the pet house: the costs appear on the first frame, and a
 * refused Unlock only brings a notice and leaves the screen open for another try.
 */
#include "game/pets/house/level/UnLockPetHousePanel.h"

#include "game/items/costs/CostLine.h"
#include "game/pets/house/level/PetHouseWorks.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(UnLockPetHousePanel)

void UnLockPetHousePanel::Created() {
	OnClick("True", &UnLockPetHousePanel::OnClickTrue);
	OnClick("False", &UnLockPetHousePanel::OnClose);
	OnClick("Ret", &UnLockPetHousePanel::OnClose);
}

void UnLockPetHousePanel::FirstFrame() { Find<CostList>("Costs")->Show(PetHouseWorks::CostOfUnlocking()); }

void UnLockPetHousePanel::OnClickTrue() {
	if (!PetHouseWorks::Unlock()) return Toast(Costs::NotEnough);
	Toast(Words::Unlocked);
	OnClose();
}
