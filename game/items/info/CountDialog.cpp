/*
 * Asks for a count and describes it as it changes. Created must run before Open, since it finds
 * the count control that Open sets up.
 */
#include "game/items/info/CountDialog.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/ui/widgets/CountControl.h"

#include <algorithm>

COMPONENT_NAME(CountDialog)

void CountDialog::Created() {
	SetText("True/Text", Word(Words::Confirm));
	SetText("False/Text", Word(Words::Cancel));
	OnClick("True", &CountDialog::OnClickTrue);
	OnClick("False", &CountDialog::Close);
	count = At("Center")->All<CountControl>().at(0);
	count->changed.Add([this](int) { Describe(); });
}

void CountDialog::Open(Question next) {
	question = std::move(next);
	node->Show(true);
	SetText("Title", question.title);
	At("Center")->Show(!question.single);
	At("Center_2")->Show(question.single);
	SetText("Center/PropNum", Word(110) + Word(Words::Colon) + AsText(question.owned));
	count->SetRange(1, std::max(question.most, 0));
	count->Set(1);
	// Called here as well, so the new question's text appears even if the count was 1 before.
	Describe();
}

void CountDialog::Describe() {
	SetText(question.single ? "Center_2/GoldNum" : "Center/GoldNum", question.describe(count->Count()));
}

void CountDialog::OnClickTrue() {
	Close(); // first: the answer may open it again
	// A copy, because the answer may call Open, which replaces the question while this function is
	// still running.
	auto confirm = question.confirm;
	if (confirm) confirm(count->Count());
}
