/*
 * Shows the waiting news of finished stays, one page for each, with what was gained and lost.
 * Created takes the news out of IslandsPlunder::Instance, builds the pages and links the arrows to
 * the scroll view. Turning a page calls TipsChange, which writes the page count.
 */
#include "game/modes/islands/map/IncomeAndRecord.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/ui/widgets/NowScrollItemTips.h"

namespace IslandsPlunder {

COMPONENT_NAME(IncomeAndRecord)

void IncomeAndRecord::Created() {
	enum : int { Title = 2283, Lost = 2681, Gained = 2821 };
	SetText("Title", Word(Title));
	SetText("True/Text", Word(Words::OK));
	OnClick("True", [this] { LoadPanel::ClosePanel(node); });
	Ref<NowScrollItemTips> pages = Find<NowScrollItemTips>("Scroll View");
	pages->before = At("Left");
	pages->next = At("Right");
	OnClick("Left", [pages] { pages->ClickLift(); });
	OnClick("Right", [pages] { pages->ClickRight(); });
	pages->getScrollItemTips = [self = Ref(this)](int page) {
		if (self) self->TipsChange(page);
	};
	// The exchange leaves the shared list empty, so the same news is not shown at the next
	// opening.
	for (const IslandNews &news : std::exchange(IslandsPlunder::Instance->news, {})) {
		NodeRef page = Util::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
		page->name = AsText(++tipsCount);
		page->Find<Text>("Desc")->text = news.message;
		// A section without items is hidden, heading and all.
		auto show = [&](const char *list, int heading, const Records<PropInfo> &items) {
			page->At(list)->Show(!items.empty());
			page->Find<Text>(Format("{0}/Text", list))->text = Word(heading);
			page->Find<RewardList>(Format("{0}/Rewards", list))->Show(items);
		};
		show("Gained", Gained, news.gained);
		show("Lost", Lost, news.lost);
	}
	TipsChange(0);
}

// Pages count from 0, so page 0 of 3 reads "1 / 3". With one page or none the text stays empty.
void IncomeAndRecord::TipsChange(int page) {
	SetText("Tips", tipsCount > 1 ? Format("{0} / {1}", page + 1, tipsCount) : "");
}

} // namespace IslandsPlunder
