#pragma once

#include "game/fight/lineups/LineUpScreen.h"
#include "game/ui/dialogs/Dialog.h"

/// Lets the player's pets fight each other: he fills both halves of the board from the pet house. It begins empty every
/// time, and the hero only watches. Opened by its name only.
class FilghtSelfSquarePanel : public Dialog<FilghtSelfSquarePanel, LineUpScreen> {
public:
	void Created() override;
	void FirstFrame() override { Begin(); }
	void OnClickFightBtn() override;

private:
	void Apply() override;
	bool MayPlace(const Member &member) const override { return member != nullptr; }
};
