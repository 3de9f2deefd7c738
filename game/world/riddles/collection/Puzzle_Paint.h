#pragma once

#include "game/save/Records.h"
#include "game/ui/dialogs/Dialog.h"
#include "game/world/riddles/collection/BaseUnitData.h"

namespace CSV {
class puzzle_colour_in;
}

namespace Puzzle {

/// A picture of numbered blocks, each of which wants its colour. Colours are materials, and a wrong one is spent too.
class Puzzle_Paint : public Dialog<Puzzle_Paint> {
public:
	/// A row of puzzle_colour_in. What is painted goes into the record at once, which has to outlive the panel.
	void Init(int id, Counts &PaintRecodeDic, std::function<void()> Finish);

	void Created() override;

private:
	static constexpr int None = -1;

	/// The place of a block in the row's lists.
	int IndexOf(int block) const;
	/// It stays as it is.
	bool IsFixed(int block) const;
	int FirstPaintable() const;
	int ColourOf(int block) const;
	/// The materials for which the block has a picture.
	std::vector<BaseUnitData> ColoursFor(int block) const;
	bool CheckUnlock() const;
	Cost Consumption() const;

	void InitPuzzleImage();
	void Select(int block);
	void OnClickPuzzle(int block);
	bool OnClickSwitchMaterialSure(const BaseUnitData &colour);
	void OnClickNext();
	void OnClickReset();
	void OnClickFinish();

	const CSV::puzzle_colour_in *Puzzle_Colour_In = nullptr;
	Counts *PaintRecodeDic = nullptr; ///< by block, the colour painted last
	int clicPuzzle = None;
	std::function<void()> FinishCallBack;
};

} // namespace Puzzle
