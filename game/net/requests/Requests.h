/*
 * Holds the requests of the game service as compile-time rows, each pairing a path with a short
 * text that describes the message. The template arguments give the types a caller passes; the
 * member text says where each of them goes, beside constants such as channel="common" and entries
 * marked with @, which take no argument. Enums that a row leaves out keep the default from
 * Request, and since each enum is a type of its own, two of them in the wrong order do not
 * compile. The `using enum` lines bring the enumerators of all six into one scope, so no two may
 * share a name.
 */
#pragma once

#include "game/net/requests/Request.h"

namespace NetServices {

/// Every request of the game service: path, members, proof of the answer, loading panel, what "403" does, what a
/// refusal does, and whether it only asks (see Request). Each row is called like a function;
/// `GameHttpService::getCurRank(102, callback)` sends it bare, and ServicesDataMethod by the whole row.
struct Requests {
	using enum Request::Proof;
	using enum Request::Cover;
	using enum Request::Expiry;
	using enum Request::Refusal;
	using enum Request::Effect;
	using enum Request::Sender;
	using Text = std::string_view;
	using Object = const Json &;
	/// The caller's object, with its token and the date, enciphered beside the login.
	static constexpr const char *Envelope = "@sender data{ * @token @date }",
	                            *AreaEnvelope = "@area data{ * @token @date }";

	// clang-format off

	// The account, the clock and reports
	static constexpr Sends<>       getCurTime          {{"/user/getCurTime", "@login", Trusted, OpensQuietly, Repeated, Dropped}};
	// Named fields pass over proof, cover, expiry, refusal and effect to reach the sender; by
	// position all five would have to be written out, as GetAreaInfo does. C++ wants them in the
	// order of their declaration and does not let named and positional values mix in one list.
	static constexpr Sends<>       getServerTime       {{.path = "/user/getServerTime", .members = "@login", .sender = Anybody}};
	static constexpr Sends<>       reportHeartbeat     {{"/user/heartbeat", "@login @platform"}};
	// A bare name takes the caller's next argument and is the key it goes under, so
	// reportLogout(1, callback) sends loginout as 1.
	static constexpr Sends<int>    reportLogout        {{"/user/loginout", "@login @platform loginout"}};
	static constexpr Sends<>       getMonRecharge      {{"/user/getMonRecharge", "@login @platform"}};
	static constexpr Sends<>       reportPlayerInfo    {{"/user/reportPlayerInfo", "@login @existenceDay"}};
	// openId and access_token carry the @ here and are filled in, whereas registerForChannel names
	// them bare and takes both from its caller.
	static constexpr Sends<>       GetUnregisterInfo   {{.path = "/user/getUnregisterInfo", .members = "@openId @access_token", .sender = Account}};
	static constexpr Sends<>       preUnregister       {{.path = "/user/preUnregister", .members = "@login", .sender = Account}};
	static constexpr Sends<>       cancelPreUnregister {{.path = "/user/cancelPreUnregister", .members = "@login", .sender = Account}};
	static constexpr Sends<>       Unregister          {{.path = "/user/unregister", .members = "@login", .sender = Account}};
	static constexpr Sends<Text>   ReportAssetsConsume {{"/user/jsemytgrbwtk", "@login data"}};
	// OnlyAsks sets this apart from SelectArea, which sends the same envelope with the same proof,
	// cover and expiry but is marked Changes.
	static constexpr Sends<Object> GetAreaInfo         {{"/user/getAreaInfo", AreaEnvelope, Packed, Asked, Queued, Handed, OnlyAsks, Account}};
	// Changes has to be written out here, because by position the sender can only follow a named
	// effect.
	static constexpr Sends<Object> SelectArea          {{"/user/selectArea", AreaEnvelope, Packed, Asked, Queued, Handed, Changes, Account}};
	// A quoted value is a constant and takes no argument, so the two texts of the call are openId
	// and access_token. The raw string spares escaping the quotes.
	static constexpr Exchanges<Text, Text> registerForChannel {{.path = "/user/registerForChannel", .members = R"(openId access_token channel="common" @platform)", .sender = Anybody}};
	// A $ picks an argument by its place, counted from 0, so the call may have another order than
	// the message. The call is AuthUser(name, idNo, openId, access_token): the third argument, $2,
	// goes under openId and the first, $0, under name. All four are texts, so a call in the order
	// of the message would compile and send the openId as the name.
	static constexpr Exchanges<Text, Text, Text, Text> AuthUser {{.path = "/user/auth", .members = R"(openId=$2 access_token=$3 @userID channel="common" name=$0 idNo=$1 @platform)", .sender = Account}};

