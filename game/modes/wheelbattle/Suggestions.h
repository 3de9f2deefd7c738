#pragma once

#include "engine/base/Json.h"
#include "game/items/PropInfo.h"

#include <functional>
#include <memory>
#include <vector>

namespace WheelBattle {

/// A line-up with which a player has passed a stage.
struct SuggestData {
	int userID = 0, round = 0;
	std::string nickName;
	Json data, head; ///< the snapshot and the picture; null until they have come
};

/// Those of one stage, the quickest first.
class SuggestLevelData {
public:
	int layer = 0, level = 0;
	std::vector<SuggestData> suggestDataList;
	int language = -1; ///< in which the snapshots and names have come; -1 before that

	/// Who there is, and then all about them. Who has no snapshot then is left out.
	void SetBaseInfo(const Json &entries);
	void SetDetailedInfo(const Json &entries);
	/// Whether a win in so many rounds would find a place among them.
	bool IsReport(int round) const;
	/// One that comes with the game, for the first stage.
	void SetDefault();
};

/// The line-ups of other players, and what the player's own have earned. The service keeps them; each stage is asked
/// for when somebody looks at it.
class Suggestions {
public:
	/// What the player has got because others can learn from his line-up.
	struct Earned {
		int layer, level;
		Records<PropInfo> items;
	};

	/// Loads what there is, unless that has been done. What was earned is granted with the answer, and told once.
	static void GetWheelBattleData(std::function<void(const std::vector<Earned> &earned)> callback);
	/// With the snapshots. Nothing is called back without an answer.
	static void GetLevelSuggestData(int layer, int level, std::function<void(const SuggestLevelData &stage)> callback);

	/// Each week pays anew, and somebody may play on for weeks.
	bool IsLoaded() const;
	/// Null for an unknown stage, and before they are loaded.
	const SuggestLevelData *Of(int layer, int level) const;
	bool HasAny(int layer, int level) const;
	bool HasAny(int layer) const;

private:
	void Take(const Json &answer);

	std::vector<std::shared_ptr<SuggestLevelData>> stages;
	int week = 0; ///< in which they were loaded
};

} // namespace WheelBattle
