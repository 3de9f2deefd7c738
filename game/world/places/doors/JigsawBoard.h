#pragma once

#include "engine/ui/Panel.h"

#include <functional>

struct JigsawInfo;

/// A board of three by three for the pieces of a picture, and the list of those that are offered. The panel on whose
/// node it sits says where a piece belongs, and has "Board", "Scroll View", "Left", "Right", "Dragged", "GluingBtn" and
/// the templates "Slot", "Item" and "Piece".
class JigsawBoard : public Panel {
public:
	struct Rules {
		std::function<const JigsawInfo &()> Jigsaw;
		std::function<Vec2(int slot)> SlotCentre;
		/// From the list (1) or the board (2), and where in the panel it was let go.
		std::function<void(int source, int index, Vec2 place)> Drop;
	};
	void Init(Rules rules);

private:
	void ShowPieces();
	/// Puts a piece that can be dragged into a place of the board or the list; 0 empties it.
	void Fill(NodeRef place, int piece);
	void ScrollBy(int steps);

	Rules rules;
	int dragSource = 0, dragIndex = 0;
};
