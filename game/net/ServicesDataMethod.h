#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "game/net/requests/HttpRequest.h"
#include "game/net/requests/Requests.h"
#include "game/save/Records.h"
#include "game/shop/adverts/AdvertisementType.h"

#include <functional>
#include <string_view>

enum class DiamondBuyType : int;
struct RankInfo;

/// What features ask of the game service. Each request goes as its row in Requests.h says: behind the loading panel,
/// with its answer checked, and once more after an expired token. Without a network or a login it fails in the next
/// frame. The answer may come when the caller's screen is gone, so a callback holds Refs and does the granting itself.
class ServicesDataMethod {
	using Rows = NetServices::Requests;

public:
	using Callback = NetServices::Callback;

	// Diamonds (facade/Diamonds.cpp). The caller opens "LoadingPanel", and any ending closes it. The count changes, and
	// the game is saved, only when the service has agreed.

	/// Pays diamonds. Only a confirmed payment calls back; then the help `type` is given, or with none, what `desc`
	/// names is done: for most reasons the goods are delivered, unless their shop type is 0. Who sells what can come by
	/// itself before the payment is confirmed says so with `isMoot`, and the diamonds go back.
	static void deleteDiamondsBuyGoods(int ShopType, int ShopID, int BuyNum, std::string_view name, int num,
	                                   std::string_view desc, AdvertisementType type, std::function<void()> CallBack,
	                                   std::function<bool()> isMoot = {});
	static void deleteGoods(std::string_view name, int num, DiamondBuyType type);
	static void consumeDiamond(std::string_view name, int num, DiamondBuyType type);
	static Global<bool> consumeDiamondFinish; ///< the last of those was confirmed
	/// Diamonds were paid, for what, and for goods of which shop type, if any. What was bought is there already.
	static Global<Signal<DiamondBuyType, int>> diamondsPaid;
	/// Asks for diamonds, by "withdraw" or another such row. When the service has agreed they are counted, `given` runs
	/// and the game is saved. After a lost answer the next request for that purpose is the same one to the service, so
	/// what it says it credited holds.
	static void GetDiamons(const NetServices::Request &row, int num, std::string purpose,
	                       std::function<void(int credited)> given, int whenRefused = 0);
	static void GetFreeProductIDiamonds(int ShopType, int ShopID);
	static void buyBossTimes(int rank_list_id, int num);
	/// Gives a help that was paid with diamonds, and counts it.
	static void UseDiamondEvent(AdvertisementType type);

	// Rank lists (facade/Ranks.cpp), into PlayerData::LoadRankDic.

	/// This period's list, then the last one's, then for the world boss its match.
	static void GetRankList(int type);
	static void GetRankListByMatchID(int matchType, int matchID, Callback callback);
	static void reportScore(int type, int score);
	/// Sends the scores that wait in PlayerData::RankInfoList.
	static void reportAllScore();
	/// Sends some of them, of lists that keep the best: those count no more however often they are told.
	static void ReportAllScoreByRankInfo(const Records<RankInfo> &rankInfos);
	static void getReward(int type, int matchid);
	static void GetRewardList(const Json &matchList, Callback callback);
	static void MatchConsume(int type, int num, int exchangeID, std::function<void()> callback);
	static void updateNickName(const std::string &Name);

	// The login

	static void GetAreaInfo(Callback callback);
	static void SelectArea(int areaID, Callback callback);
	/// Tells that the player is logged in, where the law asks for it.
	static void ReportLogin();
	static void reportPlayerInfo();
	/// The gate before a purchase: calls back when the service and the token are good, or where nobody can log in.
	/// Otherwise the player is told, and `failed` is called.
	static void SpecialRequire(std::function<void()> callback, std::function<void()> failed = {});
	static void ResetToken(std::function<void(bool isRenewed)> callback = {});
	/// With `IsPay` the player is asked to try again.
	static void SetIsResetToken(bool IsPay);
	/// Each opens its notice in the next frame.
	static void SetIsLogOut(int type);
	static void SetIsTimeOut();
	static void SetIsNoLoginTime();

	// Backups (facade/Backup.cpp)

