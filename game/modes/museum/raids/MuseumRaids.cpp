/*
 * Sends a raid's requests to the service and folds the answers into the shared museum state.
 * TakeOpponent writes to what is cached of the other user, TakeOwn to the player's own parts. A
 * report first copies the list of worn formations to unheardRaid and saves, so that RestoreUnheard
 * can rest them if no answer was ever heard; an answer or a refusal clears both lists. The reports
 * and GiveUpRaid name a raid by the same purpose, so its userID, attackType and began must stay as
 * they are from the first report on.
 */
#include "game/modes/museum/raids/MuseumRaids.h"

#include "game/app/Words.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/reports/Asking.h"
#include "game/net/requests/HttpRequest.h"
#include "game/net/requests/Purposes.h"
#include "game/save/FileSaveData.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/Toast.h"

namespace Museum {

using Rows = NetServices::Requests;

/// What somebody's museum is like by now.
static void TakeOpponent(int user, const Json &data) {
	// A user who is not cached is skipped; no entry is made for him here.
	auto *known = Museum::Instance->museumOtherUserDataDic.Find(user);
	if (!known) return;
	OtherUserData &other = **known;
	other.museumBaseInfo.Init(data["opponentResourceBaseInfo"]);
	// The machine is replaced only when the answer brings one, while the other three parts are
	// handed on without that test.
	if (data.Has("opponentResourceMachineInfo")) other.museumResourceMachine.Init(data["opponentResourceMachineInfo"]);
	other.museumStolenInfo.Init(data["opponentStolenInfo"]);
	other.museumSpoilsInfo.Init(data["opponentSpoilsInfo"]);
	if (const Json &mark = data["intrusionMark"]; mark.IsObject())
		other.museumIntrusionMark.AddIntrusionMark(mark["index"].Int(), mark["info"].AsText());
}

// Needs no lookup, unlike TakeOpponent, and passes all four parts on without testing whether the
// answer has them.
static void TakeOwn(const Json &data) {
	auto &museum = *Museum::Instance;
	museum.museumBaseInfo.Init(data["resourceBaseInfo"]);
	museum.museumTeamInfo.Init(data["teamInfo"]);
	museum.museumSpoilsInfo.Init(data["spoilsInfo"]);
	museum.museumStolenInfo.InitOwn(data["stolenInfo"]);
}

void MuseumRaids::IntrusionPlayer(int user, int type, Answered then) {
	constexpr int NotNow = 3464;
	// For the player's own museum nothing is sent, and `then` does not run.
	if (user == -1 || AsText(user) == FileSaveData::UserID()) return;
	auto done = [=](const Json &data) {
		auto &museum = *Museum::Instance;
		TakeOpponent(user, data);
		if (auto *known = museum.museumOtherUserDataDic.Find(user)) {
			OtherUserData &other = **known;
			// Taken by value, because DecompressFormation works in place and the answer is const.
			if (Json formation = data["defenseFormation"]; formation.IsObject()) {
				Museum::DecompressFormation(formation);
				other.museumBaseInfo.defenseFormation = formation;
			}
			// In this answer the plain keys spoilsInfo and stolenInfo describe the other user. In
			// the answers that TakeOwn reads, the same keys are the player's own, so TakeOwn must
			// not be called here.
			other.museumSpoilsInfo.Init(data["spoilsInfo"]);
			other.museumStolenInfo.Init(data["stolenInfo"]);
			if (data.Has("showroomInfo")) other.InitShowroom(data["showroomInfo"]);
		}
		museum.museumTeamInfo.Init(data["teamInfo"]);
		// Set after Init, which works on the same museumTeamInfo and might otherwise replace it.
		if (Json formation = data["teamFormation"]; formation.IsObject()) {
			Museum::DecompressFormation(formation);
			museum.museumTeamInfo.teammateFormation = formation;
		}
		if (then) then(data);
	};
	// True means that the refusal is dealt with here; `then` is not called for it. Other codes are
	// left to Asking.
	auto refused = [](const std::string &code, const Json &) {
		if (code != NetServices::Codes::Soft) return false;
		Tell(Word(NotNow));
		return true;
	};
	Asking{.done = done, .refused = refused}.Send(
	    Rows::MuseumIntrusionPlayer, Asking::Data().Set("intrusionUserID", user).Set("intrusionType", type));
}

namespace {

/// What a refusal of a report means for the player.
struct Refusal {
	std::string_view code;
	int text;
	bool isAsked = false;    ///< it has to be confirmed
	bool isRestored = false; ///< those who fought are as rested as before
};
// Flags left out are false, so 17605 is a mere toast and leaves the units worn. One code may be
// treated differently in each table: 17621 has to be confirmed after a raid, but is a toast for a
// loan.
constexpr Refusal OfRaids[] = {{"20000", 3394, true, true}, {"17605", 3392},       {"17606", 3393},
                               {"17621", 3487, true},       {"17622", 3488, true}, {"17634", 3486, true, true},
                               {"17635", 3486, true, true}, {"17637", 3561, true}, {"17639", 3714}},
                  OfLoans[] = {{"17605", 3504},
                               {"17619", 3489},
                               {"17621", 3487},
                               {"17622", 3488},
                               {"17638", 3512, false, true}},
                  OfReturns[] = {{"17619", 10150, true}}; // its time was over while they fought

void Restore(const std::vector<int> &formations) {
	for (int index : formations)
		Museum::SetAllStatusValue(Museum::FormationKey(Museum::Attacks, index), Museum::maxStatusValue);
}

/// A kill before the answer undoes the raid. Then they must not stay worn.
void NoteWorn() {
	// A copy, not a move: the first list is still needed by TakenBy when a refusal restores the
	// units.
	Museum::Instance->unheardRaid = Museum::Instance->setStatusValueFormationIndexList;
	if (!Museum::Instance->unheardRaid.empty()) PurchaseDropModule::SaveNow();
}

// Both lists go together. If unheardRaid stayed, RestoreUnheard would later rest units whose raid
// was already settled.
void ForgetWorn() {
	Museum::Instance->setStatusValueFormationIndexList.clear();
	Museum::Instance->unheardRaid.clear();
}

// Makes the handler for refused reports. The span may be kept in it because the tables live as
// long as the program. For 17634 it rests the units, has text 3486 confirmed and calls `then` with
// null. An unknown code still clears the lists, but returns false without calling `then`.
auto TakenBy(std::span<const Refusal> refusals, MuseumRaids::Answered then) {
	return [=](const std::string &code, const Json &) {
		auto refusal = std::ranges::find(refusals, code, &Refusal::code);
		bool isKnown = refusal != refusals.end();
		// Has to come before ForgetWorn, which empties the list that is read here.
		if (isKnown && refusal->isRestored) Restore(Museum::Instance->setStatusValueFormationIndexList);
		ForgetWorn();
		if (!isKnown) return false;
		refusal->isAsked ? Tell(Word(refusal->text)) : Toast(refusal->text);
		if (then) then({});
		return true;
	};
}

/// The next raid on the same museum is another one.
std::string PurposeOf(const MuseumCombatProcess &raid) {
	return Format("museum raid {0} {1} {2}", raid.userID, int(raid.attackType), raid.began);
}

} // namespace

void MuseumRaids::ReportIntrusionResult(const MuseumCombatProcess &raid, Answered then, std::function<void()> lost) {
	// Only the id is copied out of the raid, so the answer may come when the raid object is gone.
	auto done = [=, user = raid.userID](const Json &data) {
		auto &museum = *Museum::Instance;
		if (data["intrusionRecord"].IsObject()) museum.museumRecord->AddIntrusionRecord(data["intrusionRecord"]);
		if (data["teamRecord"].IsObject()) museum.museumRecord->AddTeamRecord(data["teamRecord"]);
		TakeOwn(data);
		TakeOpponent(user, data);
		// The grant comes before the save, so that one save holds both the reward and the emptied
		// lists.
		if (then) then(data);
		ForgetWorn();
		PurchaseDropModule::SaveNow();
	};
	NoteWorn();
	Json result = Json::Object().Set("star", raid.totalStar).Set("totalCombat", raid.GetMyTotalCombat());
	Json report = Asking::Data()
	                  .Set("intrusionUserID", raid.userID)
	                  .Set("isRevenge", raid.attackType == MuseumCombatProcess::Revenge)
	                  .Set("intrusionResult", result)
	                  .Set("isTeam", raid.isTeam)
	                  .Set("began", ServiceTime(raid.began));
	if (raid.revengeRecord) report.Set("avenged", raid.revengeRecord->time);
	Asking{.done = done,
	       .purpose = PurposeOf(raid),
	       .refused = TakenBy(OfRaids, then),
	       .lost = std::move(lost),
	       .isSentAgain = true}
	    .Send(Rows::ReportMuseumIntrusionResult, report);
}

// One request serves borrowing and taking back; isRecapture tells the service which it was.
void MuseumRaids::ReportMuseumStealResult(const MuseumCombatProcess &raid, Answered then, std::function<void()> lost) {
	auto done = [=, user = raid.userID](const Json &data) {
		TakeOwn(data);
		TakeOpponent(user, data);
		if (then) then(data);
		ForgetWorn();
		PurchaseDropModule::SaveNow();
	};
	NoteWorn();
	// Also picks the table of refusals: 17619 is a toast with text 3489 for a loan, but has to be
	// confirmed with 10150 for a return.
	bool isBack = raid.attackType == MuseumCombatProcess::Recapture;
	Asking{.done = done,
	       .purpose = PurposeOf(raid),
	       .refused = isBack ? TakenBy(OfReturns, then) : TakenBy(OfLoans, then),
	       .lost = std::move(lost),
	       .isSentAgain = true}
	    .Send(Rows::ReportMuseumStealResult, Asking::Data()
	                                             .Set("intrusionUserID", raid.userID)
	                                             .Set("isRecapture", isBack)
	                                             .Set("fightStar", raid.totalStar)
	                                             .Set("myTotalCombat", raid.GetMyTotalCombat())
	                                             .Set("stealID", raid.showcaseInstanceID));
}

// The list is emptied as it is read, so a second call restores nobody.
void MuseumRaids::RestoreUnheard() { Restore(std::exchange(Museum::Instance->unheardRaid, {})); }

void MuseumRaids::GiveUpRaid(const MuseumCombatProcess &raid) {
	// Forgets without restoring, so the units stay as worn as the fight left them.
	ForgetWorn();
	NetServices::HttpRequest::GiveUp(PurposeOf(raid), [user = raid.userID] {
		auto *known = Museum::Instance->museumOtherUserDataDic.Find(user);
		// With all three times at zero the cached parts count as too old, and the call below asks
		// the service again. Its callback is empty because only the refreshed cache is wanted.
		if (!known) return;
		(*known)->time = (*known)->showroomTime = (*known)->museumResourceMachine.time = 0;
		Museum::GetMuseumOtherUserData(
		    user, [](const std::shared_ptr<OtherUserData> &) {}, false);
	});
}

void MuseumRaids::DeleteIntrusionMarkInfo(int index, Answered then) {
	auto done = [=](const Json &data) {
		// The mark goes only once the service has answered, and the save comes after `then`.
		Museum::Instance->museumIntrusionMark.DeleteIntrusionMark(index);
		if (then) then(data);
		PurchaseDropModule::SaveNow();
	};
	Asking{.done = done, .purpose = Format("museum mark {0}", index)}.Send(Rows::DeleteIntrusionMarkInfo,
	                                                                       Asking::Data().Set("index", index));
}

void MuseumRaids::BuyIntrusionTimes(Answered then) {
	auto done = [=](const Json &data) {
		TakeOwn(data);
		if (then) then(data);
		PurchaseDropModule::SaveNow();
	};
	// For these four codes the refusal counts as dealt with, and `then` does not run.
	auto refused = [](const std::string &code, const Json &) {
		return code == "17609" || code == "17610" || code == "10774" || code == "10775";
	};
	Asking{.done = done, .purpose = "museum attack", .refused = refused, .isMoot = Purposes::ForToday()}.Send(
	    Rows::BuyIntrusionTimes, Asking::Data());
}

void MuseumRaids::ReceiveMuseumSpoilsReward(Answered then) {
	auto done = [=](const Json &data) {
		// The player's state is replaced first, then `then` grants the reward, and the save takes
		// in both.
		TakeOwn(data);
		if (then) then(data);
		PurchaseDropModule::SaveNow();
	};
	Asking{.done = done, .purpose = "museum spoils"}.Send(Rows::ReceiveMuseumSpoilsReward, Asking::Data());
}

void MuseumRaids::ReturnMuseumExhibits(int opponentUserID, int spoilsIndex, Answered then) {
	auto done = [=](const Json &data) {
		TakeOpponent(opponentUserID, data);
		TakeOwn(data);
		if (then) then(data);
	};
	// The service gets only the index of the loan; opponentUserID serves to find the cached user
	// when the answer comes.
	Asking{.done = done}.Send(Rows::ReturnMuseumExhibits, Asking::Data().Set("spoilsIndex", spoilsIndex));
}

// Goes to HttpRequest directly instead of through Asking, so the callback gets the whole answer
// and has to check the code and unwrap "data" itself.
void MuseumRaids::ChangedDefenseFormation(const Json &defenseFormation, std::function<void()> then) {
	auto done = [=](const Json &answer) {
		const Json &data = answer["data"];
		// With another code nothing is changed and `then` does not run.
		if (NetServices::CodeOf(answer) != NetServices::Codes::Done) return;
		Museum::Instance->hasDefenseFormation = true;
		TakeOwn(data);
		if (data.Has("resourceMachineInfo")) Museum::Instance->museumResourceMachine.Init(data["resourceMachineInfo"]);
		if (then) then();
	};
	NetServices::HttpRequest{.row = Rows::ChangedMuseumDefenseFormation,
	                         .arguments = {Asking::Data().Set("defenseFormation", defenseFormation)},
	                         .callback = done}
	    .Start();
}

}
