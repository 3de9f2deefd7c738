/*
 * Shows a guide whose pages NowScrollItemTips scrolls. Created fills in the texts, Turn just asks
 * the scroller to move, and ShowArrows follows the page that the scroller reports. The button on
 * the last page shrinks the panel into a place on the exploration map, or simply closes it when
 * that map is not open.
 */
#include "game/modes/expedition/AutumnGuidePanel.h"

#include "game/app/Words.h"
#include "game/modes/exploration/OutMapMainPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/tweens/Move.h"
#include "game/ui/tweens/SizeChanges.h"
#include "game/ui/widgets/NowScrollItemTips.h"

COMPONENT_NAME(AutumnGuidePanel)
SCREEN(AutumnGuidePanel, .parts = {{"Content/Scroll View", Screen::Guided}})

static constexpr const char *Pages = "Content/Scroll View";
static constexpr int LastPage = 4;

void AutumnGuidePanel::Created() {
	SetText("Content/Title", Word(3005));
	NodeRef pages = At("Content/Scroll View/Viewport/Content");
	pages->Find<Text>("0/1")->text = Word(3006) + "\n" + Word(3007) + "\n" + Word(3008);
	// A place begins with its page, counted from 0, so "4/Button/Text" is on the fifth.
	const std::pair<const char *, int> texts[] = {{"0/2", 3009}, {"0/3", 3010}, {"0/4", 3011},
	                                              {"1/1", 3012}, {"1/2", 3013}, {"2/1", 3014},
	                                              {"3/1", 3015}, {"4/1", 3016}, {"4/Button/Text", 3017}};
	for (auto [place, text] : texts) pages->Find<Text>(place)->text = Word(text);
	pages->Find<Button>("4/Button")->click.Add([this] { OnClickButton(); });
	OnClick("Content/Left", [this] { Turn(false); });
	OnClick("Content/Right", [this] { Turn(true); });
	Find<NowScrollItemTips>(Pages)->getScrollItemTips = [self = Ref(this)](int page) {
		if (self) self->ShowArrows(page);
	};
	// Set by hand for the first page, without waiting for the scroller to report one.
	ShowArrows(0);
}

void AutumnGuidePanel::Turn(bool forwards) {
	auto pages = Find<NowScrollItemTips>(Pages);
	forwards ? pages->ClickRight() : pages->ClickLift();
}

void AutumnGuidePanel::ShowArrows(int page) {
	At("Content/Left")->Show(page > 0);
	At("Content/Right")->Show(page < LastPage);
}

void AutumnGuidePanel::OnClickButton() {
	if (NewMap_2::OutMapMainPanel::Me)
		MoveAnimation();
	else
		LoadPanel::ClosePanel(node);
}

void AutumnGuidePanel::MoveAnimation() {
	constexpr float Seconds = 1;
	node->Child(0)->Show(false); // the darkness behind it, which would shrink to a dark window
	NodeRef marker = At("Content/Tools");
	// The marker turns a place in the world into a local one, which Move needs as its goal.
	marker->SetWorldPos(NewMap_2::OutMapMainPanel::Me->GetMapGuidePosition());
	node->Add<Move>()->Init(node->LocalPos(), marker->LocalPos(), Seconds);
	// Takes as long as the move, so the panel vanishes on arrival and is then closed.
	node->Add<SizeChanges>()->Init({1, 1, 1}, {0, 0, 0}, Seconds, 1, [self = Ref(this)] {
		if (self) LoadPanel::ClosePanel(self->node);
	});
}
