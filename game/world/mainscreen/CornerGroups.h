#pragma once

#include "engine/ui/Panel.h"

/// The groups of buttons in the corners of the main screen: where they stand on this screen, and how the player folds
/// them away for a better view.
class CornerGroups : public Panel {
public:
	void InitBtnPosition();
	/// Hides all, or shows all.
	void ShowAll(bool on);

	void OnClickRetracted();
	void OnClickChelunBtn();
	void OnClickContractility(NodeRef btn);
	/// Brings back the group of a button that is about to be pointed at.
	void UnfoldAround(const NodeRef &button);
	/// What is seldom wanted lies folded below the settings.
	void OnClickMore();

	/// The offers beside the hero's bars fold by an arrow, which is there when they are. The home's map has no room for
	/// them.
	void OnClickUpLeftExpand();
	void UpdateUpLeftExpand();

private:
	void ShowUpLeft(bool on);
	void ShowOffers();

	bool showUpLeftExpand = true;
};
