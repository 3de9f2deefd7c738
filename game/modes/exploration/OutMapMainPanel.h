#pragma once

#include "game/modes/expedition/MapHud.h"
#include "game/ui/dialogs/Dialog.h"

#include <memory>

struct OutMapData;

namespace NewMap_2 {

/// What lies over the exploration map. Each of the maps has its own buttons.
class OutMapMainPanel : public Dialog<OutMapMainPanel, MapHud> {
public:
	/// The map's own task and those that somebody there has given.
	void InitTaskList();
	/// Of the button that opens the guide.
	Vec3 GetMapGuidePosition() const { return At("RightUp/MapGuide")->WorldPos(); }
	/// Offers help to who has no vigour or food left, once in a run.
	void ShowAd();

	void Created() override;
	void FirstFrame() override;

private:
	void PlaceCorners() override;
	OperationPlace Place() const override { return OperationPlace::NewMap; }
	int Day() const override;
	void Refresh() override;
	void UseItem(const std::shared_ptr<PropInfo> &item) override;
	void ShowPets() override;
	void OnClickDay() override;
	void OnClickSmallBag() override;
	bool ClosePart() override;

	void BindButtons();
	void ShowButtons();
	void OnClickExportBtn();

	std::shared_ptr<OutMapData> outMapData;
	Vec2 tasksAside;       ///< by how much the tasks have been moved
	float middleAside = 0; ///< and what stands in the middle of the upper edge
};

} // namespace NewMap_2
