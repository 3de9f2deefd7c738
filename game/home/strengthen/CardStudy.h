#pragma once

#include "game/items/costs/Costs.h"

namespace CSV {
class skill_card_def;
}

/// The skill cards that the hero can learn, each from some grade on and for one item. None is ever forgotten.
class CardStudy {
public:
	static std::vector<int> OfRole();
	static bool IsLearnt(const CSV::skill_card_def &card);
	static bool IsWithinReach(const CSV::skill_card_def &card);
	static Costs StudyCosts(const CSV::skill_card_def &card);
	/// Pays for it and learns it. False, and nothing changed, when he cannot or has already.
	static bool Learn(const CSV::skill_card_def &card);
};
