#pragma once

#include "engine/ui/Panel.h"
#include "game/pets/growth/awakening/AwakenPlans.h"

/// The page on which many pets are awakened at once. The player chooses a step from one level to the next, and ticks
/// off the pets that can take it; their materials have been chosen so that all of them can together.
class OneKeyAwakening : public Panel {
public:
	Signal<> awakened;

	/// At the first step that a pet can take.
	void Begin();

	void Created() override;

private:
	struct Entry {
		AwakenPlan plan;
		NodeRef row;
		bool isChosen = false;
	};

	/// A step is known by the level that it starts from.
	void ShowStep(int from);
	void ShowSteps();
	void AddEntry(const AwakenPlan &plan);
	void ShowChoice();
	std::vector<AwakenPlan> Chosen() const;
	void OnClickEntry(size_t place);
	void OnClickAll();
	void OnClickOneKeyAwaken();
	void OneKeyAwaken();

	int step = 0;
	std::vector<Entry> entries;
	bool allAreChosen = false; ///< by the button for it
};
