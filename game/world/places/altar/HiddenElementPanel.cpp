/*
 * Shows one element as loose or caught and lets the player catch it for a material. Init draws
 * everything from the flag that AltarRiddle keeps, and OnClickBtn calls it again after a catch, so
 * the same button first catches and then closes.
 */
#include "game/world/places/altar/HiddenElementPanel.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/world/places/altar/AltarRiddle.h"

COMPONENT_NAME(HiddenElementPanel)

namespace {
enum : int { IsLoose = 322, CatchIt = 323, StateIs = 324, Caught = 572, IsInBottle = 15480 };
}

void HiddenElementPanel::Created() {
	OnClick("Button", [this] { OnClickBtn(); });
	ClosesOn({"Ret"});
}

void HiddenElementPanel::Init(int info) {
	ElementIndex = info;
	bool isLocked = AltarRiddle::IsElementLocked(info);
	// There is one cost at most, and none if the table lacks its row. The function takes its own
	// copy of the cost, because the list is gone after the loop.
	for (const Cost &cost : AltarRiddle::ElementMaterial())
		Uncovered::Keep(Find<Text>("Num"), [cost] {
			return PropModule::GetPropName(cost.type, cost.id) + Word(Words::Colon) + HaveAndNeed(cost.Owned(), 1);
		});
	At("Num")->Show(!isLocked);
	SetWord("Desc", isLocked ? IsInBottle : IsLoose);
	SetText("State", Word(StateIs) + Word(isLocked ? Words::IsLocked : Words::IsNotLocked));
	SetPicture("Icon", LoadSprite::GetMapElement(isLocked ? "SunCaught" : "SunLoose"));
	SetWord("Button/Text", isLocked ? Words::Confirm : CatchIt);
}

void HiddenElementPanel::OnClickBtn() {
	// Keeps a second press from paying again for an element that is already caught.
	if (AltarRiddle::IsElementLocked(ElementIndex)) return Close();
	if (!AltarRiddle::LockElement(ElementIndex)) return Toast(Costs::NotEnough);
	Toast(Caught);
	// Redraws the panel from the new flag: the count is hidden and the button turns to Confirm.
	Init(ElementIndex);
}
