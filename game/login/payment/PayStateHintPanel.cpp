/*
 * Shows a payment in two phases: a waiting text with running dots, then an ending text. Both
 * setters go through ShowEnding, whose flag IsPayFail stops the dots in Frame and lets OnClickBG
 * close the panel; until it is set, a tap does nothing.
 */
#include "game/login/payment/PayStateHintPanel.h"

#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/host/Host.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(PayStateHintPanel)
SCREEN(PayStateHintPanel, .world = Screen::Still) // nobody can look after his hero until the answer comes

namespace {

enum { Confirming = 628, Failed = 629, Unconfirmed = 5040 };
constexpr double DotPause = 0.2;
constexpr size_t MostDots = 5;

} // namespace

void PayStateHintPanel::Created() {
	node->Get<Button>()->click.Add([this] { OnClickBG(); });
	SetText("Text", Word(Confirming) + DianString);
}

void PayStateHintPanel::SetIsPayFail(const std::string &FailInfor) { ShowEnding(Word(Failed) + FailInfor); }

void PayStateHintPanel::SetIsUnconfirmed() { ShowEnding(Word(Unconfirmed)); }

void PayStateHintPanel::ShowEnding(std::string text) {
	IsPayFail = true;
	SetText("Text", std::move(text));
	At("Hint")->Show(true);
}

void PayStateHintPanel::Frame() {
	At("Text")->Parent()->Show(!*Host::isInFront);
	if (IsPayFail || Clock::Real() - ST <= DotPause) return;
	// The dots grow to five and start again at one: after "..." come four, five and then a single
	// one.
	DianString = DianString.size() < MostDots ? DianString + "." : ".";
	SetText("Text", Word(Confirming) + DianString);
	ST = Clock::Real();
}

void PayStateHintPanel::OnClickBG() {
	if (IsPayFail) LoadPanel::ClosePanel(node);
}
