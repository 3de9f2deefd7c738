/*
 * Keeps the player's choice of races, stars, species and order for a list of pets, and fills the
 * three pop-ups where it is made. Created ties a button to each pop-up, which is filled anew when
 * that button is tapped. A tap on a choice changes the stored state first and then calls
 * filterChanged or orderChanged, so a listener that asks for the filters or sortType gets the new
 * answer. Nothing here sorts by itself: Sort is static and left to the caller.
 */
#include "game/fight/lineups/LineUpSearch.h"

#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/arena/PVPModule.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/Pet.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <array>

COMPONENT_NAME(LineUpSearch)
SCREEN(LineUpSearch, .taps = Screen::Free)

namespace {

enum : int { Filter = 1452, SortedBy = 2516, Sorting = 2564, Names = 2567 };
constexpr int OrderNames[] = {2353, 3264, 2568};
constexpr const char *SpeciesList = "SearchUI2/Scroll View/Viewport/Content";

using WorldRecords::Has;

} // namespace

void LineUpSearch::Sort(Records<Pet> &pets, int order) {
	// Compares the arrays field by field, greatest first. ByAwakening puts 0 in front for every
	// pet, so awakenLv decides: of two pets with awakenLv 3 and levels 40 and 50, the one with 50
	// comes first. Pets equal in all five fields keep their order.
	std::ranges::stable_sort(pets, std::greater<>(), [=](const auto &pet) {
		int first = order == ByPower   ? PVPModule::GetCombat(*pet, true)
		            : order == ByLevel ? pet->StarStrengthenLV
		            : order == ByStars ? pet->StarLv
		                               : 0;
		return std::array{first, pet->awakenLv, pet->StarStrengthenLV, pet->StarLv, pet->ID};
	});
}

void LineUpSearch::BeginWith(Order order) {
	sortType = order;
	SetSearching_3Text();
}

bool LineUpSearch::PassesName(int petID) const { return petIDList.empty() || Has(petIDList, petID); }

void LineUpSearch::Created() {
	Bind("Searching", "SearchUI", &LineUpSearch::InitSeachUI);
	Bind("Searching2", "SearchUI2", &LineUpSearch::InitSeachUI_2);
	Bind("Searching3", "SearchUI3", &LineUpSearch::InitSeachUI_3);
	SetText("Searching/Text", Word(Filter));
	SetText("Searching2/Text", Word(Names));
	SetText("SearchUI/Title_1", PetFilter::Title(PetFilter::Race));
	SetText("SearchUI/Title_3", PetFilter::Title(PetFilter::Stars));
	SetSearching_3Text();
}

void LineUpSearch::Bind(const char *button, const char *popUp, void (LineUpSearch::*fill)()) {
	NodeRef shown = At(popUp);
	shown->Find<Button>("BG")->click.Add([=] { shown->Show(false); });
	OnClick(button, [=, this] {
		if (GuidePanel::Me) return;
		// The same button opens and closes, and the fill after it runs both times.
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
	ShowGroup("SearchUI/PetType", PetFilter::Race);
	ShowGroup("SearchUI/Star", PetFilter::Stars);
}

void LineUpSearch::ShowGroup(std::string_view list, PetFilter::Group group) {
	DeleteNoUsePanel::DeleteChild(At(list), "");
	for (int value = 1; value <= PetFilter::Choices; value++)
		AddChoice(list, value, PetFilter::Label(group, value), filter.IsChosen(group, value),
		          [=, this] { ToggleKind(group, value); });
}

void LineUpSearch::ToggleKind(PetFilter::Group group, int value) {
	filter.Flip(group, value);
	// Drops ticked species that the new races and stars rule out. If that empties the list,
	// PassesName lets every species through again.
	std::erase_if(petIDList, [this](int petID) { return !PassesRaceAndStars(petID); });
	InitSeachUI();
	if (filterChanged) filterChanged();
}

/// A species that is ticked stays on offer when its last pet is placed, or the tick could not be taken back.
void LineUpSearch::InitSeachUI_2() {
	DeleteNoUsePanel::DeleteChild(At(SpeciesList), "");
	std::vector<int> offered = species;
	for (int id : petIDList) WorldRecords::AddOnce(offered, id);
	At("SearchUI2/Nobody")->Show(offered.empty());
	for (int id : offered)
		AddChoice(SpeciesList, id, DescFormat::GetDesc(CSV::pet_def::Get(id)->pet_name()), Has(petIDList, id),
		          [=, this] {
			          // Nothing erased means it was not ticked yet, so the tap ticks it. Just this
			          // tick is updated, found by the id that AddChoice gave as name.
			          if (std::erase(petIDList, id) == 0) petIDList.push_back(id);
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
	// ByPower is 0 and has no entry in OrderNames, so it must be caught before the index is
	// formed; ByAwakening, which is 1, takes entry 0.
	SetText("Searching3/Text",
	        sortType == ByPower ? Word(Sorting) : Format(Word(SortedBy), Word(OrderNames[sortType - 1])));
}
