/*
 * Works with two flags that SendRequests looks at in each frame. Timers set IsGetServiceTime; an
 * answer that says the login has expired sets IsResetToken instead of giving a time. A successful
 * renewal then sets IsGetServiceTime again, so the time is asked for once more under the new
 * login.
 */
#include "game/world/clock/ServiceTime.h"

#include "engine/base/Texts.h"
#include "engine/net/Network.h"
#include "engine/scene/Clock.h"
#include "game/app/Log.h"
#include "game/login/ServicesModule.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/Payload.h"
#include "game/net/requests/UserService.h"
#include "game/save/FileSaveData.h"
#include "game/save/TimeSystem.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/overlays/NetworkHintPanel.h"
#include "game/world/clock/TimeSchedule.h"

using NetServices::GameHttpService;

static constexpr double ShortestPause = 5, UsualPause = 300; ///< seconds between two requests

void ServiceTime::SetIsGetServiceTime() {
	double now = Clock::Real();
	// A call that comes too early is dropped, not postponed: after one at second 100, a call at
	// 104 does nothing and one at 106 counts.
	if (LastGetServiceTime != 0 && now - LastGetServiceTime <= ShortestPause) return;
	LastGetServiceTime = lastUpdateTime = now;
	IsGetServiceTime = true;
}

void ServiceTime::UpdateTime() {
	if (Clock::Real() - lastUpdateTime < UsualPause) return;
	lastUpdateTime = Clock::Real();
	SetIsGetServiceTime();
}

void ServiceTime::GetServiceTime() {
	// Cleared before the request goes out, or SendRequests would start another in the next frame.
	IsGetServiceTime = IsResetToken = false;
	if (GameHttpService::Exists()) TimeSchedule::Me->Run(WaitCallTime());
}

void ServiceTime::SendRequests() {
	// The renewal goes first. Without an access token the wish for the time simply stays set.
	if (IsResetToken)
		ResetToken();
	else if (IsGetServiceTime && !Login().access_token.empty())
		GetServiceTime();
}

Task ServiceTime::WaitCallTime() {
	co_await Seconds(1);
	GameHttpService::getServerTime(TakeTime);
}

/// Whatever holds no time leaves the calendar with the one that it has: a service in trouble costs nobody his game.
void ServiceTime::TakeTime(const Json &answer) {
	if (answer.IsNull()) return;
	std::string code = NetServices::CodeOf(answer);
	if (code == NetServices::Codes::Expired) return void(TimeSchedule::Me->IsResetToken = true);
	Json data = code == NetServices::Codes::Done ? NetServices::Payload::Decipher(answer["data"].Text()) : Json();
	if (auto time = ReadDouble(data["time"].AsText()))
		TimeSystem::Me().SetServerTime(*time);
	else
		Log::Error("the game service's time could not be had: {0}", code);
}

void ServiceTime::ResetToken() {
	// Cleared first, so one expiry starts one renewal; a renewal that fails leaves both flags as
	// they are.
	IsResetToken = false;
	auto renewed = [](const Json &answer) {
		if (answer["code"].AsText() == "200") TimeSchedule::Me->IsGetServiceTime = true;
	};
	TimeSchedule::Me->Run(NetServices::UserService::ResetOwnToken(renewed));
}

void ServiceTime::WatchPlayTime() {
	if (!Login().isNeedAuth) return;
	if (Network::Reachable())
		ServicesModule::UpdatePlayTime();
	else if (!LoadPanel::PanelIsActive("NetworkHintPanel"))
		Open<NetworkHintPanel>();
}

void ServiceTime::Heartbeat(int hour, int minute) {
	if (!Login().isNeedAuth) return;
	bool isDue = (hour == 6 || hour == 12) && minute == 30;
	// The world minute lasts for many calls. IsreportHeartbeat lets the first one through and is
	// cleared as soon as the minute is over.
	if (isDue && !IsreportHeartbeat)
		GameHttpService::reportHeartbeat([](const Json &answer) {
			if (answer["code"].AsText() == "403") TimeSchedule::Me->IsResetToken = true;
		});
	IsreportHeartbeat = isDue;
}
