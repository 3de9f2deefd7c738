#pragma once

#include "engine/ui/Panel.h"

/// Tells of a right that the mall sells, and leads there until it is bought. Layouts place it with <unlockoffer>.
class RightOffer : public Panel {
public:
	/// `title` is a text, `right` a row of system_mall_function_def, `shelf` its sub-tab in the mall.
	void Offer(int title, int right, int shelf);

	static bool IsBought(int right);
	static void OpenMall(int shelf);
	/// For the rights that come with the VIP card.
	static void OpenCardPage();

	void Created() override;

private:
	int shownShelf = 0;
};
