/*
 * Fills the shared confirm dialog in three ways and adds what runs with time: closing by itself, a
 * lock on the first button, and an end with the day. Each Init clears these extras first, so they
 * must be set after it. Frame then advances them, and the base class handles the clicks.
 */
#include "game/ui/dialogs/SmallHintPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/app/text/TimeFormat.h"
#include "game/ui/GameLink.h"
#include "game/ui/PutAside.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(SmallHintPanel)
static const PutAside::Question keptSmallHint("SmallHintPanel");
SCREEN(SmallHintPanel, .world = SmallHintPanel::WorldSpeed)

void SmallHintPanel::Begin() {
	// The one dialog serves many questions; whatever is not reset here would carry over from the
	// last one.
	isAutoClose = holdsWorld = false;
	showButtonTrueTime = 0;
	onlyOn.reset();
	Find<Button>("True")->usable = true;
	At("Diamond")->Show(false);
	EventAction = TrueCallback = FalseCallback = {};
}

void SmallHintPanel::Init(std::string title, std::string desc, Action action, Align textAnchor) {
	Begin();
	Ask(std::move(title), std::move(desc), textAnchor, Word(Words::Confirm), Word(Words::Cancel));
	SetHasRet(false);
	// The first button calls both EventAction and TrueCallback. Begin has emptied both, so only
	// the one set here runs.
	EventAction = std::move(action);
	IsIgnoreStop = false;
}

void SmallHintPanel::Init_2(std::string title, std::string desc, std::string trueBtnName, std::string falseBtnName,
                            Action TrueCallback, Align textAnchor, bool IsIgnoreStop) {
	Init_3(std::move(title), std::move(desc), std::move(trueBtnName), std::move(falseBtnName), std::move(TrueCallback),
	       {}, textAnchor, IsIgnoreStop);
	// Init_3 has just shown the close button. Taking it back also lets the second button answer in
	// a stopped world, if IsIgnoreStop is set.
	SetHasRet(false);
}

void SmallHintPanel::Init_3(std::string title, std::string desc, std::string trueBtnName, std::string falseBtnName,
                            Action TrueCallback, Action FalseCallback, Align textAnchor, bool IsIgnoreStop) {
	Begin();
	Ask(std::move(title), std::move(desc), textAnchor, std::move(trueBtnName), std::move(falseBtnName));
	SetHasRet(true);
	this->TrueCallback = std::move(TrueCallback);
	this->FalseCallback = std::move(FalseCallback);
	this->IsIgnoreStop = IsIgnoreStop;
}

void SmallHintPanel::SetAutoClose(bool isAutoClose, float closeTime) {
	// Reads the captions, so it has an effect only after an Init that leaves a single button.
	if (trueBtnName.empty() || !falseBtnName.empty()) return;
	this->isAutoClose = isAutoClose;
	// 0.2 seconds become 1.
	this->closeTime = isAutoClose ? std::max(closeTime, 1.0f) : closeTime;
	closeTimer = 0;
}

void SmallHintPanel::SetTrueButtonShowTime(int time) {
	if (time <= 0) return;
	showButtonTrueTime = float(time);
	Find<Button>("True")->usable = false;
}

void SmallHintPanel::ShowDiamonds() {
	At("Diamond")->Show(true);
	SetText("Diamond/Num", GameLink::Diamonds());
}

void SmallHintPanel::GoWithToday() { onlyOn = TimeFormat::GetNowDay(); }

void SmallHintPanel::CountDown(float seconds) {
	// Built from the stored caption each time, so the numbers do not pile up; 2.7 seconds are
	// shown as 2.
	SetText("True/Text", trueBtnName + Punctuation::Bracketed(AsText(Truncate(seconds))));
}

void SmallHintPanel::Frame() {
	// Closes without an answer: no callback runs when the day has changed.
	if (onlyOn && *onlyOn != TimeFormat::GetNowDay()) return LoadPanel::ClosePanel(node);
	if (isAutoClose) {
		closeTimer += Clock::Step();
		if (closeTimer >= closeTime) {
			// OnCloseBtn does nothing while a screen above holds the world. The timer then starts
			// over and tries again after another full closeTime.
			closeTimer = 0;
			OnCloseBtn();
		}
		CountDown(closeTime - closeTimer);
	}
	// From here on it is about the lock. While both countdowns run, this one writes the caption
	// last.
	if (showButtonTrueTime <= 0) return;
	showButtonTrueTime -= Clock::Step();
	CountDown(showButtonTrueTime);
	if (showButtonTrueTime > 0) return;
	// Takes the number away; an automatic closing still under way writes its own again in the next
	// frame.
	SetText("True/Text", trueBtnName);
	Find<Button>("True")->usable = true;
}
