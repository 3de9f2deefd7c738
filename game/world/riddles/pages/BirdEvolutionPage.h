#pragma once

#include "game/world/riddles/pages/PuzzlePage.h"

/// Thirteen shards that tell how a bird learnt to fly, each of which has to be found and put in its place.
class BirdEvolutionPage : public PuzzlePage {
public:
	void Created() override;

private:
	bool Begin(int puzzleID) override;
	/// For each place the number of its shard, or 0.
	std::vector<int> &Places() const { return Progress().ProofBlockOptions; }
	bool BirdEvolutionIsFinish() const;

	void Redraw();
	void ShowPlace(int number);
	void ShowShard(int number);
	void ClickShard(int number);
	void DragEndShard(int number, Vec2 point);
};
