#pragma once

#include "engine/ui/Panel.h"
#include "game/pets/lineups/PetProjectionType.h"

struct Pet;
struct Sprite;
namespace CSV {
class pet_def;
}

/// One pet in a list or a slot: its icon in the colour of its awakening, its race, name, level and stars, where it
/// serves, and its lock. Layouts place it with <pet>, or without name and stars with <pet style="icon">.
class PetCell : public Panel {
public:
	float speed = 0.5f; ///< of the blinking, in opacity a second
	FIELDS(speed)

	/// `fighting` are the line-ups whose members count as fighters where the cell is shown.
	void Show(const Pet &pet, const std::vector<PetProjectionType> &fighting = {PetProjectionType::出战});
	/// As the codex has it: with a lock while it cannot be caught, or kept a secret until then.
	void ShowSpecies(const CSV::pet_def &species);
	/// A slot that waits to be filled.
	void ShowEmpty();
	/// One that tells what it takes.
	void ShowWanted(const Sprite *picture, Color tint);
	/// What stands in the place of a pet, such as an item.
	void ShowOther(const Sprite *picture, std::string name, std::string caption, Color tint = {});

	/// The line that tells the level, unless told otherwise.
	void SetCaption(std::string caption);
	void Select(bool on);
	/// Lets the icon fade out and in.
	void Blink(bool on);
	/// Takes the place of an earlier handler.
	void OnTap(std::function<void()> handler);

	void Frame() override;

private:
	void ShowDuties(const Pet &pet, const std::vector<PetProjectionType> &fighting);
	bool blinks = false, fades = true;
};

/// Shows a pet in a picture, in the colour of its awakening.
void ShowPetIcon(NodeRef picture, const Pet &pet);
/// Shows so many of the six stars of a <stars> element.
void ShowStars(NodeRef stars, int count);
/// Shows the sign of a species' race in a picture; hides the picture when there is none.
void ShowRace(NodeRef picture, int petID);
