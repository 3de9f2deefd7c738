#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Says that a scene is passed, and names the one that has opened. It stays until it is tapped.
class ScenePassHintPanel : public Dialog<ScenePassHintPanel> {
public:
	/// Without this it is about the hero's map.
	void Init(int mapID) { this->mapID = mapID; }
	/// Opens it as soon as nothing else has the screen.
	static Task TellWhenFree(int scene);
	void Created() override;
	void FirstFrame() override;

private:
	int mapID = -1;
};
