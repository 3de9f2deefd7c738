/*
 * Lets the player pick a rank list with two rows of buttons, a tab and a tag within it. The two
 * choices together give a row of rank_list_def, which the base RankScreen asks for through Row()
 * whenever it loads or draws. A click therefore changes TipsID or TagID first, then redraws the
 * buttons, and calls GetRankList() last.
 */
#include "game/modes/ranks/RankListPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/rank_list_def.h"

#include <vector>

COMPONENT_NAME(RankListPanel)

namespace {

enum : int { BestEver = 1365, EachWeek = 1366, Recommended = 3064 };
constexpr int MostTags = 5, MuseumRow = 14;

const std::vector<int> &RowsOf(int tab) {
	static const std::vector<int> Weekly{1, 2, 3, 4, 8}, Lasting{6, 7, 9};
	return tab == 1 ? Weekly : Lasting;
}

} // namespace

int RankListPanel::GetRankListDefID() const {
	const std::vector<int> &rows = RowsOf(TipsID);
	// Tags count from 1: tag 5 of the first tab reads rows[4], which is row 8. The second tab has
	// three lists, so tag 4 there falls through to the museum's row.
	if (TagID >= 1 && TagID <= int(rows.size())) return rows[TagID - 1];
	return TipsID == 1 ? rows.back() : MuseumRow;
}

void RankListPanel::Created() {
	RankScreen::Created();
	SetText("Content/Tips/1/Text", Word(EachWeek));
	SetText("Content/Tips/2/Text", Word(BestEver));
	for (int tab : {1, 2}) OnClick(Format("Content/Tips/{0}", tab), [this, tab] { OnClickTips(tab); });
	for (int tag = 1; tag <= MostTags; tag++)
		OnClick(Format("Content/Tag/{0}", tag), [this, tag] { OnClickTags(tag); });
	SetText("Content/MuseumRecommend/Text", Word(Recommended));
	OnClick("Content/MuseumRecommend", [] { Museum::Museum::OpenMuseumRecommendPanel(); });
}

void RankListPanel::FirstFrame() {
	ShowTabs();
	GetRankList();
}

void RankListPanel::ShowTabs() {
	for (int tab : {1, 2}) ShowAsTab(At(Format("Content/Tips/{0}", tab)), tab == TipsID);
	const std::vector<int> &rows = RowsOf(TipsID);
	for (int tag = 1; tag <= MostTags; tag++) {
		NodeRef button = At(Format("Content/Tag/{0}", tag));
		button->Show(tag <= int(rows.size()));
		// A hidden button has no list, and rows[tag - 1] would read past the end: the second tab
		// has three rows for five buttons.
		if (!button->Shown()) continue;
		if (auto *row = CSV::rank_list_def::Get(rows[tag - 1]))
			button->Find<Text>("Text")->text = DescFormat::GetDesc(row->name());
		ShowAsTab(button, tag == TagID);
	}
	At("Content/MuseumRecommend")->Show(ListID() == RankLists::MuseumMain);
}

void RankListPanel::OnClickTips(int tab) {
	if (tab == TipsID) return;
	TipsID = tab;
	// The tabs differ in length. A tag of 4 kept from the first tab would lead to the museum's
	// list in the second.
	TagID = 1;
	ShowTabs();
	GetRankList();
}

void RankListPanel::OnClickTags(int tag) {
	if (tag == TagID) return;
	TagID = tag;
	ShowTabs();
	GetRankList();
}

void RankListPanel::ShowRow(NodeRef item, const RankRow &row) {
	if (ListID() == RankLists::MuseumMain && !ShowsLast()) Museum::Museum::OfferVisit(item, row);
}
