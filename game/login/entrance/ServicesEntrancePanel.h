#pragma once

#include "game/login/ConsentPanel.h"

/// The first screen of the builds with the game's own accounts: consent, and the ways to log in.
class ServicesEntrancePanel : public ConsentPanel {
public:
	void Created() override;
	void Frame() override { SetAgreeState(); }
};
