#include "game/modes/museum/raids/teams/MuseumTeams.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/reports/Asking.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Toast.h"

namespace Museum {

using Rows = NetServices::Requests;

static MuseumTeamInfo &Team() { return Museum::Instance->museumTeamInfo; }
static MuseumTeamRequestInfo &Requests() { return Museum::Instance->museumTeamRequestInfo; }

/// Shows a short message for each of these codes.
static auto Told(std::initializer_list<std::pair<std::string_view, int>> texts) {
	return [texts = std::vector(texts)](const std::string &code, const Json &) {
		for (auto [refusal, text] : texts)
			if (refusal == code) return Toast(text), true;
		return false;
	};
}

void MuseumTeams::GetMuseumunTeamRequestList(Then then) {
	if (!Requests().NeedUpdate()) return then();
	auto done = [=](const Json &data) {
		Requests().Init(data["teamRequestList"]);
		Team().Init(data["teamInfo"]);
		Museum::Instance->museumBaseInfo.Init(data["resourceBaseInfo"]);
		then();
	};
	Asking{.done = done}.Send(Rows::GetMuseumunTeamRequestList, Asking::Data());
}

void MuseumTeams::LaunchMuseumTeamRequest(int rewardPercent, int totalCombat, Then then) {
	constexpr int Launched = 3548;
	auto done = [=](const Json &data) {
		Team().Init(data["teamInfo"]);
		if (data["teamRequest"].IsObject())
			Requests().AddTeamRequest(ToInt(FileSaveData::UserID()), data["teamRequest"]);
		Toast(Launched);
		then();
	};
	Asking{.done = done, .refused = Told({{"17623", 3493}, {"17624", 3494}, {"17605", 3392}, {"17639", 3714}})}.Send(
	    Rows::LaunchMuseumTeamRequest,
	    Asking::Data().Set("rewardPercent", rewardPercent).Set("totalCombat", totalCombat));
}

void MuseumTeams::CancelMuseumTeamRequest(Then then) {
	constexpr int IsWithdrawn = 3549;
	auto done = [=](const Json &data) {
		Team().Init(data["teamInfo"]);
		Requests().DeleteTeamRequest(ToInt(FileSaveData::UserID()));
		Toast(IsWithdrawn);
		then();
	};
	Asking{.done = done, .refused = Told({{"17626", 3495}, {"17627", 3495}})}.Send(Rows::CancelMuseumTeamRequest,
	                                                                               Asking::Data());
}

void MuseumTeams::AcceptMuseumTeamRequest(int teammateUserID, const Json &teamFormation, int totalCombat, Then then) {
	constexpr int IsTeam = 3550, IsGone = 3498;
	auto done = [=](const Json &data) {
		Team().Init(data["teamInfo"]);
		Requests().DeleteTeamRequest(teammateUserID);
		Toast(Format(Word(IsTeam), Team().teammateNickName));
		then();
	};
	auto refused = [=, told = Told({{"17623", 3496}, {"17624", 3497}, {"17605", 3392}, {"17639", 3714}})](
	                   const std::string &code, const Json &data) {
		if (code != "17628" && code != "17629" && code != "17630") return told(code, data);
		Requests().DeleteTeamRequest(teammateUserID);
		Toast(IsGone);
		return true;
	};
	Asking{.done = done, .refused = refused}.Send(Rows::AcceptMuseumTeamRequest,
	                                              Asking::Data()
	                                                  .Set("teammateUserID", teammateUserID)
	                                                  .Set("teamFormation", teamFormation)
	                                                  .Set("totalCombat", totalCombat));
}

void MuseumTeams::QuitMuseumTeam(Then then) {
	constexpr int HasLeft = 3549;
	auto done = [=](const Json &data) {
		Team().Init(data["teamInfo"]);
		Toast(HasLeft);
		then();
	};
	Asking{.done = done}.Send(Rows::QuitMuseumTeam, Asking::Data());
}

void MuseumTeams::SeeMuseumTeammateFormation(std::function<void(const Json &)> then) {
	auto done = [=](const Json &data) {
		Team().Init(data["teamInfo"]);
		if (Json formation = data["teamFormation"]; formation.IsObject()) {
			Museum::DecompressFormation(formation);
			Team().teammateFormation = formation;
		}
		then(Team().teammateFormation);
	};
	Asking{.done = done}.Send(Rows::SeeMuseumTeammateFormation, Asking::Data());
}

}
