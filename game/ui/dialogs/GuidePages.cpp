/*
 * Couples a scroll view to its arrows, its page number and the button that closes the screen. The
 * scroll view reports each page to TipsChange, which offers that button on the last page, or at
 * once to who has read it before.
 */
#include "game/ui/dialogs/GuidePages.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/widgets/NowScrollItemTips.h"

void GuidePages::Created() {
	SetText("Title", Word(Words::Help));
	SetText("True/Text", Word(Words::OK));
	Ref<NowScrollItemTips> pages = Find<NowScrollItemTips>("Scroll View");
	pages->getScrollItemTips = [self = Ref(this)](int tips) {
		if (self) self->TipsChange(tips);
	};
	pages->before = At("Left");
	pages->next = At("Right");
	OnClick("Left", [pages] { pages->ClickLift(); });
	OnClick("Right", [pages] { pages->ClickRight(); });
	OnClick("True", &GuidePages::OnClose);
	At("True")->Show(false);
	// Comes after the hiding above, since a single page or an earlier reading shows the button
	// right here.
	TipsChange(0);
}

void GuidePages::TipsChange(int tips) {
	int count = At("Scroll View/Viewport/Content")->Count();
	SetText("Tips", Format("{0} / {1}", tips + 1, count));
	// Of 5 pages, index 3 gives 4 < 5 and returns; index 4 goes on. The button then stays when the
	// player turns back.
	if (tips + 1 < count && !WasRead()) return;
	At("True")->Show(true);
	At("Tips")->Show(false);
}

void GuidePages::OnClose() {
	WasRead() = true;
	LoadPanel::ClosePanel(node);
}