	// Backups
	static constexpr Exchanges<Text, Text>       GetFileList {{.path = "/record/list", .members = R"(openId access_token channel="common")", .sender = Account}};
	// The only row that is a bare Request, without the wrapper that fixes the argument types
	// elsewhere. So the row itself does not say what types openId, access_token and id take.
	static constexpr Request                     saveFile     {"/record/save", R"(openId access_token id record="" @platform flag="flag")"};
	// The three texts are openId, access_token and id; flag is a constant that happens to have its
	// own name as its value, and @token is filled in.
	static constexpr Exchanges<Text, Text, Text> DownFile    {{"/record/get", R"(openId access_token id flag="flag" @token)"}};

	// Rank lists and the world boss
	static constexpr Sends<int>      getCurRank           {{"/match/getCurRank", "@login type", Trusted, Unseen, Repeated}};
	static constexpr Sends<int>      getLastRank          {{"/match/getLastRank", "@login type", Trusted, Unseen, Repeated}};
	static constexpr Sends<int>      getBossID            {{"/match/getBossID", "@login type"}};
	// buyTimes(102, 50, callback) sends type 102 and diaNum 50. Both are ints, so the compiler
	// accepts them the wrong way round as well.
	static constexpr Sends<int, int> buyTimes             {{"/match/buyTimes", "@login type diaNum @token", Trusted, Closes, Repeated, Shown}};
	static constexpr Sends<int, int> getReward            {{"/match/getReward", "@login type matchID @token", Inner, Closes, Repeated, Shown}};
	static constexpr Sends<Object>   GetRewardList        {{"/match/getRewardList", "@payer matchList @token", InnerAlways, Opens, Repeated, Shown}};
	// By position the effect can only follow a named refusal, so a row that wants OnlyAsks has to
	// write Shown or Handed before it.
	static constexpr Sends<Text>     GetRankListByMatchID {{"/match/getRankListByMatchID", "@payer data", Trusted, Opens, Repeated, Shown, OnlyAsks}};
	static constexpr Sends<Text>     updateNickName       {{"/match/updateNickName", "@login newNickName", Trusted, Closes, Repeated}};
	// Names inside the brackets draw on the same arguments in the same order. So type, num and the
	// token end up within data, and only @sender stays outside.
	static constexpr Sends<int, int> consume              {{"/match/consume", "@sender data< type num @token >", Inner, Opens, Repeated}};
	// This row has no token at all, while reportBossScore puts one inside the braces, where it
	// becomes part of data. The arguments of both are the type and then the score.
	static constexpr Sends<int, int> reportListScore      {{"/match/reportScore", "@payer data{ @filler type score }", Trusted, Unseen, Repeated, Dropped}};
	static constexpr Sends<int, int> reportBossScore      {{"/match/reportScore2", "@payer data{ @filler type score @token }", Trusted, Closes, Repeated, Shown}};
	// scoreList stands here twice: outside the braces as the constant "[]", inside them as the
	// caller's object, marked as text. Only the inner one takes an argument, which is why one
	// Object is enough.
	static constexpr Sends<Object>   reportScoreList      {{"/match/reportScoreList", R"(@payer scoreList="[]" data{ @filler scoreList=text @token })", Trusted, Unseen, Repeated}};

	// Rank lists of earlier versions
	static constexpr Exchanges<Text, Text, int>              GetMatchList       {{"/match/list", R"(userID="" openId access_token type)"}};
	// start and count go as texts here, for all five arguments are Text, while GetMatchList takes
	// its type as an int.
	static constexpr Exchanges<Text, Text, Text, Text, Text> GetMatchRank       {{"/match/rank", "openId access_token matchId start count"}};
	static constexpr Exchanges<Text, Text, Text, Text>       GetMatchPlayerRank {{"/match/player_rank", "openId access_token matchId playerId"}};
	static constexpr Exchanges<Text, Text, Text, Text>       GetMathChallenge   {{"/match/challenge", "openId access_token matchId"}};
	static constexpr Exchanges<Text, Text, Text, Text>       SubmitScore        {{"/match/setScore", "openId access_token matchId score"}};
	static constexpr Exchanges<Text, Text, Text, Text, Text> FightWin           {{"/match/win", "openId access_token matchId pkPlayerId info"}};

