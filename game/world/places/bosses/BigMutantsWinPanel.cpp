/*
 * Shows two pages in one panel, chosen by state. Page 1 tells of the victory and names the find,
 * and its button turns to page 2, where the same button closes the panel.
 */
#include "game/world/places/bosses/BigMutantsWinPanel.h"

#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/readers/Reading.h"
#include "game/world/places/bosses/Bosses.h"

COMPONENT_NAME(BigMutantsWinPanel)

namespace {
constexpr int FoghornReed = 13003;
enum : int { YouReceived = 958, GiantIsDown = 971, OldManNods = 972, FogWillClear = 973 };
} // namespace

void BigMutantsWinPanel::Created() {
	OnClick("True", [this] {
		if (state != 1) return Close();
		state = 2;
		Init();
	});
	Init();
}

void BigMutantsWinPanel::Init() {
	// This only writes the item's name and amount; nothing is put into the backpack here.
	std::string find = PropModule::GetPropName(PropType::Clue, FoghornReed) + "*1";
	SetText("Desc", state == 1 ? Reading::Lines({GiantIsDown, YouReceived}) + "\n" + find
	                           : Reading::Lines({OldManNods, FogWillClear}));
	SetPicture("Icon", LoadSprite::GetBossPicture(state == 1 ? Bosses::FogBeast : Bosses::OldMan));
}
