#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <vector>

/// Pieces of a pipe that lie turned every way. A tap turns one; the pipe is whole when all of them stand upright.
class WaterPipePanel : public Dialog<WaterPipePanel> {
public:
	using Action = std::function<void()>;
	/// A row of hydropower_piece_def, and seconds for it, or 0. After a success it is up to the opener to close it.
	void Init(int id, Action callBack, int limitTime, Action failCallBack, bool isShowHint);

	void Created() override;

private:
	bool InitGrid(int id);
	void AddPiece(int number, Vec2 place);
	void Turn(NodeRef piece);
	bool IsFinish() const;

	Task TimeCheck();
	void OverTime();
	void Fail();

	double endTime = 0; ///< game time at which the limit is reached
	Action callBack, failCallBack;
};
