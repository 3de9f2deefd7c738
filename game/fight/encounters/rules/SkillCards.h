#pragma once

#include <string>
#include <vector>

namespace CSV {
class skill_card_def;
}

/// The hero's skill cards. Those that he carries give him and his pet their passive skills in fights on a map.
class SkillCards {
public:
	/// All cards of his role.
	static std::vector<int> All();
	/// From the start, or since he has learnt it.
	static bool IsUsable(int card);
	static bool IsCarried(int card);
	static int Carried();
	static float Limit();
	/// What it does, with what the player has bought for it.
	static std::string Description(const CSV::skill_card_def &card);

	/// Puts a carried card aside, or takes one up if there is room.
	static void Toggle(int card);
	/// Gives the pet that follows him the skills of the carried cards, and no others.
	static void TeachPet();
};
