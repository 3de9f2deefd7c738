#pragma once

#include "game/shop/mall/ShopView.h"

namespace CSV {
class device_def;
}

/// Shows a role, or how the hero or his home would be with a look. Layouts place it with <lookpreview>.
class LookPreview : public ShopView {
public:
	void Created() override;
	/// By its type and id as an item.
	void Show(int type, int id);
	/// In the words of the goods that bring it.
	void Describe(std::string_view name, std::string_view desc, std::string_view function);

private:
	void ShowRole();
	void ShowOnHero();
	const CSV::device_def *BuildingAt(int step) const;
	void ShowBuilding(int step);
	void OnClickHomeSkinImage();

	int type = 0, id = 0;
	int device = 0; ///< row of device_def that wears the decoration
};
