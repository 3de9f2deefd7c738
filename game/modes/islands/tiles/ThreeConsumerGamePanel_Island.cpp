/*
 * Runs a tile challenge from its first board to the settlement. Init loads the fight into
 * ElimimateFightData, deals a board and starts Play, a coroutine that repeats banner, timed board,
 * attack and new deal until no monsters are left, and then sends the report whose verdict goes to
 * Judge. Meanwhile Frame keeps the clock: state decides what it and the buttons allow, and time on
 * hold is made good by moving StartTime forward. Leaving early goes through Exit, while half an
 * hour of real time ends the run from Frame.
 */
#include "game/modes/islands/tiles/ThreeConsumerGamePanel_Island.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/islands/IslandEliminateData.h"
#include "game/modes/islands/IslandRefusals.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/islands/tiles/ElimimateExplainPanel.h"
#include "game/modes/islands/tiles/ElimimateSettlePanel.h"
#include "game/modes/islands/tiles/TileBattlefield.h"
#include "game/modes/minigames/TileTable.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/AskUntilAnswered.h"
#include "game/ui/tweens/Move.h"
#include "game/ui/tweens/SizeChanges.h"
#include "tables/island_triple_pet_def.h"

#include <cmath>

namespace IslandsPlunder {

COMPONENT_NAME(ThreeConsumerGamePanel_Island)
SCREEN(ThreeConsumerGamePanel_Island, .parts = {{"System", Screen::Guided}, {"Ret", Screen::Guided}},
       .world = ThreeConsumerGamePanel_Island::WorldSpeed, .hidesHealth = true)

using Verdict = ElimimateFightData::Verdict;
using ThreeConsumerGames::TileTable;

namespace {

// Numbers of texts, for Word, Toast and Ask. GiveUp has a second use: Ask compares its "no" with
// it.
enum : int {
	TooSoon = 1540,
	IsPaused = 2609,
	IsNotQueued = 2946,
	IsQueued = 2965,
	LeavingLoses = 3195,
	Ready = 3204,
	TimeIsUp = 3205,
	NotHeard = 7851,
	SendAgain = 7852,
	GiveUp = 7853,
	HalfAnHourAtMost = 19700,
};

} // namespace

// Static, so it reads the open panel through Me; without one the speed is 0.1 as well.
float ThreeConsumerGamePanel_Island::WorldSpeed() { return Me && Me->isStop ? 0 : 0.1f; }

// Has to run before Init, which deals through table and draws through field.
void ThreeConsumerGamePanel_Island::Created() {
	table = Find<TileTable>("");
	// Returns a reference, so the table reads and writes the flag in IslandsPlunder itself, which
	// Finish and Exit clear.
	table->paidRoom = []() -> bool & { return IslandsPlunder::Instance->paidRoom; };
	table->refusesCard = [this] { return RefusesTap(false); };
	table->refusesTool = [this] { return RefusesTap(true); };
	table->dealt = [this] { InitCardColor(); };
	table->moved = [this] { ShowStrength(); };
	field = Find<TileBattlefield>("Battlefield");
	OnClick("System/Stop", [this] { OnClickStopBtn(); });
	OnClick("System/Help", [this] { OnClickHelp(); });
	OnClick("Ret", [this] { OnClose(); });
}

void ThreeConsumerGamePanel_Island::Hidden() {
	Dialog::Hidden();
	// Frame is what normally ends the ticking, so a hidden panel has to silence it here.
	Tick(false);
}

// The fight data comes first, because InitThreeConsumer takes the level and its time limit from
// there, and the battlefield its monsters.
void ThreeConsumerGamePanel_Island::Init(std::shared_ptr<Island> island, const Json &monsterInfo) {
	ElimimateFightData::Instance->InitElimimateIslanderData(std::move(island));
	ElimimateFightData::Instance->Reset(monsterInfo);
	InitThreeConsumer();
	field->InitFightFront();
	TalkingDataMoudle::GameMonitorByKeyValuePair("群岛三消", "进入三消玩法", "*");
	TotalStartTime = Clock::Real();
	Run(Play());
}

// The challenge

Task ThreeConsumerGamePanel_Island::Play() {
	// The flag lives in IslandsPlunder and not in this panel, so a later challenge skips the
	// explanation.
	if (!IslandsPlunder::Instance->isShowElimimateExplain) co_await Explain();
	IslandsPlunder::Instance->isShowElimimateExplain = true;
	while (true) {
		co_await ShowBanner(Ready);
		StartRound();
		// Time can't run out on hold: StartTime is corrected frame by frame, and Left() is trusted
		// again once nothing holds the clock.
		co_await Until([this] {
			auto &board = table->Game();
			return board.IsWin() || board.IsFail() || (!IsHeld() && Left() < 0);
		});
		// From here on Frame leaves the clock alone and cards are refused, though tools are not.
		state = State::Attack;
		// A started second counts in full: 12.3 seconds left are shared as 13. A failed board
		// earns nothing for its time.
		if (!table->Game().IsFail() && Left() > 0) co_await ShareTime(Truncate(std::ceil(Left())));
		ShowTime(0);
		co_await ShowBanner(TimeIsUp);
		// Strength is asked for when a companion's turn comes, so whatever the board has cleared
		// by then still counts for him.
		co_await field->Att([this](int pet) { return Strength(pet); });
		// Leaves before EndRound, which would deal another board.
		if (ElimimateFightData::Instance->GetCampMonsterData().empty()) break;
		EndRound();
	}
	Finish();
	// Read from the same clock as StartTime, which Delay has shifted, so the difference between
	// them leaves out the time on hold.
	ElimimateFightData::Instance->EndTime = Clock::Game();
	DataReporting();
}

Task ThreeConsumerGamePanel_Island::ShowBanner(int text) {
	constexpr float Growing = 0.5f, Shown = 1.8f;
	NodeRef banner = At("Banner");
	banner->Show(true);
	SetText("Banner/Text", Word(text));
	Find<SizeChanges>("Banner/Text")->Init({0, 0, 0}, {1, 1, 1}, Growing);
	co_await RealSeconds(Shown);
	banner->Show(false);
}

// The old strength must go before Deal: InitCardColor shares the faces out only when it finds
// strength empty, and would otherwise keep the last board's shares and bonus seconds.
void ThreeConsumerGamePanel_Island::InitThreeConsumer() {
	int level = ElimimateFightData::Instance->GetElimimateLevelID();
	ElimimateLevelLimitTime = ElimimateFightData::Instance->GetElimimateLimitTime(level);
	strength = {};
	table->Deal(level);
	ShowTime(ElimimateLevelLimitTime);
}

/// Marks each card with the attribute of the companion for whom it counts.
void ThreeConsumerGamePanel_Island::InitCardColor() {
	auto &board = table->Game();
	if (strength.IsEmpty()) strength.InitCardColor(board.AllCardIDs);
	for (auto &card : board.PileOfCards.All()) {
		int place = strength.PetOf(card->CardID);
		auto *pet = place < 0 ? nullptr : IslandEliminateData::Instance->LineUpPet(place);
		// 0 stands for a face that counts for nobody, or whose place in the line-up is vacant.
		card->ElimimateAttribID = pet ? pet->pet_attribute() : 0;
	}
}

void ThreeConsumerGamePanel_Island::StartRound() {
	state = State::Playing;
	// The camp is noted before the attack, which may move CampIndex on.
	elimimateRoundData = {ElimimateFightData::Instance->GetCampID(), ElimimateFightData::Instance->CampIndex};
	StartTime = Clock::Game();
	// 0 means that no round has begun yet, so later rounds keep the start of the first.
	if (ElimimateFightData::Instance->StartTime == 0) ElimimateFightData::Instance->StartTime = StartTime;
}

/// What is left of the time makes all of them stronger.
Task ThreeConsumerGamePanel_Island::ShareTime(int seconds) {
	constexpr float Flight = 0.8f, Look = 0.5f;
	strength.AddTime(seconds);
	for (int pet = 0; pet < TileStrength::Pets; pet++) {
		int share = strength.TimeAddIntegration()[size_t(pet)];
		// With fewer than five seconds some companions get nothing, and no label flies to them.
		if (share == 0) continue;
		NodeRef label = Util::CloneObj(At("TimeAdd"), At("TimeAdd")->Parent());
		label->Find<Text>("")->text = "+" + AsText(share);
		// Put at its goal for a moment, just to read that place in local coordinates; then it
		// starts from the clock.
		label->SetWorldPos(field->Display(pet)->WorldPos());
		Vec3 target = label->LocalPos();
		label->SetWorldPos(At("Time")->WorldPos());
		label->Find<Move>("")->Init(label->LocalPos(), target, Flight);
		label->Remove(Flight);
	}
	// The new numbers appear when the labels arrive, although strength has held them since
	// AddTime.
	co_await RealSeconds(Flight);
	ShowStrength();
	ShowTime(0);
	co_await RealSeconds(Look);
}

float ThreeConsumerGamePanel_Island::Strength(int pet) const {
	return strength.GetExpungedColorIntegration(pet, table->Game());
}

void ThreeConsumerGamePanel_Island::ShowStrength() {
	field->UpdatePetDamagePara([this](int pet) { return Strength(pet); });
}

void ThreeConsumerGamePanel_Island::EndRound() {
	// Has to come before the push_back below: UpdateHp takes the number of stored rounds as the
	// index of the holder's round to compare with.
	field->UpdateHp();
	elimimateRoundData.MonsterResidueHpPara = ElimimateFightData::Instance->MonsterResidueHpPara();
	ElimimateFightData::Instance->elimimateRoundDatas.push_back(elimimateRoundData);
	InitThreeConsumer();
	ShowStrength();
}

// The end

void ThreeConsumerGamePanel_Island::Finish() {
	// Finished makes RefusesTap turn tools away too, and makes OnClose offer the report again
	// instead of asking about leaving.
	state = State::Finished;
	IslandsPlunder::Instance->paidRoom = false;
}

void ThreeConsumerGamePanel_Island::DataReporting() {
	ElimimateFightData::Instance->DataReporting([self = Ref(this)](Verdict verdict, const Json &answer) {
		if (self) self->Judge(verdict, answer);
	});
}

// An unheard report can be sent again or given up, a refused one closes the panel, and any other
// verdict leads to the settlement, with a toast for two of the codes.
void ThreeConsumerGamePanel_Island::Judge(Verdict verdict, const Json &answer) {
	constexpr std::string_view Queued = "40000", NotQueued = "17736";
	if (verdict == Verdict::Unheard)
		return Ask(NotHeard, SendAgain, GiveUp, &ThreeConsumerGamePanel_Island::DataReporting,
		           &ThreeConsumerGamePanel_Island::GiveUpReport);
	if (verdict == Verdict::Refused) {
		Close();
		return Refusals::Tell(answer);
	}
	if (NetServices::CodeOf(answer) == Queued) Toast(IsQueued);
	if (NetServices::CodeOf(answer) == NotQueued) Toast(IsNotQueued);
	Settle(verdict == Verdict::Won);
}

void ThreeConsumerGamePanel_Island::Settle(bool isWon) {
	LoadPanel::ClosePanel("ElimimateLineUpPanel");
	if (auto settlement = Open<ElimimateSettlePanel>()) settlement->Init(isWon ? 1 : 2);
}

void ThreeConsumerGamePanel_Island::Close() {
	LoadPanel::ClosePanel("ElimimateLineUpPanel");
	LoadPanel::ClosePanel(node);
}

// The clock

double ThreeConsumerGamePanel_Island::Left() const { return ElimimateLevelLimitTime - (Clock::Game() - StartTime); }

// Of these three just isStop also brings the world to a halt, through WorldSpeed.
bool ThreeConsumerGamePanel_Island::IsHeld() const {
	return isStop || AdFunctionPanel::Me || At("PropIntroduceUI")->Shown();
}

void ThreeConsumerGamePanel_Island::ShowTime(double seconds) {
	SetText("Time", TimeFormat::SetDoubleDigit(Truncate(std::max(seconds, 0.0))));
}

/// The map would go on showing a fight that has ended without a report.
static void ShowAsFree(Island &island) {
	island.occupyingUserID = Island::Nobody;
	(*IslandsPlunder::changed)();
}

void ThreeConsumerGamePanel_Island::Frame() {
	constexpr double Longest = 30 * 60;
	// Called frame after frame while that panel is open, but Hold ignores repeats, so the pause is
	// charged once.
	if (state == State::Playing && LoadPanel::PanelIsActive("QuitPanel")) Hold(true);
	// Stands before the return, so that the ticking also ends when the state leaves Playing.
	Tick(state == State::Playing && !IsHeld());
	if (state != State::Playing) return;
	// Real time runs on through pauses and attacks, so they count towards the half hour.
	bool isOver = Clock::Real() - TotalStartTime >= Longest;
	if (isOver && AdFunctionPanel::Me) AdFunctionPanel::Me->OnClose(); // nobody pays for a tool that comes too late
	// Moving the start by the length of this frame keeps Left() where it was.
	if (IsHeld()) return Delay(Clock::Step());
	ShowTime(Left());
	if (!isOver) return;
	// The service ends it by itself.
	StopAll();
	Finish();
	ElimimateFightData::Instance->GiveBounty(false);
	ShowAsFree(*ElimimateFightData::Instance->island);
	Settle(false);
	Toast(HalfAnHourAtMost); // above the settlement, which has no time to show
}

/// The clock can be heard.
void ThreeConsumerGamePanel_Island::Tick(bool on) {
	if (on == isTicking) return;
	isTicking = on;
	if (AudioPanel::Me) on ? AudioPanel::Me->PlayClockSound() : AudioPanel::Me->StopClockSound();
}

/// So much time does not count, neither for the round nor for the whole run.
void ThreeConsumerGamePanel_Island::Delay(double seconds) {
	// A negative value takes time away, as Hold does for a pause.
	StartTime += seconds;
	ElimimateFightData::Instance->StartTime += seconds;
}

// The buttons

/// Tools can still be used while the companions attack.
bool ThreeConsumerGamePanel_Island::RefusesTap(bool isTool) const {
	// Cards need a running round and a board that has not failed; a tool is refused only after the
	// end. A pause stops both.
	bool isOver = isTool ? state == State::Finished : state != State::Playing || table->Game().IsFail();
	if (isStop || isOver) Toast(IsPaused);
	return isStop || isOver;
}

bool ThreeConsumerGamePanel_Island::RefusesPause() const {
	// ClickStopTime begins at -1, so even a click at game time 0 is let through.
	bool isRefused = Clock::Game() - ClickStopTime < 1;
	if (isRefused) Toast(TooSoon);
	return isRefused;
}

void ThreeConsumerGamePanel_Island::Hold(bool on) {
	constexpr double CostOfPause = 1;
	if (on == isStop) return;
	isStop = on;
	ClickStopTime = Clock::Game();
	// Beginning a pause costs a second of the round: with 50 seconds left, StartTime moves back by
	// one and 49 remain. Ending it is free.
	if (on && state == State::Playing) Delay(-CostOfPause);
	Find<Image>("System/Stop/Icon")->sprite = LoadSprite::GetCommen(on ? "ThreeConsumer_Start" : "ThreeConsumer_Stop");
	At("Mask")->Show(on);
}

void ThreeConsumerGamePanel_Island::OnClickStopBtn() {
	if (RefusesPause()) return;
	Hold(!isStop);
}

void ThreeConsumerGamePanel_Island::OnClickHelp() { Run(Help()); }

// Skips the one-second wait of RefusesPause. Hold(false) also ends a pause that was on before.
Task ThreeConsumerGamePanel_Island::Help() {
	Hold(true);
	co_await Explain();
	Hold(false);
}

Task ThreeConsumerGamePanel_Island::Explain() {
	Open<ElimimateExplainPanel>();
	co_await Until([] { return !ElimimateExplainPanel::Me; });
}

void ThreeConsumerGamePanel_Island::OnClose() {
	// The run is over and its report may be unanswered, so the choice between sending again and
	// giving up comes back.
	if (state == State::Finished) return Judge(Verdict::Unheard, {});
	if (RefusesPause()) return;
	Hold(true);
	Ask(LeavingLoses, Words::Confirm, Words::Cancel, &ThreeConsumerGamePanel_Island::Exit,
	    &ThreeConsumerGamePanel_Island::OnStay);
}

void ThreeConsumerGamePanel_Island::Ask(int question, int yes, int no, Handler onYes, Handler onNo) {
	// Handlers are bound through a Ref, so an answer that comes after the panel has gone does
	// nothing.
	auto then = [self = Ref(this)](Handler handler) {
		return [self, handler] {
			if (self) ((*self).*handler)();
		};
	};
	// The game waits for an answer.
	Run(AskUntilAnswered(Word(question), yes, no, then(onYes), then(onNo), no == GiveUp));
}

void ThreeConsumerGamePanel_Island::GiveUpReport() {
	ElimimateFightData::Instance->GiveUpReport();
	Exit();
}

/// The fight is lost, whatever the service says to it.
void ThreeConsumerGamePanel_Island::Exit() {
	StopAll();
	IslandsPlunder::Instance->paidRoom = false;
	// Keeps its own hold on the island, so the map is put right even when this panel no longer
	// exists.
	auto answered = [self = Ref(this), island = ElimimateFightData::Instance->island](const Json &) {
		LoadPanel::ClosePanel("IslandsInfoPanel");
		if (self) self->Close();
		ShowAsFree(*island);
	};
	IslandsPlunder::Instance->ExitThreeConsumerIslandChallenge(ElimimateFightData::Instance->island->id, answered);
}

} // namespace IslandsPlunder