	// The logins of the stores
	static constexpr Sends<Text, Text> accessTokenHW     {{.path = "/pay/accessTokenHWVerify", .members = "@login @unionId openIDHW access_tokenHW", .sender = Account}};
	// The store rows with two texts take the open ID first and the access token second, but the
	// member names differ from store to store. A row copied for another store needs new names as
	// well as a new path.
	static constexpr Sends<Text, Text> accessTokenVIV0   {{.path = "/pay/accessTokenVIVOVerify", .members = "@login openIDVIVO access_tokenVIVO", .sender = Account}};
	static constexpr Sends<Text, Text> accessTokenOPPO   {{.path = "/pay/accessTokenOPPOVerify", .members = "@login openIDOPPO access_tokenOPPO", .sender = Account}};
	static constexpr Sends<Text, Text> accessTokenXM     {{.path = "/pay/accessTokenXMVerify", .members = "@login openIDXM access_tokenXM", .sender = Account}};
	static constexpr Sends<Text, Text> AccessTokenHonor  {{.path = "/pay/accessTokenHonorVerify", .members = "@login openIDHonor access_tokenHonor", .sender = Account}};
	// The envelope does not bring its proof along: this row and HuaweiHarmonyPay leave the proof
	// at its default, while the other rows with Envelope name Packed. A change to the envelope
	// therefore touches rows with different proofs.
	static constexpr Sends<Object>     verifyHarmonyCode {{.path = "/pay/verifyHuaweiHarmonyCode", .members = Envelope, .sender = Anybody}};

	// Payments. Their parameters may be null.
	static constexpr Sends<Text, Text, Text, int, Object> huaweiPay        {{"/pay/huaweiPay", "@payer transactionID productID purchaseToken extraDiamonds parameters=cipher"}};
	static constexpr Sends<Text, Text, Text, int, Object> HonoriPay        {{"/pay/honorPay", "@payer transactionID productID purchaseToken extraDiamonds parameters=cipher"}};
	// The order is not that of huaweiPay, which begins with the transactionID. oppoPay("p1", 60,
	// "t1", 600, parameters, callback) sends productID p1, extraDiamonds 60, transactionID t1 and
	// orderAmount 600.
	static constexpr Sends<Text, int, Text, int, Object>  oppoPay          {{"/pay/oppoPay", "@login productID extraDiamonds transactionID orderAmount parameters=cipher"}};
	// @openIDXM stands between transactionID and orderAmount but takes no argument, so the call
	// has the same five arguments as oppoPay.
	static constexpr Sends<Text, int, Text, int, Object>  XMPay            {{"/pay/xmPay", "@login productID extraDiamonds transactionID @openIDXM orderAmount parameters=cipher"}};
	// @appid is not counted either: the second text of the call becomes out_trade_no.
	static constexpr Sends<Text, Text, int, Object>       wxPayQuery       {{"/pay/wxPayQuery", "@payer productID @appid out_trade_no extraDiamonds parameters=cipher"}};
	static constexpr Sends<Text, Text>                    wxPay            {{"/pay/wxPay", "@login productID productName @appid"}};
	static constexpr Sends<Object>                        HuaweiHarmonyPay {{"/pay/payHuaweiHarmony", Envelope}};
	// Nine arguments for nine names. The four from cpOrderNumbe to cpId are all texts and follow
	// one another, so the compiler does not notice when two of them change places. The names are
	// the keys of the message as they are spelled here, so renaming one changes what goes out.
	static constexpr Sends<Text, int, Text, Text, Text, Text, int, Text, Object> vivoPay {{"/pay/vivoPay", "@payer productID extraDiamonds cpOrderNumbe orderNumbe appId cpId orderAmount signature parameters=cipher"}};
	// An underscore uses up an argument without giving it a member name. Of the eight arguments
	// the first two are passed over and the third becomes transactionID; without the underscores
	// the first would land there, and all the later ones would be two places off.
	static constexpr Exchanges<Text, Text, Text, Text, Text, Text, int, Object>  iosPay  {{"/pay/iosPay", "@sender _ _ transactionID originalTransaction productID receipt extraDiamonds parameters=cipher"}};

