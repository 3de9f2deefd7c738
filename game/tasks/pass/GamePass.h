#pragma once

#include "game/tasks/pass/Prize.h"

#include <string>

struct CodexMessage;
namespace CSV {
class gamepass_def;
}

/// What the player does with the game pass: he hands in its tasks, claims what its levels bring, and buys levels and
/// tiers. Its calendar is ActivitiesModule; how its tasks move and experience counts is GamePassBook.
class GamePass {
public:
	/// Every level has rewards in three tiers; the second and the third are bought.
	enum Tier { Free = 1, Second, Third };
	/// Where the pass is shown. The tab of the task screen knows no third tier, and sells the second as other goods.
	enum Place { OnTab, StandAlone };
	/// What the game service is told when levels are bought.
	static constexpr const char *LevelsReason = "购买每日任务宝典等级";

	static CodexMessage &Book();
	/// The pass that runs, or else the first. Null only when the table lacks that.
	static const CSV::gamepass_def *Season();
	static int TopLevel();
	static Tier LastTier(Place place) { return place == OnTab ? Second : Third; }

	/// Takes over a new season, the tiers that were bought, and the levels that the experience is enough for.
	static void CatchUp(Place place);

	// Tiers and their rewards

	static bool Owns(Tier tier);
	/// The package that unlocks a paid tier.
	static int GoodsOf(Tier tier, Place place);
	static std::string NameOf(Tier tier, Place place);
	/// What a buyer is shown of a tier.
	static std::vector<Prize> PreviewOf(Tier tier);
	static std::vector<Prize> PrizesOf(int level, Tier tier);
	static bool IsClaimed(int level, Tier tier);
	static bool CanClaim(Place place);
	/// Grants all that is owed, saves, and tells what it was.
	static std::vector<Prize> Claim(Place place);
	/// The paid tiers are the account's, whether its owner looks at the pass or not.
	static void NotePurchases();
	/// Hands in what is done, and grants what is still owed, before the next season begins.
	static void EndSeason();
	/// The next level of special value above that one; 0 for none.
	static int NextMarkedLevel(int level);

	// Tasks

	struct OpenTask {
		int id, points;
	};
	/// Those up to the player's level: first what can be handed in, then what is nearest to that.
	static std::vector<OpenTask> OpenTasks();
	/// The next level that brings tasks; 0 for none.
	static int NextLevelWithTasks();
	/// False when the task is not met.
	static bool HandIn(const OpenTask &task);

	// Buying levels

	/// In diamonds; 0 when levels are not for sale.
	static int LevelPrice();
	static int LevelsLeft();
	static int MostLevelsToBuy();
	/// What so many more levels bring in these tiers: the highlighted prizes one by one, then the others summed up.
	static std::vector<Prize> PrizesAhead(int levels, const std::vector<Tier> &tiers);
	/// They were paid for.
	static void GrantLevels(int levels);
};
