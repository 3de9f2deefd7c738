/*
 * Lets the player leaf through the maps and choose one to pack for. AddMaps makes a page for each
 * row of the table and names it after the map's id; the pager reports a page by its position, and
 * Show gets the id back from that name. ClickMapID holds the map on view, and OnClickNextBtn
 * passes it on through packsFor.
 */
#include "game/modes/lost_land/run/LostLandPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/modes/lost_land/run/ReadjustResourcesPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "game/ui/widgets/NowScrollItemTips.h"
#include "tables/lostland_map_def.h"

COMPONENT_NAME(LostLandPanel)
SCREEN(LostLandPanel, .taps = Screen::Guided)

static constexpr const char *Pages = "Top/Scroll View";

void LostLandPanel::Created() {
	enum : int { HowItGoes = 1197 };
	LostLandModule::UpdateFinishTask();
	for (const char *button : {"Ret", "False"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] { OnClickNextBtn(); });
	OnClick("HelpBtn", [] {
		if (auto help = Open<SystemHelpHintPanel>())
			help->Init(Word(Words::Note), Replace(Word(HowItGoes), "<br>", "\n\n"));
	});
	AddMaps();
}

void LostLandPanel::AddMaps() {
	NodeRef pages = At(std::string(Pages) + "/Viewport/Content");
	for (const auto &map : CSV::lostland_map_def::ms_table) {
		NodeRef page = Util::CloneObj(At("Top/Item"), pages);
		// The name is more than a label: the picture below and the callback of the pager both rely
		// on it being the id.
		page->name = AsText(map.id());
		page->Find<Image>("")->sprite = LoadSprite::GetLostLandRes("MapView_" + page->name);
	}
	auto pager = Find<NowScrollItemTips>(Pages);
	pager->getScrollItemTips = [this, pages](int page) {
		if (NodeRef shown = pages->Child(page)) Show(ToInt(shown->name));
	};
	pager->before = At("Top/Previous");
	pager->next = At("Top/Next");
	node->Find<Button>("Top/Previous")->click.Set([pager] { pager->ClickLift(); });
	node->Find<Button>("Top/Next")->click.Set([pager] { pager->ClickRight(); });
	// The first map is shown directly, so that the panel is filled without waiting for the pager.
	// With no maps ClickMapID stays 0 and the button to go on does nothing.
	if (NodeRef first = pages->Child(0)) Show(ToInt(first->name));
}

void LostLandPanel::Show(int map) {
	enum : int { Explored = 1199 };
	auto *row = CSV::lostland_map_def::Get(map);
	// The same map reported twice is not drawn again. An unknown one returns before the exchange,
	// so the choice stays with the last valid map.
	if (!row || std::exchange(ClickMapID, map) == map) return;
	SetText("Top/Name", DescFormat::GetDesc(row->name()));
	SetText("Top/Explored", Word(Explored) + AsText(LostLandModule::Explored(map)) + "%");
	Records<PropInfo> yields;
	for (int i = 0; i < row->bonus_types().size(); i++)
		DropModule::Merge(yields, {.ID = row->bonus_ids()[i], .Type = row->bonus_types()[i]});
	Find<RewardList>("Down")->Show(yields);
}

void LostLandPanel::OnClickNextBtn() {
	if (!ClickMapID) return;
	// Set before the next panel opens, because from here on Map() gives this map instead of the
	// one in the saved exploration.
	packsFor = ClickMapID;
	Open<ReadjustResourcesPanel>();
	LoadPanel::ClosePanel(node);
}
