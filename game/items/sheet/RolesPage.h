#pragma once

#include "engine/ui/Panel.h"

/// The heroes that there are, on the character sheet. The player can go on as another one whom he owns.
class RolesPage : public Panel {
public:
	void Created() override;
	void Frame() override;
	void InitRoleUI();

private:
	void InitRoleLeft();
	void InitRoleRight();
	void OnClickRoleItem(int role);
	void OnClickRoleUse();
	void OnClickRoleInfo();

	int ClickIndex = 0; ///< the chosen one
};
