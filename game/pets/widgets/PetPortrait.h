#pragma once

#include "engine/ui/Panel.h"

struct Pet;

/// A pet shown large, with its name, a line about it and its stars. Layouts place it with <petportrait>.
class PetPortrait : public Panel {
public:
	/// With its level and the highest that it can reach now.
	void Show(const Pet &pet);
	/// A new one of the species.
	void ShowSpecies(int petID);
	/// Only the shape of a species, under that name.
	void ShowSecret(int petID, std::string name);
	void SetName(std::string name) { SetText("Name", std::move(name)); }
};
