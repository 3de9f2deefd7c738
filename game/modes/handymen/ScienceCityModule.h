#pragma once

#include "game/app/NotYet.h"

/// The projects of the science city.
class ScienceCityModule {
public:
	/// Whether a project waits for the player.
	static bool IsNeedShowRedPoint() { return NotYet(false); }
	/// What all research adds to something; type 1 are the hero's attributes.
	static float GetResearchGrowth(int type, int ID) { return NotYet(0); }
	/// Whether every project is at its last level, and the first armour suit complete.
	static bool GetProjectIsMax() { return NotYet(false); }
	static bool IsHaveArmor() { return NotYet(false); }
	/// Minutes that a step of a project takes.
	static float GetResearchTime(int ProjectID, int TaskID, int TaskLv) { return NotYet(0); }
	/// Minutes that the project's own advance takes.
	static float GetAdvanceTime(int ProjectID) { return NotYet(0); }
	/// The lowest level among the regular projects.
	static int GetProjectMinLv() { return NotYet(0); }
};
