#pragma once

#include "game/modes/museum/collection/MuseumCollection.h"
#include "game/modes/museum/collection/MuseumScore.h"
#include "game/modes/museum/flags/MuseumFlag.h"
#include "game/modes/museum/grid/MuseumPlacing.h"
#include "game/modes/museum/grid/MuseumPresets.h"
#include "game/modes/museum/raids/MuseumNeighbours.h"
#include "game/modes/museum/raids/MuseumRaids.h"
#include "game/modes/museum/raids/lineups/MuseumFormations.h"
#include "game/modes/museum/raids/lineups/MuseumRecovery.h"
#include "game/modes/museum/raids/records/MuseumCombatProcess.h"
#include "game/modes/museum/raids/records/MuseumTeam.h"
#include "game/modes/museum/raids/teams/MuseumTeams.h"
#include "game/modes/museum/reports/MuseumRequests.h"
#include "game/modes/museum/reports/MuseumRules.h"
#include "game/modes/museum/scene/MuseumViewData.h"
#include "game/modes/museum/showroom/MuseumShowroom.h"
#include "game/save/InSlot.h"

namespace Museum {

/// The player's museum: what the save keeps of it, and its rules under one name, such as Museum::Place. Each part of
/// the rules has a file of its own.
class Museum : public InSlot<Museum>,
               public MuseumCollection,
               public MuseumScore,
               public MuseumPlacing,
               public MuseumPresets,
               public MuseumShowrooms,
               public MuseumFlags,
               public MuseumRequests,
               public MuseumNeighbours,
               public MuseumFormations,
               public MuseumRecovery,
               public MuseumRaids,
               public MuseumTeams,
               public MuseumSignIn {
public:
	static constexpr int DataVersion = 3;

	int dataVersion = DataVersion;

	// What is owned and not placed, by kind. What has run out stays with a count of 0.
	std::vector<MuseumProp> makeDecorationList, unlockElementList, unlockElementPetList, flagPatternList;
	std::vector<MuseumProp> &Owned(PlaceType type);
	/// What stands on the map, by kind.
	Records<PlacedInfo> museumDecorationInfoList, museumElementInfoList, museumElementPetInfoList;
	Records<PlacedInfo> &Placed(PlaceType type);

	/// Families of exhibits and companions of which the first has been given.
	std::vector<int> unlockElementTypeIDList, unlockElementPetTypeIDList;
	/// Rows of museum_reward and museum_rank_list_reward that were taken.
	std::vector<int> receiveMuseumNormalReward, receiveMuseumSeniorReward, receiveMuseumRankListReward;
	std::vector<int> unlockAreaList;
	std::vector<MuseumPreset> museumPresetList;
	std::vector<int> unlockPreset{0, 1};
	std::vector<int> todayLikeUserList; ///< other players whose museums were liked on nowDay
	int nowDay = 0;                     ///< of the last visit
	std::vector<MuseumFlag> museumFlagList;
	std::vector<int> talkingDataRecord; ///< steps of the collection value that were reported
	bool finishGuide2 = false;
	int maxScore = 0;
	int currentSignInDay = 0, currentSignInID = 0; ///< of the last gift for signing in
	double lastResumeStateValueTime = -1;
	MuseumShowroom museumShowroom;
	std::vector<int64_t> revengeList; ///< of raids, as is lastResumeStateValueTime
	Counts shopBuyTimes;              ///< of the museum's shop, by goods
	int updateShopDay = 0, updateShopWeek = 0, updateShopMonth = 0;
	std::vector<int64_t> receivedTeamRewardList; ///< in older games; now GameSystem has it
	std::vector<int> speedUps; ///< machines whose speeding up was paid for, and has not been confirmed
	/// Line-ups that a raid has worn whose report has no answer yet. A kill undoes the raid, and they have rested.
	std::vector<int> unheardRaid;

	SAVED(dataVersion, makeDecorationList, unlockElementList, unlockElementPetList, flagPatternList,
	      museumDecorationInfoList, museumElementInfoList, museumElementPetInfoList, unlockElementTypeIDList,
	      unlockElementPetTypeIDList, receiveMuseumNormalReward, receiveMuseumSeniorReward, receiveMuseumRankListReward,
	      unlockAreaList, museumPresetList, unlockPreset, todayLikeUserList, nowDay, museumFlagList, talkingDataRecord,
	      finishGuide2, maxScore, currentSignInDay, currentSignInID, lastResumeStateValueTime, museumShowroom,
	      revengeList, shopBuyTimes, updateShopDay, updateShopWeek, updateShopMonth,
	      (receivedTeamRewardList, NotWritten), speedUps, unheardRaid)
	void Loaded();

	// What lasts as long as the game is played.

	int score = 0; ///< the present collection value
	MuseumMapData museumMapData;
	MuseumConfig museumConfig;
	MuseumBaseInfo museumBaseInfo;
	MuseumResourceMachine museumResourceMachine;
	std::vector<MuseumProp> newFlagPatternList; ///< patterns that were earned and not shown yet
	bool unbind = false;                        ///< the museum was freed from this game
	bool wasOpened = false;                     ///< only then its layout is sent
	bool needUpdateMuseumInfo = false;
	bool updatingMuseumInfo = false; ///< somebody else's museum is being brought up to date
	double updateMuseumInfoTime = 0; ///< when the service was asked for its news
	bool awaitsNewDay = false;       ///< it has not told yet what another day brings

	// Raids. What belongs to a museum is that of the player's own.

	bool hasDefenseFormation = false; ///< the service has one
	std::shared_ptr<MuseumRecord> museumRecord = std::make_shared<MuseumRecord>();
	MuseumIntrusionMark museumIntrusionMark;
	MuseumSpoilsInfo museumSpoilsInfo;
	MuseumStolenInfo museumStolenInfo;
	MuseumTeamInfo museumTeamInfo;
	MuseumTeamRequestInfo museumTeamRequestInfo;
	int highestRank_305 = -1;   ///< the best place ever held in the museum's list; below 1 for none
	bool maxRankReward = false; ///< whether the service pays for it

	/// What MuseumPanel shows.
	std::shared_ptr<MuseumViewData> museumViewData = std::make_shared<MuseumViewData>();
	OrderedMap<int, std::shared_ptr<OtherUserData>> museumOtherUserDataDic; ///< by user, of those who were visited
	RecordMap<MuseumRecord> otherUserRecord;
	Json recommendMuseumUser;                        ///< players who are offered for a visit
	OrderedMap<std::string, Json> searchPlayerCache; ///< by what was sought
	int namedIn = -1;                                ///< the language of these; -1 before the first
	double searchPlayerTime = 0;                     ///< second at which the service was last asked so
	bool isRevenge = false; ///< the visit under way is to take it, for `museumRecord->currentRecord`
	std::shared_ptr<MuseumCombatProcess> currentMuseumCombatProcess;
	std::string currentStealInstanceID;                ///< the exhibit that the next raid is about
	std::vector<int> setStatusValueFormationIndexList; ///< own line-ups that this raid has worn
};

}
