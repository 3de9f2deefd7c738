#pragma once

#include "engine/ui/Panel.h"
#include "game/world/riddles/PuzzlePanel.h"
#include "game/world/scenes/MapWidgetNature.h"

/// A page of PuzzlePanel: one kind of puzzle. Everything that the player achieves there goes into the element's record
/// at once.
class PuzzlePage : public Panel {
public:
	/// Shows a row of the kind's table. A page that lacks its row closes the panel.
	void Init(PuzzlePanel &host, std::shared_ptr<MapWidgetNature> nature, int puzzleID);

	void Created() override;

protected:
	/// False when a row is missing.
	virtual bool Begin(int puzzleID) = 0;

	PuzzleProgress &Progress() const { return nature->puzzleProgress; }
	/// Gives a widget one of the puzzles' pictures, at that picture's size.
	static void ShowPicture(NodeRef widget, const std::string &name);
	/// Tells a story from that line on; nothing for a line that is not above 0.
	static void TellMistake(int plotRow);

	Ref<PuzzlePanel> host;
	std::shared_ptr<MapWidgetNature> nature;
};
