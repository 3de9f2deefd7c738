#pragma once

#include "game/modes/museum/flags/MuseumFlag.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// The flags of the museum on the screen, a tab for each type: what they are good for, and of the player's own what
/// they have gathered, and the way to the next level.
class MuseumFlagPanel : public Dialog<MuseumFlagPanel> {
public:
	void Created() override;

private:
	std::vector<MuseumFlag> &Flags();
	MuseumFlag &Flag();
	bool IsOpened();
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

	int currentClickTag = 1;         ///< type of the shown flag
	std::vector<MuseumFlag> visited; ///< somebody else's
};

}
