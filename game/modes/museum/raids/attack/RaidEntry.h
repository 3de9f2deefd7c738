#pragma once

#include "game/modes/museum/raids/records/MuseumCombatProcess.h"

namespace Museum {

class MuseumViewData;

/// Whether somebody's museum can be raided now, and the ways that lead to the choice of line-ups. All begin at the
/// museum on the screen.
class RaidEntry {
public:
	using AttackType = MuseumCombatProcess::AttackType;

	/// Attacks it, or takes the revenge for which the player has come. A leader is asked whether his partner joins in.
	static void OnClickFight();
	/// Whether the visit under way is for the revenge that was chosen. It forgets one that was for somebody else, or
	/// has been taken.
	static bool ComesForRevenge();
	/// Goes for what stands in a showcase; the other side is asked first whether it is still there.
	static void Steal(int type, int id);
	/// Goes for an exhibit of the player's own on their shelf.
	static void Recapture(int index);

	/// Tells the player why not. With the service's answer it knows more, and with the raid itself whether the team
	/// still stands.
	static bool IsCanIntrusionPlayer(const MuseumViewData &opponent, AttackType attackType, bool isTeam,
	                                 const Json *intrusionPlayerData = nullptr,
	                                 const MuseumCombatProcess *museumCombatProcess = nullptr);
	/// Whether there is room for another one, which the player is told.
	static bool IsCanSteal();

private:
	static void IntrusionPlayer(bool isTeam);
	static void SetUp(const std::shared_ptr<MuseumViewData> &opponent, AttackType attackType, bool isTeam);
};

}
