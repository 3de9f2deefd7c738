#pragma once

#include "game/modes/minigames/TimedGame.h"
#include "game/ui/dialogs/Dialog.h"
#include "game/world/places/PuzzleRecords.h"

namespace CSV {
class map_chips;
}

namespace NewMap_2 {

enum class JigsawType {
	新副本, ///< what has been done stays with the map
	解迷    ///< each opening begins anew
};

/// A picture of nine pieces, among others that do not belong there: a row of map_chips. Each piece has one place on the
/// board, and falls back from anywhere else.
class OutMapJigsawPanel : public Dialog<OutMapJigsawPanel, TimedGame> {
public:
	/// `onCloseCallback` runs when the player gives up and, with a jigsaw of the map, also when he is done. `limitTime`
	/// in seconds, 0 for none.
	void Init(int id, Action finishCallback, JigsawType jigsawType, Action onCloseCallback, int limitTime);

	void Created() override;

private:
	JigsawInfo &ThisJigsaw();
	void Begin();
	int PlaceOf(int piece) const; ///< -1 for none
	void Drop(int source, int index, Vec2 place);
	void OnClickGluingBtn();

	const CSV::map_chips *map_Chips = nullptr;
	JigsawType jigsawType = JigsawType::新副本;
	JigsawInfo ownJigsaw;
};

} // namespace NewMap_2
