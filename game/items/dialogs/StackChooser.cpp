/*
 * Lets the player pick stacks and counts through two boxes. Ask stores the question and a starting
 * choice; from then on each change to the choice ends in ShowStacks, which builds the list anew
 * from both. Tapping a stack that is not chosen opens the count box, whose confirm button writes
 * the count under ClickPropIndex. Confirming the list passes on the choice before Close hides the
 * panel and calls closed.
 */
#include "game/items/dialogs/StackChooser.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"

#include <algorithm>
#include <climits>

COMPONENT_NAME(StackChooser)
SCREEN(StackChooser, .taps = Screen::Free)

void StackChooser::Created() {
	OnClick("PropListUI/True", &StackChooser::OnClickPropUITrue);
	OnClick("PropListUI/False", &StackChooser::OnClickQuickSelection);
	OnClick("PropListUI/Ret", &StackChooser::Close);
	OnClick("PropSetNumUI/True", [this] {
		// ClickPropIndex was set when the box opened. The False button of the box leaves the
		// choice as it was.
		chosen[ClickPropIndex] = Find<CountControl>("PropSetNumUI/SetNum")->CountInRange();
		At("PropSetNumUI")->Show(false);
		ShowStacks();
	});
	OnClick("PropSetNumUI/False", [this] { At("PropSetNumUI")->Show(false); });
}

void StackChooser::Ask(Question next, Chosen now) {
	question = std::move(next);
	chosen = std::move(now);
	node->Show(true);
	At("PropSetNumUI")->Show(false);
	SetText("PropListUI/Title", question.title);
	SetText("PropListUI/Hint", question.stacks.empty() ? "" : question.hint);
	SetText("PropListUI/Null", question.stacks.empty() ? question.none : "");
	ShowStacks();
}

int StackChooser::Sum() const {
	int sum = 0;
	for (auto [key, count] : chosen) sum += count;
	return sum;
}

// Without a need the answer is INT_MAX, so the smaller of it and a stack's count is the whole
// stack. With a need of 10, 7 chosen leave 3, and 12 chosen leave 0 rather than -2.
int StackChooser::Missing() const { return question.need ? std::max(question.need - Sum(), 0) : INT_MAX; }

bool StackChooser::IsChooseAll() const {
	// The empty list is ruled out first, as all_of would call it complete.
	return !question.need && !question.stacks.empty() && std::ranges::all_of(question.stacks, [this](auto &stack) {
		auto found = chosen.find(stack.key);
		return found != chosen.end() && found->second == stack.count;
	});
}

// A nothingChosen of 0 means that the player may go on without a choice.
bool StackChooser::LacksChoice() const { return chosen.empty() && !question.stacks.empty() && question.nothingChosen; }

void StackChooser::ShowStacks() {
	enum { ChooseForMe = 1187, All = 1663, None = 1903 };
	ShowAsReady(At("PropListUI/True"), !LacksChoice());
	ShowAsReady(At("PropListUI/False"), !question.stacks.empty());
	SetText("PropListUI/False/Text", Word(question.need ? ChooseForMe : IsChooseAll() ? None : All));
	NodeRef list = At("PropListUI/Scroll View/Viewport/Content");
	// Old copies have to go first, or each redraw would add the stacks once more.
	Util::RemoveChildren(list);
	for (const Stack &stack : question.stacks) {
		NodeRef item = Util::CloneObj(At("PropListUI/Item"), list);
		item->name = AsText(stack.key);
		item->Find<Image>("Icon")->sprite = stack.picture;
		item->Find<Text>("Text")->text = Word(Words::Times) + AsText(stack.count);
		item->Find<Text>("Lv")->text = stack.about;
		auto found = chosen.find(stack.key);
		item->At("Image")->Show(found != chosen.end());
		if (found != chosen.end()) item->Find<Text>("Image/Num")->text = "+" + AsText(found->second);
		// The handler keeps a copy of the stack, since a later Ask replaces the list that the loop
		// variable refers to.
		item->Find<Button>("Icon")->click.Add([this, stack] { OnClickPropItem(stack); });
	}
}

void StackChooser::OnClickPropItem(const Stack &stack) {
	// erase gives 1 if the stack was chosen. This has to come before the test for enough, or a
	// full choice could not be taken back.
	if (chosen.erase(stack.key)) return ShowStacks();
	if (!Missing()) return Toast(question.enough);
	InitPropSetNumUI(stack);
}

void StackChooser::InitPropSetNumUI(const Stack &stack) {
	ClickPropIndex = stack.key;
	At("PropSetNumUI")->Show(true);
	SetText("PropSetNumUI/Title", question.title);
	Find<Image>("PropSetNumUI/Center/Icon")->sprite = stack.picture;
	SetText("PropSetNumUI/Center/Num", Word(Words::Times) + AsText(stack.count));
	auto count = Find<CountControl>("PropSetNumUI/SetNum");
	// Missing is at least 1 here, because OnClickPropItem refuses at 0. With 3 missing and a stack
	// of 5, the player may set 1 to 3.
	count->SetRange(1, std::min(Missing(), stack.count));
	count->Set(1);
}

void StackChooser::OnClickQuickSelection() {
	// Read before the choice is cleared, which would make it false. It lets a press on a full
	// choice leave everything unchosen.
	bool wasAll = IsChooseAll();
	chosen.clear();
	// Missing shrinks as the choice fills, so stacks are used up in order: a need of 10 with
	// stacks of 6, 3 and 5 takes 6, 3 and 1.
	for (const Stack &stack : question.stacks)
		if (int count = std::min(Missing(), stack.count); count > 0 && !wasAll) chosen[stack.key] = count;
	ShowStacks();
}

void StackChooser::OnClickPropUITrue() {
	if (LacksChoice()) return Toast(question.nothingChosen);
	// With no stacks at all the button only closes the panel, and confirm is not called.
	if (!question.stacks.empty() && question.confirm) question.confirm(chosen);
	Close();
}

void StackChooser::Close() {
	node->Show(false);
	if (question.closed) question.closed();
}
