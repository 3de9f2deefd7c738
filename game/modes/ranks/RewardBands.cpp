/*
 * Fills a screen with one line for each band of places and its rewards, every line cloned from the
 * layout's "Item" node. Created sets the fixed texts, while Clear and Add are left to derived
 * screens: Clear empties the scrolled list, and Add appends a line and passes its slots to
 * ShowItems.
 */
#include "game/modes/ranks/RewardBands.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

namespace {

enum : int { Places = 389, Reward = 1078 };
constexpr const char *UsualPlaces[] = {"1",         "2 ~ 5",     "6 ~ 10",    "11 ~ 20",  "21 ~ 40",
                                       "41 ~ 70",   "71 ~ 100",  "101 ~ 5%",  "6% ~ 15%", "16% ~ 30%",
                                       "31% ~ 50%", "51% ~ 70%", "71% ~ 100%"};

// The layout fixes how many slots a line has: with 5 slots, 3 items leave the last two hidden, and
// of 7 items the last two are not shown.
void ShowItems(Node &slots, const Records<PropInfo> &items) {
	for (int i = 0; i < slots.Count(); i++) {
		NodeRef slot = slots.Child(i);
		slot->Show(i < int(items.size()));
		if (i >= int(items.size())) continue;
		int type = items[i]->Type, id = items[i]->ID, count = items[i]->Num;
		slot->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(type, id);
		slot->Find<Text>("Num")->text = AsText(count);
		slot->Find<Button>("")->click.Set([=] { PropInfoPanel::Show(type, id, count); });
	}
}

} // namespace

SCREEN(RewardBands, .taps = Screen::Guided)

const RewardBands::Bands RewardBands::Usual{UsualPlaces};

void RewardBands::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	SetText("Title", Word(Words::Rewards));
	SetText("TopTitle/1", Word(Places));
	SetText("TopTitle/2", Word(Reward));
}

void RewardBands::Clear() { DeleteNoUsePanel::DeleteChild(At("Scroll View/Viewport/Content"), ""); }

void RewardBands::Add(const std::string &places, const Records<PropInfo> &rewards) {
	NodeRef line = PanelUtil::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
	// Only the separator is exchanged: "2 ~ 5" keeps its numbers, and "1" has none to exchange.
	line->Find<Text>("1")->text = Replace(places, " ~ ", DescFormat::GetDesc(" ~ # ~ # to "));
	ShowItems(*line->At("Reward"), rewards);
}
