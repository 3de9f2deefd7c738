#pragma once

#include "game/modes/lost_land/events/WheelOfFortune.h"
#include "game/ui/dialogs/Dialog.h"

/// A wheel of fortune that the explorer has come upon. It only shows what was won already.
class LostLandTurntablePanel : public Dialog<LostLandTurntablePanel> {
public:
	void Init(int event);

	void Created() override;

private:
	void Refresh();
	void OnButtonClick();
	void OfferPaidSpin();
	void Pay();
	Task Turn(int field);
	void OnClose();
	/// Takes the wheel off the list of events.
	void Leave();

	std::shared_ptr<EventInfo> event;
	TaskRef turning;
};
