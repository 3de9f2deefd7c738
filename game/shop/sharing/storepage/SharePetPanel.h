#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Invites the player to recommend the game, once, when he has found a companion.
class SharePetPanel : public Dialog<SharePetPanel> {
public:
	void Created() override;

private:
	void OnClickTrue();
};
