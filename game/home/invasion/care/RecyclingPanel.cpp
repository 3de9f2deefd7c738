/*
 * Takes a building or a pet off the map once the player confirms. The tick decides between the
 * single one and all of its kind. Recycle is static and redraws the home panel, so it works
 * without this dialog too.
 */
#include "game/home/invasion/care/RecyclingPanel.h"

#include "game/app/Words.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"

COMPONENT_NAME(RecyclingPanel)

void RecyclingPanel::Init(std::shared_ptr<DefenseBuild> build, std::shared_ptr<Pet> pet) {
	constexpr int AboutBuilding = 1827, AboutPet = 1828;
	NodeRef tick = At("OneKey/Mark");
	SetText("Desc", Word(pet ? AboutPet : AboutBuilding));
	OnClick("OneKey", [tick] { tick->Show(!tick->Shown()); });
	OnClick("FalseBtn", &RecyclingPanel::OnClose);
	// Copies of both pointers keep their objects alive until the tap, and the tick is read only
	// then.
	OnClick("TrueBtn", [=, this] {
		Recycle(build, pet, tick->Shown());
		OnClose();
	});
}

void RecyclingPanel::Recycle(const std::shared_ptr<DefenseBuild> &build, const std::shared_ptr<Pet> &pet,
                             bool IsOneKey) {
	// A given pet takes precedence over a building.
	if (pet)
		IsOneKey ? PetData::RecyclingAllPet(InvasionRecords::Invasion().MapID) : HomeGuards::Withdraw(pet);
	else
		IsOneKey ? DefendBuildModule::RecyclingAllBuild() : DefendBuildModule::Recycle(build);
	if (HomePanel::Me) HomePanel::Me->Redraw();
}
