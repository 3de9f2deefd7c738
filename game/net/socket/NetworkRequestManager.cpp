#include "game/net/socket/NetworkRequestManager.h"

#include "game/app/MainApp.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"

namespace NetServices {

namespace {

namespace Code {
enum { Match, CancelMatch, GetMatch, QuitMatch, Event = 1000 };
enum { Enroll = 5000, CancelEnroll, Prepare, CancelPrepare, Ready, QuitGame, ConfirmOnline, Heartbeat };
} // namespace Code

auto OfMatch(MatchType type) {
	return [type](Json &body) -> Json & { return body.Set("type", int(type)); };
}

auto OfCompetition(MatchType type) {
	return [type](Json &body) -> Json & { return body.Set("competitionType", int(type)); };
}

auto OfEntrant(MatchType type) {
	return [type](Json &body) {
		const SkinInfo &skins = *PlayerData::Me->THisSkinInfo;
		OfCompetition(type)(body).Set("clientVersion", MainApp::Version).Set("head", PlayerData::GetHero()->ID);
		body.Set("headRing", skins.HeroHeadFrameID).Set("skinID", skins.HeroSkinID);
	};
}

} // namespace

void NetworkRequestManager::Init(RequestMethod request, CheckConnectHandle checkConnect) {
	if (peakPVPRequest) return;
	requestMethod = request;
	checkConnectHandle = checkConnect;
	peakPVPRequest.emplace(request, checkConnect);
}

void NetworkRequestManager::Match(MatchType matchType, Callback callback, int times) {
	Send(Code::Match, OfMatch(matchType), std::move(callback), times);
}

void NetworkRequestManager::CancelMatch(MatchType matchType, Callback callback, int times) {
	Send(Code::CancelMatch, OfMatch(matchType), std::move(callback), times);
}

void NetworkRequestManager::GetMatch(MatchType matchType, Callback callback, int times) {
	Send(Code::GetMatch, OfMatch(matchType), std::move(callback), times);
}

void NetworkRequestManager::QuitMatch(MatchType matchType, int matchID, Callback callback, int times) {
	Send(
	    Code::QuitMatch, [=](Json &body) { OfMatch(matchType)(body).Set("matchID", matchID); }, std::move(callback),
	    times);
}

void NetworkRequestManager::SendEvent(EventCode eventCode, std::string target, std::string content, Callback callback,
                                      int times) {
	// The same each time that it is sent: what was done, and lost its answer, is not done again.
	auto members = [=, token = RequstToken().Token()](Json &body) {
		body.Set("eventType", int(eventCode)).Set("token", token);
		if (!target.empty()) body.Set("target", target);
		body.Set("content", content);
	};
	Send(Code::Event, members, std::move(callback), times);
}

void NetworkRequestManager::EnrollCompetition(MatchType matchType, Callback callback, int times) {
	Send(Code::Enroll, OfEntrant(matchType), std::move(callback), times);
}

void NetworkRequestManager::CancelEnrollCompetition(MatchType matchType, Callback callback, int times) {
	Send(Code::CancelEnroll, OfCompetition(matchType), std::move(callback), times);
}

void NetworkRequestManager::Prepare(MatchType matchType, Callback callback, int times) {
	Send(Code::Prepare, OfEntrant(matchType), std::move(callback), times);
}

void NetworkRequestManager::CancelPrepare(MatchType matchType, Callback callback, int times) {
	Send(Code::CancelPrepare, OfCompetition(matchType), std::move(callback), times);
}

void NetworkRequestManager::PlayerReady(MatchType matchType, Json readyData, Callback callback, int times) {
	Send(
	    Code::Ready, [=](Json &body) { OfCompetition(matchType)(body).Set("readyData", readyData); },
	    std::move(callback), times);
}

void NetworkRequestManager::QuitGame(MatchType matchType, Callback callback, int times) {
	Send(Code::QuitGame, OfCompetition(matchType), std::move(callback), times);
}

void NetworkRequestManager::ConfirmOnline(MatchType matchType, Callback callback, int times) {
	Send(Code::ConfirmOnline, OfCompetition(matchType), std::move(callback), times);
}

void NetworkRequestManager::ReportHeartbeat(MatchType matchType, Callback callback, int times) {
	Send(Code::Heartbeat, OfCompetition(matchType), std::move(callback), times);
}

} // namespace NetServices