	/// Packs the player's files and sends them, beside the game. While that is under way, once more after it. Not when
	/// another device has sent newer ones since, which the player is told.
	static void ZipFileToUp();
	/// The same a little later, with all that comes from the service until then: on his next device it must not be
	/// missing.
	static void BackUpSoon();
	/// Only looks whether another device has gone on.
	static void LookForNewerGames();
	/// It has, so the games here give way to newer ones at the next login. Until then nothing is bought or claimed for
	/// them, and no backup is sent.
	static bool HasGoneOnElsewhere();
	/// To who wants something of that kind.
	static void TellGoneOnElsewhere();
	static bool IsBackingUp();
	static Global<bool> IsStartUp; ///< one of these is under way

	// Tokens and signatures, also for those who send a request bare

	/// The members "a" to "e", with which enciphered request data begins.
	static Json GetDefaultReqData();
	/// A new token for a request of that name, or once more the one that was backed up for it.
	static RequstToken UpdateRequstToken(const std::string &type);
	static void BackupToken(const std::string &type, RequstToken token);
	/// Checks a packed answer, and puts the object that it holds in the place of its "data".
	static bool VerifySignatureData_1(const RequstToken &requstToken, Json &data);

	// Requests whose answers are the callers' to read

	static void GetNewRecommend(int flag);
	/// While the token is being renewed, the callback gets null at once.
	static void CDKExchange(std::string_view cdk, Callback callback);
	/// Calls back for "10000" and "20000" alone.
	static void GetMonthCardInfo(Callback callback);
	static void GetMonthCardDiamonds(int monthCardType, Callback callback);
	static void ReceiveMail(int mailID, Callback callback);
	static void BuyFreeRandomMultipleGiftPack(std::string_view reqData, Callback callback);
	static void ConsumeNavigationLing(std::string_view reqData, Callback callback);
	static void GetOpponent(const Json &para, Callback callback);
	static void GetWheelBattleData(Callback callback);
	/// Calls back only when the fight has counted.
	static void ReportChallengeResult(const Json &report, Callback callback);

	// The islands (facade/Islands.cpp). What gives or takes something counts once.

	static void GetIslandsPlunderAllInfo(int changeChannel, int channelID, Callback callback);
	static void GetIslandInfo(int islandID, int type, int getIncome, int getBattleFormation, Callback callback,
	                          bool isLoading);
	static void OccupyIsland(int islandID, int challengeType, const Json &petList, Callback callback);
	static void OccupyIslandResult(const Json &report, Callback callback);
	static void CancelIslandOccupy(int islandID, Callback callback);
	static void IslandBuyTimes(int timesType, Callback callback);
	/// `scrambled` is the token of the request.
	static void ExchangeNauticalCoin(int count, const std::string &scrambled, Callback callback);
	static void ReportThreeConsumerIslandChallengeResult(int islandID, int totalTime, const Json &stageData,
	                                                     Callback callback);

