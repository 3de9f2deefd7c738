#pragma once

#include "game/app/Singleton.h"
#include "game/host/GameCentre.h"

/// Reports scores to the platform's game centre, and keeps what was last loaded from one of its leaderboards.
class GameCenterManager : public Singleton_Normal<GameCenterManager> {
public:
	static GameCenterManager &GetInstance() { return *Instance; }

	std::vector<std::string> m_UserID, m_UserName; ///< of the best, in their order; the names may come later
	std::vector<int64_t> m_scores;
	std::optional<GameCentre::Score> UserScore; ///< the player's own entry
	std::string BestUserName;
	int UserRank = 0;
	Signal<> loaded;

	void ReportScore(const std::string &leaderboardId, int64_t score);
	/// Loads the best, and then the player's own entry.
	void ShowScore(const std::string &ListID);
	void SetUserRank(const std::string &ListID);
};
