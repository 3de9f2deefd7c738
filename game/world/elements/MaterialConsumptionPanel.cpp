/*
 * Asks the player to confirm a list of materials. Init keeps the list and the action; the confirm
 * button checks the list again, closes the panel and then runs the action.
 */
#include "game/world/elements/MaterialConsumptionPanel.h"

#include "game/app/Words.h"
#include "game/items/costs/CostLine.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(MaterialConsumptionPanel)

namespace {
enum : int { Lacking = 610 };
}

void MaterialConsumptionPanel::Created() {
	SetText("Heading", Word(Words::Materials));
	SetText("True/Text", Word(Words::Confirm));
	SetText("False/Text", Word(Words::Cancel));
	OnClick("True", &MaterialConsumptionPanel::OnClickTrue);
	OnClick("False", &MaterialConsumptionPanel::OnClose);
	OnClick("Ret", &MaterialConsumptionPanel::OnClose);
}

void MaterialConsumptionPanel::Init(std::string Title, std::string Desc, Costs materials,
                                    std::function<void()> action) {
	this->materials = std::move(materials);
	callBack = std::move(action);
	// A description that equals the title is left out, so it does not stand there twice. This has
	// to come before the title is moved away below.
	SetText("Desc", Desc == Title ? "" : std::move(Desc));
	SetText("Title", std::move(Title));
	Find<CostList>("Materials")->Show(this->materials);
}

void MaterialConsumptionPanel::OnClickTrue() {
	// With something lacking, the panel stays open and the action does not run.
	if (!materials.AreMet()) return Toast(Lacking);
	OnClose();
	if (callBack) callBack();
}
