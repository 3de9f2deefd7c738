#pragma once

#include "game/save/LoginCallBack.h"

/// What the device remembers of the last login, to be compared with the next.
struct UserInformation {
	std::string LastRaceTime; ///< last upload of a backup that the device knows of
	std::string LastLoginTime;
	std::string OldFileID; ///< backup of the previous login
	std::string OldLoginID, OldPassWorld;
	int bindingType = 0;
	bool IsAuth = false; ///< real name confirmed
	int age = 0;
	std::string name;
	std::string FileID; ///< backup on the server; empty for none
	std::string OldEmail;
	std::string OrderString, OrderShopID; ///< WeChat order in progress, and what it buys
	int FindOrderTimes = 0;               ///< how often the service was asked about it
	std::string userID;

	std::string LoginTime = "0";

	SAVED(LastRaceTime, LastLoginTime, OldFileID, OldLoginID, OldPassWorld, bindingType, IsAuth, age, name,
	      (FileID, EmptyIsNull), OldEmail, OrderString, OrderShopID, FindOrderTimes, userID)
};

/// The account's way to its deletion.
struct LogoutState {
	bool IsLookAgreement = false;

	int StateID = 0;       ///< 0 none, 1 to be confirmed, 2 waits, 3 to be confirmed for good
	double LogoutTime = 0; ///< real second at which deletion was asked for; 0 when it was not

	SAVED(IsLookAgreement)
};

/// The adverts of this run.
struct AdViewInfo {
	bool IsLoadingAD = false, IshavelocalAd = false, IsViewAd = false; ///< one loads, is ready, is on show
	float LastLoadAdTime = 0;
};

/// A request of that player's which took or gave something that no save holds yet (Unsettled).
struct UnsettledRequest {
	std::string Player, Token;
	SAVED(Player, Token)
	bool operator==(const UnsettledRequest &) const = default;
};

/// The settings of the device, what has been accepted and seen on it, and who is logged in. Days are real days.
struct GameSystem {
	int ShowActivityAnnouncementDay = 0, ShowEquipNumHintDay = 0;
	std::string IntoMaxVersion = "0"; ///< highest version that was started here
	bool IsChooseUserProtocol = false, IsChoosePrivacy = false;
	int GetStartRewardTime = 0;
	bool IsNeedShowRaffleHint = true;
	bool IsHaveEvaluate = false; ///< the game has been rated
	int language = 0;            ///< which part of a text is shown
	bool IsSetLanguage = false;
	bool IsFirstGame = false; ///< the start button leads straight to a new game
	bool IsLookAgree = false, IsLookPrivacy = false, IsLookAdAgree = false;
	bool IsCanPassStory = false; ///< the opening story may be skipped
	bool IsCanPassGuild = false; ///< the tutorial too
	bool IsOpenMusic = true, IsOpenSound = true;
	std::string MusicVolume = "0.5", SoundVolume = "0.5"; ///< 0 to 1
	std::string BugUpTime = "0", BugDesc;                 ///< the last bug report
	std::string iCloudID, iCloudUpTime;
	std::string OrderForm; ///< order of the purchase in progress
	std::string TalkingDataUserID;
	std::string OPPOLoginID, OPPOOrderID, OPPOShopID;
	int GetDiamondDay = 0, SaveDiamondNum = 0; ///< the piggy bank
	int accumulatedRechargeDay = -1;
	int RechargeAmount = 0;
	int BuyShopTimes = -1;
	UserInformation userInformation;
	LogoutState logoutState;
	int noticeID = 1; ///< highest notice shown
	std::vector<int> receivedAccumulatedRechargeList_6;
	std::vector<int> receiveLocalMailList;
	std::vector<int> receiveMuseumNormalReward, receiveMuseumSeniorReward, receiveMuseumRankListReward;
	std::vector<int64_t> receivedTeamRewardList; ///< of the museum: times of the raids whose share was paid
	std::vector<std::string> UnsettledTokens; ///< of earlier versions, when all were the device's last player's
	std::vector<UnsettledRequest> UnsettledRequests;
	std::vector<int> receivedCompensations;

	bool IsClickBtnLogin = false, IsClickGameCenterBtn = false, IsStartFromGameCenter = false;
	bool IsHaveWXAPP = true;
	std::string AndroidOpenID, AndroidToken; ///< login of the store channel
	bool IsHaveShowRaffleHint = false;
	bool IsAuth = false;
	bool IsLogin = false; ///< an account is logged in
	std::string LoginID;
	bool IsHasNotic = false; ///< the screen has a notch
	::LoginCallBack LoginCallBack;
	AdViewInfo ThisAdViewInfo;
	int accumulatedRecharge = -1;           ///< of the running event
	int64_t accumulatedRechargeEndTime = 0; ///< its end, a real second; 0 when it has none

	SAVED(ShowActivityAnnouncementDay, ShowEquipNumHintDay, IntoMaxVersion, IsChooseUserProtocol, IsChoosePrivacy,
	      GetStartRewardTime, IsNeedShowRaffleHint, IsHaveEvaluate, language, IsSetLanguage, IsFirstGame, IsLookAgree,
	      IsLookPrivacy, IsLookAdAgree, IsCanPassStory, IsCanPassGuild, IsOpenMusic, IsOpenSound, MusicVolume,
	      SoundVolume, BugUpTime, BugDesc, iCloudID, iCloudUpTime, OrderForm, TalkingDataUserID, OPPOLoginID,
	      OPPOOrderID, OPPOShopID, GetDiamondDay, SaveDiamondNum, accumulatedRechargeDay, RechargeAmount, BuyShopTimes,
	      userInformation, logoutState, noticeID, receivedAccumulatedRechargeList_6, receiveLocalMailList,
	      receiveMuseumNormalReward, receiveMuseumSeniorReward, receiveMuseumRankListReward,
	      (UnsettledTokens, NotWritten), (UnsettledRequests, UnlessEmpty), (receivedTeamRewardList, UnlessEmpty),
	      (receivedCompensations, UnlessEmpty))
	void Loaded() {
		for (std::string &token : UnsettledTokens) UnsettledRequests.push_back({userInformation.userID, token});
		UnsettledTokens.clear();
	}
};
