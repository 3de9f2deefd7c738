#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <memory>

struct Pet;

/// Gives a pet further stars, one at a time.
class BuddyCabinAddStarPanel : public Dialog<BuddyCabinAddStarPanel> {
public:
	void Init(std::shared_ptr<Pet> p);

	void Created() override;

private:
	bool HasAllStars() const;
	void Refresh();
	void ShowGains();
	void OnClickLvUpBtn();
	void OnClose();

	std::shared_ptr<Pet> pet;
};
