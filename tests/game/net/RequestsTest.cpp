/*
 * Checks what the game sends to its service, which signed answers it accepts, and how listed words
 * are masked in text. Each body is built from a row of Requests, its arguments and the global
 * login state, then turned back into readable text by Opened and compared as a whole. Answers go
 * the other way: they are packed and signed with the fixture's keys, altered, and handed to the
 * verification. The global account objects have to be filled before a body is built, since the
 * account members come from them.
 */
#include "game/app/BuildSettings.h"
#include "game/login/accounts/AreaData.h"
#include "game/net/SensitiveWords.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/Payload.h"
#include "game/save/FileSaveData.h"
#include "service/core/Keys.h"
#include "tests/DevelopmentKey.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

using namespace NetServices;
using Rows = Requests;

namespace {

class NetRequests : public testing::Test {
protected:
	Game game;
	Service::Keys keys{BuildSettings::Get("PayloadKey"), BuildSettings::Get("PayloadIV"), DevelopmentKey()};

	/// With what is enciphered in the clear, and "?" for its fillers.
	std::string Opened(const std::string &body) {
		Json sent = *Json::Parse(body), plain;
		for (const auto &[name, value] : sent.Members()) {
			// Values shorter than 32 characters are taken to be in the clear. A longer one that
			// does not decipher gives null and is kept as it was sent. Fillers above zero become
			// "?" because their numbers vary; a missing or zero filler stays as it is and makes
			// the comparison fail.
			Json inner = value.Text().size() >= 32 ? keys.Decipher(value.Text()) : Json();
			for (const char *filler : {"a", "b", "c", "d", "e"})
				if (inner[filler].Int() > 0) inner.Set(filler, "?");
			plain.Set(name, inner.IsNull() ? value : inner);
		}
		// The quotes go first, as the filler pattern has none. Only all five fillers, adjacent and
		// in this order, shrink to "…".
		return Replace(Replace(plain.Write(), "\"", ""), "a:?,b:?,c:?,d:?,e:?", "…");
	}
};

TEST_F(NetRequests, BodiesHaveTheirMembersInOrder) {
	LoginCallBack &login = FileSaveData::Me->GSystem.LoginCallBack;
	login.userID = "U", login.openID = "O", login.access_token = "T";
	// Differs from the login above, so that a body shows which account it took: SelectArea must
	// send AO and AT, not O and T.
	AreaData::Instance->openID = "AO", AreaData::Instance->access_token = "AT";
	FileSaveData::Me->GProperty.Diamond = 7;
	// Para brings its own token, which the body must keep instead of 1234567. A Null argument
	// leaves its member out of the wxPayQuery and iosPay bodies but becomes {} in oldGoodsReport.
	const Json Null, Empty = Json::Object(), Para = Json::Object().Set("token", "own").Set("x", 1);
	// The same three members in different orders, which matter here because bodies are compared as
	// text.
	const std::string Login = "userID:U,openId:O,access_token:T", Payer = "access_token:T,openId:O,userID:U",
	                  Sender = "userID:U,access_token:T,openId:O";
	// Some arguments are changed on the way: the description of 18 characters is cut to 16, the
	// date 1 gives way to 1772413200, and the code ab-12 is sent in capitals.
	const struct {
		const Request &row;
		Request::Arguments arguments;
		std::string body;
	} cases[] = {
	    {Rows::reportLogout, {2}, Login + ",platform:110,loginout:2"},
	    {Rows::GetUnregisterInfo, {}, "openId:O,access_token:T"},
	    {Rows::reportPlayerInfo, {}, Login + ",existenceDay:0"},
	    {Rows::SelectArea,
	     {Json::Object().Set("areaID", 1)},
	     "openId:AO,access_token:AT,data:{areaID:1,token:1234567,date:1772413200}"},
	    {Rows::GetMuseumRecord, {Json::Object().Set("date", 1)}, Sender + ",data:{date:1772413200,token:1234567}"},
	    {Rows::reportListScore, {3, 5}, Payer + ",data:{…,type:3,score:5}"},
	    {Rows::reportScoreList, {Json::Array()}, Payer + ",scoreList:[],data:{…,scoreList:[],token:1234567}"},
	    {Rows::consumeGoods,
	     {"diamonds", 9, "一二三四五六七八九十一二三四五六七八"},
	     Sender + ",productID:diamonds,data:{num:9,desc:一二三四五六七八九十一二三四五六,token:1234567}"},
	    {Rows::wxPayQuery,
	     {"P", "N", 0, Null},
	     Payer + ",productID:P,appid:wx0000000000000000,out_trade_no:N,extraDiamonds:0"},
	    {Rows::oppoPay,
	     {"P", 1, "N", 600, Empty},
	     Login + ",productID:P,extraDiamonds:1,transactionID:N,orderAmount:600,parameters:{}"},
	    {Rows::iosPay,
	     {"-", "-", "N", "M", "P", "R", 0, Null},
	     Sender + ",transactionID:N,originalTransaction:M,productID:P,receipt:R,extraDiamonds:0"},
	    {Rows::oldGoodsReport, {"-", "-", Null}, Sender + ",diamonds:7,funcs_json:{}"},
	    {Rows::AuthUser,
	     {"Ann", "11", "o", "t"},
	     "openId:o,access_token:t,userID:U,channel:common,name:Ann,idNo:11,platform:110"},
	    {Rows::GetChallengeMatch, {}, Login + ",data:"},
	    {Rows::GetOpponent, {Para}, Login + ",token:own,x:1"},
	    {Rows::ReportChallengeResult, {Json::Object().Set("x", 1)}, Login + ",x:1,token:1234567"},
	    {Rows::ReportWheelBattleData, {1, 2, 3, "D"}, Login + ",data:D,reportData:{…,layer:2,level:3,round:1}"},
	    {Rows::GetIslandInfo, {1, 2, 3, 4}, Login + ",islandID:1,income:3,getBattleFormation:4,type:2,token:1234567"},
	    {Rows::GetIslandsPlunderAllInfo, {5, 6}, Login + ",flag:1,channelID:6,changeChannel:5,token:1234567"},
	    {Rows::ReportThreeConsumerIslandChallengeResult,
	     {1, 2, Empty},
	     Login + ",data:{islandID:1,totalTime:2,stageData:{},head:{heroID:0,headRing:0,skinID:0}},token:1234567"},
	    {Rows::CDKExchange, {"ab-12"}, Login + ",cdk:AB-12,token:1234567"},
	    {Rows::getNewFixedRecommend, {}, Login + ",recommendType:0,recommendID:0,flag:0,platform:110"},
	};
	RequstToken token(1234567);
	for (const auto &[row, arguments, body] : cases)
		EXPECT_EQ(Opened(row.Body(arguments, &token).value()), "{" + body + "}") << row.path;
}

TEST_F(NetRequests, APackedAnswerCountsForItsOwnTokenAndCodeAlone) {
	std::string packed = keys.Pack(Json::Object().Set("code", 10807).Set("token", "1234567").Set("x", 1));
	const Json good = Json::Object().Set("code", 10807).Set("data", packed).Set("sign", keys.Sign(packed));
	// The answer is taken by value, because a successful check leaves the unpacked content under
	// "data", where x is then read. The caller's answer stays packed for the next check.
	auto passes = [](Json answer, int token = 1234567) {
		return ServicesDataMethod::VerifySignatureData_1(RequstToken(token), answer) && answer["data"]["x"] == 1;
	};
	EXPECT_TRUE(passes(good));
	EXPECT_FALSE(passes(good, 7654321));
	// The signature still fits, but the outer code no longer equals the 10807 inside the packed
	// data.
	EXPECT_FALSE(passes(Json(good).Set("code", 10000)));
	EXPECT_FALSE(passes(Json(good).Set("sign", keys.Sign("other"))));
	EXPECT_FALSE(passes({}));

	std::string text = good.Write();
	// A random byte may be replaced by itself or fall where it does no harm, so an answer that
	// still passes is no failure as long as its packed data is unchanged apart from spaces.
	for (int i = 0; i < 300; i++) {
		std::string damaged = text;
		damaged[size_t(Random::Range(0, int(text.size())))] = char(Random::Range(0, 256));
		Json answer = Json::Parse(damaged).value_or(Json());
		RequstToken token(1234567);
		// The other two ways of signing must refuse this answer even when the damage changed
		// nothing.
		EXPECT_FALSE(Payload::IsSignedMember(answer, "data", token));
		if (passes(answer)) EXPECT_EQ(Replace(answer["data"].AsText(), " ", ""), packed);
		EXPECT_FALSE(Payload::IsSignedWhole(answer, token));
	}
}

TEST_F(NetRequests, WordsAreMasked) {
	// The empty word must match nothing, or "Abcde" would be reported below. The shorter 坏人 wins
	// over 坏人们 and leaves 们 standing; the five letters of abcde become three stars, and case
	// matters.
	SensitiveWords::SetSentiWords({"", "坏人", "坏人们", "abcde"});
	EXPECT_EQ(SensitiveWords::BlockSensitiveWords("坏人们 abcde-abcde ABCDE"), "**们 ***-*** ABCDE");
	EXPECT_TRUE(SensitiveWords::IsHaveSentiWords("xabcdex"));
	EXPECT_FALSE(SensitiveWords::IsHaveSentiWords("Abcde"));
}

} // namespace
