#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Asks for a new name, under which the player stands in the rank lists.
class ResetNamePanel : public Dialog<ResetNamePanel> {
public:
	static Global<bool> forceResetNickname; ///< the game service does not accept the old one,
	static Global<std::string> Nickname;    ///< which is this

	static bool IsStandardNickname(std::string_view nickname);
	/// With the code of the game service's answer.
	void Finish(int code);

	void Created() override;

private:
	void OnClickTrueBtn();
};

/// Invites a player without a name to choose one.
class ResetNameHintPanel : public Panel {
public:
	void Created() override;
};
