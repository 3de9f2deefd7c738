/*
 * Lists up to ten players of a ranking's last period, each row opening that player's line-up.
 * Created prepares texts and buttons, while the rows appear only once Init has been given the
 * ranking.
 */
#include "game/modes/arena/PVPHonorPanel.h"

#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/arena/OpponentDataPanel.h"
#include "game/modes/arena/PVPRankListPanel.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRows.h"
#include "game/ui/Screen.h"
#include "game/world/clock/UpdateChains.h"

COMPONENT_NAME(PVPHonorPanel)
SCREEN(PVPHonorPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

namespace {
enum : int { RollOfHonour = 2602, TheBest = 2603 };
}

void PVPHonorPanel::Created() {
	SetText("Title", Word(RollOfHonour));
	SetText("Hint", Word(TheBest));
	SetText("GoRank/Text", Word(Words::Rankings));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("GoRank", [] { Open<PVPRankListPanel>(); });
	// The week is noted when the panel is made and compared at each change of date, so a new day
	// within the same week leaves it open.
	UpdateChains::dateChanged->Add(*this, [this, week = TimeFormat::GetNowTimeStampWeeks()] {
		if (week != TimeFormat::GetNowTimeStampWeeks()) LoadPanel::ClosePanel(node); // others were the last best
	});
}

void PVPHonorPanel::Init(const LoadRankInfo &rankinfo) {
	constexpr size_t Places = 10;
	std::vector<RankRow> rows = Ranking::Last(rankinfo);
	// Only cuts, never pads: 25 rows become 10, but 4 stay 4.
	if (rows.size() > Places) rows.resize(Places);
	auto list = Find<RankRows>("List");
	list->ground = "Honor_InfoBG_";
	list->Show(rows, OpponentDataPanel::OpenFrom);
}
