/*
 * Shows how a challenge ended, even before the service has answered. The report of the fight and
 * this panel share one Json: Init draws what is known, and Frame watches until the answer is there
 * and then draws once more with score and gains. Closing returns to the arena's main panel.
 */
#include "game/modes/arena/PVPSettlePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/arena/ArenaRewards.h"
#include "game/modes/arena/WildKingMainPanel.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(PVPSettlePanel)

namespace {

enum : int { Score = 2597, IsOver = 2598, IsAwaited = 9502 };

/// "Score:120(+5)", or "Score:0" when nothing has changed.
std::string ScoreLine(const Json &answer) {
	if (!answer.IsObject()) return "";
	int change = answer["addScore"].Int();
	std::string score = Format("{0}{1}{2}", Word(Score), Word(Words::Colon), answer["score"].Int());
	// A loss brings its own minus sign, so only a gain needs a plus: 120 with a change of -5 ends
	// in (-5).
	return change == 0 ? score : score + Punctuation::Bracketed((change > 0 ? "+" : "") + AsText(change));
}

/// "Gold:350(+100)", with what he has now.
std::string Gains(const Records<PropInfo> &items) {
	// The stock is read at this moment, so the gains must have been given before.
	std::vector<std::string> lines;
	for (const auto &item : items)
		lines.push_back(Format("{0}{1}{2}{3}", PropModule::GetPropName(item->Type, item->ID), Word(Words::Colon),
		                       BackpackModule::GetPropNum(item->Type, item->ID),
		                       Punctuation::Bracketed("+" + AsText(item->Num))));
	return Join(lines, "  ");
}

} // namespace

void PVPSettlePanel::Init(std::shared_ptr<NewFightData> fightData, Shared<Json> kept, int Result) {
	// Must follow the opening directly, since Frame reads the answer through the pointer set here.
	fought = {Result, 0, std::move(fightData), NewFightType::野王争霸赛_PVP挑战};
	answer = std::move(kept);
	Refresh();
}

void PVPSettlePanel::Frame() {
	if (!isTold && !answer->IsNull()) Refresh();
}

void PVPSettlePanel::Refresh() {
	isTold = !answer->IsNull();
	mayBringMore = !isTold;
	Records<PropInfo> items = ArenaRewards::Of(*answer, fought.IsWon());
	std::string view = fought.IsWon() ? "Win" : "Fail";
	if (fought.IsWon())
		ShowWin(ScoreLine(*answer), items);
	else
		ShowLoss(ScoreLine(*answer), LinksOfChallenges);
	SetText(view + "/Center/T1", Word(IsOver));
	At(view + "/Title/Desc")->Show(true); // also why a victory does not count
	std::string reason = fought.IsWon() || !fought.data ? "" : RoundsAreOver(*fought.data);
	// Until the answer comes, a waiting text stands here; an answer that carries a text of its own
	// is shown instead of the gains.
	std::string outcome = !isTold ? Word(IsAwaited) : answer->Text().empty() ? Gains(items) : answer->AsText();
	SetText(view + "/Title/Desc", (reason.empty() ? "" : reason + "\n") + outcome);
}

void PVPSettlePanel::OnClose() {
	SettlePanel::OnClose();
	Open<WildKingMainPanel>();
	DailyBuff::DailyBuffModule::PushDailyBuff(fought.IsWon() ? DailyBuff::PushUIEnum::争霸赛胜利
	                                                         : DailyBuff::PushUIEnum::争霸赛失败);
	// If the answer is still out, there is no bounty to take yet; Grant will then show it with
	// everything else, as the fight's screen is gone.
	IslandAssassin::IslandAssassin::ShowBounty(ArenaRewards::TakeBounty());
}
