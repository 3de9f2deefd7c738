#pragma once

#include "game/home/invasion/InvasionDialog.h"

struct Pet;

/// Gives a guard the items that make it stronger for good.
class HomePetStrengthPanel : public InvasionDialog<HomePetStrengthPanel> {
public:
	void Init(std::shared_ptr<Pet> pet);

private:
	void InitAttrib();
	void InitPropList();
	/// The text that says why the chosen item cannot be used; 0 when it can.
	int Refusal() const;
	void OnClickDropItem(int itemID);
	void InitPropEffect();
	void OnClickUseBtn();

	std::shared_ptr<Pet> ThisPet;
	int chosenItem = 0;
};
