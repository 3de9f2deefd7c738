#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The giant boss of the week. Each lost fight takes a written challenge, and leaves it with its wounds.
class HandymanBigBossPanel : public Dialog<HandymanBigBossPanel> {
public:
	void Init();
	/// Offers challenges for diamonds or an advert.
	void InitBuyPropUI();

	void Created() override;
	void Frame() override;

private:
	void OnClickFigthBtn();
	void OnClickAdBtn();
	static void OnClickPropExpBtn();
};
