#pragma once

#include "engine/ui/Panel.h"
#include "game/world/scenes/herds/HerdTeam.h"

/// Keeps a herd's marker up to date: whether it is there, which teams are, when it is back after dying out, and whether
/// the lure in the hero's hand would take it. It does one of these in a frame, so that many markers share the work.
class ControlRaceModelShow : public Panel {
public:
	void Created() override;
	void Frame() override;

private:
	void UpdateBornInfo();
	void UupdateShow();

	HerdTeam herd;
	float updateTimer = 0; ///< seconds since it was last asked whether the herd is there
	int updateCase = 0;
};
