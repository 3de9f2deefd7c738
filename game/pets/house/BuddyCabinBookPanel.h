#pragma once

#include "game/ui/dialogs/Dialog.h"

class PetSearch;

/// The codex: all species of pets, those that cannot be caught yet with a lock. Each leads to its page.
class BuddyCabinBookPanel : public Dialog<BuddyCabinBookPanel> {
public:
	void Init_All();
	/// Only these species, under a title of their own.
	void Init_Selected(std::string title, std::vector<int> IDList);

	void Created() override;

private:
	void Init();
	void InitLeft();

	std::vector<int> IDList;
	Ref<PetSearch> search;
};
