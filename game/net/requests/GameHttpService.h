#pragma once

#include "game/app/Singleton.h"
#include "game/net/requests/Requests.h"
#include "game/save/Records.h"

struct HttpReply;
struct RankInfo;

namespace NetServices {

/// The client of the game service: JSON to a path below its address. It sends the rows of Requests bare, and hands
/// their answers on unread; tokens, loading panels and signatures are the business of ServicesDataMethod. Its instance
/// runs the tasks of whatever is under way.
class GameHttpService : public Singleton<GameHttpService>, public Requests {
public:
	/// Whether there is a game service, and a network that leads to it.
	static bool Exists();
	static std::string GetGameHttpUrl();
	/// In place of the address of the build's settings; an empty one changes nothing.
	static void ResetGameHttpUrl(const std::string &url);

	static Task PostCline(std::string jsonMsg, std::string urlName, Callback callback);
	/// To a whole address, which may be another service's. Without one, the transfer fails.
	static Task Post(std::string url, std::string jsonMsg, Callback callback);

	static const Sends<int, int> &ScoreRequest(int type);
	static void reportScore(int type, int score, Callback callback) {
		ScoreRequest(type)(type, score, std::move(callback));
	}
	static Json ScoreList(const Records<RankInfo> &rankInfos);

	/// The same on every channel but "Harmony".
	static void VerifyAuthorizationCode(const Json &reqData, Callback callback);
	/// Goes on to log in at the game server, whose answer the callback then gets.
	static Task RegisterForChannel(std::string openId, std::string accessToken, Callback callback);
	/// Sends the archive of the player's files, which is read and encoded beside the game.
	static Task SaveFile(std::string openId, std::string accessToken, std::string fileID, Callback callback);

private:
	static Json AnswerIn(const HttpReply &reply);
	static Global<std::string> GAMEHTTP_SERVER_BASE_URL;
};

} // namespace NetServices
