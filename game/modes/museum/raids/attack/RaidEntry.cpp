/*
 * Decides whether the museum on the screen can be raided and opens the choice of line-ups for it.
 * Attack, theft and recapture all pass through WithOwnMuseum and a request to the service, and end
 * in SetUp. What was true before the request is checked again in its answer, since it may have
 * changed meanwhile. The revenge flag and the exhibit wanted are kept in Museum::Instance.
 */
#include "game/modes/museum/raids/attack/RaidEntry.h"

#include "game/app/Words.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/modes/museum/raids/attack/MuseumLaunchAttackPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"

#include <algorithm>

namespace Museum {

enum : int {
	NotTogether = 3486,
	IsProtected = 3487,
	NoRoom = 3510,
	ExhibitIsGone = 3511,
	Together = 3527,
	LeaderDecides = 3554,
	PartnerIsNotReady = 3557,
	IsPartner = 3561,
	IsTooOld = 3571,
	RevengeIsAlone = 3576,
	AskPartner = 3715,
	Alone = 3716,
};
enum Kinds { OfMuseum = 1, OfExhibit }; // as the service calls them

static std::shared_ptr<MuseumViewData> View() { return Museum::Instance->museumViewData; }

bool RaidEntry::IsCanIntrusionPlayer(const MuseumViewData &opponent, AttackType attackType, bool isTeam,
                                     const Json *answer, const MuseumCombatProcess *raid) {
	const MuseumTeamInfo &team = Museum::Instance->museumTeamInfo;
	// Shows the text and yields false, so that a refusal fits into one return.
	auto refuse = [](int text) { return Toast(text), false; };
	if (opponent.IsProtectedState() || (answer && (*answer)["isProtectedState"].Bool())) return refuse(IsProtected);
	// Protection stops everybody; the checks below concern only raids with a partner.
	if (!isTeam) return true;
	if (team.hasTeam) {
		if (team.identity == MuseumTeamInfo::Member) return refuse(LeaderDecides);
		if (answer && team.teammateFormation.IsNull()) return refuse(PartnerIsNotReady);
		if (opponent.userID == team.teammateUserID) return refuse(IsPartner);
		if (opponent.BaseInfo().dataVersion < Museum::DataVersion) return refuse(IsTooOld);
		if (attackType == AttackType::Revenge) return refuse(RevengeIsAlone);
	}
	// Without a team this passes as long as no raid is given, and is refused with NotTogether once
	// there is one.
	return !raid || team.hasTeam || refuse(NotTogether);
}

bool RaidEntry::IsCanSteal() {
	// The update runs first, so that IsFull judges the spoils as it leaves them.
	Museum::Instance->museumSpoilsInfo.OnUpdate();
	return !Museum::Instance->museumSpoilsInfo.IsFull() || (Toast(NoRoom), false);
}

void RaidEntry::SetUp(const std::shared_ptr<MuseumViewData> &opponent, AttackType attackType, bool isTeam) {
	if (auto panel = Open<MuseumLaunchAttackPanel>())
		panel->Init(opponent, attackType, isTeam, opponent->BaseInfo().defenseFormation);
}

bool RaidEntry::ComesForRevenge() {
	auto &museum = *Museum::Instance;
	auto &record = museum.museumRecord->currentRecord;
	// The result is written back: one failed condition clears the flag, and later calls say no
	// until it is set anew. The record is tested before its owner is read. RaidSettlement adds a
	// record's time to revengeList once its revenge has succeeded, so it cannot be taken twice.
	museum.isRevenge = museum.isRevenge && !View()->IsOwn() && record && record->userID == View()->userID &&
	                   museum.museumBaseInfo.revengeTimes > 0 && !std::ranges::count(museum.revengeList, record->time);
	return museum.isRevenge;
}

void RaidEntry::OnClickFight() {
	MuseumPanel::WithOwnMuseum([] {
		const MuseumTeamInfo &team = Museum::Instance->museumTeamInfo;
		// Only a leader who has not come for revenge has a choice to make; all others go alone.
		if (!team.hasTeam || team.identity != MuseumTeamInfo::Leader || ComesForRevenge())
			return IntrusionPlayer(false);
		if (!IsCanIntrusionPlayer(*View(), AttackType::Attack, false)) return; // neither alone nor together
		if (auto question = Open<SmallHintPanel>())
			question->Init_3(
			    Word(Words::Note), Word(AskPartner), Word(Together), Word(Alone), [] { IntrusionPlayer(true); },
			    [] { IntrusionPlayer(false); });
	});
}

void RaidEntry::IntrusionPlayer(bool isTeam) {
	bool &isRevenge = Museum::Instance->isRevenge;
	auto opponent = View();
	// Settled before the request and captured, so that the answer is judged for the same kind of
	// attack.
	auto attackType = ComesForRevenge() ? AttackType::Revenge : AttackType::Attack;
	if (opponent->IsOwn() || opponent->dataVersion < 2) return void(isRevenge = false);
	if (!IsCanIntrusionPlayer(*opponent, attackType, isTeam)) return void(isRevenge = false);
	Museum::IntrusionPlayer(opponent->userID, OfMuseum, [=](const Json &data) {
		if (!IsCanIntrusionPlayer(*opponent, attackType, isTeam, &data))
			Museum::Instance->isRevenge = false;
		else if (View() == opponent)
			SetUp(opponent, attackType, isTeam);
	});
}

void RaidEntry::Steal(int type, int id) {
	if (!IsCanSteal()) return;
	// The view is taken when the player taps, before WithOwnMuseum gets to run, so everything
	// below means the museum he saw then.
	MuseumPanel::WithOwnMuseum([=, opponent = View()] {
		Museum::IntrusionPlayer(opponent->userID, OfExhibit, [=](const Json &) {
			if (!IsCanSteal()) return;
			const MuseumShowroom &room = opponent->Showroom();
			bool isThere = false;
			// Showcases count from 1. The exhibit may have been moved to another one of the same
			// room type, so all of them are searched.
			for (int index = 1; index <= MuseumShowroom::ShowcaseCount(MuseumShowroom::ShowRoomType(type)); index++)
				isThere |= room.ExhibitIn(MuseumShowroom::ShowRoomType(type), index) == id;
			if (!isThere || opponent->Stolen().IsSteal(type, id)) return Toast(ExhibitIsGone);
			Museum::Instance->currentStealInstanceID = MuseumLoan::InstanceID(type, id);
			SetUp(opponent, AttackType::Steal, false);
		});
	});
}

void RaidEntry::Recapture(int index) {
	// Finds the spoils at that index only if they belong to the player. It is used before the
	// request and again after it.
	auto at = [index](const MuseumViewData &opponent) -> std::shared_ptr<MuseumSpoilsInfo::Spoils> {
		for (auto &spoils : opponent.Spoils().spoilsList)
			if (spoils->index == index && AsText(spoils->userID) == FileSaveData::UserID()) return spoils;
		return {};
	};
	auto opponent = View();
	auto wanted = at(*opponent);
	if (!wanted) return;
	MuseumPanel::WithOwnMuseum([=, instance = wanted->instanceID] {
		Museum::IntrusionPlayer(opponent->userID, OfExhibit, [=](const Json &) {
			auto now = at(*opponent);
			// The same index may hold another of the player's exhibits by now, so the instance has
			// to match too.
			if (!now || now->instanceID != instance) return Toast(ExhibitIsGone);
			Museum::Instance->currentStealInstanceID = instance;
			SetUp(opponent, AttackType::Recapture, false);
		});
	});
}

}
