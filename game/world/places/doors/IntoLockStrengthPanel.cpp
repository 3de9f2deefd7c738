/*
 * Links a locked training room to the door that belongs to it. Init offers the way there or, when
 * the hero already stands at that door, goes straight on to the door's own panel.
 */
#include "game/world/places/doors/IntoLockStrengthPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/ui/LoadPanel.h"
#include "game/world/places/Places.h"
#include "game/world/places/doors/CodeDoorPanel.h"
#include "game/world/places/doors/OpenDoorPanel.h"

COMPONENT_NAME(IntoLockStrengthPanel)

void IntoLockStrengthPanel::Init(int buideTags) {
	int door = Places::OfDoor(buideTags);
	SetText("Title", Places::NameOf(buideTags));
	SetPicture("Icon", LoadSprite::GetMapElement("Chapter2_" + AsText(buideTags)));
	LabelButton("True", door, Words::Confirm);
	OnClick("True", [this, door] { GoToDoor(door); });
	if (Places::HeroIsAt(door)) GoToDoor(door);
}

void IntoLockStrengthPanel::GoToDoor(int door) {
	// When the hero sets out, the door's panel must not open yet.
	if (SetsOutFor(door)) return;
	if (door == Places::CodeDoor) Open<CodeDoorPanel>();
	if (door == Places::LockedDoor) Open<OpenDoorPanel>();
	Close();
}
