/*
 * Shows one of four rank lists, which two pairs of buttons choose: Tips picks the week or the
 * month, Tag picks collections or raids. The choice is kept in `list` alone; Choose sets it first,
 * draws both pairs from it and then asks for the ranks. Row() is derived from the same field.
 */
#include "game/modes/museum/raids/ranks/MuseumRankListPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/raids/ranks/MuseumRankListRewardPanel.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/rank_list_def.h"

namespace Museum {

COMPONENT_NAME(MuseumRankListPanel)

/// By tab, the week or the month, and by tag.
static constexpr int Lists[2][2] = {{MuseumRanks::Collections, MuseumRanks::Raids},
                                    {MuseumRanks::CollectionsOfMonth, MuseumRanks::RaidsOfMonth}};

void MuseumRankListPanel::Created() {
	RankScreen::Created();
	for (int at : {0, 1}) {
		// A change of period begins with its collections, whichever tag was chosen before.
		OnClick(Format("Content/Tips/{0}", at + 1), [this, at] { Choose(Lists[at][0]); });
		OnClick(Format("Content/Tag/{0}", at + 1), [this, at] {
			// A change of tag keeps the period: from RaidsOfMonth, the first tag leads to
			// Lists[1][0], CollectionsOfMonth.
			bool isOfMonth = list == Lists[1][0] || list == Lists[1][1];
			Choose(Lists[isOfMonth][at]);
		});
	}
	OnClick("Content/Reward", [] { Open<MuseumRankListRewardPanel>(); });
	auto mark = [this] { At("Content/Reward/RedPoint")->Show(MuseumRanks::IsAnyReceivable()); };
	mark();
	Uncovered::screens->Add(*this, mark);
	OnClick("Content/MuseumRecommend", [] { Museum::OpenMuseumRecommendPanel(); });
}

void MuseumRankListPanel::FirstFrame() { Choose(list); }

void MuseumRankListPanel::Choose(int next) {
	list = next;
	bool isOfMonth = list == Lists[1][0] || list == Lists[1][1];
	for (int at : {0, 1}) {
		// The first tab has 0 and is the week's, the second has 1 and is the month's, so `at` can
		// be compared with the flag itself.
		ShowAsTab(At(Format("Content/Tips/{0}", at + 1)), isOfMonth == bool(at));
		NodeRef tag = At(Format("Content/Tag/{0}", at + 1));
		if (auto *row = CSV::rank_list_def::Get(MuseumRanks::RowOf(Lists[isOfMonth][at])))
			tag->Find<Text>("Text")->text = DescFormat::GetDesc(row->name());
		ShowAsTab(tag, list == Lists[isOfMonth][at]);
	}
	MuseumRanks::CheckRaids();
	if (Museum::Instance->wasOpened && !Museum::Instance->unbind) Museum::RecordsRankScore();
	GetRankList();
}

void MuseumRankListPanel::ShowRow(NodeRef item, const RankRow &row) {
	if (!ShowsLast()) Museum::OfferVisit(item, row);
}

}
