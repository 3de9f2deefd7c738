#pragma once

#include "game/pets/snares/SnareSlots.h"
#include "game/ui/dialogs/Dialog.h"

/// The places for snares in a scene, with what waits in them, and the pets that live there.
class BuddyCabinCapturePanel : public Dialog<BuddyCabinCapturePanel> {
public:
	void Init(int sceneID);
	/// Shows the slots anew.
	void InitUp();

	void Created() override;
	void Frame() override { UpdateSnaresTime(); }

private:
	NodeRef CellOf(size_t slot) const;
	void InitDown();
	void UpdateSnaresTime();
	void OnClickSnares(size_t index);
	void OfferUnlocking(const SnareSlot &slot);

	int sceneID = 0;
	std::vector<SnareSlot> slots;
};