	// These take the arguments of their rows, and a callback.
	static constexpr NetServices::Asks GetAllMail{Rows::GetAllMail};
	static constexpr NetServices::Asks GetAccumulateRecharge{Rows::GetAccumulateRecharge};
	static constexpr NetServices::Asks AccumulateRechargeExtras{Rows::AccumulateRechargeExtras};
	static constexpr NetServices::Asks AccumulateRechargeExchange_1{Rows::AccumulateRechargeExchange_1};
	static constexpr NetServices::Asks ClaimFreeDiamonds{Rows::ClaimFreeDiamonds};
	static constexpr NetServices::Asks ClaimFreeDiamondsList{Rows::ClaimFreeDiamondsList};
	static constexpr NetServices::Asks GetRandomMultipleGiftPackInfo{Rows::GetRandomMultipleGiftPackInfo};
	static constexpr NetServices::Asks QueryNavigationLing{Rows::QueryNavigationLing};
	static constexpr NetServices::Asks GetLimitShopV3Info{Rows::GetLimitShopV3Info};
	static constexpr NetServices::Asks PrePaylimitShopV3{Rows::PrePaylimitShopV3};
	static constexpr NetServices::Asks GetChallengeMatch{Rows::GetChallengeMatch};
	static constexpr NetServices::Asks UploadSquare{Rows::UploadSquare};
	static constexpr NetServices::Asks GetOtherUserData{Rows::GetOtherUserData};
	static constexpr NetServices::Asks ReportWheelBattleData{Rows::ReportWheelBattleData};
	static constexpr NetServices::Asks GetWheelBattleLevelData{Rows::GetWheelBattleLevelData};
	static constexpr NetServices::Asks GetPeakPVPInfo{Rows::GetPeakPVPInfo};
	static constexpr NetServices::Asks GetCandidateInfo{Rows::GetCandidateInfo};
	static constexpr NetServices::Asks CancelCandidateInfo{Rows::CancelCandidateInfo};
	static constexpr NetServices::Asks ReportThreeConsumerIslandChallengeResult_Old{
	    Rows::ReportThreeConsumerIslandChallengeResult_Old};
	static constexpr NetServices::Asks ExitThreeConsumerIslandChallenge{Rows::ExitThreeConsumerIslandChallenge};
	static constexpr NetServices::Asks ReportMuseumData{Rows::ReportMuseumData};
	static constexpr NetServices::Asks GetRecommendMuseumData{Rows::GetRecommendMuseumData};
	static constexpr NetServices::Asks MuseumLike{Rows::MuseumLike};
	static constexpr NetServices::Asks GetMuseumInfo{Rows::GetMuseumInfo};
	static constexpr NetServices::Asks ReceiveMuseumResource{Rows::ReceiveMuseumResource};
	static constexpr NetServices::Asks UpgradeMuseumResourceMachine{Rows::UpgradeMuseumResourceMachine};
	static constexpr NetServices::Asks ResourceMachineAccelerated{Rows::ResourceMachineAccelerated};
	static constexpr NetServices::Asks GetMuseumOtherUserData_2{Rows::GetMuseumOtherUserData_2};
	static constexpr NetServices::Asks ChangedMuseumDefenseFormation{Rows::ChangedMuseumDefenseFormation};
	static constexpr NetServices::Asks GetMuseumRecord{Rows::GetMuseumRecord};
	static constexpr NetServices::Asks SearchMuseumPlayer{Rows::SearchMuseumPlayer};
	static constexpr NetServices::Asks MuseumIntrusionPlayer{Rows::MuseumIntrusionPlayer};
	static constexpr NetServices::Asks ReportMuseumIntrusionResult{Rows::ReportMuseumIntrusionResult};
	static constexpr NetServices::Asks DeleteIntrusionMarkInfo{Rows::DeleteIntrusionMarkInfo};
	static constexpr NetServices::Asks BuyIntrusionTimes{Rows::BuyIntrusionTimes};
	static constexpr NetServices::Asks ReceiveMuseumSpoilsReward{Rows::ReceiveMuseumSpoilsReward};
	static constexpr NetServices::Asks ReportMuseumStealResult{Rows::ReportMuseumStealResult};
	static constexpr NetServices::Asks ReportMuseumShowroomInfo{Rows::ReportMuseumShowroomInfo};
	static constexpr NetServices::Asks UnbindMuseumFileID{Rows::UnbindMuseumFileID};
	static constexpr NetServices::Asks ReturnMuseumExhibits{Rows::ReturnMuseumExhibits};
	static constexpr NetServices::Asks GetMuseumunTeamRequestList{Rows::GetMuseumunTeamRequestList};
	static constexpr NetServices::Asks LaunchMuseumTeamRequest{Rows::LaunchMuseumTeamRequest};
	static constexpr NetServices::Asks CancelMuseumTeamRequest{Rows::CancelMuseumTeamRequest};
	static constexpr NetServices::Asks AcceptMuseumTeamRequest{Rows::AcceptMuseumTeamRequest};
	static constexpr NetServices::Asks QuitMuseumTeam{Rows::QuitMuseumTeam};
	static constexpr NetServices::Asks SeeMuseumTeammateFormation{Rows::SeeMuseumTeammateFormation};
};
