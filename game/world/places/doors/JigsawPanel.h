#pragma once

#include "game/world/places/PlacePanel.h"

/// The board of the jigsaw and the pieces that are offered. Each drop is in the record at once.
class JigsawPanel : public PlaceDialog<JigsawPanel> {
public:
	void Created() override;

private:
	void ShowPieces();
	/// Puts a piece that can be dragged into a place of the board or the list; 0 empties it.
	void Fill(NodeRef place, int piece);
	void ScrollBy(int steps);
	void OnClickGluingBtn();

	int dragSource = 0, dragIndex = 0;
};
