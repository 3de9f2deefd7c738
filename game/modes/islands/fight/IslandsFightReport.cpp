/*
 * Reports a finished island fight to the service, then to the statistics and the tasks, and saves
 * at the end.
 */
#include "game/fight/engine/FightSimulation.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/TaskEvents.h"

static void SendResult(FightSimulation &fight) {
	bool won = fight.FightResult == FightSimulation::Won;
	// The outcome picks the side, so a victory reports the damage of another side than a defeat
	// does.
	int lost = FightSimulation::GetReceivedDamage(fight.fightData->Side(won));
	// The settle panel is given this same ResultCallBackData and reads the service's answer from
	// it.
	IslandsPlunder::IslandsPlunder::ReportChallengeResult(fight.FightResult, fight.RoundNum, lost,
	                                                      IslandsPlunder::ChallengeType(fight.otherPara),
	                                                      fight.ResultCallBackData);
	TalkingDataMoudle::GameMonitorByKeyValuePair("群岛掠夺", won ? "挑战成功" : "挑战失败", "*");
	TaskEvents::UpdateTaskbarState_Type247(fight.FightResult);
	PurchaseDropModule::SaveNow(); // the island is his, whatever happens now
}

static const FightSimulation::Report report(NewFightType::群岛掠夺, "群岛掠夺", SendResult);
