#pragma once

#include "engine/ui/Panel.h"
#include "game/home/strengthen/Fodder.h"

struct Sprite;

/// Lets the player tick the pieces or pets that he gives up for an advance, no more than it still needs.
class FeedingBox : public Panel {
public:
	struct Offer {
		std::vector<Fodder> candidates;
		int needed = 0;
		const Sprite *picture = nullptr;
		const char *unit = "";   ///< behind each one's worth
		bool keepsTicks = false; ///< the automatic choice adds to the player's own
		int none = 0;            ///< the text that says so without candidates, and where to get some
		std::function<void(const std::vector<Fodder> &)> feed;
	};
	void Open(Offer next);

	void Created() override;

private:
	void Tick(int index, bool isTicked);
	void ShowTicks();
	void OnClickAutomaticityChoose();
	void OnClickChoose();

	Offer offer;
	std::vector<int> ticked; ///< places among the candidates
	NodeRef list;
};
