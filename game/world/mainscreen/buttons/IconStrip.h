#pragma once

#include "engine/ui/Panel.h"

/// A strip of buttons that can be drawn out of the left edge, from stop to stop: by its handle, or with its arrow. It
/// holds what the player goes to from his home, and stays away until he has unlocked some of that.
class IconStrip : public Panel {
public:
	void Created() override;
	/// Out at home, folded while a tutorial runs or the home is defended.
	void Init();

	/// Works out the stops, which depend on the limited store.
	void InitTakeIn();
	/// Moves it to a stop; 0 folds it.
	void InitTakeInState(int State);
	void ShowUnlocked();
	/// Folds it as well: nothing of it can be tapped while the world stands.
	void Hide();
	/// On a low screen the lists above the lower row reach as high as the strip is when it is all the way out.
	void MakeRoom() {
		if (TakeIn > 1) InitTakeInState(1);
	}

	void OnClickMarks();
	void OnClickArrow();
	void DragMarks(float x);
	void DragEndMarks();

private:
	void SetTakeInState();
	Task WaitDrugRestores();
	NodeRef Strip() const { return At("IconsIncluded"); }
	int LastStop() const { return int(TakeInStatePosition.size()) - 2; }

	std::vector<float> TakeInStatePosition; ///< the stops, and how far it can be dragged
	int TakeIn = 0;                         ///< the present stop
	float StartX = 0;                       ///< where the finger was in the scene; 0 while nobody drags
	TaskRef back;
};
