#pragma once

#include "game/home/invasion/InvasionDialog.h"

/// Describes a level of the home invasion: its monsters on a page of their own, and under three tabs their talents,
/// how stars are won, and the wait.
class InvasionLvHintPanel : public InvasionDialog<InvasionLvHintPanel> {
public:
	enum Page { Monsters = 1, Talents, Stars, Waiting };

	void Created() override;
	void Init(int lv, int type);

	/// Fills a <talents> element.
	static void ShowTalents(NodeRef block);
	/// How to hold the home against a level. There are some whose beasts no wall stops.
	static std::string Advice(int lv);

private:
	void InitMain(int page);
	void ShowMonsters(Node &view) const;
	void ShowGoods(Node &view, int goods);

	int ThisLV = 0, shownPage = Monsters;
};

/// About the monsters' talents, and how to hold the home against those of this time.
class InvasionHelpPanel : public InvasionDialog<InvasionHelpPanel> {
public:
	void FirstFrame() override;
};
