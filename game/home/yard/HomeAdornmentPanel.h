#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Chooses how the home looks: a skin for all of it, and decorations for the bed and the crystal. It shows all that
/// there are, and leads to the shop for those that the player does not own.
class HomeAdornmentPanel : public Dialog<HomeAdornmentPanel> {
public:
	void Created() override;
	void FirstFrame() override { Init(); }
	void Frame() override;

private:
	/// The tabs are called by these numbers.
	static constexpr int Skins = 1, Decorations = 2;

	void Init();
	void AddItem(int id);
	void ShowPreview();
	void ShowWay();
	void ShowDevice();
	int ItemType() const;
	bool IsOwned(int id) const;
	/// Where the choice is kept that this one would be; null for a decoration that nothing can wear.
	int *ChoiceFor(int id) const;
	bool IsInUse(int id) const;
	void Select(int id);
	int DeviceBeside(int by) const;
	void StepLevel(int by);
	void OnClickUse();
	void OnClickDefault();
	void AfterChange();

	int ClickTips = Skins;
	int ClickID = 0;     ///< 0 for none
	int shownDevice = 0; ///< row of device_def in the preview of a decoration
	NodeRef list;
};
