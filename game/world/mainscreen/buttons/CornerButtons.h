/*
 * Declares click handlers for the main screen on top of the guarded binding that it inherits;
 * OnClickBossOfWorld is static, so it can be called without an instance.
 */
#pragma once

#include "game/world/mainscreen/buttons/GuardedButtons.h"

/// What the buttons of the main screen do.
class CornerButtons : public GuardedButtons {
public:
	void Created() override;
	static void OnClickBossOfWorld();

private:
	void BindStatus();
	void BindScreens();
	void BindLists();
	void BindFolding();

	void OnClickStop();
	void OnClickArtifact();
	void OnClickPetFormUp();
	void OnClickAwaken();
	void OnClickIslandsPlunder();
	void OnClickLostLand();
	void OnClickHomeInvasion();
	void OnClickDayTask();
	void OnClickCodex();
};
