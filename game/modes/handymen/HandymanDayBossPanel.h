#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Something has followed a helper home: the boss of the day. It is fought twice, and nobody can decline.
class HandymanDayBossPanel : public Dialog<HandymanDayBossPanel> {
public:
	enum Entry { Comes = 1, ComesAgain };
	void Init(int IntoType);

	void Created() override;

private:
	Task Announce();
	void InitBossInfo();
	static void OnClickTruebtn();
	void OnClickFalseBtn();
};
