#pragma once

#include "engine/ui/Panel.h"

#include <functional>

/// What the buttons of the main screen do.
class CornerButtons : public Panel {
public:
	void Created() override;

private:
	/// The buttons of the hero and his features can all be locked by the screen's layout, the others not.
	enum Kind { Plain, Lockable };
	/// While the world stands still, or a tutorial points elsewhere, a button does nothing.
	void Bind(const char *button, Kind kind, std::function<void()> act);
	void Bind(const char *button, Kind kind, void (CornerButtons::*act)());
	void BindStatus();
	void BindScreens();
	void BindLists();
	void BindFolding();

	void OnClickStop();
	void OnClickArtifact();
	void OnClickBossOfWorld();
	void OnClickPetFormUp();
	void OnClickAwaken();
	void OnClickIslandsPlunder();
	void OnClickLostLand();
	void OnClickHomeInvasion();
	void OnClickDayTask();
	void OnClickCodex();
};
