/*
 * Shows the purifier as a description or, when the hero stands at it and it is still broken, as a
 * repair with its parts. Init chooses page and texts from the record.
 */
#include "game/world/places/doors/PurifierPanel.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Chapter2SystemModule.h"
#include "game/world/places/Places.h"
#include "game/world/places/doors/DoorRiddles.h"
#include "tables/purge_device.h"

COMPONENT_NAME(PurifierPanel)

namespace {

enum PurifierPage : int { Description = 1, Repair };
enum : int { IsBlocked = 879, IsRunning = 882 };

bool IsMended() { return WorldRecords::Progress().IsOpenPurifier; }

} // namespace

void PurifierPanel::Created() {
	Chapter2SystemModule::InitCodeDoor();
	ClosesOn({"Ret"});
	OnClick("1/True", [this] {
		// If the hero need not set out, a mended purifier just closes the panel; otherwise Init
		// looks again whether the repair can be offered.
		if (!SetsOutFor(Places::Purifier)) IsMended() ? Close() : Init();
	});
	// After the repair Init finds the flag set and returns to the description, now with the
	// running text.
	OnClick("2/True", [this] { DoorRiddles::OpenPurifier() ? Init() : Toast(Costs::NotEnough); });
	if (auto *row = CSV::purge_device::Get(1)) {
		SetDesc("Title", row->res_name());
		SetPicture("Icon", LoadSprite::GetMapElement(row->res_id()));
	}
	Init();
}

void PurifierPanel::Init() {
	ShowPage(Places::HeroIsAt(Places::Purifier) && !IsMended() ? Repair : Description);
	SetWord("1/Desc", IsMended() ? IsRunning : IsBlocked);
	SetWord("1/True/Text", IsMended() ? Words::Confirm : Words::GoThere);
	ShowCosts("2/Material", DoorRiddles::PurifierParts());
}
