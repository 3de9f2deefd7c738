#pragma once

#include "game/fight/lineups/RecoveryScreen.h"
#include "game/ui/dialogs/Dialog.h"

#include <vector>

namespace Museum {

/// Who has to rest after an attack, and for how long. Diamonds spare them that.
class MuseumResumePanel : public Dialog<MuseumResumePanel, RecoveryScreen> {
public:
	void Created() override;
	void FirstFrame() override { ShowHurt(); }
	void Frame() override;
	void OnClickResume(const Member &member) override;
	void OnClickAllResume();

private:
	void ShowHurt();
	void UpdateBuddyResumePanel();
	/// The line-up that is being changed is shown as it was kept.
	static void Resumed();

	struct ResumeUnit {
		Member member;
		NodeRef trans;
	};
	std::vector<ResumeUnit> ableResumePetList;
	float updateBuddyResumeTimer = 0;
};

}
