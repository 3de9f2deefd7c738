/*
 * Sends the player's team requests to the service and carries the answers over into the museum's
 * team and invitation data. Launching, cancelling, accepting and quitting all go through Change,
 * which supplies the handlers for success, refusal and silence. Reading the list and looking at
 * the teammate's formation change nothing, so they use a plain Asking. The callback runs after the
 * shared data has been updated, so a screen can simply draw itself anew from it.
 */
#include "game/modes/museum/raids/teams/MuseumTeams.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/reports/Asking.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Toast.h"

#include <algorithm>

namespace Museum {

using Rows = NetServices::Requests;

static MuseumTeamInfo &Team() { return Museum::Instance->museumTeamInfo; }
static MuseumTeamRequestInfo &Requests() { return Museum::Instance->museumTeamRequestInfo; }

// Counts the changes, so that an answer can tell whether it belongs to the latest one.
static Global<int> changes; ///< that were asked for

/// A change of the player's team. Whoever is refused, or hears nothing, has another team or invitation than his screen
/// says, so that is read anew. A short message tells each of these codes.
static Asking Change(std::function<void(const Json &data)> done, MuseumTeams::Then then,
                     std::initializer_list<std::pair<std::string_view, int>> texts = {}) {
	// Time 0 marks the invitations as out of date, so that the call below asks the service instead
	// of returning at once.
	auto readAnew = [then] {
		Requests().time = 0;
		MuseumTeams::GetMuseumunTeamRequestList(then);
	};
	// The number is taken when the change is asked for. If a withdrawal gets 4 and an invitation 5
	// before the first answer arrives, 4 no longer equals 5: that answer is not applied, its toast
	// is not shown, and the current state is read instead.
	auto changed = [=, number = ++*changes](const Json &data) {
		if (number != *changes) return readAnew(); // so late that he has asked for another one since
		// The team is set before done runs, because accepting names the new teammate in its toast.
		Team().Init(data["teamInfo"]);
		done(data);
		then();
	};
	// The texts are copied into a vector, since the array behind an initializer_list does not
	// outlive the call to Change. The string_views may stay, as they point to literals.
	auto refused = [=, texts = std::vector(texts)](const std::string &code, const Json &) {
		auto known = std::ranges::find(texts, code, &std::pair<std::string_view, int>::first);
		// False leaves an unlisted code to Asking, which shows the refusal itself; nothing is read
		// anew then.
		if (known == texts.end()) return false;
		Toast(known->second);
		readAnew();
		return true;
	};
	auto lost = [=] {
		Toast(Words::NoAnswer);
		readAnew();
	};
	return {.done = changed, .refused = refused, .lost = lost};
}

// Calls back at once while the list is fresh. Otherwise the callback waits for a successful
// answer, which also brings the team and the base info.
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
	auto done = [](const Json &data) {
		// The answer may come without the invitation; the toast is shown all the same.
		if (data["teamRequest"].IsObject())
			Requests().AddTeamRequest(ToInt(FileSaveData::UserID()), data["teamRequest"]);
		Toast(Launched);
	};
	Change(done, then, {{"17623", 3493}, {"17624", 3494}, {"17605", 3392}, {"17639", 3714}})
	    .Send(Rows::LaunchMuseumTeamRequest,
	          Asking::Data().Set("rewardPercent", rewardPercent).Set("totalCombat", totalCombat));
}

void MuseumTeams::CancelMuseumTeamRequest(Then then) {
	constexpr int IsWithdrawn = 3549;
	auto done = [](const Json &) {
		Requests().DeleteTeamRequest(ToInt(FileSaveData::UserID()));
		Toast(IsWithdrawn);
	};
	Change(done, then, {{"17626", 3495}, {"17627", 3495}}).Send(Rows::CancelMuseumTeamRequest, Asking::Data());
}

void MuseumTeams::AcceptMuseumTeamRequest(int teammateUserID, const Json &teamFormation, int totalCombat, Then then) {
	enum { IsGone = 3498, IsTeam = 3550 };
	auto done = [=](const Json &) {
		Requests().DeleteTeamRequest(teammateUserID);
		Toast(Format(Word(IsTeam), Team().teammateNickName));
	};
	Asking asking = Change(done, then,
	                       {{"17623", 3496},
	                        {"17624", 3497},
	                        {"17605", 3392},
	                        {"17639", 3714},
	                        {"17628", IsGone},
	                        {"17629", IsGone},
	                        {"17630", IsGone}});
	// Wraps the handler that Change has made. With these three codes the invitation is taken off
	// the list first; the kept handler then tells the text and reads the list anew.
	asking.refused = [=, told = asking.refused](const std::string &code, const Json &data) {
		if (code == "17628" || code == "17629" || code == "17630") Requests().DeleteTeamRequest(teammateUserID);
		return told(code, data);
	};
	asking.Send(Rows::AcceptMuseumTeamRequest, Asking::Data()
	                                               .Set("teammateUserID", teammateUserID)
	                                               .Set("teamFormation", teamFormation)
	                                               .Set("totalCombat", totalCombat));
}

void MuseumTeams::QuitMuseumTeam(Then then) {
	constexpr int HasLeft = 3549;
	Change([](const Json &) { Toast(HasLeft); }, then).Send(Rows::QuitMuseumTeam, Asking::Data());
}

void MuseumTeams::SeeMuseumTeammateFormation(std::function<void(const Json &)> then) {
	auto done = [=](const Json &data) {
		Team().Init(data["teamInfo"]);
		// Without a formation in the answer, the callback gets what the team data holds after
		// Init.
		if (Json formation = data["teamFormation"]; formation.IsObject()) {
			Museum::DecompressFormation(formation);
			Team().teammateFormation = formation;
		}
		then(Team().teammateFormation);
	};
	Asking{.done = done}.Send(Rows::SeeMuseumTeammateFormation, Asking::Data());
}

}
