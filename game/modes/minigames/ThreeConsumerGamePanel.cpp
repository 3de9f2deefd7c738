/*
 * Leads a triple-tile play from the opening view to its win or loss, while the table deals and
 * moves the cards. The table calls back after each move, and CardsMoved then decides whether the
 * play is over. One view serves before and after a play, with texts and button chosen by state.
 * Paid helps arrive through Aids, and their flags are kept in the saved record, while isReLive
 * tells whether this play has already used its second life.
 */
#include "game/modes/minigames/ThreeConsumerGamePanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/minigames/ThreeConsumerData.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/Aids.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/remove_stack_def.h"

namespace ThreeConsumerGames {

COMPONENT_NAME(ThreeConsumerGamePanel)
SCREEN(ThreeConsumerGamePanel, .world = ThreeConsumerGamePanel::WorldSpeed, .hidesHealth = true)

using enum AdvertisementType;

namespace {

enum : int { Spoils = 151, TryAgain = 2607, IsPaused = 2609, Rules = 2610, ComesBack = 15961 };

constexpr const char *View = "GameStateHintUI";

ThreeConsumerData &TilesRecord() { return *GameInfoData::Me->threeConsumerData; }

} // namespace

// The world around the game creeps on at a tenth of its speed, and stands still during a pause.
float ThreeConsumerGamePanel::WorldSpeed() { return Me && Me->isStop ? 0 : 0.1f; }

void ThreeConsumerGamePanel::Created() {
	table = Find<TileTable>("");
	// Cards can only be taken while the play is undecided, but tools are refused here only during
	// a pause.
	table->refusesCard = [this] { return RefusesTap() || state != State::Begins; };
	table->refusesTool = [this] { return RefusesTap(); };
	table->moved = [this] { CardsMoved(); };
	// The return type makes this a reference to the saved flag, so the table can change it as well
	// as read it.
	table->paidRoom = []() -> bool & { return TilesRecord().paidRoom; };
	BindViews();
	BindHelps();
}

void ThreeConsumerGamePanel::BindViews() {
	OnClick("Ret", &ThreeConsumerGamePanel::AskToLeave);
	OnClick("System/System", [this] { At("System/Function")->Show(!At("System/Function")->Shown()); });
	OnClick("System/Function/1", &ThreeConsumerGamePanel::OnClickStopBtn);
	OnClick("System/Function/2", [] {
		auto offer = Open<AdFunctionPanel>();
		if (!offer) return;
		offer->HoldTime();
		offer->Init(三消重置);
	});
	OnClick("System/Function/3", &ThreeConsumerGamePanel::AskToLeave);
	OnClick("GameStateHintUI/Ret", &ThreeConsumerGamePanel::AskToLeave);
	OnClick("GameStateHintUI/Help", [] {
		if (auto hint = Open<ShowHintInfoPanel>()) hint->Init(Word(Words::Note), Word(Rules));
	});
}

void ThreeConsumerGamePanel::BindHelps() {
	Aids::given->Add(*this, [this](AdvertisementType type) {
		// The life is noted as paid before it is used. It is cleared when the play is won, lost or
		// left.
		if (type == 三消复活) TilesRecord().paidLife = true, ReLive();
		if (type == 三消重置) DealAnew();
	});
	Aids::declined->Add(*this, [this](AdvertisementType type) {
		// The state is Lost by now, so this shows the view of a lost play.
		if (type == 三消复活) InitStateHintUI();
	});
}

// Opening

void ThreeConsumerGamePanel::Init(int Level, IntoType type, std::shared_ptr<MapWidgetNature> widget) {
	level = Level;
	intoType = type;
	widgetNature = std::move(widget);
	// Begin deals by the level, so that has to be set before.
	Begin();
	if (type == IntoType::三消入口) TileLevels::NoteEntry(level);
}

void ThreeConsumerGamePanel::Init(int Level, IntoType type, Action CallBack, int limitTime, Action failCallBack) {
	Await(std::move(CallBack), limitTime, std::move(failCallBack));
	level = Level;
	intoType = type;
	Begin();
}

void ThreeConsumerGamePanel::FirstFrame() {
	// No Init has come before the first frame, so the panel was opened plainly and goes on with
	// the saved level.
	if (level == 0) Init(TilesRecord().NowLevel, IntoType::三消入口);
}

void ThreeConsumerGamePanel::Begin() {
	ReStart();
	// ReStart has started the clock, but the view still covers the board. OnClickStart starts it
	// anew, so reading costs no time.
	StopClock();
	InitStateHintUI();
}

void ThreeConsumerGamePanel::ReStart() {
	state = State::Begins;
	isReLive = false;
	table->Deal(level);
	startTime = Clock::Game();
	StartClock("Time");
	// A pause outlasts a new deal, so the fresh clock has to be held again.
	if (isStop) Hold(true);
}

// The view before and after a play

void ThreeConsumerGamePanel::InitStateHintUI() {
	// Paid helps end with a lost play, whether the panel then closes for a waiting caller or
	// offers another try.
	if (state == State::Lost) TilesRecord().EndPlay();
	if (state == State::Lost && HearsOfLoss()) return Leave();
	At(View)->Show(true);
	auto *row = CSV::remove_stack_def::Find(level);
	SetText("GameStateHintUI/Title", row ? DescFormat::GetDesc(row->name()) : "");
	SetText("GameStateHintUI/T1", Word(state == State::Won ? Spoils : Words::RewardsInside));
	At("GameStateHintUI/Fail")->Show(state == State::Lost);
	At("GameStateHintUI/Star")->Show(state != State::Lost);
	for (const char *star : {"1", "2", "3"}) At("GameStateHintUI/Star")->At(star)->Show(state == State::Won);

	// The cast gives all four pairs the same type, which the conditional needs.
	auto [text, go] = state == State::Begins ? std::pair(Words::Start, &ThreeConsumerGamePanel::OnClickStart)
	                  : state == State::Lost ? std::pair(int(TryAgain), &ThreeConsumerGamePanel::OnClickReStart)
	                  : HasNextLevel()       ? std::pair(Words::NextStage, &ThreeConsumerGamePanel::OnClickNext)
	                                         : std::pair(Words::Confirm, &ThreeConsumerGamePanel::Leave);
	SetText("GameStateHintUI/TrueBtn/Text", Word(text));
	// Set is called at each showing, because the same button starts, repeats, goes on or leaves.
	Find<Button>("GameStateHintUI/TrueBtn")->click.Set([this, go] { (this->*go)(); });
	// After a win, GameWon shows the reward that it has just received.
	if (state != State::Won) ShowReward(TileLevels::RewardOf(level));
}

void ThreeConsumerGamePanel::ShowReward(const TileLevels::Reward &reward) {
	// This overwrites the heading that InitStateHintUI has set, so it must come after it.
	if (reward.items.empty()) SetText("GameStateHintUI/T1", HearsOfLoss() ? Word(ComesBack) : ""); // a pet that has run
	Find<RewardList>("GameStateHintUI/Rewards")->Show(reward.items);
	for (NodeRef item : At("GameStateHintUI/Rewards/Scroll View/Viewport/Content")->Children())
		item->At("IsGet")->Show(reward.isTaken);
}

void ThreeConsumerGamePanel::OnClickStart() {
	At(View)->Show(false);
	startTime = Clock::Game();
	StartClock("Time");
}

void ThreeConsumerGamePanel::OnClickReStart() {
	// A fresh try starts without paid helps, unlike DealAnew, which keeps the room and an unused
	// life.
	TilesRecord().EndPlay();
	ReStart();
	At(View)->Show(false);
}

bool ThreeConsumerGamePanel::HasNextLevel() const {
	// A play without a widget goes on only from the main entry, so one that was opened with a
	// callback ends after its level.
	return widgetNature ? TileLevels::HasNext(level, *widgetNature)
	                    : intoType == IntoType::三消入口 && TileLevels::Exists(level + 1);
}

/// It stays the same play: more room goes on, and so does a life that he has not needed yet.
void ThreeConsumerGamePanel::DealAnew() {
	// This has to be asked before ReStart, which resets isReLive.
	if (isReLive) TilesRecord().paidLife = false;
	ReStart();
	At(View)->Show(false);
}

void ThreeConsumerGamePanel::OnClickNext() {
	level++;
	OnClickReStart();
}

void ThreeConsumerGamePanel::GameWon() {
	state = State::Won;
	TilesRecord().EndPlay();
	// Fractions are dropped: 83.7 seconds count as 83.
	int seconds = Truncate(Clock::Game() - startTime);
	// Whoever waits for the result gets it at once and the panel closes, without the view of
	// spoils.
	if (HearsOfWin()) {
		TileLevels::NoteWin(level, seconds);
		Won();
		return LoadPanel::ClosePanel(node);
	}
	auto reward = widgetNature ? TileLevels::Win(level, seconds, *widgetNature) : TileLevels::Win(level, seconds);
	InitStateHintUI();
	ShowReward(reward);
	table->InitFunctionBtn(); // a reward may be a tool
	if (widgetNature && HasNextLevel()) TalkingDataMoudle::GameEventMonitorNullPara("通关三消关卡:" + AsText(level));
}

void ThreeConsumerGamePanel::GameLost() {
	// A life paid for in an earlier play is used without asking again, but only once in a play.
	if (TilesRecord().paidLife && !isReLive) return ReLive();
	// Set before the offer opens, so that no card can be taken meanwhile and a refusal finds the
	// right state.
	state = State::Lost;
	// After a second life there is no further offer, and the empty reference leads straight to the
	// view.
	auto offer = isReLive ? Ref<AdFunctionPanel>() : Open<AdFunctionPanel>();
	if (!offer) return InitStateHintUI();
	offer->HoldTime();
	offer->Init(三消复活);
}

// Playing

bool ThreeConsumerGamePanel::RefusesTap() const {
	if (isStop) Toast(IsPaused);
	return isStop;
}

void ThreeConsumerGamePanel::CardsMoved() {
	// The win is asked first, so a slot that fills up as the last ordinary card goes is no loss.
	if (table->Game().IsWin())
		GameWon();
	else if (table->Game().IsFail())
		GameLost();
}

void ThreeConsumerGamePanel::ReLive() {
	// Without this the table would go on refusing cards. The tool then clears room in the full
	// slot, or the next check would find the play lost again.
	state = State::Begins;
	isReLive = true;
	At(View)->Show(false);
	table->UseFunction(ThreeConsumerBase::MoveOut);
}

/// What was paid for waits for the next play. Only a life that he has needed is used up.
void ThreeConsumerGamePanel::Leave() {
	if (isReLive) TilesRecord().paidLife = false;
	TimedGame::Leave();
}

/// Another life is paid for, and ends with the play in which he needed it.
int ThreeConsumerGamePanel::WhatIsLost() const {
	constexpr int SecondChance = 19740;
	int pet = TimedGame::WhatIsLost();
	// What the base class names comes first. The second life is only at stake while the play is
	// still undecided.
	return pet == 0 && isReLive && state == State::Begins ? SecondChance : pet;
}

void ThreeConsumerGamePanel::OnClickStopBtn() {
	isStop = !isStop;
	// The flag stops the world through WorldSpeed, and Hold does the same for the game's own
	// clock.
	Hold(isStop);
	Find<Image>("System/Function/1/Icon")->sprite =
	    LoadSprite::GetCommen(isStop ? "ThreeConsumer_Start" : "ThreeConsumer_Stop");
}

} // namespace ThreeConsumerGames
