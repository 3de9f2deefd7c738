#pragma once

#include "engine/ui/Panel.h"

/// The sheet of the player's account, with the ways to its e-mail address, its password and its deletion.
class UserInfoPanel : public Panel {
public:
	void Created() override;
	void Frame() override;
};
