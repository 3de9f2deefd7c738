#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <memory>
#include <vector>

namespace CSV {
class puzzle_find_it_out;
}

namespace Puzzle {

/// A picture in which some things are hidden, each of which the player has to tap, perhaps within a time limit.
class Puzzle_LookCluesPanel : public Dialog<Puzzle_LookCluesPanel> {
public:
	using Clues = std::vector<int>;

	/// A row of puzzle_find_it_out, and where what hints have found is kept, if anywhere: that stays found for whoever
	/// leaves and comes back. The action runs when the panel is closed with everything found.
	void Init(int id, std::shared_ptr<Clues> hinted, std::function<void()> FinishCallback);

	void Created() override;
	void Frame() override;

private:
	enum class Result { Running, AllFound, TimeOver };

	void AddClue(int index);
	void OnClickClues(int id);
	void OnClickHint();
	void ShowHint();
	void OnClose();

	const CSV::puzzle_find_it_out *puzzle_Find_It_Out = nullptr;
	Clues FindCluesIds;
	std::shared_ptr<Clues> hinted;
	double StartTime = 0; ///< game time of the first frame
	Result result = Result::Running;
	std::function<void()> FinishCallback;
};

} // namespace Puzzle
