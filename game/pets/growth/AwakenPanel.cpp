/*
 * Runs the dialog's two tabs, of which one page shows at a time, and the red dots on them. Init
 * comes before the first frame and only stores the chosen pet; FirstFrame then hands it to the
 * single page. The awakening itself is left to the pages, which report back through their awakened
 * events.
 */
#include "game/pets/growth/AwakenPanel.h"

#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/pets/PetLeaving.h"
#include "game/pets/growth/awakening/AwakenPlans.h"
#include "game/pets/growth/awakening/OneKeyAwakening.h"
#include "game/pets/growth/awakening/SingleAwakening.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/save/GameInfoData.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/PetData.h"

COMPONENT_NAME(AwakenPanel)
SCREEN(AwakenPanel, .hidesHealth = true)

void AwakenPanel::OpenFor(std::shared_ptr<Pet> pet) {
	if (auto panel = Open<AwakenPanel>()) panel->Init(std::move(pet), false);
}

void AwakenPanel::Created() {
	single = Find<SingleAwakening>("Single");
	oneKey = Find<OneKeyAwakening>("OneKey");
	single->chooser = Find<AwakenChooser>("Chooser");
	// An awakening on one page can change what is possible on the other, so each updates the dot
	// on the other's tab.
	single->awakened.Add([this] { At("OneKeyTop/RedPoint")->Show(PetData::IsPetAwaken()); });
	oneKey->awakened.Add([this] { At("SingleTop/RedPoint")->Show(PetData::IsPetAwaken()); });
	OnClick("SingleTop", &AwakenPanel::OnClickPetAwakenTop);
	OnClick("OneKeyTop", &AwakenPanel::OnClickPetOneKeyAwakenTop);
	OnClick("Ret", &AwakenPanel::OnClickClose);
}

void AwakenPanel::Init(bool redPoint) {
	At("OneKeyTop/RedPoint")->Show(redPoint && AwakenPlans::HeroIsHome() && PetData::IsPetAwaken());
}

void AwakenPanel::Init(std::shared_ptr<Pet> pet, bool redPoint) {
	Init(redPoint);
	firstChosen = std::move(pet);
}

void AwakenPanel::FirstFrame() {
	// Duties and placements are refreshed before the page begins, so that it does not start from
	// old ones.
	PetLeaving::UpdateDuties();
	PetData::GetNewFightPetProjection(GameInfoData::Me->newFightTypeSystem->UnitList, PetProjectionType::航海日志);
	ShowPage(true);
	single->Begin(std::move(firstChosen));
}

void AwakenPanel::ShowPage(bool isSingle) {
	ShowAsTab(At("SingleTop"), isSingle);
	ShowAsTab(At("OneKeyTop"), !isSingle);
	// The dot on a tab goes out once its page is opened.
	At(isSingle ? "SingleTop/RedPoint" : "OneKeyTop/RedPoint")->Show(false);
	single->node->Show(isSingle);
	oneKey->node->Show(!isSingle);
}

void AwakenPanel::OnClickPetAwakenTop() {
	ShowPage(true);
	// Coming back by the tab begins without a chosen pet.
	single->Begin(nullptr);
}

void AwakenPanel::OnClickPetOneKeyAwakenTop() {
	PlayerData::Me->isHaveAbleAwakenPet = false;
	ShowPage(false);
	oneKey->Begin();
}

void AwakenPanel::OnClickClose() {
	LoadPanel::ClosePanel(node);
	// The list of pets need not be open behind this dialog.
	if (BuddyCabinListPanel::Me) BuddyCabinListPanel::Me->Redraw();
	PetRecords::Me->SyncPetData();
}
