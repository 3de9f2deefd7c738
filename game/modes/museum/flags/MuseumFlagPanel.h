#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace Museum {

class MuseumFlag;

/// The museum's flags, a tab for each type: what they are good for, what they have gathered, and the way to the next
/// level.
class MuseumFlagPanel : public Dialog<MuseumFlagPanel> {
public:
	void Created() override;

private:
	MuseumFlag &Flag() const;
	void OnClickTag(int tagID);
	void InitFlagInfo();
	void InitReward();
	/// Shows what the flag gives now beside what another level gives; with the way there, if that is the next.
	void Compare(int flagID, bool isOffer);
	void InitUpgradationPanel();
	void InitAttributePanel();
	void OnClickUpgradation();
	void OnClickReceiveReward();
	void OnClickSelectPattern();

	int currentClickTag = 1; ///< type of the shown flag
};

}
