/*
 * Sends JSON to the game service and turns whatever comes back into one Json for the callback.
 * Failed transfers and unreadable bodies become objects with a "code", so callers handle them like
 * a refusal by the service. Sending runs in coroutines, whose parameters are taken by value
 * because they must outlive the caller's own. Registration and the upload of the archive build
 * longer sequences on this.
 */
#include "game/net/requests/GameHttpService.h"

#include "engine/crypto/Ciphers.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/net/Network.h"
#include "engine/net/Traffic.h"
#include "game/app/BuildSettings.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/net/requests/UserService.h"
#include "game/net/socket/GameServerService.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/files/GameFilePath.h"

namespace NetServices {

Global<std::string> GameHttpService::GAMEHTTP_SERVER_BASE_URL;

// The reason stands where the service puts its code, so CodeOf finds it and it matches no code of
// success.
static Json Failure(std::string why) { return Json::Object().Set("code", std::move(why)); }

bool GameHttpService::Exists() { return !Network::IsCut() && !GetGameHttpUrl().empty(); }

std::string GameHttpService::GetGameHttpUrl() {
	// An address set at run time goes before the one in the build's settings.
	return GAMEHTTP_SERVER_BASE_URL->empty() ? BuildSettings::Get("GameServiceAddress") : *GAMEHTTP_SERVER_BASE_URL;
}

void GameHttpService::ResetGameHttpUrl(const std::string &url) {
	if (!url.empty()) GAMEHTTP_SERVER_BASE_URL = url;
}

Json GameHttpService::AnswerIn(const HttpReply &reply) {
	if (!reply.error.empty()) return Failure(reply.error);
	// An empty body is no failure: it gives a null Json, which callers can tell apart, as
	// ReceiveMail does when it shows no refusal for it.
	if (reply.body.empty()) return {};
	auto answer = Json::Parse(reply.body);
	// Valid JSON is not enough. A body of [1] parses, but is no object and becomes a failure.
	return answer && answer->IsObject() ? std::move(*answer) : Failure("the answer cannot be read");
}

Task GameHttpService::Post(std::string url, std::string jsonMsg, Callback callback) {
	// The callback may be empty, in which case the reply is dropped.
	Job<HttpReply> transfer = Http::Post(std::move(url), std::move(jsonMsg));
	// However quick it is, the caller has returned before he is called back.
	co_await Until([transfer] { return transfer.Done(); });
	if (callback) callback(AnswerIn(transfer.Result()));
}

Task GameHttpService::PostCline(std::string jsonMsg, std::string urlName, Callback callback) {
	return Post(GetGameHttpUrl() + urlName, std::move(jsonMsg), std::move(callback));
}

const Sends<int, int> &GameHttpService::ScoreRequest(int type) {
	return type == RankLists::WorldBoss ? reportBossScore : reportListScore;
}

Json GameHttpService::ScoreList(const Records<RankInfo> &rankInfos) {
	// Without any records this remains an empty array.
	Json list = Json::Array();
	for (const auto &info : rankInfos) list.Add(Json::Object().Set("type", info->type).Set("score", info->score));
	return list;
}

void GameHttpService::VerifyAuthorizationCode(const Json &reqData, Callback callback) {
	if (FileSaveData::Me->Platform == "Harmony") verifyHarmonyCode(reqData, std::move(callback));
}

Task GameHttpService::RegisterForChannel(std::string openId, std::string accessToken, Callback callback) {
	*UserService::LoginProgress += " -> RegisterForChannel";
	Json answer;
	// The lambda writes to a local of this coroutine. That holds because the co_await keeps the
	// coroutine, and with it the local, until the request is done.
	co_await registerForChannel(openId, accessToken, [&answer](const Json &given) { answer = given; });
	int64_t uid = answer["uid"].Int64();
	// A refusal goes to the callback unchanged, and the game server is not contacted.
	if (CodeOf(answer) != Codes::Accepted) {
		// An accepted answer still needs both a uid other than 0 and a token that is text, as the
		// login below cannot do without them.
		callback(answer);
	} else if (!uid || !answer["token"].IsText()) {
		callback(Failure("the answer is incomplete"));
	} else {
		// Stored before the login at the game server begins, whose answer then reaches the
		// callback directly.
		FileSaveData::Me->GSystem.LoginCallBack.userID = AsText(uid);
		GameServerService::Instance->authEntry(uid, answer["token"].AsText(), std::move(callback));
	}
}

/// On a worker.
static Job<HttpReply> PostArchive(const std::string &url, const std::string &body, const std::string &file) {
	// The archive is binary, so it is put into the JSON body as Base64. The body was written by
	// saveFile.Body and is parsed again only to add this field.
	if (auto archive = Files::Read(file))
		return Http::Post(url, Json::Parse(body)->Set("record", Ciphers::ToBase64(*archive)).Write());
	// A job that is already finished with an error lets SaveFile await this case like a real
	// transfer, and AnswerIn turns it into a failure.
	Job<HttpReply> failed;
	failed.Finish({.error = "the archive cannot be read"});
	return failed;
}

Task GameHttpService::SaveFile(std::string openId, std::string accessToken, std::string fileID, Callback callback) {
	// The address, body and path are worked out here, before the worker starts; it gets copies and
	// does not touch the game's state for them.
	auto post = [url = GetGameHttpUrl() + saveFile.path, body = *saveFile.Body({openId, accessToken, fileID}),
	             file = GameFilePath::GetZipPath()] { return PostArchive(url, body, file); };
	// Two waits: the first ends when the worker has read and encoded the archive and started the
	// transfer, the second when the reply is there.
	Job<HttpReply> transfer = co_await Traffic::Expect(Background(post));
	HttpReply reply = co_await transfer;
	if (callback) callback(AnswerIn(reply));
}

} // namespace NetServices
