/*
 * Leads through the iron door in four pages: the choice of tool, the opened door, the room and the
 * table with the chart. Using a tool changes the world record at once, and the later pages only
 * tell what follows, up to the letters.
 */
#include "game/world/places/doors/OpenDoorPanel.h"

#include "game/app/media/LoadSprite.h"
#include "game/items/readers/LettersPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Chapter2SystemModule.h"
#include "game/world/places/Places.h"
#include "game/world/places/doors/DoorRiddles.h"

COMPONENT_NAME(OpenDoorPanel)

namespace {
enum Page : int { Door = 1, Opened, Room, Table };
enum : int { NoCrowbar = 917, CrowbarWon = 918, NoKey = 919, KeyTurned = 920 };
} // namespace

void OpenDoorPanel::Created() {
	// Both tools share this handler and differ in the opener and the two texts. When one is
	// missing, the first page stays, so the other can be tried.
	auto offer = [this](const char *button, DoorRiddles::Opener opener, int missing, int story) {
		OnClick(button, [this, opener, missing, story] {
			if (!DoorRiddles::OpenLockedDoor(opener)) return Toast(missing);
			SetWord("2/Desc", story);
			SetPicture("Icon", LoadSprite::GetMapElement("GateOpen"));
			ShowPage(Opened);
		});
	};
	offer("1/UseKey", DoorRiddles::Key, NoKey, KeyTurned);
	offer("1/UseProp", DoorRiddles::Crowbar, NoCrowbar, CrowbarWon);
	ClosesOn({"1/Ret"});
	OnClick("2/True", [this] { ShowPage(Room); });
	OnClick("3/True", [this] {
		// Prepares the record from which the next line reads MapID.
		Chapter2SystemModule::InitJigsawInfo();
		SetPicture("4/Icon", LoadSprite::GetJigsawDebris(WorldRecords::Progress().jigsawInfo.MapID));
		ShowPage(Table);
	});
	OnClick("4/True", [this] {
		Close();
		Open<LettersPanel>();
	});
	SetText("Title", Places::NameOf(Places::LockedDoorBuilding));
	ShowPage(Door);
}
