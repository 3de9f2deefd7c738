#pragma once

#include "engine/ui/Panel.h"

/// The anvil: what the melting furnace has energy for is forged here, one piece at a press.
class AnvilPanel : public Panel {
public:
	void Created() override;
	void FirstFrame() override;

private:
	void Init();
	void InitLeft();
	void CloneItem(int EquipID);
	void InitRight();
	void ShowCount();
	void OnClickPropItem(int EquipID);
	void OnClickMake();
	void OnClickGoTo();
	void OnClose();

	int ClickEquipID = 0; ///< the chosen piece
};
