/*
 * Lets the player set his line-ups against the numbered guards of a museum, and begins the raid.
 * Init makes a MuseumCombatProcess with an entry for each guarded place; dragging a card swaps
 * parts of these entries, and UpdateSelfFormation redraws the cards from them. OnClickStart checks
 * tries and line-ups, then asks the service for the other side's present state. Begin checks
 * against that before it hands the process to the square panel. UpdateStateValue has to run before
 * line-ups are read again, or rested units would still count as hurt.
 */
#include "game/modes/museum/raids/attack/MuseumLaunchAttackPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Arrangement.h"
#include "game/app/Words.h"
#include "game/fight/lineups/UnitHandle.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/raids/attack/MuseumSquarePanel.h"
#include "game/modes/museum/raids/attack/RaidEntry.h"
#include "game/modes/museum/raids/lineups/MuseumFormationPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"

#include <algorithm>
#include <cmath>

namespace Museum {

COMPONENT_NAME(MuseumLaunchAttackPanel)
SCREEN(MuseumLaunchAttackPanel, .taps = Screen::Guided,
       .parts = {{"Content/Ret", Screen::Free}, {"Content/Self", Screen::Pausing}, {"Content/Bottom", Screen::Pausing}})

enum : int {
	NoTries = 3392,
	NoRevenge = 3393,
	// A text number, not to be confused with Museum::Attacks, the kind of line-up passed to
	// GetFormationByIndex.
	Attacks = 3401,
	OwnTeam = 3406,
	Title = 3413,
	Guard = 3414,
	PlacedTeam = 3415,
	AttacksLeft = 3416,
	RevengeLeft = 3417,
	Reward = 3418,
	DragHere = 3419,
	TheirLineUp = 3420,
	TakeRevenge = 3423,
	GuardIsFree = 3427,
	SomeAreHurt = 3428,
	RewardRules = 3429,
	RewardFrom = 3431,
	RewardElse = 3432,
	BorrowIt = 3502,
	NoLoans = 3504,
	LoansLeft = 3508,
	TakeItBack = 3509,
	IsGone = 3511,
	IsTaken = 3512,
	LoanRules = 3523,
	LoanOfStars = 3524,
	LoanFrom = 3525,
	LoanElse = 3526,
	Partner = 3558,
	NoPartner = 3562,
	LoanTime = 3586,
	PartnersLineUp = 3588,
	AskRestore = 3593,
	NotNow = 3594,
	Restore = 3595,
	AreRestored = 3596,
	TeamLeft = 3713,
	NoTeamRaids = 3714,
	NobodyYet = 8150,
	StarsToGetBack = 11001
};

// Places and line-ups are numbered from 1 to this, and 0 stands for none. The array `own` starts
// at 0, hence the i - 1 wherever it is read.
static constexpr int Places = MuseumFormations::Formations;

// Gives each start button its kind and text. Created and UpdateSelfFormation go through this
// table, but InitUILayout names the buttons itself, so a new one has to be added there too.
static constexpr struct {
	const char *name;
	MuseumCombatProcess::AttackType kind;
	int text;
} Buttons[] = {{"StartButton", MuseumCombatProcess::Attack, Attacks},
               {"RevengeButton", MuseumCombatProcess::Revenge, TakeRevenge},
               {"StealButton", MuseumCombatProcess::Steal, BorrowIt},
               {"RecaptureButton", MuseumCombatProcess::Recapture, TakeItBack}};

static std::string CombatText(int combat) { return Word(Words::Strength) + Word(Words::Colon) + AsText(combat); }

// Setting it up

void MuseumLaunchAttackPanel::Created() {
	SetText("Content/Title", Word(Title));
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Content/Help", [this] { OnClickHelp(); });
	for (auto [button, kind, text] : Buttons) {
		SetText(Format("Content/{0}/Text", button), Word(text));
		OnClick(Format("Content/{0}", button), [this, kind = kind] { OnClickStart(kind); });
	}
	Museum::dayBegan->Add(*this, [this] {
		Museum::UpdateStateValue(); // who was hurt has rested
		UpdateAvailability();
		ShowTimes();
	});
	for (int i = 1; i <= Places; i++) {
		// Each number has four cards: a placed and a waiting one, both for the player and for his
		// partner.
		for (bool isPlaced : {false, true})
			for (bool isPartners : {false, true}) BindCard({isPlaced, isPartners, i});
		OnClick(Format("Content/Opponent/Formation/{0}", i), [this, i] {
			// Looks into the process when tapped, not when bound, because Init sets it later and
			// may replace it.
			if (museumCombatProcess->combatFormationDic.Contains(i)) Preview(TheirLineUp, guards);
		});
	}
}

// Makes a new process each time, so whatever was placed is taken off again. OnClickFormation and
// Begin call it once more to start over.
void MuseumLaunchAttackPanel::Init(std::shared_ptr<MuseumViewData> view, AttackType attackType, bool isTeam,
                                   const Json &theirGuards, const Json &theirTeammates) {
	// Without a view, for the player's own museum or without guards there is nothing to attack,
	// and the panel closes.
	if (!view || view->IsOwn() || !theirGuards.IsObject()) return LoadPanel::ClosePanel(node);
	auto &museum = *Museum::Instance;
	museumViewData = std::move(view);
	guards = theirGuards;
	teammateGuards = theirTeammates;
	museumCombatProcess = std::make_shared<MuseumCombatProcess>();
	MuseumCombatProcess &raid = *museumCombatProcess;
	raid.userID = museumViewData->userID;
	raid.nickName = museumViewData->nickName;
	raid.attackType = attackType;
	raid.isTeam = isTeam;
	raid.opponentDefenseFormation = guards;
	raid.opponentDefenseFormationTotalCombat = guards["totalCombat"].Int();
	raid.opponentTeammateDefenseFormation = teammateGuards;
	raid.opponentTeammateDefenseFormationTotalCombat = teammateGuards["totalCombat"].Int();
	// Has to come before the loop, which asks the raid for the partner's line-ups by number.
	if (isTeam) raid.SetTeamFormation(museum.museumTeamInfo.teammateFormation);
	Museum::UpdateStateValue();
	for (int i = 1; i <= Places; i++) {
		auto isSet = [i](const Json &side) { return MuseumCombatProcess::IsSet(side["battleFormation"][AsText(i)]); };
		// Only a guarded place gets an entry; elsewhere a missing entry means that nobody guards
		// there. With guards at 1 and 3 and their partner's at 3 only, entry 1 holds the pair 1
		// and 0, entry 3 holds 3 and 3, and 2 has none.
		if (isSet(guards))
			raid.combatFormationDic[i] = {.opponentFormationIndex = i,
			                              .opponentTeammateFormationIndex = isSet(teammateGuards) ? i : 0};
		own[size_t(i - 1)] = Museum::GetFormationByIndex(Museum::Attacks, i);
		// Both strengths are stored for every number, even for an empty line-up.
		// UpdateSelfFormation relies on it when it uses what Find returns without a test.
		raid.combatDic[i] = MuseumFormations::CombatOf(own[size_t(i - 1)]);
		raid.teammateCombatDic[i] = raid.GetTeammateFormationByIndex(i)["combat"].Int();
	}
	// The record to avenge, or the exhibit, is not passed in but read from the museum's state, so
	// it must be set there before Init is called.
	if (attackType == AttackType::Revenge)
		raid.revengeRecord = museum.museumRecord->currentRecord;
	else if (attackType != AttackType::Attack)
		raid.showcaseInstanceID = museum.currentStealInstanceID;
	InitUILayout();
	ShowGuards();
	ShowTimes();
	UpdateSelfFormation();
}

void MuseumLaunchAttackPanel::InitUILayout() {
	AttackType kind = museumCombatProcess->attackType;
	// Shown for a revenge as well: the player may choose a usual attack on the same museum
	// instead.
	At("Content/StartButton")->Show(kind == AttackType::Attack || kind == AttackType::Revenge);
	At("Content/RevengeButton")->Show(kind == AttackType::Revenge);
	At("Content/StealButton")->Show(kind == AttackType::Steal);
	At("Content/RecaptureButton")->Show(kind == AttackType::Recapture);
	constexpr float Alone = 520, Together = 690;
	At("Content")->size.y = museumCombatProcess->isTeam ? Together : Alone;
	for (const char *side : {"Self", "Bottom"})
		At(Format("Content/{0}/Formation2", side))->Show(museumCombatProcess->isTeam);
}

/// Whoever is hurt rests while the player looks on.
void MuseumLaunchAttackPanel::Frame() {
	constexpr double Pause = 2; // seconds
	// Waits for Init, and pauses while a card is carried, since a redraw would change the cards in
	// the middle of the drag.
	if (!museumViewData || At("Content/DragItem")->Shown() || Clock::Real() < lookAgain) return;
	lookAgain = Clock::Real() + Pause;
	Museum::UpdateStateValue();
	UpdateAvailability();
}

// The cards

static void ShowCard(const NodeRef &card, bool isThere, std::string name, int combat, bool isWorn = false) {
	constexpr float Raised = 16;
	card->At("Image")->Show(isThere);
	card->Find<Text>("Name")->text = std::move(name);
	// An empty card shows only its name or a hint, in the middle; a filled one raises it to make
	// room for the strength.
	card->At("Name")->SetLocalPos({0, isThere ? Raised : 0, 0});
	card->Find<Text>("Combat")->text = isThere ? CombatText(combat) : "";
	card->Find<Text>("Resume")->text = isThere && isWorn ? Word(Words::IsHurt) : "";
}

void MuseumLaunchAttackPanel::ShowGuards() {
	for (int i = 1; i <= Places; i++) {
		const Json &guard = guards["battleFormation"][AsText(i)];
		bool isThere = museumCombatProcess->combatFormationDic.Contains(i);
		ShowCard(At(Format("Content/Opponent/Formation/{0}", i)), isThere, isThere ? Format(Word(Guard), i) : "",
		         guard["combat"].Int());
	}
	SetText("Content/Opponent/TotalCombat", CombatText(museumCombatProcess->GetOpponentTotalCombat()));
}

void MuseumLaunchAttackPanel::ShowTimes() {
	auto &museum = *Museum::Instance;
	const MuseumBaseInfo &left = museum.museumBaseInfo;
	const MuseumConfig &rules = museum.museumConfig;
	auto line = [](int text, int times, int ofDay) {
		return Format("{0}{1}{2} / {3}", Word(text), Word(Words::Colon), times, ofDay);
	};
	// An attack and a revenge share the default and show all three counters, because one raid may
	// draw on more than one of them.
	switch (museumCombatProcess->attackType) {
	case AttackType::Recapture: // takes no try
		return SetText("Content/Times", Format(Word(StarsToGetBack), rules.minRecaptureStar));
	case AttackType::Steal: return SetText("Content/Times", line(LoansLeft, left.stealTimes, rules.dayStealTimes));
	default:
		SetText("Content/Times", Join({line(AttacksLeft, left.dayTimes, rules.dayTimes),
		                               line(RevengeLeft, left.revengeTimes, rules.dayRevengeTimes),
		                               line(TeamLeft, left.teamTimes, rules.dailyTeamTimes)},
		                              "\n"));
	}
}

// The placed partner's card at place 3 is "Content/Self/Formation2/3", the player's waiting
// line-up 2 is "Content/Bottom/Formation/2".
NodeRef MuseumLaunchAttackPanel::CardOf(const Tag &tag) const {
	return At(Format("Content/{0}/{1}/{2}", tag.isPlaced ? "Self" : "Bottom",
	                 tag.isPartners ? "Formation2" : "Formation", tag.index));
}

// Works in two passes: the first draws the places and notes which numbers stand there, the second
// draws the waiting cards without those.
void MuseumLaunchAttackPanel::UpdateSelfFormation() {
	const MuseumCombatProcess &raid = *museumCombatProcess;
	std::vector<int> placed[2];
	for (int i = 1; i <= Places; i++) {
		// No entry means an unguarded place, whose card stays blank. An entry with index 0 is
		// guarded but still free, and asks for a line-up.
		const Combat *combat = raid.combatFormationDic.Find(i);
		int index = combat ? combat->formationIndex : 0, partners = combat ? combat->teammateFormationIndex : 0;
		placed[0].push_back(index);
		placed[1].push_back(partners);
		ShowCard(CardOf({true, false, i}), index > 0,
		         !combat     ? ""
		         : index > 0 ? Format(Word(PlacedTeam), index)
		                     : Word(DragHere),
		         index > 0 ? *raid.combatDic.Find(index) : 0, combat && !combat->isAvailable);
		ShowCard(CardOf({true, true, i}), partners > 0,
		         !combat        ? ""
		         : partners > 0 ? Format(Word(Partner), partners)
		                        : Word(NoPartner),
		         partners > 0 ? *raid.teammateCombatDic.Find(partners) : 0);
	}
	for (int i = 1; i <= Places; i++) {
		const Formation &team = own[size_t(i - 1)];
		bool hasPartner = !raid.GetTeammateFormationByIndex(i).IsNull();
		// Empty places have put zeros into the list, which match nothing here because line-ups
		// count from 1.
		ShowCard(CardOf({false, false, i}), !team.IsEmpty() && !std::ranges::count(placed[0], i),
		         team.IsEmpty() ? Word(NobodyYet) : Format(Word(OwnTeam), i), *raid.combatDic.Find(i),
		         !team.isAvailable);
		ShowCard(CardOf({false, true, i}), hasPartner && !std::ranges::count(placed[1], i),
		         hasPartner ? Format(Word(Partner), i) : Word(NoPartner), *raid.teammateCombatDic.Find(i));
	}
	SetText("Content/Self/TotalCombat", CombatText(raid.GetMyTotalCombat()));
	auto state = raid.IsConfigurationComplete();
	// A line-up with hurt units does not dim the buttons, since a tap then leads to the offer to
	// restore them.
	for (auto [button, kind, text] : Buttons)
		ShowAsReady(At(Format("Content/{0}", button)), state != MuseumCombatProcess::Unmanned && !WhyNoMore(kind));
	// The multiple is told only once the line-ups are complete, and not for taking back. It is
	// rounded to two decimals, so 1.237 is shown as 1.24.
	bool tellsReward = raid.attackType != AttackType::Recapture && state == MuseumCombatProcess::Complete;
	SetText("Content/Text", tellsReward
	                            ? Format("{0}\n×{1}", Word(raid.attackType == AttackType::Steal ? LoanTime : Reward),
	                                     std::nearbyint(double(raid.GetRewardMultiple()) * 100) / 100)
	                            : "");
}

// Dragging

std::string MuseumLaunchAttackPanel::NameOf(const Tag &tag) const {
	// A waiting card's index is the line-up itself. A placed card's index is the place, and the
	// line-up's number has to be read from the entry there.
	if (!tag.isPlaced) return Format(Word(tag.isPartners ? Partner : OwnTeam), tag.index);
	const Combat *combat = museumCombatProcess->combatFormationDic.Find(tag.index);
	if (!combat) return "";
	return tag.isPartners ? Format(Word(Partner), combat->teammateFormationIndex)
	                      : Format(Word(PlacedTeam), combat->formationIndex);
}

void MuseumLaunchAttackPanel::BindCard(const Tag &tag) {
	NodeRef card = CardOf(tag), picture = card->At("Image"), carried = At("Content/DragItem");
	// A partner's line-up can only be looked at, and a waiting one of the player's own leads to
	// the editor. His placed card does nothing when tapped.
	auto opens = [this, tag] {
		if (tag.isPartners)
			Preview(PartnersLineUp, museumCombatProcess->TeammateFormation);
		else if (!tag.isPlaced)
			OnClickFormation();
	};
	OnClick(Format("Content/{0}/{1}/{2}", tag.isPlaced ? "Self" : "Bottom", tag.isPartners ? "Formation2" : "Formation",
	               tag.index),
	        opens);
	auto handle = picture->Add<UnitHandle>();
	// The picture has a handler of its own for dragging, so a tap on it has to be passed on to the
	// card's action.
	handle->tapped = [=] {
		if (Screen::TakesTap(card)) opens();
	};
	handle->pickUp = [=, this] {
		if (carried->Shown()) return false; // with another finger
		carried->Find<Text>("Name")->text = NameOf(tag);
		carried->Show(true);
		// Made transparent rather than hidden, as ShowCard decides on hiding; the drop sets it
		// back to 1.
		card->Get<Group>()->alpha = 0;
		return true;
	};
	handle->dragged = [=](Vec3 finger) { carried->SetWorldPos(finger); };
	handle->dropped = [=, this](Vec3 finger) {
		carried->Show(false);
		card->Get<Group>()->alpha = 1;
		Drop(tag, finger);
		// Redraws even if Drop changed nothing, so that the cards match the entries again.
		UpdateSelfFormation();
	};
}

// Exchanges one half of two entries, the player's or the partner's, and leaves the other half in
// place. The opponents' numbers are not touched, for they belong to the place. A new field about a
// line-up has to be added to its half, or it would stay behind.
void MuseumLaunchAttackPanel::Swap(Combat &one, Combat &other, bool partners) {
	if (partners) {
		std::swap(one.teammateFormationIndex, other.teammateFormationIndex);
		std::swap(one.teammateHasHero, other.teammateHasHero);
		std::swap(one.teammatePetList, other.teammatePetList);
	} else {
		std::swap(one.formationIndex, other.formationIndex);
		std::swap(one.hasHero, other.hasHero);
		std::swap(one.petList, other.petList);
		std::swap(one.isAvailable, other.isAvailable);
	}
}

// Makes a loose entry with just one half filled, as Swap will exchange no more than that half.
MuseumLaunchAttackPanel::Combat MuseumLaunchAttackPanel::Manned(const Tag &tag) const {
	if (tag.isPartners) {
		const Json &team = museumCombatProcess->GetTeammateFormationByIndex(tag.index);
		return {.teammateFormationIndex = tag.index,
		        .teammateHasHero = team.Has("hero"),
		        .teammatePetList = team["petList"].Elements()};
	}
	const Formation &team = own[size_t(tag.index - 1)];
	return {
	    .formationIndex = tag.index, .hasHero = team.hasHero, .petList = team.petList, .isAvailable = team.isAvailable};
}

// A waiting line-up is swapped in from a loose entry; whatever stood there ends up in that entry
// and is dropped, so its card waits below again. A placed one trades with the target: if place 1
// holds line-up 2 and place 3 holds line-up 1, dragging the first card onto place 3 leaves 1 at
// place 1 and 2 at place 3.
void MuseumLaunchAttackPanel::Drop(const Tag &tag, Vec3 finger) {
	// The gap between the two keeps a small slip from emptying a place: let go 0.5 from its own
	// place and near no other, a card stays; at 0.7 it is taken off.
	constexpr float Near = 0.4f, Away = 0.6f; // in units of the scene
	auto distance = [&](int place) {
		Vec3 middle = CardOf({true, tag.isPartners, place})->WorldPos();
		return std::hypot(middle.x - finger.x, middle.y - finger.y);
	};
	auto &pairs = museumCombatProcess->combatFormationDic;
	Combat *from = tag.isPlaced ? pairs.Find(tag.index) : nullptr, manned = tag.isPlaced ? Combat() : Manned(tag);
	for (auto &[place, combat] : pairs)
		if ((!tag.isPlaced || place != tag.index) && distance(place) < Near)
			return Swap(combat, from ? *from : manned, tag.isPartners);
	// Reached only when no other place was near. The loose entry is empty then, so the swap clears
	// this half.
	if (from && distance(tag.index) > Away) Swap(*from, manned, tag.isPartners);
}

// Other line-ups

void MuseumLaunchAttackPanel::OnClickFormation() {
	auto panel = Open<MuseumFormationPanel>();
	if (!panel) return;
	// The panel may be gone by the time the editor closes, hence the reference that is tested
	// first.
	panel->Init(Museum::Attacks, [self = Ref(this)](bool isChanged) {
		if (!self) return;
		// With nothing changed the placed cards stay, and only their fitness is read again. A
		// change goes through Init, because the stored strengths and heroes may no longer be true.
		if (!isChanged) return self->UpdateAvailability();
		MuseumCombatProcess raid = *self->museumCombatProcess;
		// Init takes the record from currentRecord, so it is put back there first. The kind is set
		// back too, as OnClickStart may have turned it into a usual attack.
		if (raid.revengeRecord) { // who tried a usual attack may still take it
			raid.attackType = AttackType::Revenge;
			Museum::Instance->museumRecord->currentRecord = raid.revengeRecord;
		}
		// The guards are passed as copies, because Init assigns to the very members they come
		// from.
		self->Init(self->museumViewData, raid.attackType, raid.isTeam, Json(self->guards), Json(self->teammateGuards));
	});
}

void MuseumLaunchAttackPanel::Preview(int title, const Json &formation) {
	if (formation.IsNull()) return;
	if (auto panel = Open<MuseumFormationPanel>()) panel->Init_Preview(Word(title), formation);
}

/// Somebody may be rested by now.
void MuseumLaunchAttackPanel::UpdateAvailability() {
	// Reads the line-ups anew and copies their fitness into the placed entries, which keep a flag
	// of their own. Strengths are left as Init stored them.
	for (int i = 1; i <= Places; i++) own[size_t(i - 1)] = Museum::GetFormationByIndex(Museum::Attacks, i);
	for (auto &[place, combat] : museumCombatProcess->combatFormationDic)
		if (combat.formationIndex > 0) combat.isAvailable = own[size_t(combat.formationIndex - 1)].isAvailable;
	UpdateSelfFormation();
}

void MuseumLaunchAttackPanel::OfferRestore() {
	auto worn = Museum::Worn();
	// Keeps only those who stand in an attack line-up; 0 is the number of none, so no line-up is
	// left out.
	std::erase_if(worn, [](auto &member) { return !Museum::StandsElsewhere(member, Museum::Attacks, 0); });
	// The same list is priced and restored, so the player pays for just those he was asked about.
	auto restore = [worn] {
		Museum::Resume(worn, "钻石恢复进攻单位", [] {
			// The panel may have been closed in the meantime; the player is told all the same.
			if (Me) Me->UpdateAvailability();
			Toast(AreRestored);
		});
	};
	auto question = Open<SmallHintPanel>();
	if (!question) return;
	question->Init_3(Word(Words::Note), Format(Word(AskRestore), Museum::Price(worn)), Word(Restore), Word(NotNow),
	                 restore, [self = Ref(this)] {
		                 if (self) self->OnClickFormation();
	                 });
	question->ShowDiamonds();
}

// Beginning

int MuseumLaunchAttackPanel::WhyNoMore(AttackType kind) const {
	// Gives the text that says why not, or 0 when the raid may begin. A revenge needs a daily try
	// and a revenge try: with 2 and 0 left it gives 3393, while a usual attack gives 0. Taking
	// back is not limited here.
	const MuseumBaseInfo &left = Museum::Instance->museumBaseInfo;
	switch (kind) {
	case AttackType::Revenge:
	case AttackType::Attack:
		if (left.dayTimes < 1) return NoTries;
		if (kind == AttackType::Revenge && left.revengeTimes < 1) return NoRevenge;
		return museumCombatProcess->isTeam && left.teamTimes < 1 ? NoTeamRaids : 0;
	case AttackType::Steal: return left.stealTimes < 1 ? NoLoans : 0;
	case AttackType::Recapture: break;
	}
	return 0;
}

void MuseumLaunchAttackPanel::OnClickStart(AttackType kind) {
	if (!museumViewData) return;
	// Set before the checks, since the redraw and later Begin go by the kind in the process and
	// not by the button.
	museumCombatProcess->attackType = kind;
	Museum::UpdateStateValue();
	UpdateAvailability();
	if (int reason = WhyNoMore(kind)) return Toast(reason);
	switch (museumCombatProcess->IsConfigurationComplete()) {
	case MuseumCombatProcess::NoOpponent: return;
	case MuseumCombatProcess::Unmanned: return Toast(GuardIsFree);
	case MuseumCombatProcess::Worn: Toast(SomeAreHurt); return OfferRestore();
	case MuseumCombatProcess::Complete: break;
	}
	Museum::IntrusionPlayer(museumCombatProcess->userID, kind == AttackType::Steal ? 2 : 1,
	                        [self = Ref(this)](const Json &data) {
		                        if (self) self->Begin(data);
	                        });
}

/// Nothing is left to be fought for.
void MuseumLaunchAttackPanel::EndWith(int reason) {
	Toast(reason);
	LoadPanel::ClosePanel(node);
}

// Runs once IntrusionPlayer has taken in the answer, so the checks can meet what changed while the
// player was arranging his line-ups.
void MuseumLaunchAttackPanel::Begin(const Json &data) {
	MuseumCombatProcess &raid = *museumCombatProcess;
	switch (raid.attackType) {
	case AttackType::Attack:
	case AttackType::Revenge:
		if (RaidEntry::IsCanIntrusionPlayer(*museumViewData, raid.attackType, raid.isTeam, &data, &raid)) break;
		// Init replaces the process that `raid` refers to, so `raid` must not be used after it.
		// The new one begins without a partner and with empty places.
		if (raid.isTeam && !Museum::Instance->museumTeamInfo.hasTeam) // he may still go alone
			Init(museumViewData, raid.attackType, false, Json(guards), Json(teammateGuards));
		return;
	case AttackType::Steal:
		if (!RaidEntry::IsCanSteal()) return;
		// Somebody else may have borrowed the exhibit by now.
		if (museumViewData->Stolen().IsSteal(raid.showcaseInstanceID)) return EndWith(IsTaken);
		break;
	case AttackType::Recapture:
		// The exhibit can be won back only while it is still among his spoils as one of the
		// player's.
		if (!museumViewData->Spoils().GetSpoils(raid.showcaseInstanceID, ToInt(FileSaveData::UserID())))
			return EndWith(IsGone);
		break;
	}
	// The process is shared, so it lives on with the museum and the square panel when this panel
	// closes.
	Museum::Instance->currentMuseumCombatProcess = museumCombatProcess;
	if (auto square = Open<MuseumSquarePanel>()) square->Init(museumCombatProcess);
	LoadPanel::ClosePanel(node);
}

void MuseumLaunchAttackPanel::OnClickHelp() {
	const MuseumConfig &rules = Museum::Instance->museumConfig;
	auto lines = [](const MuseumConfig::Multiples &multiples, int from, int otherwise) {
		std::string text;
		// A threshold of 0 marks the rule for everything else. A pair of 1.2 and 1.5 becomes a
		// line with both numbers, a pair of 0 and 1 a line with the multiple alone.
		for (auto [threshold, multiple] : multiples)
			text +=
			    "\n\t" + (threshold > 0 ? Format(Word(from), threshold, multiple) : Format(Word(otherwise), multiple));
		return text;
	};
	std::string text;
	// Relies on Attack and Revenge standing before Steal in AttackType.
	if (museumCombatProcess->attackType < AttackType::Steal) {
		text = Format(Word(RewardRules), lines(rules.rewardMultiple, RewardFrom, RewardElse));
	} else {
		std::string loans;
		for (auto &[stars, minutes] : rules.stealData) loans += "\n\t" + Format(Word(LoanOfStars), stars, minutes);
		text = Format(Word(LoanRules), loans, lines(rules.stealTimeMultiple, LoanFrom, LoanElse),
		              rules.minRecaptureStar, rules.hasStolenResourceMachinePara, rules.stolenReduceintegral);
	}
	if (auto hint = Open<LongHintPanel>()) hint->Init(Word(Words::Note), text);
}

}
