#pragma once

#include "game/modes/forever_equipment/pieces/PieceBag.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// All about one piece of lasting gear, and the way to everything that can be done with it.
class ForeverEquipInfoPanel : public Dialog<ForeverEquipInfoPanel>, public GuideTarget {
public:
	void InitRaicEquip(int index);                              ///< the one that is worn in that place
	void InitBagEquip(const PieceBag::Piece &equip, int index); ///< one that can be put on there
	void InitAllBagEquip(const PieceBag::Piece &equip);         ///< one that is only looked at
	/// Goes on with the stack that a piece has joined.
	void InitBagEquip(const PieceBag::Piece &equip);
	void Init();
	Vec3 GetGuidePosition(int GuideID) const override;

	void Created() override;

private:
	enum Mode { Worn, ToPutOn, ToLookAt };
	void Show(Mode mode, const PieceBag::Piece &piece, int place);
	void OnClickUnloadsBtn();
	void InitHintUI(const ForeverEquipInfo &worn);
	void OnClickHintTrueBtn();
	void OnClickAddStarBtn();
	void OnClickLvUpBtn();
	/// Says why a piece cannot grow. The tutorial then has nothing to show there, and goes on.
	void Refuse(const std::string &reason);

	PieceBag::Piece foreverEquipInfo;
	Mode IntoType = Worn;
	int EquitRailIndex = 0; ///< the place concerned
};
