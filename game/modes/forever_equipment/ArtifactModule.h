#pragma once

#include "game/items/costs/Costs.h"

#include <string>

struct ArtifactInfo;
namespace CSV {
class artifact_def;
}

/// What the player gains by strengthening something cheaper; the ways that artifacts know.
enum class StrengthenWayEnum : int {
	伙伴升级 = 1, ///< the levels of a pet
	伙伴强化,     ///< strengthening pets
	装备强化,     ///< strengthening equipment
	主角强化,     ///< strengthening the hero
	家园强化      ///< strengthening the home
};

/// The artifacts that the player owns: their effects, and what each can do next.
class ArtifactModule {
public:
	/// What they add to a number (isPercent 0), or by how many percent they raise it (1).
	static float GetArtifactAddPara(int effectType, int para1, int para2, int isPercent);
	/// Whether their effects of that kind change with nothing but the artifacts themselves.
	static bool IsSteady(int effectType);
	/// What they take off the items that a way of strengthening costs: pieces (isPercent 0) or percent (1).
	static float GetArtifactAddPara_28(StrengthenWayEnum way, int type, int ID, int isPercent);

	/// Whether the first is as large as the second (type 1), smaller (2) or larger (3).
	static bool ComparisonDate(int para1, int para2, int type);

	/// Null when the player does not own it.
	static std::shared_ptr<ArtifactInfo> Owned(int ArtifactID);
	/// Compose it of its shards, raise its level or its stars; nothing when it has come as far as it goes.
	enum Step { 合成, 升级, 进阶, 达到上限 };
	static Step NextStep(const CSV::artifact_def &row);
	/// What that step takes, besides shards of others.
	static Costs StepCosts(const CSV::artifact_def &row);
	/// So many shards of other artifacts of its colour the next star takes.
	static int GetNeedCommonChipsNum(const CSV::artifact_def &row);
	/// Takes the step. False, and nothing is taken, when something is missing; `common` are the shards of others.
	static bool TakeStep(const CSV::artifact_def &row, const Costs &common);

	/// Whether it can be strengthened now, and whether any can.
	static bool IsShowRedPoint(int ArtifactID);
	static bool IsShowMainPanlRedPoint();
	/// Whether the player owns all that are on show, and has strengthened his as far as they go.
	static bool IsGetAllArtifact();
	static bool AllArtifactIsLvMax();
	/// The stars of all artifacts together, of one, and of the best.
	static int GetArtifactStart();
	static int GetArtifactStarByID(int ArtifactID);
	static int GetArtifactMaxStar();
	/// How many of a colour the player owns.
	static int GetColorArtifact(int color);

	/// Whether the condition of an effect lets it work: some only open or close it.
	static bool ConditionIsEnough(int ConditionID, int Para1, int Para2, int Para3);
	/// How many times the effect counts: once for every Para3 of what the condition measures.
	static int GetConditionPara(int ConditionID, int Para1, int Para2, int Para3);
	/// An effect's value at a level with so many stars, before its condition.
	static float Growth(const CSV::artifact_def &row, int effect, int lv, int stars);
};
