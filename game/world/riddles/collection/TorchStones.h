#pragma once

#include "engine/ui/Panel.h"

#include <vector>

struct Sprite;

namespace Puzzle {

/// Five stones light up one after another; then the player sets torches on them in the same order. Base of the screens
/// that play this: "Stones" holds the stones with a "Torch" each, "Torches" what can be carried there.
class TorchStones : public Panel {
protected:
	static constexpr int Stones = 5;
	/// What a torch is dropped at, from the middle of its stone: one above its foot. It may be as far from there, so
	/// that a drop on the stone itself counts too.
	Vec2 torchPlace{0, 0.5f};

	void Begin();
	virtual const Sprite *Look(int stone, bool isLit) const;
	/// One that has lit up goes out again.
	virtual bool GoesOut() const { return false; }
	virtual void Failed() = 0;
	virtual void Finish() = 0;

private:
	Task WaitForStart();
	Task BrightCotoutine(int stone);
	void Light(int stone, bool isLit);
	int GetLatelyStone(Vec2 place) const;
	void EndDrag(NodeRef torch, Vec2 place);
	NodeRef Stone(int id) const { return At(Format("Stones/{0}", id)); }

	std::vector<int> orderList;
	int clickIndex = 0; ///< how many stones are right so far
};

} // namespace Puzzle
