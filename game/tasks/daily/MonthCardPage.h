#pragma once

#include "engine/ui/Panel.h"

/// Sells the month cards, and gives a card's holder his daily gift. It leads to the turntable and the card's skills.
/// Part of DayAndWeekTaskPanel.
class MonthCardPage : public Panel {
public:
	void InitMonthCard();

	void Created() override;
	void Frame() override;

private:
	NodeRef Screen() const { return node->Parent()->Parent(); }
	void ShowOffers();
	void ShowGift();
	void ShowTurntable();

	void OnClickGift();
	void InitMonthCardRewardUI(const std::vector<std::string> &items);

	bool showsCard = false, showsGift = false;
};
