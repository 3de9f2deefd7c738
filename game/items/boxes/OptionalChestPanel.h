#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <vector>

class CountControl;
namespace CSV {
class optional_box_def;
}

/// Opens chests of which the player may choose the contents: as many as he likes at once, with the same choice for
/// each.
class OptionalChestPanel : public Dialog<OptionalChestPanel> {
public:
	void Created() override;
	/// A row of optional_box_def, of which the player owns some as items of type 6.
	void Init(int propID);

private:
	int GetOptionalLimit() const;
	bool IsComplete() const { return int(ClickIndexList.size()) == SelectLimit; }
	void InitPropList();
	void InitHintString();
	void ClickPropItem(const NodeRef &cell);
	void LongClickPropItem(const NodeRef &cell) const;

	void ShowNum(int num);

	void OnClickTrueBtn();
	/// Whether the player can take as much; tells him if not.
	bool CheckDropNum() const;
	void OpenChests();
	void OnClose() { LoadPanel::ClosePanel(node); }

	int ThisPropID = 0;
	const CSV::optional_box_def *optional_Box_Def = nullptr;
	int SelectLimit = 1;             ///< so many have to be chosen
	std::vector<int> ClickIndexList; ///< chosen places of the row's lists, in the order in which they were chosen
	int InputNum = 1, InputMaxNum = 0;
	Ref<CountControl> count;
};