	// Diamonds
	static constexpr Exchanges<Text, int, Text>    consumeGoods    {{"/pay/consumeGoods", "@sender productID data< num desc=short @token >", Inner, Closes, Repeated, Shown}};
	static constexpr Exchanges<int>                withdraw        {{"/pay/withdraw", "@login diamonds @token", Trusted, Opens, Repeated}};
	// The path is that of withdraw, and the constant isSaved=true is all that tells the two
	// messages apart. takeOut(30, callback) sends diamonds 30 with isSaved, withdraw(30, callback)
	// the same without it.
	static constexpr Exchanges<int>                takeOut         {{"/pay/withdraw", "@login diamonds isSaved=true @token", Trusted, Opens, Repeated}};
	static constexpr Sends<int>                    savedDiamonds   {{"/pay/savedDiamonds", "@login diamonds", Trusted, Unseen, Repeated}};
	static constexpr Sends<Text>                   getFreeDiamonds {{"/pay/freeDiamonds", "@login productID @token", Trusted, Closes}};
	static constexpr Sends<int>                    vipDiamonds     {{"/pay/vipDiamonds", "@login diamonds @token", Trusted, Opens, Repeated}};
	// The object is an array of tokens, which Unsettled::CancelLeftOvers collects from the device
	// file for the present player, leaving out those of this run. The row carries no @token of its
	// own; it names earlier requests by theirs. Unsettled tries again after 20 seconds when the
	// code is neither Done nor Soft, and at once when something was settled while this was under
	// way, so the same tokens can reach the service more than once.
	static constexpr Sends<Object>                 cancelUnsettled {{"/pay/cancelUnsettled", "@login tokens", Trusted, Unseen, Repeated}};
	// The first two texts are passed over as in iosPay, and the object goes as text under
	// funcs_json.
	static constexpr Exchanges<Text, Text, Object> oldGoodsReport  {{"/pay/oldGoodsReport", "@sender @diamonds _ _ funcs_json=text"}};

	// Month cards and accumulated recharge
	static constexpr Sends<int>    GetMonthCardDiamonds         {{"/pay/monthCardDiamonds", "@login type @token", Trusted, Opens, Repeated}};
	static constexpr Sends<>       GetMonthCardInfo             {{"/pay/getMonthCardInfo", "@login", Trusted, Unseen, Repeated}};
	static constexpr Sends<Object> GetMonthCard                 {{"/pay/test", "@userID goodsInfo"}};
	static constexpr Sends<int>    GetAccumulateRecharge        {{"/pay/accumulateRecharge", "@login recharge", Trusted, Opens, Repeated}};
	static constexpr Sends<Object> AccumulateRechargeExtras     {{"/pay/accumulateRechargeExtras", Envelope, Packed, Asked, Queued}};
	// Apart from the path, this differs from AccumulateRechargeExtras only in what "403" does:
	// RepeatedAnew here, Queued there.
	static constexpr Sends<Object> AccumulateRechargeExchange_1 {{"/pay/accumulateRechargeExchange_1", Envelope, Packed, Asked, RepeatedAnew}};

