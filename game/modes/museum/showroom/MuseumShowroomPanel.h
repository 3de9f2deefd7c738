#pragma once

#include "game/modes/museum/showroom/MuseumShowroom.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// The rooms inside the showroom: one with showcases for exhibits, one for companions. What is still to be built can be
/// ordered here.
class MuseumShowroomPanel : public Dialog<MuseumShowroomPanel> {
public:
	void Created() override;
	void Frame() override;

private:
	using ShowRoomType = MuseumShowroom::ShowRoomType;

	void InitShowroom();
	void SwitchRoom();
	void OnClickShowcase(int index);
	void SelectExhibit(int index);
	void InitUpgradationPanel(int index);
	void OnClickConfirmBuild();
	void OnClickHelp();
	void OnClose();
	void Changed();

	ShowRoomType currentShowRoomType = MuseumShowroom::Artifact;
	int currentIndex = 0; ///< of the showcase that may be built
	bool changed = false; ///< what is shown here, since the screen was opened
	float updateTimer = 0;
};

}
