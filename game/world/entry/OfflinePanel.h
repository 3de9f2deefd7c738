#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// Tells how long the player was away, and what that was on the island: first a clock whose hands run, then in words.
/// It waits until the screen is free.
class OfflinePanel : public Panel {
public:
	static Global<Ref<OfflinePanel>> Me;

	/// When the game was left, in game seconds; the minutes that count, and those that it really was.
	void Init(int64_t lastOfflineTime, int minute, int realMinute);
	void OnClickPass(); ///< the hands need not run
	void OnClose();
	/// Minutes as days, hours and minutes.
	static std::string GetTimeStr(int minute);
	/// The clock has waited for the player, and waits on until he has read it.
	static float WorldSpeed() { return Me && Me->node->At("Content")->Shown() ? 0 : 1; }

	void Created() override;
	void Frame() override;

private:
	Task RotationToAngle(float rotationAngle);
	Task Swing();
	void TurnTo(float hourHand);
	void ShowHint();

	float rotationSpeed = 15, plummetTotationSpeed = 45; ///< of the hour hand and the pendulum, in degrees a second
	int minute = 0, realMinute = 0;
	bool hadCard = false; ///< a month card, when he left
	NodeRef hourHandTrans, minuteHandTrans, plummetTrans;
	TaskRef hands, pendulum;
};
