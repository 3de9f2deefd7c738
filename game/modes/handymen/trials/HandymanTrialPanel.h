#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The ten levels of the trial. Only the present one can be fought; after a defeat that takes a while.
class HandymanTrialPanel : public Dialog<HandymanTrialPanel> {
public:
	void Init();
	/// Shortens the pause for an advert.
	void InitSpeedUpUI();

	void Created() override;
	void Frame() override;

private:
	void InitBossItem();
	static void OnClickBossItem(int index);
	static std::string TimeLeft();
};
