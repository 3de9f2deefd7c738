/*
 * Shows the rankings of earlier cups, with a tab for each. Created sets the fixed texts and
 * buttons, FirstFrame makes the tabs and picks the first, and OnClickStage fills the rows from the
 * rankings kept in PlayerData, or asks the service when none is fresh. InitRankList shows a
 * ranking and claims the rewards it still lists. The fields chosen and isAwaited tell which cup is
 * wanted and whether its answer is still due.
 */
#include "game/modes/tournament/screens/PeakPVPRankListPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRewardShowPanel.h"
#include "game/modes/ranks/RankRows.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/TournamentRewards.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/HttpRequest.h"
#include "game/save/PlayerData.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/rank_list_def.h"

#include <algorithm>

namespace PeakPVP {

COMPONENT_NAME(PeakPVPRankListPanel)

enum : int { NotHeldYet = 3271 };

void PeakPVPRankListPanel::Created() {
	enum : int { Place = 1318, Name = 1319 };
	Singleton_Simple::Created();
	Find<RankRows>("Content/List")->ground = "PeakPVP_InfoBG_";
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Content/RewardInfo", [] {
		if (auto rewards = Open<RankRewardShowPanel>()) rewards->InitRewardList(PeakPVP::RankType);
	});
	SetText("Content/RewardInfo/Text", Word(Words::Rewards));
	SetText("Content/TitleBG/1", Word(Place));
	SetText("Content/TitleBG/2", Word(Name));
	Uncovered::screens->Add(*this, [this] { // no answer came, or he waits no longer for it
		if (isAwaited && !LoadPanel::PanelIsActive("LoadingPanel"))
			SetText("Content/List/Null", NetServices::HttpRequest::WhyUnknown(false));
	});
	auto *def = CSV::rank_list_def::Get(PeakPVP::RankType);
	if (!def) return;
	std::string resetting = DescFormat::GetDesc(def->resetting_desc());
	SetText("Content/Title", DescFormat::GetDesc(def->name()));
	// A text of "0" stands for no hint and leaves the line blank.
	SetText("Content/Hint", resetting == "0" ? "" : resetting);
	SetText("Content/TitleBG/3", DescFormat::GetDesc(def->rank_desc()));
}

void PeakPVPRankListPanel::FirstFrame() {
	constexpr int Number = 3275; // a text
	const auto &cups = PeakPVP::Instance->peakPVPBaseInfo.previousStage;
	for (const auto &cup : cups) {
		NodeRef tag = PanelUtil::CloneObj(At("Content/TagItem"), At("Content/Tag/Viewport/Content"));
		// The tag is named after its match because OnClickStage finds it by that name to mark the
		// chosen tab.
		tag->name = AsText(cup.matchID);
		tag->Find<Text>("Text")->text = Format(Word(Number), cup.stage);
		tag->Get<Button>()->click.Add([self = Ref(this), match = cup.matchID] { self->OnClickStage(match); });
	}
	// The first cup may be read only if there is one.
	cups.empty() ? Clear(Word(NotHeldYet)) : OnClickStage(cups.front().matchID);
}

void PeakPVPRankListPanel::Clear(const std::string &why) {
	Find<RankRows>("Content/List")->Show({});
	SetText("Content/List/Null", why);
	SetText("Content/MyRank", "");
}

void PeakPVPRankListPanel::OnClickStage(int match) {
	constexpr double GoodFor = 300;
	// Set before anything else, so that an answer still on its way for another tab no longer
	// matches and is dropped.
	chosen = match;
	isAwaited = false;
	const auto &cups = PeakPVP::Instance->peakPVPBaseInfo.previousStage;
	for (const auto &cup : cups)
		ShowAsTab(At("Content/Tag/Viewport/Content/" + AsText(cup.matchID)), cup.matchID == match);
	auto cup = std::ranges::find(cups, match, &PeakPVPBaseInfo::PreviousMatch::matchID);
	// An unknown match and a cup that is not over end here, without a request.
	if (cup == cups.end() || cup->state != PeakPVPBaseInfo::Over) return Clear(Word(NotHeldYet));
	auto &lists = PlayerData::Me->rankListByMatchIDDic;
	// A kept ranking that is still fresh is shown at once, and nothing is sent.
	if (auto *list = lists.Find(match); list && *list && Ranking::IsFresh(**list, GoodFor)) return InitRankList(**list);
	isAwaited = NetServices::Requests::GetRankListByMatchID.CanBeSent();
	// While an answer is due the place for the reason stays blank; if the request cannot be sent
	// now, the reason stands there at once.
	Clear(isAwaited ? "" : NetServices::HttpRequest::WhyUnknown(false));
	ServicesDataMethod::GetRankListByMatchID(PeakPVP::RankType, match, [self = Ref(this), match](const Json &) {
		auto *list = PlayerData::Me->rankListByMatchIDDic.Find(match);
		// By now the panel may be closed or another tab chosen. The answer itself is not read
		// here: the ranking is taken from PlayerData, where it is looked up anew.
		if (self && self->chosen == match && list && *list) self->InitRankList(**list);
	});
}

void PeakPVPRankListPanel::InitRankList(LoadRankInfo &list) {
	isAwaited = false;
	auto rows = Ranking::Now(list);
	SetText("Content/MyRank", Word(Words::MyPlaceIs) + Ranking::MyPlace(list));
	Find<RankRows>("Content/List")->Show(rows);
	// When the answer brings a reward list, these rewards are cleared, so showing the ranking
	// again does not claim them twice.
	if (list.Rewards.Size()) TournamentRewards::Claim({chosen});
}

} // namespace PeakPVP
