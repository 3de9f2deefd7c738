#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <vector>

namespace Puzzle {

/// Five stones light up one after another; then the player sets torches on them in the same order.
class Puzzle_Torches : public Dialog<Puzzle_Torches> {
public:
	void Init(std::function<void()> finishCallback) { this->finishCallback = std::move(finishCallback); }

	void Created() override;

private:
	static constexpr int Stones = 5;

	void Begin();
	Task WaitForStart();
	void Light(int stone, bool isLit);
	int GetLatelyStone(Vec2 place) const;
	void EndDrag(NodeRef torch, Vec2 place);
	void Finish();
	NodeRef Stone(int id) const { return At(Format("Stones/{0}", id)); }

	std::vector<int> orderList;
	int clickIndex = 0; ///< how many stones are right so far
	std::function<void()> finishCallback;
};

} // namespace Puzzle
