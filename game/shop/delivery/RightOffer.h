#pragma once

#include "engine/ui/Panel.h"

/// Tells of a right that the mall sells, and leads there until it is bought. Layouts place it with <unlockoffer>.
class RightOffer : public Panel {
public:
	/// `title` is a text, `right` a row of system_mall_function_def.
	void Offer(int title, int right);

	static bool IsBought(int right);
	/// Or that it is bought.
	static std::string PriceOf(int right);
	/// The sub-tab of the mall on which it is sold; 0 for none.
	static int ShelfOf(int right);
	/// Opens the mall where it lies.
	static void OpenMall(int right);
	/// For the rights that come with the VIP card.
	static void OpenCardPage();

	void Created() override;

private:
	int shown = 0; ///< the right
};
