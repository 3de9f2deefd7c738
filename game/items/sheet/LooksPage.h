#pragma once

#include "engine/ui/Panel.h"

/// Skins for the hero and frames for his head, on the character sheet: to put on, or to buy.
class LooksPage : public Panel {
public:
	void Created() override;
	/// One of the two; chooses the first of them.
	void Open(bool showFrames);
	/// What was bought meanwhile loses its lock.
	void UpdateLock();

private:
	void InitSHAPE();
	void InitSHAPEItem(int PropID, std::string_view name);
	void InitSHAPERight();
	void OnClickItem(int id);
	void OnClickUse();
	void OnClickGoToShop();
	int &Worn() const;
	bool IsOwned(int id) const;

	bool isFrames = false;
	int ClickPropID = 0; ///< the chosen one
};
