#pragma once

#include "engine/ui/Panel.h"
#include "game/login/LoginWays.h"
#include "game/login/accounts/AreaData.h"

/// The last step of every login: the player chooses an area, and its game server sends his login data. On the desktop's
/// own channel it chooses by itself, unseen.
class SelectAreaBase : public Panel {
public:
	/// Opens it, as "SelectAreaPanel", for an account that has logged in that way.
	static void SelectArea(LoginKind kind);
	/// Whether there is a game on the device.
	static bool IsHaveFile();

	void Created() override;

private:
	Task LoadAreas();
	Task CheckDeletion();
	void OnClickTag(AreaData::Tag tag);
	void AddItem(int area);
	void OnSelectArea(int area);

	Task LogIn();
	void LoginCallback(const Json &answer);
	void InitLoginFailMsg(const std::string &reason);

	LoginKind kind = LoginKind::Channel;
};
