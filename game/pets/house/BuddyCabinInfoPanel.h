#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <vector>

struct Pet;
namespace CSV {
class pet_def;
}

/// A page of the codex: what a new pet of a species is like, and how to come by one. Of a secret species it shows only
/// the shape, the skill and the conditions, until these are met.
class BuddyCabinInfoPanel : public Dialog<BuddyCabinInfoPanel> {
public:
	void Init(int petID);
	/// Fills a list with copies of a <pet>, each called by its species and leading to its page.
	static void ListSpecies(const std::vector<int> &ids, NodeRef item, NodeRef list);

	void Created() override;

private:
	/// The text, or question marks in its place.
	std::string Told(std::string text) const;
	void InitLeft();
	void InitRightUp(Pet &pet);
	void InitRightCenter();
	void InitRightGetWay();

	const CSV::pet_def *pet_Def = nullptr;
	bool IsUnknow = false;
};
