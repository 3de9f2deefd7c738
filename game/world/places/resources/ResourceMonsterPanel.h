#pragma once

#include "game/world/places/resources/ResourcePanel.h"

/// The four strong monsters that can each be fought once in a while, and grow with every defeat.
class ResourceMonsterPanel : public Dialog<ResourceMonsterPanel, ResourcePanel> {
public:
	static constexpr int Cards = 4;
	int ClickIndex = 1; ///< the card whose monster is fought, from 1 on

	void Created() override;
	void Frame() override;

private:
	struct Card;
	/// Those for which there is both a record and a row.
	static std::vector<Card> AllCards();
	void Bind(const Card &card);
	void Show(const Card &card);
	void ShowState(const Card &card);
	void ShowRewards(const Card &card);
	void OnClickFightBtn(const Card &card);
	void OnClickDrop(const Card &card);

	std::array<int, Cards> FightLv{}; ///< the levels that are shown
};
