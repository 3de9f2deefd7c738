#pragma once

#include "engine/base/Global.h"
#include "engine/base/Shared.h"
#include "engine/base/Signal.h"
#include "game/items/Items.h"
#include "game/items/PropInfo.h"
#include "game/modes/islands/Island.h"
#include "game/modes/islands/IslandsPlunderRecord.h"
#include "game/modes/islands/UserIslandInfo.h"
#include "game/net/requests/Request.h"
#include "game/save/InSlot.h"
#include "game/save/Records.h"

#include <map>

namespace IslandsPlunder {

enum class ChallengeType : int { None, Attack, Candidate, TileAttack, TileCandidate };
constexpr bool IsForQueue(ChallengeType type) {
	return type == ChallengeType::Candidate || type == ChallengeType::TileCandidate;
}

/// How a fight for an island has ended, as the service has accepted it.
struct FightOutcome {
	bool isForQueue = false, isWon = false;
	int harvest = 0; ///< minutes of yield taken from the one who held it
	Json date;       ///< the service's milliseconds
	int holder = 0;  ///< whom it was fought against
	std::string holderName;
};

/// What the player is told of one of his islands, once everything has been given.
struct IslandNews {
	std::string message;
	Records<PropInfo> gained, lost;
};

/// The weekly fight for islands, as this game knows it. The game service keeps all that counts; here are its last
/// answers, the fight that is on, and the player's history.
class IslandsPlunder : public InSlot<IslandsPlunder> {
public:
	using Callback = NetServices::Callback;

	static constexpr ItemKind NauticalCoin{PropType::Token, 16006};
	static constexpr int SpecialChannelID = 1000;
	/// Islands or the player's state on them have been told anew. Open screens show them again.
	static Global<Signal<>> changed;

	// The rules of the mode, from the service

	int occupyOnceMax = 0, VIPIncrease = 0, increasePay = 0, diamondsIncreaseLimit = 0, occupyLimit = 0;
	int dayResidueTimes = 0, monthCardIncrease = 0;
	std::vector<int> timesPay; ///< diamonds for each further try of a day
	bool openCandidate = true;
	int candidateMaxCount = 0, candidateNeedRound = 0;

	UserIslandInfo userIslandInfo;
	Records<Island> islandList; ///< all that were ever told, of every channel
	int channelID = -1;         ///< the one that is shown
	std::vector<int> channelList;
	bool maintenance = false;   ///< the service is closed; for a while nothing is asked
	double maintenanceTime = 0; ///< when it has said so, in real seconds of this run

	// The fight that is on

	std::shared_ptr<Island> currentFightIsland;
	Json battleFormation;     ///< the player's line-up in it
	Records<PropInfo> bounty; ///< what the assassin's event has given for it

	/// What was paid and is still to be shown.
	std::vector<IslandNews> news;

	// The save

	Records<IslandsPlunderRecord> islandsPlunderRecordList;
	bool islandsPlunderGuide = false;    ///< the explanation was read to its end
	bool isElimimateGuide = false;       ///< the tutorial of the special waters is over
	bool isShowElimimateExplain = false; ///< the tiles have been explained
	int ChannelShowDay = 0;              ///< on which the channels were last offered
	int occupyIslandTimes = 0, week = 0; ///< islands taken, in that week
	bool isIntoIslandsPlunder = false;   ///< the player has been here
	/// The island of a fight whose bounty waits for the service's word, and how that has ended; 0 for none.
	int bountyIsland = 0, bountyResult = 0;
	std::string unheardReport; ///< of a fight, until the service has judged it; the next run sends it again
	/// More room in the rack of a tile challenge was paid for. Until one is over or left, the next one has it.
	bool paidRoom = false;

	SAVED(islandsPlunderRecordList, islandsPlunderGuide, isElimimateGuide, isShowElimimateExplain, ChannelShowDay,
	      occupyIslandTimes, week, isIntoIslandsPlunder, bountyIsland, bountyResult, unheardReport, paidRoom)

