#pragma once

#include "game/modes/minigames/TimedGame.h"
#include "game/ui/dialogs/Dialog.h"

/// Pieces of a pipe that lie turned every way. A tap turns one; the pipe is whole when all of them stand upright.
class WaterPipePanel : public Dialog<WaterPipePanel, TimedGame> {
public:
	/// A row of hydropower_piece_def, and seconds for it, or 0. After a success it is up to the opener to close it.
	void Init(int id, Action callBack, int limitTime, Action failCallBack, bool isShowHint);

	void Created() override;

private:
	bool InitGrid(int id);
	void AddPiece(int number, Vec2 place);
	void Turn(NodeRef piece);
	bool IsFinish() const;

	void Leave() override;
};
