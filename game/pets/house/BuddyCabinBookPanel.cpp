/*
 * Lists species of pets as cells that lead to their pages. Init_All or Init_Selected fills IDList,
 * and InitLeft narrows it by the table and the search, again whenever the search changes.
 */
#include "game/pets/house/BuddyCabinBookPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/pets/house/BuddyCabinInfoPanel.h"
#include "game/pets/widgets/PetSearch.h"
#include "game/pets/widgets/PetTexts.h"
#include "tables/pet_def.h"

COMPONENT_NAME(BuddyCabinBookPanel)

static constexpr int Codex = 1451; // a text

void BuddyCabinBookPanel::Created() {
	search = Find<PetSearch>("Search");
	// Only the list is built anew, so a title given by Init_Selected survives a search.
	search->changed.Add([this] { InitLeft(); });
	OnClick("SearchBtn", [this] { search->Toggle(); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void BuddyCabinBookPanel::Init_All() {
	IDList.clear();
	for (const auto &species : CSV::pet_def::ms_table)
		if (species.is_show_in_book() == 1) IDList.push_back(species.id());
	Init();
}

void BuddyCabinBookPanel::Init_Selected(std::string title, std::vector<int> ids) {
	IDList = std::move(ids);
	Init();
	// Must follow Init, which writes the common title.
	SetText("Title", std::move(title));
}

void BuddyCabinBookPanel::Init() {
	SetText("Title", Word(Codex));
	InitLeft();
}

void BuddyCabinBookPanel::InitLeft() {
	std::vector<int> listed;
	// Walks the table and not IDList, so the cells stand in the order of the table, and an id
	// given twice appears once.
	for (const auto &species : CSV::pet_def::ms_table)
		if (species.is_display() == 1 && Util::ArrayContain(IDList, species.id()) && search->Passes(species.id()))
			listed.push_back(species.id());
	SetText("Null", listed.empty() ? Word(PetWords::NoneMatches) : "");
	BuddyCabinInfoPanel::ListSpecies(listed, At("Item"), At("Scroll View/Viewport/Content"));
}
