#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The city in the fog. On the first visit it tells its story; then four recordings want to be heard, and after these
/// all doors are open: research, the armour, the pit, a shop and the scientists.
class ScienceCityPanel : public Dialog<ScienceCityPanel> {
public:
	/// The suit as it is put together now.
	void SetArmorSuit();

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	Task Welcome();
	void ShowDoors();
	void OnClickMining();
	void OnClickResearch();
	void OnClickRecruiting();

	float correctionDataTimer = 0; ///< seconds since the armour was last brought to its limits
};
