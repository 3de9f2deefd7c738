#pragma once

#include "game/modes/forever_equipment/pieces/PieceViews.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// The home of lasting gear: the five worn pieces, their elements and bonds, and what they give to the hero and his
/// pets.
class ForeverEquipMainPanel : public Dialog<ForeverEquipMainPanel>, public GuideTarget {
public:
	void Init();
	Vec3 GetGuidePosition(int GuideID) const override;

	void Created() override;

private:
	void BeginGuide();
	void InitRight();
	void ShowBonds();
	std::vector<std::string> Shares(const PieceViews::Totals &totals, int target) const;
	void OnClickEquipItem(int place);
	void OnClickHelp();
	void OnClose();
};