	// Offers and shops. Their texts come enciphered.
	static constexpr Sends<Text>   ClaimFreeDiamonds             {{"/pay/claimFreeDiamonds", "@login reqData @token", Trusted, Opens, Repeated}};
	static constexpr Sends<Text>   ClaimFreeDiamondsList         {{"/pay/claimFreeDiamondsList", "@login reqData @token", Trusted, Opens, Repeated}};
	static constexpr Sends<Text>   BuyFreeRandomMultipleGiftPack {{"/pay/buyFreeRandomMultipleGiftPack", "@login reqData @token", Trusted, Opens, Repeated}};
	static constexpr Sends<>       GetRandomMultipleGiftPackInfo {{"/pay/getRandomMultipleGiftPackInfo", "@login", Trusted, Unseen, Repeated}};
	static constexpr Sends<>       QueryNavigationLing           {{"/pay/queryNavigationLing", "@login", Trusted, Opens, Repeated, Handed, OnlyAsks}};
	static constexpr Sends<Text>   ConsumeNavigationLing         {{"/pay/consumeNavigationLing", "@login reqData @token", Trusted, Opens, Repeated}};
	static constexpr Sends<Object> GetLimitShopV3Info            {{"/pay/getLimitShopV3Info", Envelope, Packed, Opens, RepeatedAnew, Handed, OnlyAsks}};
	static constexpr Sends<Object> PrePaylimitShopV3             {{"/pay/prePaylimitShopV3", Envelope, Packed, Opens, RepeatedAnew, Handed, OnlyAsks}};
	// flag is the caller's int here, while getNewFixedRecommend sets it to 0 and takes no
	// argument. recommendType and recommendID are the constant 0 in both.
	static constexpr Sends<int>    getNewRecommend               {{"/recommend/getNewRecommend", "@login recommendType=0 recommendID=0 flag @platform", Trusted, Unseen, Renewed}};
	static constexpr Sends<>       getNewFixedRecommend          {{"/recommend/getFixedRecommend", "@login recommendType=0 recommendID=0 flag=0 @platform", Trusted, Unseen, Renewed}};
	// The word upper is no constant, unlike the true in isSaved=true: like short, text and cipher
	// in other rows it marks how the argument is treated, and the name still takes its turn in the
	// order of arguments.
	static constexpr Sends<Text>   CDKExchange                   {{"/exchange/CDKExchange", "@login cdk=upper @token", Trusted, Asked, Repeated}};

	// Mail
	static constexpr Sends<>    GetAllMail  {{"/mail/getAllMail", "@login @token", Whole, Opens, Repeated, Handed, OnlyAsks}};
	// Shares the proof Whole with GetAllMail; no other row has it.
	static constexpr Sends<int> ReceiveMail {{"/mail/receiveMail", "@login mailID @token", Whole, Opens, Repeated}};

	// The arena, the wheel battle and the tournament
	static constexpr Sends<>         GetChallengeMatch       {{"/match/getChallengeMatch", R"(@login data="")", Trusted, Closes, Repeated, Shown, OnlyAsks}};
	// The star stands for the caller's object, here right beside the login and not inside data as
	// in Envelope. What the object holds is the caller's affair, and the compiler checks none of
	// it.
	static constexpr Sends<Object>   UploadSquare            {{"/match/uploadSquare", "@login *", Trusted, Closes, Repeated, Shown}};
	// Carries a token although it only asks. So a token in the member text does not tell whether a
	// request changes something; the effect does.
	static constexpr Sends<Object>   GetOpponent             {{"/match/getOpponent", "@login @token *", Inner, Closes, Repeated, Handed, OnlyAsks}};
	static constexpr Sends<Object>   ReportChallengeResult   {{"/match/challengeResult", "@login * @token", Trusted, Asked, Repeated, Shown}};
	static constexpr Sends<Object>   GetOtherUserData        {{"/match/getOtherUserData", "@login *", Trusted, Closes, Repeated, Shown, OnlyAsks}};
	static constexpr Sends<>         GetWheelBattleData      {{"/match/getWheelBattleData", "@login @token", Trusted, Opens, Repeated, Handed, OnlyAsks}};
	static constexpr Sends<int, int> GetWheelBattleLevelData {{"/match/getLevelData", "@login layer level", Trusted, Opens, Repeated, Shown, OnlyAsks}};
	static constexpr Sends<>         GetPeakPVPInfo          {{"/match/getPeakPVPInfo", "@login", Trusted, Unseen, Repeated}};
	// The arguments come as round, layer, level and data, and the numbers count over the whole
	// call, inside the braces too. ReportWheelBattleData(2, 5, 3, text, callback) puts round 2,
	// layer 5 and level 3 into reportData and the text under data beside it.
	static constexpr Sends<int, int, int, Text> ReportWheelBattleData {{"/match/reportWheelBattleData", "@login data=$3 reportData{ @filler layer=$1 level=$2 round=$0 }", Trusted, Unseen, Repeated, Dropped}};

