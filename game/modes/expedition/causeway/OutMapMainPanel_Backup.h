#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

class BagShelf;
class MainTaskInfo;

/// What lies over the hex map: how the hero is, the world's clock, his tasks and companions, and a small bag with what
/// he has found, which a finger can move.
class OutMapMainPanel_Backup : public Dialog<OutMapMainPanel_Backup> {
public:
	void Created() override;
	void Frame() override;

private:
	void BindButtons();
	void PlaceCorners();
	void ShowAttributes();
	void ShowClock();
	void ShowTaskList();
	void AddTask(const MainTaskInfo &task, bool isSide);
	void ShowPetList();
	/// An arrow folds its list, and points to where it goes.
	void Fold(const char *list, const char *arrow, const char *shown, const char *folded);

	void OnClickSmallBag();
	void FillBag();
	void UseItem(const std::shared_ptr<PropInfo> &item);

	Ref<BagShelf> bag;
	int minute = -1; ///< that the clock shows
};
