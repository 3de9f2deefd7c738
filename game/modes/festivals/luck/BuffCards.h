#pragma once

#include "engine/ui/Panel.h"

/// Base of the screens that show buffs of the day, each as a <buffcard>.
class BuffCards : public Panel {
protected:
	static constexpr int ForAnAdvert = 2816; ///< a text

	/// Fills a card; a tap on it calls back.
	static void ShowBuff(const NodeRef &card, int buff, std::function<void()> chosen = {});
	/// What it costs to take a buff, or a text for a free one.
	static std::string PriceOr(int free, int buff);
	/// "Yours: 3/10"
	static std::string OwnedText();
	static void OnClickHelp();
	/// Empties the scroll view "List", and fills it from its pattern "Card".
	void ShowList(const std::vector<int> &buffs, std::function<void(int index)> chosen = {}) const;
	/// Marks the card at that place alone.
	void MarkInList(int index) const;
};
