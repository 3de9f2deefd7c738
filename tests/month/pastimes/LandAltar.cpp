/*
 * Pays coins at an altar of the Lost Land and spends the points on its attributes. The first visit
 * may only unlock it and returns false; a later call makes the offering. Progress is judged by
 * comparing the altar's record before and after.
 */
#include "engine/base/Texts.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

namespace {

constexpr int Shore = 10001; ///< the map on which it stands
// Type and id also name the entry in the list of offerings, here 505_16001.
constexpr Cost Coins{505, 16001, 20};

LostLandAltars &Record() { return Land().lostLandAltars; }

/// It takes other things too, but those he needs himself.
void Offer() {
	Tap("LostLandAltarPanel/Main");
	if (!See("LostLandAltarPanel/Offerings")) return; // he has paid for a purge
	Tap(Format("LostLandAltarPanel/Offerings/Scroll View/Viewport/Content/{0}_{1}", Coins.type, Coins.id));
	if (See("QuantityControlPanel")) Tap("QuantityControlPanel/True");
	Tap("LostLandAltarPanel/Offerings/True");
	// The coins were drawn anew under his finger.
	if (See("LostLandAltarPanel/Offerings")) Tap("LostLandAltarPanel/Offerings/Ret");
}

} // namespace

bool LandAltar::IsOffered() {
	if (!See("MainPanel/IconsIncluded/LostLand") || Land().IsEndExplore || Land().MapID != Shore) return false;
	// A locked altar is worth a visit only if its price can be paid; an open one if there are
	// coins to offer or points left over.
	return LostLandModule::AltarIsUnlocked() ? Coins.IsMet() || Record().AltarsPoint > 0
	                                         : LostLandModule::UnlockPrice().AreMet();
}

bool LandAltar::Play(Player &player) {
	Do("until LostLandExplorePanel 20 tapping HintPlotPanel/BG BoxDropPanel/TrueBtn GoToLostLandPanel/True "
	   "MainPanel/IconsIncluded/LostLand MainPanel/IconsIncluded/Arrow");
	StayOn("LostLandExplorePanel");
	Tap("LostLandExplorePanel/Image/Altar");
	Screens::Listen();
	if (See("LostLandULockAltarPanel")) {
		player.Note("wakes the altar");
		return Tap("LostLandULockAltarPanel/True"), false;
	}
	// Has to be read before the offering, or the check below would miss what it changed.
	std::pair before(Record().Lv, Record().AltarsPoint);
	if (Coins.IsMet()) Offer();
	// Spreads the points over three attributes: 4 points go to entries 1, 0, 2 and 1.
	for (int points = Record().AltarsPoint; points > 0; points--)
		Tap(Format("LostLandAltarPanel/Attributes/Viewport/Content/{0}/Add", points % 3));
	if (std::pair(Record().Lv, Record().AltarsPoint) == before) throw EnoughForToday("the altar can do no more for him");
	player.Note(Format("leaves the altar at level {0}", Record().Lv));
	return true;
}

bool LandAltar::IsGoalReached() { return Record().Lv > 0; }
