/*
 * Builds one button for each choice when created and keeps the choices in `filter`. A tap goes
 * through Choose, which changes the filter, redraws the buttons and then raises `changed`, upon
 * which a list can ask Passes again. The buttons are named by their values, "1" to "5", and
 * ShowChoice finds them by these names.
 */
#include "game/pets/widgets/PetSearch.h"

#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Pet.h"

COMPONENT_NAME(PetSearch)
SCREEN(PetSearch, .taps = Screen::Free)

static constexpr const char *GroupNames[] = {"PetType", "AttType", "StarNum"};
static constexpr int OwnStars = 2568; ///< a text

// Passing 0 makes the filter fall back on the stars of the species.
bool PetSearch::Passes(const Pet &pet) const { return filter.Passes(pet.ID, ownStars ? pet.StarLv : 0); }

void PetSearch::Created() {
	OnClick("BG", &PetSearch::Toggle);
	OnClick("Close", &PetSearch::Toggle);
	for (auto group : PetFilter::Groups) {
		SetText(GroupNames[group] + std::string("Title"), PetFilter::Title(group));
		for (int value = 1; value <= PetFilter::Choices; value++) {
			NodeRef button = PanelUtil::CloneObj(At("Item"), At(GroupNames[group]));
			button->name = AsText(value);
			button->Find<Text>("Text")->text = PetFilter::Label(group, value);
			button->Find<Button>("")->click.Add([=, this] { Choose(group, value); });
		}
	}
	// Must follow the loop, which has just written the common title of the stars.
	if (ownStars) SetText("StarNumTitle", Word(OwnStars));
}

void PetSearch::Toggle() {
	node->Show(!node->Shown());
	if (node->Visible()) ShowChoice();
}

void PetSearch::Choose(PetFilter::Group group, int value) {
	// Without `several` a tap can also take back another choice of the group, so all buttons are
	// redrawn and not just this one.
	filter.Flip(group, value, several);
	ShowChoice();
	changed();
}

void PetSearch::ShowChoice() {
	for (auto group : PetFilter::Groups)
		for (int value = 1; value <= PetFilter::Choices; value++)
			ShowAsTab(At(GroupNames[group])->At(AsText(value)), filter.IsChosen(group, value));
}

void PetSearch::Clear() {
	filter = {};
	// A hidden panel needs no redrawing here, since Toggle does it on opening.
	if (node->Visible()) ShowChoice();
}
