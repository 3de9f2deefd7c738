/*
 * Builds one list item for each page that ShareMoudel lists at the moment the panel is created,
 * and lets a click choose the page that SharePage shows and shares. The list is not rebuilt while
 * the panel is open.
 */
#include "game/shop/sharing/ShareListPanel.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/game_share.h"

COMPONENT_NAME(ShareListPanel)

static constexpr const char *List = "Scroll View/Viewport/Content";

void ShareListPanel::Created() {
	SharePage::Created();
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	auto pages = ShareMoudel::Listed();
	for (const CSV::game_share *listed : pages) {
		NodeRef item = PanelUtil::CloneObj(At("Item"), At(List));
		// Choose finds the highlighted item by this name, so it must stay the page's id.
		item->name = AsText(listed->id());
		item->Find<Text>("Text")->text = DescFormat::GetDesc(listed->name());
		item->Find<Button>("")->click.Add([this, listed] { Choose(listed); });
	}
	if (!pages.empty()) Choose(pages.front());
}

void ShareListPanel::Frame() {
	SharePage::Frame();
	// Follows T2, which SharePage::Frame has just set, so the base call has to come first.
	At("Down/T1")->Show(At("Down/T2")->Shown());
}

void ShareListPanel::Choose(const CSV::game_share *chosen) {
	ShowPage(chosen);
	for (const NodeRef &item : At(List)->Children())
		item->Find<Image>("")->sprite =
		    LoadSprite::GetCommen(item->name == AsText(chosen->id()) ? "ShareClickBG_2" : "ShareClickBG_1");
}
