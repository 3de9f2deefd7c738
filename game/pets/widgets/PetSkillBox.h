#pragma once

#include "engine/ui/Panel.h"

#include <memory>

struct Pet;
struct Sprite;

/// What a pet can do: its skill in formation fights or, for one that only guards the home, its way of doing so.
/// Layouts place it with <petskill>.
class PetSkillBox : public Panel {
public:
	/// The skills of a pet that `isOwned` can be switched off in the pop-up that the box leads to.
	void Show(const std::shared_ptr<Pet> &pet, bool isOwned);

private:
	void Fill(const Sprite *icon, std::string name, std::string desc);
};
