/*
 * Lists what the best place ever held is worth, a row for each entry of the table, and lets the
 * player claim what he has reached. InitList builds the rows from the table and from what
 * MuseumRanks says of each; a tap goes through OnClickReceive to MuseumRanks::Receive. When the
 * goods have come, the list is built anew and they are shown. FirstFrame finds its row by the
 * names that InitList gave.
 */
#include "game/modes/museum/raids/ranks/MuseumRankListRewardPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/raids/ranks/MuseumRanks.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/IntoView.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/museum_rank_list_reward.h"

namespace Museum {

COMPONENT_NAME(MuseumRankListRewardPanel)
SCREEN(MuseumRankListRewardPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

void MuseumRankListRewardPanel::Created() {
	enum { BestPlace = 3092 };
	auto &museum = *Museum::Instance;
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	// A best place below 1 means that none was held yet, so words take the place of the number.
	SetText("HighestRank", Word(BestPlace) + Word(Words::Colon) +
	                           (museum.highestRank_305 < 1 ? Word(Words::NotRanked) : AsText(museum.highestRank_305)));
	// Make and the three texts take turns: maxRankReward decides which of them is visible.
	At("Make")->Show(!museum.maxRankReward);
	for (const char *text : {"HighestRank", "Hint", "Hint2"}) At(text)->Show(museum.maxRankReward);
	InitList();
}

/// It begins with what has not been claimed yet.
void MuseumRankListRewardPanel::FirstFrame() {
	BringFirstIntoView(Find<Scroll>("Scroll View")->Content(),
	                   [](const Node &item) { return !MuseumRanks::IsReceived(ToInt(item.name)); });
}

void MuseumRankListRewardPanel::InitList() {
	enum { Claim = 2494 };
	NodeRef list = Find<Scroll>("Scroll View")->Content();
	// The list is also rebuilt after a claim, and the old rows would otherwise stay above the new
	// ones.
	Util::RemoveChildren(list);
	for (const CSV::museum_rank_list_reward &row : CSV::museum_rank_list_reward::ms_table) {
		NodeRef item = Util::CloneObj(At("Item"), list);
		item->name = AsText(row.id());
		item->Find<Text>("Num")->text = AsText(row.rank());
		Records<PropInfo> rewards;
		// Type, id and number are parallel columns: entry i of each makes one reward. A type of 0
		// or less marks an unused entry.
		for (int i = 0; i < row.item_type().size(); i++)
			if (row.item_type()[i] > 0)
				rewards.push_back(std::make_shared<PropInfo>(
				    PropInfo{.ID = row.item_id()[i], .Type = row.item_type()[i], .Num = row.item_num()[i]}));
		item->Find<RewardList>("Reward")->Show(rewards);
		bool isReceived = MuseumRanks::IsReceived(row.id());
		ShowAsReady(item->At("Button"), !isReceived && MuseumRanks::IsReached(row));
		item->Find<Text>("Button/Text")->text = Word(isReceived ? Words::Claimed : Claim);
		// Set on every row, ready or not, since OnClickReceive tells by a toast why a reward
		// cannot be had.
		item->Find<Button>("Button")->click.Set([this, id = row.id()] { OnClickReceive(id); });
	}
}

void MuseumRankListRewardPanel::OnClickReceive(int id) {
	constexpr int PlaceTooLow = 17921;
	if (MuseumRanks::IsReceived(id)) return Toast(Words::Claimed);
	if (!MuseumRanks::IsReached(*CSV::museum_rank_list_reward::Get(id))) return Toast(PlaceTooLow);
	// The panel may be closed before the goods come. Then the list is left alone, but they are
	// still shown.
	MuseumRanks::Receive(id, [self = Ref(this)](const Records<PropInfo> &got) {
		if (self) self->InitList();
		if (auto panel = Open<ShowRewardPanel>()) panel->Init(Word(Words::LookWhatYouGot), got, 0, "", {});
	});
}
}
