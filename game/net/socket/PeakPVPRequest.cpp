#include "game/net/socket/PeakPVPRequest.h"

#include "game/app/MainApp.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/tournament/PeakPVP.h"

namespace NetServices {

namespace {

enum Push { PushedInfo = 6000, BattleResult, BattleEnd, Opponent, NotEliminated };

bool IsFresh(std::optional<double> &time) {
	constexpr double FreshTime = 60;
	return time && TimeFormat::Since(*time) < FreshTime;
}

void AddInfoMembers(Json &body) {
	body.Set("isGetAllInfo", true).Set("clientVersion", MainApp::Version).Set("PeakPVPVersion", 1);
	body.Set("isGetAllowedUsedPets", PeakPVP::PeakPVP::Instance->peakPVPBaseInfo.allowedUsedPets.empty());
}

} // namespace

PeakPVPRequest::PeakPVPRequest(RequestMethod request, CheckConnectHandle checkConnect) {
	requestMethod = std::move(request);
	checkConnectHandle = std::move(checkConnect);
}

void PeakPVPRequest::GetPeakPVPInfo(Callback callback, int times) {
	checkConnectHandle(true, [=, this](const Json &outcome) {
		if (outcome.Has("fail"))
			callback({});
		else if (outcome.IsNull() && IsFresh(lastGetPeakPVPInfoTime))
			callback(Json::Object().Set("code", ToInt(Codes::Done)));
		else
			AskForInfo(callback, times);
	});
}

void PeakPVPRequest::AskForInfo(Callback callback, int times) {
	PeakPVP::PeakPVP::Instance->ResetUpdateInfoTimer();
	auto answered = [=, this](const Json &answer) {
		if (IsUnheard(answer) && times > 1) return GetPeakPVPInfo(callback, times - 1);
		if (CodeOf(answer) == Codes::Done) lastGetPeakPVPInfoTime = TimeFormat::GetNowSecondsTime();
		callback(answer);
	};
	Send(PushedInfo, AddInfoMembers, answered, 1);
}

void PeakPVPRequest::PeakPVPGetNoEliminateUserList(Callback callback, int times) {
	if (IsFresh(lastGetNoEliminateUserTime)) return callback(noEliminateUserCahce);
	auto answered = [=, this](const Json &answer) {
		if (IsUnheard(answer) && times > 1) return PeakPVPGetNoEliminateUserList(callback, times - 1);
		if (CodeOf(answer) == Codes::Done) {
			lastGetNoEliminateUserTime = TimeFormat::GetNowSecondsTime();
			noEliminateUserCahce = answer;
		}
		callback(answer);
	};
	Send(NotEliminated, {}, answered, 1);
}

void PeakPVPRequest::PeakPVPReportBattleResult(std::shared_ptr<const Json> battleData, Callback callback, int times) {
	auto add = [report = std::move(battleData)](Json &body) { body.Set("battleData", *report); };
	Send(BattleResult, add, std::move(callback), times);
}

void PeakPVPRequest::PeakPVPUserBattleEnd(Callback callback, int times) {
	Send(BattleEnd, {}, std::move(callback), times);
}

void PeakPVPRequest::PeakPVPGetOpponentInfo(Callback callback, int times) {
	Send(Opponent, {}, std::move(callback), times);
}

} // namespace NetServices
