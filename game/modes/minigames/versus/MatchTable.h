#pragma once

#include "engine/ui/Panel.h"
#include "game/modes/minigames/CardShow.h"
#include "game/modes/minigames/versus/ThreeConsumerOnline.h"

namespace ThreeConsumerGames {

/// The table of a match: the shared board, each player's slot and the cards that he moved out, and the player's tools.
class MatchTable : public Panel {
public:
	std::function<void(const Card &)> tapped;
	std::function<void(int tool)> pressed;

	void Show(std::shared_ptr<ThreeConsumerOnline> match);
	void InitSlot(const ThreeConsumerUser &user);
	/// The faces have changed.
	void UpdateCardPile();
	void SetFunctionBtnNum();

	void Created() override;

private:
	void InitFunctionBtn();
	void InitPropIntroductUI();

	CardViews views;
	std::shared_ptr<ThreeConsumerOnline> match;
};

} // namespace ThreeConsumerGames
