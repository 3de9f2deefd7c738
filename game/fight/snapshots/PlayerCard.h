#pragma once

#include "engine/base/Json.h"
#include "engine/ui/Panel.h"

/// Who somebody is: his picture in its frame, his name and his combat power, and where he stands. Layouts place it with
/// <playercard>.
class PlayerCard : public Panel {
public:
	struct Player {
		int head = 10, frame = 0;
		std::string name;
		int power = 0;
	};
	/// The player himself, with the power of his line-up for the arena.
	static Player Own();
	static Player OwnHead(); ///< at the title that of a stranger
	/// With the picture that an entry of a rank list brings along.
	static Player HeadOf(const Json &entry);
	/// Only the picture, with the frame as its child "Image".
	static void ShowHead(NodeRef icon, const Player &player);

	void Show(const Player &player);
	/// An empty line is left out.
	void ShowStanding(const std::string &rank, const std::string &score);
	/// "Rank: 5", or that he has none.
	static std::string RankText(int rank);
	static std::string ScoreText(int score);
};
