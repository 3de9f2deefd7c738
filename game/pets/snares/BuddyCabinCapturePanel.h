#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

/// The places for snares in a scene, and the pets that live there.
class BuddyCabinCapturePanel : public Dialog<BuddyCabinCapturePanel> {
public:
	void Init(int sceneID) { NotYet(); }
	/// Shows the slots anew.
	void InitUp() { NotYet(); }
};
