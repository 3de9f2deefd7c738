#pragma once

#include "engine/ui/Panel.h"

#include <memory>

struct Pet;

/// The hero's pets on the character sheet: the one that fights beside him, those that defend the home, and all of the
/// pet house. Here they are fed, sent to fight or to rest, and set free.
class PetsPage : public Panel {
public:
	void Created() override;
	void Frame() override;
	void Open();

private:
	/// Where a pet stands in the list. Its entry is called by the number and its index there, "3_0".
	enum Kind { Fights = 1, DefendsHome, InPetHouse };

	void InitLeft_2();
	void ClonePetItem(int PetType, int PetIndex, Pet &pet);
	void InitRight_4();
	void SetPetBtnText();
	Kind ClickKind() const;
	std::shared_ptr<Pet> GetClickPet() const; ///< null when it has gone
	void OnClickPet(const std::string &key);
	void OnClickPetFeed();
	void OnClickPetBattle();
	void OnClickPetFree();
	void OnClickFreeTrue();
	void OnClickFreeFalse();
	void DeletePet();

	std::string ClickPetInfo;     ///< the chosen entry
	std::shared_ptr<Pet> leaving; ///< whom the question is about, wherever he stands in the list by then
};
