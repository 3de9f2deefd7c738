/*
 * Shows the rewards of rank lists one at a time, from a queue whose front is on the screen. Init()
 * appends and draws only when the queue was empty. OnClose() removes the front, draws the next one
 * or closes the panel, and then claims again for the list it has just dealt with, so that further
 * rewards of that list follow.
 */
#include "game/modes/ranks/RankRewardPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRewards.h"
#include "game/modes/wheelbattle/WheelStages.h"
#include "game/shop/sharing/ShareMoudel.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/rank_list_def.h"

#include <algorithm>

COMPONENT_NAME(RankRewardPanel)

namespace {
enum : int { PlaceNow = 1337, Received = 1338, PlaceThen = 15461 };
}

// Rewards carry the service's number of the list, which is a column here and not the row's key, so
// the table is searched for it. Gives null when no row has that number.
static const CSV::rank_list_def *RowOf(int list) {
	auto &rows = CSV::rank_list_def::ms_table;
	auto row = std::ranges::find(rows, list, &CSV::rank_list_def::rank_list_id);
	return row == rows.end() ? nullptr : &*row;
}

/// It comes over any screen, and several lists pay on the same morning.
static std::string NameOf(int list) {
	auto *row = RowOf(list);
	return row ? DescFormat::GetDesc(row->name()) : "";
}

/// Rewards wait for him, so an older one is not the last week's, which the list shows as well.
static std::string WhenItWas(int list, int match) {
	constexpr int InAYear = 52; // a service that counts its matches otherwise gives no weeks
	int weeksAgo = TimeFormat::GetNowTimeStampWeeks() - match;
	// In week 120, match 118 is told as two weeks ago. Match 119 gets the plain wording, and so
	// does match 60, since 60 weeks are beyond the limit.
	bool isOlder = weeksAgo > 1 && weeksAgo <= InAYear;
	return isOlder ? Format(Word(PlaceThen), NameOf(list), weeksAgo) : Format(Word(PlaceNow), NameOf(list));
}

void RankRewardPanel::Created() {
	for (const char *button : {"Ret", "Button"}) OnClick(button, &RankRewardPanel::OnClose);
}

void RankRewardPanel::Init(int list, const Json &info, const Records<PropInfo> &items) {
	rewards.push_back({list, info, items});
	// A reward that comes while another is shown only waits, or it would replace one that he has
	// not confirmed.
	if (rewards.size() == 1) ShowFirst();
}

void RankRewardPanel::ShowFirst() {
	constexpr int OfARank = 3; // a reason to share
	// These refer into the vector, so nothing below may add to it or erase from it.
	const auto &[list, info, items] = rewards.front();
	int score = info["score"].Int();
	SetText("Title", Word(Received));
	SetText("RankInfo/Title", WhenItWas(list, info["matchID"].Int()));
	SetText("RankInfo/Rank", Word(Words::MyPlaceIs) + info["rank"].AsText());
	auto *row = RowOf(list);
	std::string name = row ? DescFormat::GetDesc(row->rank_desc()) + Word(Words::Colon) : Word(Words::ScoreIs);
	// The wheel battle's score stands for a stage and is shown by its name, others as numbers.
	SetText("RankInfo/Grades", name + (list == RankLists::WheelBattle ? WheelStages::NameOf(score) : AsText(score)));
	SetText("Material/Title", Word(Words::Reward));
	SetText("Button/Text", Word(Words::Confirm));
	Find<RewardList>("Material/List")->Show(items);
	if (!GuidePanel::Me) ShareMoudel::ShowPropupUI(OfARank, info["rank"].Int(), 0, 0);
}

void RankRewardPanel::OnClose() {
	// A further tap can come when the last reward is gone, and front() of an empty vector is
	// undefined.
	if (rewards.empty()) return;
	// Copied before the erase, because the claim below still needs it.
	int list = rewards.front().list;
	rewards.erase(rewards.begin());
	if (rewards.empty())
		LoadPanel::ClosePanel(node);
	else
		ShowFirst();
	RankRewards::Claim(list);
}
