#pragma once

#include "game/home/invasion/InvasionDialog.h"

struct Pet;

/// Lists the pets that guard the home and those that could, and leads to their training and to more places.
class HomePetListPanel : public InvasionDialog<HomePetListPanel> {
public:
	void InitLimitNum();
	void InitRight();

	void Created() override;
	void FirstFrame() override;

private:
	void InitLeft();
	void OnClickAddLimit();

	std::shared_ptr<Pet> chosen;
};
