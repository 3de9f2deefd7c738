#pragma once

#include "engine/ui/Panel.h"

/// The choice of a saved game, which can also be deleted here. With a single one, or none, there is nothing to choose:
/// it goes on at once, or leads to a new game.
class ReadSavePanel : public Panel {
public:
	void Created() override;
	void FirstFrame() override;

	void OnClickFileUnit(NodeRef slot);
	void OnClickIntoBtn();
	void OnClickDeletBtn();
	void DeleteCallBack(bool IsTrue);
	void OnClickRet();

private:
	void ShowSlots();
	void TellDamage();
	static Task ContinueGame();

	std::vector<int> ownedIndexList; ///< the used slots when the screen came up
};
