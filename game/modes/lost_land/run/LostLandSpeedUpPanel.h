#pragma once

#include "game/ui/dialogs/Dialog.h"

class CountControl;

/// Hurries the exploration along with items that are worth minutes: the present round, or as much as the supplies last.
class LostLandSpeedUpPanel : public Dialog<LostLandSpeedUpPanel> {
public:
	void Created() override;
	void Frame() override;

private:
	enum Scope { Round, Whole };
	double TimeLeft(Scope scope) const;
	void ShowItems(Scope scope);
	void Choose(int index);
	int MostUseful() const;
	void ShowCount();
	void OnClickPropTrue();

	Scope ClickType = Round;
	int ClickIndex = -1; ///< in the map's list of items
	Ref<CountControl> count;
};
