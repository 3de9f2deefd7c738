#pragma once

#include "engine/ui/Panel.h"

/// Lets the player go on as another hero whom he owns, once in five minutes. Level and belongings stay. Opened by its
/// name only.
class ChangeRolePanel : public Panel {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	void InitRoleUI();
	void InitRoleLeft();
	void InitRoleRight();
	void SetRoleBtn();
	void OnClickRoleItem(int role);
	void OnClickRoleUse();
	void OnClickRoleInfo();
	void OnClose();

	int ClickIndex = 0; ///< the chosen role
};