	// The islands
	static constexpr Sends<int, int>           GetIslandsPlunderAllInfo         {{"/match/getAllInfo", "@login flag=1 channelID=$1 changeChannel=$0 @token", IslandInfo, Opens, Repeated, Handed, OnlyAsks}};
	// The call is GetIslandInfo(islandID, type, income, getBattleFormation), though type stands
	// last in the message. With (7, 1, 0, 2) it sends islandID 7, income 0, getBattleFormation 2
	// and type 1. All four are ints, so only the numbers after the $ keep them apart.
	static constexpr Sends<int, int, int, int> GetIslandInfo                    {{"/match/getIslandInfo", "@login islandID income=$2 getBattleFormation=$3 type=$1 @token", IslandInfo, Opens, Repeated, Handed, OnlyAsks}};
	// The last value fills `counted`, the field behind the sender. By position it can be reached
	// only when refusal, effect and sender are all written out.
	static constexpr Sends<int, int, Object>   OccupyIsland                     {{"/match/occupyIsland", "@login islandID challengeType petList @token", Island, Opens, Repeated, Handed, Changes, Player, "20000"}};
	static constexpr Sends<Object>             OccupyIslandResult               {{"/match/occupyIslandResult", "@login data2=cipher @token", Trusted, Unseen, Repeated, Handed, Changes, Player, "17736"}};
	static constexpr Sends<int>                CancelIslandOccupy               {{"/match/cancelIslandOccupy", "@login islandID @token", Trusted, Opens, Repeated, Handed, Changes, Player, "20000"}};
	static constexpr Sends<int>                IslandBuyTimes                   {{"/match/islandBuyTimes", "@login timesType @token", Trusted, Opens, Repeated}};
	// token has no @ here, so it is the caller's second argument and not the one that is filled in
	// for the rows around it.
	static constexpr Sends<int, Text>          ExchangeNauticalCoin             {{"/match/exchangeNauticalCoin", "@login debrisCount token", Trusted, Opens, Repeated}};
	static constexpr Sends<int>                GetCandidateInfo                 {{"/match/getCandidateInfo", "@login islandID", Trusted, Opens, Repeated, Handed, OnlyAsks}};
	static constexpr Sends<int>                CancelCandidateInfo              {{"/match/cancelCandidateInfo", "@login islandID", Trusted, Opens, Repeated}};
	static constexpr Sends<int>                ExitThreeConsumerIslandChallenge {{"/match/exitThreeConsumerIslandChallenge", "@login islandID", Trusted, Opens, Repeated}};
	// The three arguments and @head go into data, the token stays outside. `counted` is one text
	// and holds several numbers with spaces between them.
	static constexpr Sends<int, int, Object>             ReportThreeConsumerIslandChallengeResult     {{"/match/reportThreeConsumerIslandChallengeResult", "@login data{ islandID totalTime stageData @head } @token", Trusted, Opens, Repeated, Handed, Changes, Player, "20000 30000 40000 17736 17746"}};
	// Uses the same path as the row above with a flat message: six ints beside the login, no data
	// member and no token. An edit to the path has to be made in both rows.
	static constexpr Sends<int, int, int, int, int, int> ReportThreeConsumerIslandChallengeResult_Old {{"/match/reportThreeConsumerIslandChallengeResult", "@login islandID stage round time damage roundResult @head", Trusted, Opens, Repeated}};

