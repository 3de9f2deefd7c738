#pragma once

#include "game/world/mainscreen/buttons/GuardedButtons.h"

struct NewRecommendPack;

/// The packs that the game offers by itself, each with the time that it is left: icons beside the hero's bars.
class NewRecommendIcons : public GuardedButtons {
public:
	/// Looks again which packs are offered.
	void InitNewRecommend();
	/// Shows the time, and the packs of a new day.
	void UpdateNewRecommendShow();

private:
	struct Icon {
		std::shared_ptr<NewRecommendPack> pack;
		NodeRef button;
	};
	void Add(const std::shared_ptr<NewRecommendPack> &pack);

	std::vector<Icon> icons;
	int previousDays = 0; ///< real day for which they stand
};
