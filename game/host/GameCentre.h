#pragma once

#include "engine/base/Global.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

/// A platform's own leaderboards. As it stands here it is the desktop's, where nobody is signed in.
class GameCentre {
public:
	struct Player {
		std::string id, name;
	};
	struct Score {
		std::string userID;
		int64_t value = 0;
		int rank = 0;
	};
	using Scores = std::vector<Score>;
	using Texts = std::vector<std::string>;

	virtual ~GameCentre() = default;
	virtual std::optional<Player> LocalPlayer() const { return {}; }
	/// Asks the player to sign in; LocalPlayer tells when he has.
	virtual void SignIn() {}
	virtual void Report(const std::string &board, int64_t score) {}
	/// The best so many; of one player alone when he is named.
	virtual void LoadScores(const std::string &board, int count, const std::string &userID,
	                        std::function<void(Scores)> loaded) {
		loaded({});
	}
	virtual void LoadNames(const Texts &userIDs, std::function<void(Texts)> loaded) { loaded({}); }

	static inline Global<std::shared_ptr<GameCentre>> Me;
	static GameCentre &Get() {
		if (!Me) Me = std::make_shared<GameCentre>();
		return **Me;
	}
};
