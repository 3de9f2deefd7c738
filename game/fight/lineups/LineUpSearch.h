#pragma once

#include "engine/ui/Panel.h"
#include "game/pets/widgets/PetFilter.h"
#include "game/save/Records.h"

#include <functional>

struct Pet;

/// The three buttons over the list of a line-up, and their pop-ups: which races, stars and species it shows, and in
/// which order.
class LineUpSearch : public Panel {
public:
	/// By power is none of the player's choices, but what some screens begin with.
	enum Order { ByPower, ByAwakening, ByLevel, ByStars };
	/// The best first.
	static void Sort(Records<Pet> &pets, int order);

	int sortType = ByAwakening;
	/// The species that the filter of names offers.
	std::vector<int> species;
	std::function<void()> filterChanged, orderChanged;

	void BeginWith(Order order);
	bool PassesRaceAndStars(int petID) const { return filter.Passes(petID); }
	bool PassesName(int petID) const;

	void Created() override;

private:
	void Bind(const char *button, const char *popUp, void (LineUpSearch::*fill)());
	/// Adds a choice that can be ticked to a part of a pop-up.
	void AddChoice(std::string_view list, int id, std::string label, bool isOn, std::function<void()> tapped);
	void InitSeachUI();
	void InitSeachUI_2();
	void InitSeachUI_3();
	void ShowGroup(std::string_view list, PetFilter::Group group);
	void ToggleKind(PetFilter::Group group, int value);
	void SetSearching_3Text();

	PetFilter filter;
	std::vector<int> petIDList; ///< the ticked species; without any, all pass
};
