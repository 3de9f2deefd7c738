#include "game/net/requests/GameHttpService.h"

#include "engine/base/Report.h"
#include "engine/net/Http.h"
#include "game/app/BuildSettings.h"
#include "game/app/MainApp.h"
#include "game/save/FileSaveData.h"

namespace NetServices {

bool GameHttpService::Exists() { return !BuildSettings::Get("GameServiceAddress").empty(); }

Json GameHttpService::Login() {
	const LoginCallBack &login = FileSaveData::Me->GSystem.LoginCallBack;
	Json request = Json::Object();
	request.Set("userID", login.userID).Set("openId", login.openID).Set("access_token", login.access_token);
	return request;
}

void GameHttpService::getServerTime(Callback callback) { Send("/user/getServerTime", Login(), std::move(callback)); }

void GameHttpService::reportHeartbeat(Callback callback) {
	Json request = Login();
	request.Set("platform", FileSaveData::Me->Platform);
	Send("/user/heartbeat", std::move(request), std::move(callback));
}

void GameHttpService::Send(std::string path, Json request, Callback callback) {
	if (Exists() && MainApp::Me) MainApp::Me->Run(Exchange(std::move(path), std::move(request), std::move(callback)));
}

Task GameHttpService::Exchange(std::string path, Json request, Callback callback) {
	HttpReply reply = co_await Http::Post(BuildSettings::Get("GameServiceAddress") + path, request.Write());
	Json answer;
	std::string error = reply.error;
	if (error.empty() && !reply.body.empty()) {
		if (auto read = Json::Parse(reply.body, &error)) answer = std::move(*read);
	}
	if (!error.empty()) answer = Json::Object().Set("code", error);
	Guarded(path, [&] { callback(answer); });
}

}