	/// Takes an answer about the whole mode. One that was taken already changes only the channel.
	void Init(const Json &answer);
	/// Takes an answer's "island" into that one, and its "userIslandInfo"; each may be missing. What it pays is given,
	/// and then comes `changed`.
	void Take(Island &island, const Json &answer);
	/// Null for an island that was never told.
	std::shared_ptr<Island> Find(int islandID) const;
	/// The same, made when it is new.
	std::shared_ptr<Island> Add(const Json &island);
	/// Whether the service may not have heard yet how his last fight ended. To ask for the whole map or to begin
	/// another fight would give up that one.
	bool AwaitsResult() const;

	// Requests. The callback gets the answer, and null when there is none. What the first three are told has been taken
	// by then; other answers go to Take.

	void GetAllInfo(int changeChannel, int channel, Callback callback);
	void GetIslandInfo(int islandID, int type, int getIncome, int getBattleFormation, Callback callback,
	                   bool isLoading);
	void CancelIslandOccupy(int islandID, Callback callback);
	/// Takes a try. The same fight asked for again, after a lost answer, is the same one.
	void OccupyIsland(int islandID, ChallengeType type, const Json &petList, Callback callback);
	enum TimesType { OneTry = 1, OnePlace };
	void AddDayFightTimes(TimesType type, Callback callback);
	void GetCandidateInfo(int islandID, Callback callback);
	void CancelCandidateInfo(int islandID, Callback callback);
	/// The whole run of a tile challenge. Sent again after a lost answer, it counts once.
	void ReportThreeConsumerIslandChallengeResult(int islandID, int totalTime, const Json &stageData,
	                                              Callback callback);
	/// Its answer was lost, and it is not sent again.
	static void GiveUpTiles(int islandID, int totalTime);
	void ExitThreeConsumerIslandChallenge(int islandID, Callback callback);
	/// Asks for coins; the callback runs when the service has credited them.
	static void ExchangeNauticalCoin(int count, std::function<void()> callback);
	/// The held and the wanted count, scrambled as the service reads them.
	static std::string EncryptionMessage(int count);

	// Rules

	int GetAddCountDiamond() const; ///< for the next try; 0 when the service has named no price
	int GetDayResidueTimes() const; ///< tries that a day has
	void AddRecord(IslandsPlunderRecord record);
	/// Does what a fight for an island changes for the player: the harvest, his history, the week's count. Gives what he
	/// got. It is saved together with all else that the same answer brings.
	Records<PropInfo> Conclude(const Island &island, const FightOutcome &outcome);
	/// What the assassin's event gives for the fight that waits for it. The settlement tells of it when it is closed.
	void GiveBounty();
	/// Gives what finished stays have brought, notes it in the history, and leaves it in `news`. Each comes once.
	void TakeIncome();
	/// Closes the map, and asks the service anew at the next visit: a card has raised the player's limits.
	void UpateIslands();
	static const char *GetReportOccupyInterval(int minute);

	// Formation fights

	/// Takes the line-ups for islands that the player neither holds nor waits for off the pets; and for a fight for
	/// this one puts those back who fought there.
	void InitPet(const Island *island);
	static Json GetBattleFormation();
	/// Sends what a killed game has left unheard, before anything else is asked. If it cannot be judged now either, it
	/// stays for the next visit, and `unjudged` gets the answer.
	void SendUnheard(std::function<void()> then, Callback unjudged);
	/// Sends how the fight that is on has ended, and does what follows once the service has accepted it, however late;
	/// `answer` then holds what it said, and the player hears of it wherever he is. hpPercent is what the winner's side
	/// has lost, out of 10000.
	static void ReportChallengeResult(int result, int round, int hpPercent, ChallengeType challengeType,
	                                  Shared<Json> answer);

private:
	/// The answer to a report was never heard: whose island it is tells whether that has counted.
	void SettleBounty();

	std::map<int, Json> cacheDic;       ///< the last answer about each channel
	std::map<int, double> cacheTiemDic; ///< when it was taken, in real seconds of this run
};

} // namespace IslandsPlunder
