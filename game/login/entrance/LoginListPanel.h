#pragma once

#include "engine/ui/Panel.h"

/// The choice between a password and WeChat.
class LoginListPanel : public Panel {
public:
	void Created() override;
};
