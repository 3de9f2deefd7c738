#pragma once

#include "game/items/OperationPlace.h"
#include "game/items/PropInfo.h"
#include "game/ui/LoadPanel.h"

#include <vector>

class BagShelf;
class MainTaskInfo;

/// What lies over the maps of expeditions: how the hero is, the world's clock, his tasks and companions, and a small
/// bag with what he has found, which a finger can move.
class MapHud : public Panel {
public:
	void Created() override;
	void Frame() override;

protected:
	/// In each frame, as the window can change.
	virtual void PlaceCorners();
	/// Where things are used that lie in the small bag, and what the pages about the hero tell of.
	virtual OperationPlace Place() const { return OperationPlace::Normal; }
	/// The one that the corner shows.
	virtual int Day() const;
	/// Each half a second or so, while the world's clock runs.
	virtual void Refresh();
	/// What a tap on something in the small bag does.
	virtual void UseItem(const std::shared_ptr<PropInfo> &item);
	/// His companions out there: once at first, and whenever somebody has joined them or cannot go on.
	virtual void ShowPets() = 0;
	virtual void OnClickDay();
	virtual void OnClickSmallBag();
	/// Ends what is open over the map, for the back key. False when nothing is.
	virtual bool ClosePart();

	void BeginTasks();
	NodeRef AddTask(const MainTaskInfo &task, bool isSide);
	/// An empty cell for none, or one that cannot stand.
	void AddPet(const Pet &pet, std::function<void()> tapped);
	/// An arrow folds its list, and points to where it goes.
	void Fold(const char *list, const char *arrow, const char *shown, const char *folded);
	void CloseBag() { At("SmallBag/List")->Show(false); }
	void FillBag();

private:
	void BindButtons();
	void ShowAttributes();

	Ref<BagShelf> bag;
	std::vector<int> companions; ///< that are shown; 0 for one that cannot stand
	Vec2 placedFor;              ///< the canvas
	float timer = 0;
	bool stands = false; ///< the world's clock, when it was last looked at
};
