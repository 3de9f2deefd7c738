#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The track of a hundred adverts, each with its items and every twentieth with a lasting bonus; after it, the bonuses
/// by chapter.
class AttribAdsPanel : public Dialog<AttribAdsPanel> {
public:
	void Created() override;
	void Init();

	/// Fills "Icon" and "Text" of a node with a lasting bonus.
	static void ShowBonus(const NodeRef &line, int attribute, int amount);

private:
	void ShowTrack(int watched);
	void ShowMilestone(int number, int watched);
	void ShowChapters();
};
