#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Tells what has followed from beating a boss.
class KillBossHintInfoPanel : public Dialog<KillBossHintInfoPanel> {
public:
	/// The title may be empty.
	void Init(std::string title, std::string desc, bool IsHaveRet);

	void Created() override;
};
