#pragma once

#include "game/fight/lineups/RecoveryScreen.h"
#include "game/ui/dialogs/Dialog.h"

namespace WheelBattle {

/// Makes those who were hurt in the wheel battle whole again, for diamonds. The fallen also need one of the week's
/// revivals; an advert gives one back.
class BuddyResumePanel : public Dialog<BuddyResumePanel, RecoveryScreen> {
public:
	void Created() override;
	void FirstFrame() override { ShowHurt(); }
	void Frame() override;
	void OnClickResume(const Member &member) override;

private:
	void ShowHurt();
	void AddHurt(const Member &member, double left);
	void OnClickBuddyResumeAD();
	/// Whoever was paid for, whatever is open by then.
	static void Revive(const Member &member);
};

} // namespace WheelBattle
