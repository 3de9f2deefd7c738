/*
 * Runs the door with the code on three pages: the way there, the lock and the success. The dialled
 * digits, the right code and the number of settled digits lie in the world record; DoorRiddles
 * changes them and ShowDials draws them again from there. Digits are settled from the left, so a
 * dial below that number is red and can no longer be turned.
 */
#include "game/world/places/doors/CodeDoorPanel.h"

#include "engine/base/Texts.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/items/PropModule.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Chapter2SystemModule.h"
#include "game/world/places/Places.h"
#include "game/world/places/doors/DoorRiddles.h"

COMPONENT_NAME(CodeDoorPanel)

namespace {

enum CodeDoorPage : int { CodeDoor = 1, Lock, CodeAccepted };
enum : int { Needs = 873, WrongCode = 877, DigitIsSettled = 885, AllDigitsFound = 886 };

const CodeDoorInfo &Code() { return WorldRecords::Progress().codeDoorInfo; }

} // namespace

void CodeDoorPanel::Created() {
	// Has to come before BuildLock and ShowDials, which both read digits from the record.
	Chapter2SystemModule::InitCodeDoor();
	ClosesOn({"1/Ret", "2/Ret", "3/True"});
	OnClick("1/True", [this] {
		if (!SetsOutFor(Places::CodeDoor)) ShowPage(Lock);
	});
	OnClick("2/GetCodeBtn", [this] { OnClickGetCodeBtn(); });
	OnClick("2/UnLockBtn", [this] { OnClickUnLockBtn(); });
	OnClick("GetCodeUI/True", [this] { OnClickGetCode(); });
	OnClick("GetCodeUI/Ret", [this] { At("GetCodeUI")->Show(false); });
	SetText("1/Title", Places::NameOf(Places::CodeDoorBuilding));
	BuildLock();
	ShowDials();
	ShowPage(CodeDoor);
}

/// The layout has the first column of the grid and the first dial.
void CodeDoorPanel::BuildLock() {
	// Position 0 is in the layout, so seven clones make up the eight. They need their names before
	// the next loop looks them up by path.
	for (int position = 1; position < DoorRiddles::Digits; position++)
		for (NodeRef first : {At("2/CodeHint/0"), At("2/Code/0")})
			PanelUtil::CloneObj(first, first->Parent())->name = AsText(position);
	for (int position = 0; position < DoorRiddles::Digits; position++) {
		// Marks the cell in the column that is named after the right digit. If the code has a 7 at
		// position 2, that is "2/CodeHint/2/7".
		SetPicture(Format("2/CodeHint/{0}/{1}", position, Code().FixCode[position]),
		           LoadSprite::GetCommen("CodeBox_2"));
		OnClick(Format("2/Code/{0}/Add", position), [this, position] { Turn(position, 1); });
		OnClick(Format("2/Code/{0}/Delete", position), [this, position] { Turn(position, -1); });
	}
}

void CodeDoorPanel::ShowDials() {
	for (int position = 0; position < DoorRiddles::Digits; position++) {
		std::string digit = AsText(Code().InputCode[position]);
		SetText(Format("2/Code/{0}/Image/Text", position), DoorRiddles::IsRevealed(position) ? InRed(digit) : digit);
	}
	// The key is captured once, but the number owned is counted again whenever the text is made.
	Uncovered::Keep(Find<Text>("2/Hint"), [key = DoorRiddles::CodeDoorKey()] {
		std::string need = Format(Word(Needs), PropModule::GetPropName(key.type, key.id)) +
		                   Punctuation::Bracketed(AsText(key.Owned()) + "/1");
		return key.IsMet() ? need : InRed(need);
	});
}

void CodeDoorPanel::Turn(int position, int by) {
	// A settled digit is right already, so turning it could only spoil the code.
	if (DoorRiddles::IsRevealed(position)) return Toast(DigitIsSettled);
	DoorRiddles::TurnDial(position, by);
	ShowDials();
}

void CodeDoorPanel::OnClickGetCodeBtn() {
	// The question itself settles leading digits that were dialled right, so the dials are drawn
	// again even if nothing is left to buy.
	bool isLeft = DoorRiddles::HasDigitToFind();
	ShowDials();
	if (!isLeft) return Toast(AllDigitsFound);
	At("GetCodeUI")->Show(true);
	ShowCosts("GetCodeUI/Material", DoorRiddles::DigitPrice());
}

void CodeDoorPanel::OnClickGetCode() {
	if (!DoorRiddles::BuyDigit()) return Toast(Costs::NotEnough);
	ShowDials();
	At("GetCodeUI")->Show(false);
}

void CodeDoorPanel::OnClickUnLockBtn() {
	// The code is compared before the key is used up, so a wrong code costs nothing.
	if (!DoorRiddles::InputCodeIsTrue()) return Toast(WrongCode);
	if (!DoorRiddles::OpenCodeDoor()) return Toast(Costs::NotEnough);
	ShowPage(CodeAccepted);
}
