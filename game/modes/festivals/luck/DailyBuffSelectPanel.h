#pragma once

#include "game/modes/festivals/luck/BuffCards.h"
#include "game/ui/dialogs/Dialog.h"

/// Offers up to four buffs, of which the player may take one.
class DailyBuffSelectPanel : public Dialog<DailyBuffSelectPanel, BuffCards> {
public:
	void Created() override;

private:
	static constexpr int DiamondPrice = 20, PriceRise = 10; ///< of a new offer, and with each

	void InitBuffContent();
	void ShowButton();
	void OnClickBuffItem(int index);
	void OnClickRefreshByAD();
	void OnClickRefreshByDiamond();
	void OnClickReceive();
	void OnClickSkip();
	static int RefreshPrice();
	/// Turns the cards over, with the new offer on their other side.
	Task Flip();

	int ClickIndex = -1; ///< the card that the player has chosen; -1 for none
	bool isFlipping = false;
	std::vector<int> buffIDList; ///< on the cards
};
