#pragma once

#include <functional>
#include <memory>

class Json;

namespace Museum {

class MuseumCombatProcess;

/// What a raid asks of the game service. Part of Museum.
class MuseumRaids {
public:
	using Answered = std::function<void(const Json &data)>;

	/// Asks for the other side's state before a raid: type 1 for the museum, 2 for an exhibit. Nothing is spent yet.
	/// What `museumOtherUserDataDic` knows of him, and the player's own team, are up to date then.
	static void IntrusionPlayer(int intrusionUserID, int intrusionType, Answered then);

	/// Reports how a raid has ended. `then` grants what the answer says; the game is saved after it. It gets null when
	/// the service refuses, of which the player has been told. `lost` runs when no answer came: then the same report
	/// can be sent again, and counts once.
	static void ReportIntrusionResult(const MuseumCombatProcess &raid, Answered then, std::function<void()> lost);
	/// The same for a raid on an exhibit. "__returnCode__" is "20000" when the stars did not suffice.
	static void ReportMuseumStealResult(const MuseumCombatProcess &raid, Answered then, std::function<void()> lost);

	/// Gives those their strength back whose raid a kill has undone.
	static void RestoreUnheard();

	/// It is not reported again, and does not count. What the service has made of it is undone, and shown so.
	static void GiveUpRaid(const MuseumCombatProcess &raid);

	/// Wipes an intruder's mark off the player's own museum.
	static void DeleteIntrusionMarkInfo(int index, Answered then);
	/// One more attack for today, for diamonds.
	static void BuyIntrusionTimes(Answered then);
	/// What the exhibits that the player has borrowed have brought; `then` grants it.
	static void ReceiveMuseumSpoilsReward(Answered then);
	/// Gives one of them back before its time.
	static void ReturnMuseumExhibits(int opponentUserID, int spoilsIndex, Answered then);
	/// Leaves the line-ups that defend the museum with the service.
	static void ChangedDefenseFormation(const Json &defenseFormation, std::function<void()> then);
};

}
