#pragma once

#include "game/home/invasion/InvasionDialog.h"

struct Pet;

/// Tells about a pet on guard. Heals it for gold; revives it for materials or, in the middle of a run, for diamonds.
class HomePetInfoPanel : public InvasionDialog<HomePetInfoPanel> {
public:
	void InitHomePet(std::shared_ptr<Pet> pet);
	/// Brings it back to life, once that is paid.
	static void PetRevive(Pet &pet, int diamonds = 0);

	void Created() override;
	void Frame() override;

private:
	void InitTop();
	void InitMain_4();
	void SetBtn();
	void InitHintUI();
	void InitAIHintUI();
	void OnClickUse();
	void Revive();

	std::shared_ptr<Pet> ThisPet;
};
