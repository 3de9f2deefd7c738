// The work desk on the world map.
#include "game/world/places/Places.h"
#include "game/world/places/workdesk/WorkDesk.h"
#include "tables/work_desk_def.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

// Makes an item at the work desk, in as many calls as it takes. It returns false only if the desk
// has no recipe for the item, and true whenever he is at it, even if he has merely obtained
// materials or set out.
bool Desk::Make(Player &player, ItemKind item) {
	auto *recipe = Judgement::DeskRecipeOf(item);
	if (!recipe) return false;
	// Materials matter only for an empty desk; work that has begun needs none.
	if (!WorkDesk::Recipe() && player.Obtain(WorkDesk::Materials(*recipe))) return true;
	if (!WorldMap::Enter(player)) return true;
	Tap("WorldMapPanel/ProcessBuild");
	if (See("IntoProcessBuildPanel")) Tap("IntoProcessBuildPanel/True");
	if (!See("ProcessingPanel")) return true;

	player.Note(Format("works on recipe {0} of the desk", recipe->id()));
	// With a recipe already on the desk he goes straight to speeding it up.
	if (!WorkDesk::Recipe()) {
		Tap(Format("ProcessingPanel/Desk/Scroll View/Viewport/Content/{0}", recipe->id()));
		Tap("ProcessingPanel/ProcessInfoUI/True");
	}
	Do("hold ProcessingPanel/Desk/SpeedUp 5");
	return true;
}
