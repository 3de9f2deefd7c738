#pragma once

#include "game/save/screens/TransferPanel.h"

/// Sends all saves of this device to the support's server, or fetches those that the support has put there.
class GMPanel : public TransferPanel {
public:
	void Created() override;
	void Frame() override;
	void Removed() override;

protected:
	void SetResult(bool success) override;

private:
	void ShowPage(std::string_view page); ///< "1" the notice, "2" the choice
	void Choose(int type);
	void Confirm();
	void Close();
	/// Names the player's folder on the server; empty when nobody is logged in.
	static std::string LoginID();

	int UpType = 1; ///< 1 sends, 2 fetches
	std::string ResultString;
};
