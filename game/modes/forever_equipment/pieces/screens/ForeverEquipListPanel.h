#pragma once

#include "game/modes/forever_equipment/pieces/PieceBag.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

#include <string>
#include <vector>

/// The pieces in the bag, in groups: to choose one for a place, or to look through all of them, the worn ones too,
/// before some are recycled.
class ForeverEquipListPanel : public Dialog<ForeverEquipListPanel>, public GuideTarget {
public:
	enum Use { ForAPlace, All };
	void Init(int index, Use IntoType);
	void InitEquipList();
	Vec3 GetGuidePosition(int GuideID) const override;

	void Created() override;

	enum Sorting { ByQuality, ByGrade, ByElements };
	struct Group {
		int key;
		std::vector<PieceBag::Piece> pieces;
	};
	/// The groups of the bag in the order in which they are shown, and each one's pieces, the best first.
	static std::vector<Group> Groups(Sorting SortID);
	static std::string GetTitleName(Sorting SortID, int key);

private:
	void ShowGroup(const std::string &name, const std::string &title, const std::vector<PieceBag::Piece> &pieces);
	void OnClickPiece(const PieceBag::Piece &piece);
	void OnClickTrueBtn();
	void OnClickSortItem(Sorting next);
	void ShowSortList(bool isOpen);

	int EquipIndex = -1; ///< the place that is to be filled
	Use FunctionType = ForAPlace;
	Sorting SortID = ByQuality;
};
