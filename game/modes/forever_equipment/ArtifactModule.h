#pragma once

#include "game/app/NotYet.h"

/// What the player gains by strengthening something cheaper; the ways that artifacts know.
enum class StrengthenWayEnum : int { 伙伴升级 = 1, 伙伴强化, 装备强化, 主角强化, 家园强化 };

/// The effects of the artifacts that the player owns.
class ArtifactModule {
public:
	/// What they add to a number (isPercent 0), or by how many percent they raise it (1).
	static float GetArtifactAddPara(int effectType, int para1, int para2, int isPercent) { return NotYet(0); }
	/// What they take off the items that a way of strengthening costs: pieces (isPercent 0) or percent (1).
	static float GetArtifactAddPara_28(StrengthenWayEnum way, int type, int ID, int isPercent) { return NotYet(0); }
	/// Whether the player owns all that are on show, and has strengthened his as far as they go.
	static bool IsGetAllArtifact() { return NotYet(false); }
	static bool AllArtifactIsLvMax() { return NotYet(false); }
	/// Whether one can be strengthened.
	static bool IsShowMainPanlRedPoint() { return NotYet(false); }
	/// The stars of all artifacts together.
	static int GetArtifactStart();
	/// How many of a colour the player owns.
	static int GetColorArtifact(int color);

	/// Whether the condition of an effect lets it work: some only open or close it.
	static bool ConditionIsEnough(int ConditionID, int Para1, int Para2, int Para3);
	/// How many times the effect counts: once for every Para3 of what the condition measures.
	static int GetConditionPara(int ConditionID, int Para1, int Para2, int Para3);
};
