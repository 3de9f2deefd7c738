#pragma once

#include "game/modes/museum/showroom/MuseumShowroom.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// The rooms inside the showroom of the museum on the screen: one with showcases for exhibits, one for companions. The
/// owner fills them, and orders what is still to be built. Visitors can try to take something. On the shelf below lies
/// what the owner has taken from others.
class MuseumShowroomPanel : public Dialog<MuseumShowroomPanel> {
public:
	void Created() override;
	void Frame() override;
	/// Shows anew what is there.
	void Init();

private:
	using ShowRoomType = MuseumShowroom::ShowRoomType;

	void InitShowroom();
	void InitSpoils();
	void SwitchRoom();
	void OnClickShowcase(int index);
	void OnClickOwnShowcase(int index);
	void OnClickOthersShowcase(int index);
	void OnClickSpoils(int index);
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
	size_t away = 0; ///< how many exhibits others had borrowed when it was last shown
};

}
