#pragma once

#include "game/save/screens/TransferPanel.h"

/// Sends the saves of this device to the support, with a description of what went wrong. Opened by its name only.
class BugPanel : public TransferPanel {
public:
	void Created() override;

	void OnClickBtn();
	void OnClickEmailTrueBtn();
	void OnClickEmailFalseBtn();
	void OnClickReslutBtn();
	void OnClose();
	static bool IsEmail(const std::string &text);

protected:
	void SetResult(bool success) override;
};
