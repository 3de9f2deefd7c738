#include "game/pets/widgets/PetSearch.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/pet_def.h"
#include "tables/race_def.h"

COMPONENT_NAME(PetSearch)

namespace {

// Texts: the first of the three titles, and the one before the five counts of stars.
constexpr int GroupTitles = 1453, StarCounts = 1464;
constexpr const char *GroupNames[] = {"PetType", "AttType", "StarNum"};

std::string RaceName(int id) {
	auto *race = CSV::race_def::Find(id);
	return race ? DescFormat::GetDesc(race->race_name()) : "";
}

} // namespace

void PetSearch::Created() {
	OnClick("BG", &PetSearch::Toggle);
	for (int group = 0; group < GroupCount; group++)
		SetText(GroupNames[group] + std::string("Title"), Word(GroupTitles + group));
	OnClick("Close", &PetSearch::Toggle);
	for (int value = 1; value <= Choices; value++) {
		const std::string labels[] = {RaceName(value), Word(PetWords::AttackKinds + value), Word(StarCounts + value)};
		for (int group = 0; group < GroupCount; group++) {
			NodeRef button = PanelUtil::CloneObj(At("Item"), At(GroupNames[group]));
			button->name = AsText(value);
			button->Find<Text>("Text")->text = labels[group];
			button->Find<Button>("")->click.Add([=, this] { Choose(group, value); });
		}
	}
}

NodeRef PetSearch::ButtonOf(int group, int value) const { return At(GroupNames[group])->At(AsText(value)); }

void PetSearch::Toggle() {
	node->Show(!node->Shown());
	if (node->Visible()) ShowChoice();
}

void PetSearch::Choose(int group, int value) {
	if (chosen[group].erase(value) == 0) {
		if (!several) chosen[group].clear();
		chosen[group].insert(value);
	}
	ShowChoice();
	changed();
}

void PetSearch::ShowChoice() {
	for (int group = 0; group < GroupCount; group++)
		for (int value = 1; value <= Choices; value++) ShowAsTab(ButtonOf(group, value), chosen[group].contains(value));
}

void PetSearch::Clear() {
	chosen = {};
	if (node->Visible()) ShowChoice();
}

bool PetSearch::Passes(int petID) const {
	auto *species = CSV::pet_def::Find(petID);
	auto allows = [&](Group group, int value) { return chosen[group].empty() || chosen[group].contains(value); };
	return species && allows(Race, species->pet_type()) && allows(AttackKind, species->atk_type()) &&
	       allows(Stars, species->star_level());
}
