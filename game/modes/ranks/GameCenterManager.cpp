/*
 * Loads a leaderboard through nested callbacks: the best 50 first, then their names and the
 * player's own entry side by side. `loaded` follows the own entry and does not wait for the names.
 */
#include "game/modes/ranks/GameCenterManager.h"

static constexpr int Best = 50;

void GameCenterManager::ReportScore(const std::string &leaderboardId, int64_t score) {
	if (GameCentre::Get().LocalPlayer()) GameCentre::Get().Report(leaderboardId, score);
}

void GameCenterManager::ShowScore(const std::string &ListID) {
	m_UserID = m_UserName = {};
	m_scores.clear();
	UserScore.reset();
	GameCentre::Get().LoadScores(ListID, Best, "", [this, ListID](GameCentre::Scores scores) {
		for (const GameCentre::Score &score : scores) {
			m_UserID.push_back(score.userID);
			m_scores.push_back(score.value);
		}
		GameCentre::Get().LoadNames(m_UserID, [this](GameCentre::Texts names) { m_UserName = std::move(names); });
		SetUserRank(ListID);
	});
}

void GameCenterManager::SetUserRank(const std::string &ListID) {
	// UserRank keeps its old value, so it counts only while UserScore is set.
	UserScore.reset();
	BestUserName.clear();
	auto player = GameCentre::Get().LocalPlayer();
	// Signals even without a player, as a screen that waits for it would not go on otherwise.
	if (!player) return loaded();
	GameCentre::Get().LoadScores(ListID, 1, player->id, [this, name = player->name](GameCentre::Scores own) {
		if (!own.empty()) {
			UserScore = own.front();
			UserRank = own.front().rank;
			BestUserName = name;
		}
		loaded();
	});
}
