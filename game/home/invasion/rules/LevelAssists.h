#pragma once

#include <string>
#include <vector>

/// The ways in which a level helps the monsters: the rows of animal_attack_level_cheat that it names.
struct LevelAssists {
	/// Against defence buildings or against pets, by their types.
	struct Side {
		std::vector<int> idle, passable;
		struct Weakness {
			int type, factor; ///< type 0 stands for all
		};
		std::vector<Weakness> weak;

		/// By how much the monsters' blows on that type are multiplied.
		int DamagPara(int type) const;
	};
	Side buildings, pets;

	explicit LevelAssists(int Lv = 0);
	/// As a sentence for the player; empty when there are none.
	std::string Text() const;
};
