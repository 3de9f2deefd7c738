#pragma once

#include "game/save/Records.h"

#include <optional>

struct NewFightTowerSystem;
struct PropInfo;
namespace CSV {
class group_chapters_def;
}

/// The campaign: chapters of layers, each a formation fight, and rewards that gather while the player is away.
class NewFightTowerModule {
public:
	static constexpr int MostIdleSeconds = 43200;

	static NewFightTowerSystem &Ladder();
	/// Null where there is no such row.
	static const CSV::group_chapters_def *Chapter();
	static const CSV::group_chapters_def *NextChapter();

	/// The layer that comes next, a row of group_layers_def; the last of a chapter that is complete, -1 for none.
	static int GetNowLayerID();
	static int GetNowLayerID(int ChapterID, int LvID);
	/// "Chapter 2  Stage 3"; empty for a layer that has no row.
	static std::string LayerTitle(int layerID);
	static bool IsChapterComplete();

	/// Moves on by a layer and gives its rewards.
	static Records<PropInfo> WinLayer(int layerID);
	/// False when there is none, or it is closed. Its conditions are then listed by ConditionsOfNextChapter.
	static bool EnterNextChapter();
	static std::string ConditionsOfNextChapter();
	/// Gives the reward of the chapter that was completed last; nothing when that has been done.
	static std::optional<Records<PropInfo>> ClaimChapterReward();

	static float GetMaxHangUpTime() { return MostIdleSeconds / 3600.0f; } ///< hours
	/// From 0 to MostIdleSeconds.
	static int IdleSeconds();
	/// Works out the ladder's DropPropList.
	static void SettlementBonus();
	/// Gives that, and begins to count anew unless it was empty.
	static Records<PropInfo> ClaimIdleRewards();

	/// Gives items that a screen lists: no toast tells of them.
	static void Grant(const Records<PropInfo> &items);
	static Records<PropInfo> Roll(int dropID);
};
