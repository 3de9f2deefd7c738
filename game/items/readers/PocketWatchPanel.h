#pragma once

#include "game/ui/dialogs/Dialog.h"

/// A watch that stopped at an hour that means something. Each game has its own.
class PocketWatchPanel : public Dialog<PocketWatchPanel> {
public:
	void Created() override;
	void Init();
	static std::string GetTimeDEsc(int time); ///< in two digits

private:
	void OnClickBtn() { LoadPanel::ClosePanel(node); }
	void OnClickRet() { LoadPanel::ClosePanel(node); }
};
