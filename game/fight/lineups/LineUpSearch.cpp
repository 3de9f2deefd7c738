#include "game/fight/lineups/LineUpSearch.h"

#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/Pet.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/pet_def.h"
#include "tables/race_def.h"

#include <algorithm>
#include <array>

COMPONENT_NAME(LineUpSearch)

namespace {

enum Texts : int { Filter = 1452, RaceTitle = 1453, StarsTitle = 1455, OneStar = 1465, SortedBy = 2516, Names = 2567 };
constexpr int OrderNames[] = {2353, 2286, 2568};
constexpr int Races = 5, MostStars = 5;
constexpr const char *SpeciesList = "SearchUI2/Scroll View/Viewport/Content";

using WorldRecords::Has;

bool Passes(const std::vector<int> &filter, int id) { return filter.empty() || Has(filter, id); }

void Flip(std::vector<int> &filter, int id) {
	if (std::erase(filter, id) == 0) filter.push_back(id);
}

} // namespace

void LineUpSearch::Sort(Records<Pet> &pets, int order) {
	std::ranges::stable_sort(pets, std::greater<>(), [=](const auto &pet) {
		int first = order == ByLevel ? pet->StarStrengthenLV : order == ByStars ? pet->StarLv : 0;
		return std::array{first, pet->awakenLv, pet->StarStrengthenLV, pet->StarLv, pet->ID};
	});
}

bool LineUpSearch::PassesRaceAndStars(int petID) const {
	auto *row = CSV::pet_def::Find(petID);
	return row && Passes(petTypeList, row->pet_type()) && Passes(starNumList, row->star_level());
}

bool LineUpSearch::PassesName(int petID) const { return Passes(petIDList, petID); }

void LineUpSearch::Created() {
	Bind("Searching", "SearchUI", &LineUpSearch::InitSeachUI);
	Bind("Searching2", "SearchUI2", &LineUpSearch::InitSeachUI_2);
	Bind("Searching3", "SearchUI3", &LineUpSearch::InitSeachUI_3);
	SetText("Searching/Text", Word(Filter));
	SetText("Searching2/Text", Word(Names));
	SetText("SearchUI/Title_1", Word(RaceTitle));
	SetText("SearchUI/Title_3", Word(StarsTitle));
	SetSearching_3Text();
}

void LineUpSearch::Bind(const char *button, const char *popUp, void (LineUpSearch::*fill)()) {
	NodeRef shown = At(popUp);
	shown->Find<Button>("BG")->click.Add([=] { shown->Show(false); });
	OnClick(button, [=, this] {
		if (GuidePanel::Me) return;
		shown->Show(!shown->Shown());
		(this->*fill)();
	});
}

void LineUpSearch::AddChoice(std::string_view list, int id, std::string label, bool isOn,
                             std::function<void()> tapped) {
	NodeRef choice = PanelUtil::CloneObj(At("Item"), At(list));
	choice->name = AsText(id);
	choice->Find<Text>("Text")->text = std::move(label);
	choice->At("Tick")->Show(isOn);
	choice->Get<Button>()->click.Add(std::move(tapped));
}

void LineUpSearch::InitSeachUI() {
	for (const char *list : {"SearchUI/PetType", "SearchUI/Star"}) DeleteNoUsePanel::DeleteChild(At(list), "");
	for (int race = 1; race <= Races; race++) {
		auto *row = CSV::race_def::Find(race);
		AddChoice("SearchUI/PetType", race, row ? DescFormat::GetDesc(row->race_name()) : "", Has(petTypeList, race),
		          [=, this] { ToggleKind(petTypeList, race); });
	}
	for (int stars = 1; stars <= MostStars; stars++)
		AddChoice("SearchUI/Star", stars, Word(OneStar + stars - 1), Has(starNumList, stars),
		          [=, this] { ToggleKind(starNumList, stars); });
}

void LineUpSearch::ToggleKind(std::vector<int> &filter, int id) {
	Flip(filter, id);
	std::erase_if(petIDList, [this](int petID) { return !PassesRaceAndStars(petID); });
	InitSeachUI();
	if (filterChanged) filterChanged();
}

/// A species that is ticked stays on offer when its last pet is placed, or the tick could not be taken back.
void LineUpSearch::InitSeachUI_2() {
	DeleteNoUsePanel::DeleteChild(At(SpeciesList), "");
	std::vector<int> offered = species;
	for (int id : petIDList) WorldRecords::AddOnce(offered, id);
	for (int id : offered)
		AddChoice(SpeciesList, id, DescFormat::GetDesc(CSV::pet_def::Get(id)->pet_name()), Has(petIDList, id),
		          [=, this] {
			          Flip(petIDList, id);
			          At(SpeciesList)->At(AsText(id))->At("Tick")->Show(Has(petIDList, id));
			          if (filterChanged) filterChanged();
		          });
}

void LineUpSearch::InitSeachUI_3() {
	DeleteNoUsePanel::DeleteChild(At("SearchUI3/Orders"), "");
	for (int order : {ByAwakening, ByLevel, ByStars})
		AddChoice("SearchUI3/Orders", order, Word(OrderNames[order - 1]), order == sortType, [=, this] {
			sortType = order;
			InitSeachUI_3();
			SetSearching_3Text();
			if (orderChanged) orderChanged();
		});
}

void LineUpSearch::SetSearching_3Text() {
	SetText("Searching3/Text", Format(Word(SortedBy), Word(OrderNames[sortType - 1])));
}
