#include "game/units/hero/Mercy.h"

#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"

#include <utility>

/// Whoever is there sees neither health nor food, and has nothing to eat at hand.
static bool IsHealthHidden() {
	return LoadPanel::PanelIsActive(
	    2, {"LostLandExplorePanel", "MuseumPanel", "IslandsPlunderMapPanel", "ScienceCityPanel", "WildKingMainPanel",
	        "NewFightPanel", "NewFightSquarePanel", "CrackSquarePanel", "SimulationChallengeSquarePanel",
	        "FilghtSelfSquarePanel", "PVPSquarePanel", "PeakPVPSquarePanel", "IslandsPlunderSquarePanel",
	        "MuseumFormationSquarePanel", "MuseumSquarePanel", "WheelBattleSquarePanel"});
}

bool Mercy::Spares(double harm) {
	constexpr int PainWakes = 11100, AboutToFall = 11101; // texts
	HeroInfo &hero = *PlayerData::GetHero();
	if (hero.Hp <= 0 || hero.Hp > harm) return false;
	bool wasAsleep = std::exchange(hero.heroState.IsSleep, false);
	if (!wasAsleep && !IsHealthHidden()) return false;
	Toast(wasAsleep ? PainWakes : AboutToFall);
	return true;
}
