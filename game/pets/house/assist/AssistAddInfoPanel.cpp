/*
 * Lists the assist bonus for each kind of attack, once on creation, and closes by either button.
 */
#include "game/pets/house/assist/AssistAddInfoPanel.h"

#include "game/items/info/AttribRows.h"
#include "game/pets/PetSums.h"
#include "game/units/Attributes.h"

COMPONENT_NAME(AssistAddInfoPanel)

void AssistAddInfoPanel::Created() {
	AttribRows rows{PetSums::GetAssistFightingAttrib};
	// The first child belongs to FirstAttack, so the layout needs a child for each number up to
	// LastAttack.
	for (int id = Attributes::FirstAttack; id <= Attributes::LastAttack; id++)
		At("Attacks")->Child(id - Attributes::FirstAttack)->Find<Text>("")->text = rows.Line(id);
	for (const char *button : {"True", "Ret"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
}
