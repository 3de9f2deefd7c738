#include "game/fight/engine/FightSimulation.h"
#include "game/modes/arena/ArenaRewards.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/arena/WildKingMainPanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/socket/NetworkRequestManager.h"
#include "game/save/PlayerData.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskEvents.h"

constexpr NewFightType Arena = NewFightType::野王争霸赛_PVP挑战;

/// A challenge counts when the game service has answered, which may be after its screen is gone. All that it brings
/// comes with that.
static void SendResult(FightSimulation &fight) {
	Json body = PVPModule::GetScoreData(Arena, fight.FightResult, fight.RoundNum);
	auto count = [kept = fight.ResultCallBackData, result = fight.FightResult](const Json &answer) {
		*kept = answer;
		if (!answer.IsObject()) return;
		PVPModule::AnalysisRankData(Arena, answer);
		ArenaRewards::Grant(answer, result == FightSimulation::Won);
		PlayerData::Me->eventHappenTimes->PVPTimes++;
		TaskEvents::UpdateTaskbarState_Type243(result);
		// The Summit lets in whoever has a place here, and was perhaps told a moment ago that he has none.
		if (auto &summit = NetServices::NetworkRequestManager::Instance->peakPVPRequest) summit->ClearCache();
		PurchaseDropModule::SaveNow();
		if (WildKingMainPanel::Me) WildKingMainPanel::Me->AskForState(); // he is back there already
	};
	ServicesDataMethod::ReportChallengeResult(body, count);
}

static const FightSimulation::Report report(Arena, "野王争霸赛_PVP挑战", SendResult);
