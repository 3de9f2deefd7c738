/*
 * Runs the clock of a small game and reports its outcome to whoever opened it. Await stores both
 * actions and the limit, StartClock turns the limit into an end in game time, and a countdown task
 * compares the two once a second. When time is up the player is offered more, which either moves
 * the end and starts a new countdown, or leads to Leave. Won and Leave both go through Tell, which
 * empties both actions, so that only the first outcome is reported.
 */
#include "game/modes/minigames/TimedGame.h"

#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/shop/adverts/AdDropPanel.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "tables/aid_continue_def.h"

#include <algorithm>
#include <cmath>

void TimedGame::Await(Action won, int limitTime, Action lost) {
	this->won = std::move(won);
	this->lost = std::move(lost);
	limit = limitTime;
}

// The clock

void TimedGame::StartClock(std::string_view text) {
	// A restart must not leave the former countdown running beside the new one.
	StopClock();
	time = Find<Text>(text);
	time->text.clear();
	endTime = Clock::Game() + limit;
	if (limit <= 0) return;
	ShowTime(limit);
	Run(Countdown(), "clock");
}

void TimedGame::Hold(bool on) {
	if (on) {
		heldSince = Clock::Game();
		StopClock();
	} else if (limit > 0) {
		// The end moves by as long as the game was held: with an end at 160, a hold from 100 to
		// 130 moves it to 190, and 60 seconds are left as before.
		endTime += Clock::Game() - heldSince;
		Run(Countdown(), "clock");
	}
}

Task TimedGame::Countdown() {
	double left;
	do {
		co_await Seconds(1);
		// The first second makes this 1; a higher count from bought time is kept.
		begun = std::max(begun, 1);
		left = endTime - Clock::Game();
		ShowTime(left);
	} while (left >= 0);
	// What was asked or offered before is answered first.
	co_await Until([] { return !AdFunctionPanel::Me && !AdDropPanel::Me && !SmallHintPanel::Me; });
	OverTime();
}

void TimedGame::ShowTime(double left) {
	// Part of a second counts as a whole one, so 61.2 is shown as 62 seconds, that is 1 minute and
	// 2. Below zero it stays at 0.
	int seconds = Truncate(std::ceil(std::max(left, 0.0)));
	time->text = TimeFormat::SetDoubleDigit(seconds / 60) + ":" + TimeFormat::SetDoubleDigit(seconds % 60);
}

/// An offer that cannot be made has been turned down.
void TimedGame::OverTime() {
	constexpr auto MoreTime = AdvertisementType::小游戏时间延长;
	auto offer = Open<AdFunctionPanel>();
	if (!offer) return Leave();
	offer->HoldTime();
	// The answer may come when the screen is gone, hence the Ref and the test.
	auto extend = [game = Ref(this)] {
		auto *aid = CSV::aid_continue_def::Get(int(MoreTime));
		if (!game || !aid) return;
		game->StopClock();
		game->begun++;
		game->limit += aid->aidvalue();
		// With an end at 100, an answer at 130 and 60 seconds of aid, the new end is 190 and not
		// 160.
		game->endTime = std::max(game->endTime, Clock::Game()) + aid->aidvalue(); // a question may have outlasted it
		game->Run(game->Countdown(), "clock");
	};
	auto decline = [game = Ref(this)] {
		if (game) game->Leave();
	};
	offer->Init(MoreTime, extend, decline);
}

// The end

TimedGame::Action TimedGame::Tell(Action TimedGame::*outcome) {
	// Both actions are emptied before the caller runs the one it gets. If that action leads back
	// to Won or Leave, nothing is told twice, and a Leave after Won merely closes the screen.
	StopClock();
	Action told = std::move(this->*outcome);
	won = lost = nullptr;
	return told;
}

void TimedGame::Won() {
	if (Action told = Tell(&TimedGame::won)) told();
}

void TimedGame::Leave() {
	if (Action told = Tell(&TimedGame::lost)) told();
	LoadPanel::ClosePanel(node);
}

static constexpr int GetsAway = 3379; // a text

static void AskFirst(int text, TimedGame::Action agreed) {
	if (auto question = Open<SmallHintPanel>()) question->Init(Word(Words::Note), Word(text), std::move(agreed));
}

// Both are needed: without a limit, or without somebody to hear of the loss, AskToLeave closes at
// once.
int TimedGame::WhatIsLost() const { return lost && limit > 0 ? GetsAway : 0; }

void TimedGame::AskToLeave() {
	int text = WhatIsLost();
	if (text == 0) return Leave();
	AskFirst(text, [self = Ref(this)] {
		if (self) self->Leave();
	});
}

void TimedGame::AskToLetGo(Action agreed) { AskFirst(GetsAway, std::move(agreed)); }
