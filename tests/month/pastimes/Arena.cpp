/*
 * Fights one arena match per round: it opens the panel, sees to a team if none stands there, and
 * waits for the result, where a loss ends the round as well as a win.
 */
#include "game/app/text/TimeFormat.h"
#include "game/modes/arena/ChallengesSystemData.h"
#include "game/modes/arena/PVPModule.h"
#include "game/world/WorldRecords.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"
#include "tests/month/pastimes/Evenings.h"

using namespace Finger;

bool Arena::IsOffered() {
	// With the guide finished and no fights left, a TimesUpdateDay other than today still counts
	// as an offer. Play looks at the count again once the panel is open, and gives up for the day
	// at 0.
	constexpr int SceneBefore = 1006;
	const ChallengesSystemData &arena = PVPModule::Arena();
	return WorldRecords::IsPassed(SceneBefore) &&
	       (!arena.isFinishGuide || arena.ChallengesTimes > 0 || arena.TimesUpdateDay != TimeFormat::GetNowDay());
}

bool Arena::Play(Player &player) {
	Do("until WildKingMainPanel/WildKing 20 tapping MainPanel/IconsIncluded/PVP MainPanel/IconsIncluded/Arrow");
	TakeLuck();
	if (PVPModule::Arena().ChallengesTimes == 0) throw EnoughForToday("no fight is left in the arena");
	if (!See("WildKingMainPanel/WildKing/Left/Square/Square/MyTeam/*")) {
		Tap("WildKingMainPanel/WildKing/Left/RewardExplain");
		Tap("PVPSquarePanel/SquareBtn");
		Tap("PVPSquarePanel/FightBtn");
		Pass(1);
	}
	Tap("WildKingMainPanel/WildKing/Right/Fight");
	player.fights++;
	Do("until PVPSettlePanel 300");
	Pass(1);
	player.Note(See("PVPSettlePanel/Win") ? "wins in the arena" : "loses in the arena");
	return true;
}

bool Arena::IsGoalReached() { return PVPModule::Arena().AllHadFightTimes > 0; }