	// The museum
	static constexpr Sends<Object> ReportMuseumData              {{"/match/reportMuseumData", "@sender museumData2=cipher", Trusted, Unseen, Repeated}};
	static constexpr Sends<>       GetRecommendMuseumData        {{"/match/getRecommendMuseumData", "@sender", Trusted, Opens, Repeated, Handed, OnlyAsks}};
	static constexpr Sends<int>    MuseumLike                    {{"/match/museumLike", "@sender likeUserID", Trusted, Opens, Repeated}};
	// From here to the end of the museum rows the caller passes one object for Envelope. Names and
	// types of its members are not checked by the compiler, so a misspelled one shows only in the
	// answer.
	static constexpr Sends<Object> GetMuseumInfo                 {{"/match/getMuseumInfo", Envelope, Packed, Asked, RepeatedAnew, Handed, OnlyAsks}};
	static constexpr Sends<Object> ReceiveMuseumResource         {{"/match/receiveMuseumResource", Envelope, Packed, Asked, RepeatedAnew}};
	static constexpr Sends<Object> UpgradeMuseumResourceMachine  {{"/match/upgradeMuseumResourceMachine", Envelope, Packed, Asked, RepeatedAnew}};
	static constexpr Sends<Object> ResourceMachineAccelerated    {{"/match/resourceMachineAccelerated", Envelope, Packed, Asked, RepeatedAnew}};
	static constexpr Sends<Object> GetMuseumOtherUserData_2      {{"/match/getMuseumOtherUserData_2", Envelope, Packed, Asked, RepeatedAnew, Handed, OnlyAsks}};
	static constexpr Sends<Object> ChangedMuseumDefenseFormation {{"/match/changedMuseumDefenseFormation", Envelope, Packed, Asked, RepeatedAnew}};
	static constexpr Sends<Object> GetMuseumRecord               {{"/match/getMuseumRecord", Envelope, Packed, Asked, RepeatedAnew, Handed, OnlyAsks}};
	static constexpr Sends<Object> SearchMuseumPlayer            {{"/match/searchMuseumPlayer", Envelope, Packed, Asked, RepeatedAnew, Handed, OnlyAsks}};
	// Marked as only asking, while ReportMuseumIntrusionResult leaves its effect at the default.
	static constexpr Sends<Object> MuseumIntrusionPlayer         {{"/match/museumIntrusionPlayer", Envelope, Packed, Asked, RepeatedAnew, Handed, OnlyAsks}};
	static constexpr Sends<Object> ReportMuseumIntrusionResult   {{"/match/reportMuseumIntrusionResult", Envelope, Packed, Asked, RepeatedAnew}};
	static constexpr Sends<Object> DeleteIntrusionMarkInfo       {{"/match/deleteIntrusionMarkInfo", Envelope, Packed, Asked, RepeatedAnew}};
	static constexpr Sends<Object> BuyIntrusionTimes             {{"/match/buyIntrusionTimes", Envelope, Packed, Asked, RepeatedAnew}};
	// From here on "403" leads to Queued, while the rows from GetMuseumInfo to BuyIntrusionTimes
	// have RepeatedAnew. A new row copied from a neighbour takes that choice along.
	static constexpr Sends<Object> ReceiveMuseumSpoilsReward     {{"/match/receiveMuseumSpoilsReward", Envelope, Packed, Asked, Queued}};
	// Naming the fields reaches `counted` without writing out refusal, effect and sender, which
	// keep their defaults. OccupyIsland has to name all three to get there.
	static constexpr Sends<Object> ReportMuseumStealResult       {{.path = "/match/reportMuseumStealResult", .members = Envelope, .proof = Packed, .cover = Asked, .expiry = Queued, .counted = "20000"}};
	static constexpr Sends<Object> ReportMuseumShowroomInfo      {{"/match/reportMuseumShowroomInfo", Envelope, Packed, Asked, Queued}};
	static constexpr Sends<Object> UnbindMuseumFileID            {{"/match/unbindMuseumFileID", Envelope, Packed, Asked, Queued}};
	static constexpr Sends<Object> ReturnMuseumExhibits          {{.path = "/match/returnMuseumExhibits", .members = Envelope, .proof = Packed, .cover = Asked, .expiry = Queued, .counted = "20000"}};
	// Of the team requests, this one and SeeMuseumTeammateFormation are marked OnlyAsks; a new one
	// that merely reads needs Handed and OnlyAsks added.
	static constexpr Sends<Object> GetMuseumunTeamRequestList    {{"/match/getMuseumunTeamRequestList", Envelope, Packed, Asked, Queued, Handed, OnlyAsks}};
	static constexpr Sends<Object> LaunchMuseumTeamRequest       {{"/match/launchMuseumTeamRequest", Envelope, Packed, Asked, Queued}};
	static constexpr Sends<Object> CancelMuseumTeamRequest       {{"/match/cancelMuseumTeamRequest", Envelope, Packed, Asked, Queued}};
	static constexpr Sends<Object> AcceptMuseumTeamRequest       {{"/match/acceptMuseumTeamRequest", Envelope, Packed, Asked, Queued}};
	static constexpr Sends<Object> QuitMuseumTeam                {{"/match/quitMuseumTeam", Envelope, Packed, Asked, Queued}};
	static constexpr Sends<Object> SeeMuseumTeammateFormation    {{"/match/seeMuseumTeammateFormation", Envelope, Packed, Asked, Queued, Handed, OnlyAsks}};

	// clang-format on
};

} // namespace NetServices
