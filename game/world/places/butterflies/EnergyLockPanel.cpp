/*
 * Shows one lock and closes it for a piece of material. Init() draws everything from the stored
 * state and runs again after a successful click, so the same button first pays and from then on
 * only closes the dialog.
 */
#include "game/world/places/butterflies/EnergyLockPanel.h"

#include "engine/base/Texts.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/world/places/Places.h"
#include "game/world/places/butterflies/ButterflyRiddle.h"

COMPONENT_NAME(EnergyLockPanel)

namespace {
enum : int { PutIn = 213, Needs = 264, IsClosed = 270, SnapsShut = 566, IsQuiet = 16541 };
}

void EnergyLockPanel::Created() {
	OnClick("Button", [this] { OnClickBtn(); });
	ClosesOn({"Ret"});
}

void EnergyLockPanel::Init(int PointID) {
	lock = PointID;
	bool isLocked = ButterflyRiddle::IsLocked(lock);
	// The cost is copied into the lambda, since the list it comes from lives no longer than this
	// loop.
	for (const Cost &cost : ButterflyRiddle::LockMaterial())
		Uncovered::Keep(Find<Text>("Num"), [cost] {
			std::string line =
			    Format(Word(Needs), PropModule::GetPropName(cost.type, cost.id)) + AsText(cost.Owned()) + "/1";
			return cost.IsMet() ? line : InRed(line);
		});
	At("Num")->Show(!isLocked);
	if (isLocked) SetWord("Desc", IsQuiet);
	SetText("LockHint", isLocked ? Word(IsClosed) : "");
	SetPicture("Icon", LoadSprite::GetMapElement(isLocked ? "LockClosed" : "LockOpen"));
	LabelButton("Button", Places::OfLock(lock), isLocked ? Words::Confirm : PutIn);
}

void EnergyLockPanel::OnClickBtn() {
	// When this returns true the click is used up, and nothing is paid or closed.
	if (SetsOutFor(Places::OfLock(lock))) return;
	if (ButterflyRiddle::IsLocked(lock)) return Close();
	if (!ButterflyRiddle::Lock(lock)) return Toast(Costs::NotEnough);
	Init(lock);
	Toast(SnapsShut);
}
