#pragma once

#include "game/home/invasion/InvasionDialog.h"

struct Pet;

/// Revives a fallen guard for materials. Opened by its name only.
class RevivePanel : public InvasionDialog<RevivePanel> {
public:
	void Init(std::shared_ptr<Pet> pet);
};
