#include "game/net/socket/GameServerService.h"

#include "engine/net/Network.h"
#include "engine/net/Wrapping.h"
#include "game/app/BuildSettings.h"
#include "game/app/MainApp.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/net/requests/TokenReset.h"
#include "game/net/requests/UserService.h"
#include "game/net/socket/NetworkRequestManager.h"
#include "game/net/updates/HotUpdateVerify.h"
#include "game/net/updates/Notice.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"

namespace NetServices {

Global<std::string> GameServerService::GAME_SERVER_HOST;
Global<Ref<GameServerService>> GameServerService::Me;

namespace {

constexpr float LongestAnswer = 8, LongestWait = 30, IdleTime = 60; ///< seconds
constexpr int MostTries = 3;

Json Outcome(bool isConnected) { return Json::Object().Set(isConnected ? "success" : "fail", ""); }

void Tell(const Callback &callback, const Json &answer) {
	if (callback) Guarded("an answer of the game server", [&] { callback(answer); });
}

Json WithClient(Json body) {
	body.Set("channel", "common").Set("os", "unknown").Set("agent", "client");
	return body.Set("clientVersion", MainApp::Version).Set("clientTabVersion", *HotUpdateVerify::TabVersion);
}

/// The loading panel that is open; empty for none.
std::string OpenCover() {
	for (const char *panel : {"LoadingPanel_2", "LoadingPanel"})
		if (LoadPanel::PanelIsActive(panel)) return panel;
	return {};
}

/// For so many real seconds at the most.
Task AwaitCovered(std::function<bool()> isOver, double seconds) {
	for (double until = Clock::Real() + seconds; !isOver() && Clock::Real() < until;) {
		if (OpenCover().empty()) Open<LoadingPanel>();
		co_await NextFrame();
	}
}

} // namespace

void GameServerService::Created() {
	Singleton::Created();
	if (Me) return;
	Me = this;
	NetworkRequestManager::Instance->Init(
	    [](Json message, Callback callback) { Instance->Request(std::move(message), std::move(callback)); },
	    [](bool isReconnecting, Callback callback) { Instance->CheckConnect(isReconnecting, std::move(callback)); });
}

void GameServerService::CloseClient() {
	if (Me) Me->pclient.Disconnect();
}

void GameServerService::Dial(Json uid, std::function<void()> connected, Callback refused) {
	isConnectGameServer = false;
	std::string host = GAME_SERVER_HOST->empty() ? BuildSettings::Get("GameServerHost") : *GAME_SERVER_HOST;
	auto answered = [=, this](const Json &answer) {
		pclient.Disconnect();
		if (CodeOf(answer) == Codes::Accepted)
			pclient.Connect(host, answer["port"].Int(), connected);
		else if (refused)
			refused(answer);
	};
	pclient.Connect(host, ToInt(BuildSettings::Get("GatePort")), [=, this] {
		pclient.Request("gate.gateHandler.queryEntry", Json::Object().Set("uid", uid), answered);
	});
}

// The login

void GameServerService::authEntry(int64_t uid, std::string token, Callback callback) {
	*UserService::LoginProgress += " -> authEntry";
	Stop("login");
	Run(LogIn(uid, std::move(token), std::move(callback)), "login");
}

Task GameServerService::LogIn(int64_t uid, std::string token, Callback callback) {
	auto outcome = std::make_shared<std::optional<Json>>();
	Callback end = [outcome](const Json &answer) { *outcome = answer; };
	Dial(
	    uid, [=, this] { entry(token, end); }, end);
	co_await Until([outcome, until = Clock::Real() + LongestAnswer] { return *outcome || Clock::Real() >= until; });
	if (*outcome && (*outcome)->Has("code")) co_return callback(**outcome);
	pclient.Disconnect();
	callback(Json::Object().Set("code", "the game server does not answer"));
}

void GameServerService::entry(const std::string &token, Callback callback) {
	Json body = WithClient(Json::Object().Set("token", token));
	body.Set("noticeID", *Notice::NoticeID).Set("platform", MainApp::Me->GetPlatformType());
	pclient.Request("connector.entryHandler.entry", body, [this, callback](const Json &answer) {
		if (CodeOf(answer) != Codes::Accepted || answer.Has("loginData")) return callback(answer);
		pclient.Request("connector.roleHandler.createPlayer",
		                WithClient(Json::Object().Set("roleId", 0).Set("name", "")), callback);
	});
}

// The game connection

void GameServerService::CheckConnect(bool isReconnecting, Callback callback) {
	bool canTry = isReconnecting && !Network::IsCut() && !Login().userID.empty();
	if (Connected())
		Tell(callback, {});
	else if (canTry)
		Run(WaitForConenect(std::move(callback)));
	else
		Tell(callback, Outcome(false));
}

void GameServerService::Reconnect() {
	auto answered = [this](const Json &answer) {
		needResetToken = CodeOf(answer) == Codes::Expired;
		isConnectGameServer = CodeOf(answer) == Codes::Done;
		if (isConnectGameServer) InitEvent();
	};
	auto connected = [this, answered] {
		Json body = Json::Object().Set("username", Login().userID).Set("openId", Login().openID);
		pclient.Request("connector.entryHandler.reenter", body.Set("access_token", Login().access_token), answered);
	};
	Dial(Login().userID, connected, {});
}

Task GameServerService::WaitForConenect(Callback callback) {
	if (reconnecting) {
		co_await Until([this] { return !reconnecting; });
	} else {
		reconnecting = true;
		needResetToken = false;
		co_await Seconds(0.1);
		std::string cover = OpenCover();
		co_await TryToConnect();
		LoadPanel::ClosePanel("LoadingPanel");
		if (!cover.empty()) LoadPanel::AddPanel(cover);
		reconnecting = false;
	}
	Tell(callback, Outcome(Connected()));
}

/// A try that finds the token expired renews it, and the next one connects.
Task GameServerService::TryToConnect() {
	for (int tries = 0; tries < MostTries; tries++) {
		co_await AwaitCovered(Network::Reachable, LongestWait);
		if (!Network::Reachable()) co_return;
		if (!needResetToken) Reconnect();
		co_await AwaitCovered([this] { return Connected() || needResetToken; }, LongestAnswer);
		if (Connected()) co_return;
		if (needResetToken) co_await ResetToken();
		co_await Seconds(1);
	}
}

Task GameServerService::ResetToken() {
	auto isRenewed = std::make_shared<std::optional<bool>>();
	TokenReset::Await(false, [isRenewed](bool outcome) { *isRenewed = outcome; });
	co_await AwaitCovered([isRenewed] { return isRenewed->has_value(); }, LongestWait);
	needResetToken = !isRenewed->value_or(false);
}

void GameServerService::TimedDisconnection(bool value) {
	needDisconnect = value;
	if (!value) disconnectTimer = 0;
}

// Requests and pushes

void GameServerService::Request(Json message, Callback callback) {
	CheckConnect(true, [this, message, callback](const Json &outcome) {
		if (outcome.Has("fail")) return Tell(callback, {});
		requstID++;
		if (callback) requstObjectList.push_back({requstID, callback});
		pclient.Request("match.matchHandler.allRequest", Json(message).Set("reqID", requstID),
		                [this](const Json &answer) { Answer(answer); });
	});
}

void GameServerService::Answer(const Json &message) {
	Json answer = Wrapping::Unwrap(message).value_or(Json());
	auto request = std::ranges::find(requstObjectList, answer["reqID"].Int(-1), &RequstObject::requstID);
	if (request == requstObjectList.end()) return;
	Callback callback = std::move(request->callback);
	requstObjectList.erase(request);
	Tell(callback, answer);
}

void GameServerService::TimeOut() {
	std::vector<Callback> overdue;
	for (RequstObject &request : requstObjectList)
		if ((request.timer += Clock::Step()) >= LongestAnswer) overdue.push_back(request.callback);
	std::erase_if(requstObjectList, [](const RequstObject &request) { return request.timer >= LongestAnswer; });
	for (const Callback &callback : overdue) Tell(callback, {});
}

void GameServerService::InitEvent() {
	auto on = [this](const char *route, std::function<void(EventListener &, const Json &)> take) {
		pclient.On(route, [=, this](const Json &message) {
			if (auto push = Wrapping::Unwrap(message)) take(eventListenerDic[route], *push);
		});
	};
	on("onStart", &EventListener::TellAll);
	on("onConfirm", &EventListener::TellAll);
	on("onEvent", &EventListener::Queue);
	on("OnlineTimeout", [](EventListener &, const Json &) { ServicesDataMethod::SetIsTimeOut(); });
	on("NotLoginTime", [](EventListener &, const Json &) { ServicesDataMethod::SetIsNoLoginTime(); });
}

void GameServerService::Frame() {
	if (!Connected()) return;
	TimeOut();
	if (isSyncData)
		for (auto &[route, listener] : eventListenerDic) listener.HandOut();
	if (needDisconnect && (disconnectTimer += Clock::RealStep()) >= IdleTime) {
		disconnectTimer = 0;
		pclient.Disconnect();
	}
}

void GameServerService::AddListener(const std::string &eventName, EventCode eventType, Callback callback) {
	eventListenerDic[eventName].Add(eventType, std::move(callback));
}

void GameServerService::AddListener(const std::string &eventName, const std::map<EventCode, Callback> &eventDic) {
	for (const auto &[code, callback] : eventDic) AddListener(eventName, code, callback);
}

void GameServerService::RemoveListener(const std::string &eventName, EventCode eventType) {
	eventListenerDic[eventName].Remove(eventType);
}

void GameServerService::RemoveListener(const std::string &eventName, const std::vector<EventCode> &eventList) {
	for (EventCode code : eventList) RemoveListener(eventName, code);
}

} // namespace NetServices
