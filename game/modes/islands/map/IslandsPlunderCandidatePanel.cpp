/*
 * Lists who waits for one island, and lets the player join that queue or leave it. Until Init has
 * set the island, Refresh and Frame do nothing. The rows are built anew from the island's
 * candidates at every change of the shared state, while Frame watches what can change without such
 * news: whether the queue still takes anybody, and whether the island is still held. Joining is
 * handed to IslandsInfoPanel; leaving takes a question and a request, whose answer goes into the
 * island and the records.
 */
#include "game/modes/islands/map/IslandsPlunderCandidatePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/fight/snapshots/PlayerCard.h"
#include "game/modes/islands/IslandRefusals.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/islands/map/IslandsInfoPanel.h"
#include "game/net/SensitiveWords.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"

namespace IslandsPlunder {

COMPONENT_NAME(IslandsPlunderCandidatePanel)
SCREEN(IslandsPlunderCandidatePanel, .taps = Screen::Guided)

enum : int {
	Queue = 2959,
	Rules = 2960,
	Leave = 2962,
	HasLeft = 2963,
	TooLate = 2967,
	ReallyLeave = 2968,
	Waiting = 2969,
	TileRules = 3199
};

void IslandsPlunderCandidatePanel::Created() {
	SetText("Title", Word(Queue));
	SetText("List/Title", Word(Waiting) + Word(Words::Colon));
	SetText("Candidate/Text", Word(Queue));
	SetText("Cancel/Text", Word(Leave));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Candidate", [this] { OnClickCandidate(); });
	OnClick("Cancel", [this] { OnClickCancelCandidate(); });
	IslandsPlunder::changed->Add(*this, [this] { Refresh(); });
}

void IslandsPlunderCandidatePanel::Init(std::shared_ptr<Island> shown) {
	island = std::move(shown);
	// The rules of the special channel name only the most who may wait; those of the others name
	// candidateNeedRound before it, so the two texts take different arguments.
	bool isSpecial = island->channel == IslandsPlunder::SpecialChannelID;
	SetText("State/Text", isSpecial ? Format(Word(TileRules), IslandsPlunder::Instance->candidateMaxCount)
	                                : Format(Word(Rules), IslandsPlunder::Instance->candidateNeedRound,
	                                         IslandsPlunder::Instance->candidateMaxCount));
	Find<Image>("State/Island")->sprite = IslandsInfoPanel::PictureOf(*island);
	Refresh();
}

// A result of 1 is a success and 2 a failure; for other values the text stays empty. A failure
// with a round of 3 reads as the word for failure with the text for 3 rounds in brackets, one
// without a round as the bare word.
static std::string ResultText(const Json &candidate) {
	enum : int { Rounds = 2964 };
	if (candidate["result"].Int() == 1) return InRed(Word(Words::Success));
	if (candidate["result"].Int() != 2) return "";
	if (!candidate.Has("round")) return Word(Words::Failure);
	return Format("{0} ({1})", Word(Words::Failure), Format(Word(Rounds), candidate["round"].Int()));
}

void IslandsPlunderCandidatePanel::Refresh() {
	constexpr int Place = 2961;
	// Created already listens to changed, so this can run before Init has given an island.
	if (!island) return;
	NodeRef list = At("List/Scroll View/Viewport/Content");
	// The whole list is cloned again below, so without this every change would add the same rows
	// once more. Places follow the order of the candidates and count from 1.
	Util::RemoveChildren(list);
	int place = 0;
	for (const Json &candidate : island->candidate) {
		NodeRef item = Util::CloneObj(At("List/Item"), list);
		item->name = AsText(++place);
		PlayerCard::ShowHead(item->At("Icon"), {.head = candidate["head"].Int(), .frame = candidate["headRing"].Int()});
		item->Find<Text>("Title")->text = Format(Word(Place), place);
		// The name was chosen by another player, so it goes through the word filter before it is
		// shown.
		item->Find<Text>("Name")->text = SensitiveWords::BlockSensitiveWords(candidate["nickName"].AsText());
		item->Find<Text>("Combat")->text = IslandsInfoPanel::CombatText(*island, candidate["combat"].Int());
		item->Find<Text>("Result")->text = ResultText(candidate);
	}
	At("List/Null")->Show(place == 0);
	// The holder sees neither button. Anybody else sees exactly one: the way in while he is not
	// waiting, the way out while he is.
	bool isWaiting = IslandsPlunder::Instance->userIslandInfo.WaitsFor(island->id);
	At("Candidate")->Show(!island->IsOwn() && !isWaiting);
	At("Cancel")->Show(!island->IsOwn() && isWaiting);
	SetText("Times", IslandsInfoPanel::TimesText());
	SetText("Times2", IslandsInfoPanel::PlacesText());
}

void IslandsPlunderCandidatePanel::Frame() {
	if (!island) return;
	// Asked in each frame, as the queue can close while the panel is open. OnClickCandidate asks
	// the same again at the tap.
	ShowAsReady(At("Candidate"), island->TakesCandidates());
	if (!island->IsHeld()) LoadPanel::ClosePanel(node);
}

void IslandsPlunderCandidatePanel::OnClickCandidate() {
	if (!island->TakesCandidates()) return Toast(TooLate);
	bool isSpecial = island->channel == IslandsPlunder::SpecialChannelID;
	IslandsInfoPanel::OnClickOccupy(island, isSpecial ? ChallengeType::TileCandidate : ChallengeType::Candidate);
}

void IslandsPlunderCandidatePanel::OnClickCancelCandidate() {
	// Holds the island itself and not the panel, so that request and answer still work when the
	// panel has closed meanwhile.
	auto leave = [island = island] {
		IslandsPlunder::Instance->CancelCandidateInfo(island->id, [island](const Json &answer) {
			if (NetServices::CodeOf(answer) != NetServices::Codes::Done) return Refusals::TellCode(answer);
			// Has to be read before Take, which brings the answer into the state and may end his
			// waiting. Read afterwards, it could no longer tell whether this answer is the one
			// that took him out.
			bool wasWaiting = IslandsPlunder::Instance->userIslandInfo.WaitsFor(island->id);
			IslandsPlunder::Instance->Take(*island, answer);
			if (island->IsOwn() || !wasWaiting) return; // it was his turn before, or a late answer has said so already
			// The date is the one the service gives. GivenUp as userID is what makes the record
			// panel say that he left the queue, and not that he failed to get into it.
			IslandsPlunder::Instance->AddRecord({.date = int64_t(CalendarTime(answer["date"])),
			                                     .recordType = IslandsPlunderRecord::Queue,
			                                     .islandID = island->id,
			                                     .userID = IslandsPlunderRecord::GivenUp,
			                                     .otherDrop = -1});
			Toast(HasLeft);
		});
	};
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(Word(Words::Note), Word(ReallyLeave), Word(Words::OK), Word(Words::Cancel), leave);
}

} // namespace IslandsPlunder
