#pragma once

#include "game/ui/dialogs/Dialog.h"
#include "game/world/riddles/collection/TorchStones.h"

namespace Puzzle {

/// The five stones as a riddle of the island.
class Puzzle_Torches : public Dialog<Puzzle_Torches, TorchStones> {
public:
	void Init(std::function<void()> finishCallback) { this->finishCallback = std::move(finishCallback); }

	void Created() override;

private:
	void OnClickStart();
	void Failed() override;
	void Finish() override;

	std::function<void()> finishCallback;
};

} // namespace Puzzle
