#include "game/modes/arena/PVPSettlePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/modes/arena/ArenaRewards.h"
#include "game/modes/arena/WildKingMainPanel.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(PVPSettlePanel)

namespace {

enum Texts : int { Score = 2597 };

/// "Score:120(+5)"
std::string ScoreLine(const Json &answer) {
	if (answer.IsNull()) return "";
	int change = answer["addScore"].Int();
	std::string sign = change > 0 ? "+" : change == 0 ? "-" : "";
	return Format("{0}{1}{2}({3}{4})", Word(Score), Word(Words::Colon), answer["score"].Int(), sign, change);
}

} // namespace

void PVPSettlePanel::Init(std::shared_ptr<NewFightData> fightData, const Json &answer, int Result) {
	fought = {Result, 0, std::move(fightData), NewFightType::野王争霸赛_PVP挑战};
	Records<PropInfo> items = ArenaRewards::Of(answer, fought.IsWon());
	if (fought.IsWon()) {
		ShowWin(ScoreLine(answer), items);
		return SetText("Win/Center/T1", "");
	}
	ShowLoss(ScoreLine(answer), LinksOfChallenges);
	std::string got;
	for (const auto &item : items) got += Format("{0}+{1}  ", PropModule::GetPropName(item->Type, item->ID), item->Num);
	SetText("Fail/Center/T1", "");
	SetText("Fail/Title/Desc", got);
}

void PVPSettlePanel::OnClose() {
	SettlePanel::OnClose();
	Open<WildKingMainPanel>();
	DailyBuff::DailyBuffModule::PushDailyBuff(fought.IsWon() ? DailyBuff::PushUIEnum::争霸赛胜利
	                                                         : DailyBuff::PushUIEnum::争霸赛失败);
	IslandAssassin::IslandAssassin::BountyOrderDrop(IslandAssassin::IslandAssassin::BountyOrderDropType::争霸赛,
	                                                fought.IsWon());
}
