#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Tells what has followed from beating a boss.
class KillBossHintInfoPanel : public Dialog<KillBossHintInfoPanel> {
public:
	/// The title may be empty.
	void Init(std::string title, std::string desc, bool IsHaveRet);
	/// Asks for a rating, once all rewards of the first achievements are taken.
	static void ShowEvaluatePanel();

	void Created() override;
};
