#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// The suit in the pit: how deep it is, what it still has, and what can be done. While it is open, the suit goes on as
/// one looks on.
class ArmorMiningPanel : public Dialog<ArmorMiningPanel>, public GuideTarget {
public:
	void Init();
	Vec3 GetGuidePosition(int GuideID) const override;

	void Created() override;
	void Frame() override;

private:
	void BeginGuide();
	void InitState();
	void UpdateArmorState();
	void ShowGauges();
	void MoveGround();
	void PlaceGround();
	static bool IsShowRedPoint();
	void OnClickEventBtn();
	void OnClickLookBtn();
	void OnClickRepairSpeed();

	int PointNum = 1;        ///< dots behind what the suit does
	double PointAddTime = 0; ///< game time of the last one
};
