#pragma once

#include "game/modes/festivals/luck/BuffCards.h"
#include "game/ui/dialogs/Dialog.h"

namespace DailyBuff {
enum class BuffUpdataTypeEnum;
}

/// Offers up to four buffs, of which the player may take one.
class DailyBuffSelectPanel : public Dialog<DailyBuffSelectPanel, BuffCards> {
public:
	void Created() override;

private:
	static constexpr int DiamondPrice = 20, PriceRise = 10; ///< of a new offer, and with each

	void InitBuffContent(DailyBuff::BuffUpdataTypeEnum type);
	void ShowButton();
	void OnClickBuffItem(int index);
	void OnClickRefreshByAD();
	void OnClickRefreshByDiamond();
	void OnClickReceive();
	int RefreshPrice() const { return DiamondPrice + PriceRise * DiamondRefreshTimes; }
	/// Turns the cards over, with a new offer on their other side.
	Task Flip(DailyBuff::BuffUpdataTypeEnum type);

	int ClickIndex = -1; ///< the card that the player has chosen; -1 for none
	int DiamondRefreshTimes = 0;
	bool isFlipping = false;
	std::vector<int> buffIDList;
};
