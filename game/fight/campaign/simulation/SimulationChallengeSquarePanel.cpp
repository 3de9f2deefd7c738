/*
 * Lines up a practice fight against a formation received as Json. Init keeps that formation,
 * because the enemy side is built from it again when the fight starts.
 */
#include "game/fight/campaign/simulation/SimulationChallengeSquarePanel.h"

#include "game/app/Words.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/units/PetData.h"

COMPONENT_NAME(SimulationChallengeSquarePanel)
SCREEN(SimulationChallengeSquarePanel, .hidesHealth = true, .hasMusic = true)

void SimulationChallengeSquarePanel::Init(Json formation) {
	// Stored before InitFightData, so that it is there whenever InitMonsterUnit reads it.
	battleFormation = std::move(formation);
	newFightType = NewFightType::模拟挑战;
	projectionType = PetProjectionType::模拟挑战;
	heroPart = HeroPart::Removable;
	isFullHP = true;
	lineUp.PetLimitNum = 5;
	At("Level")->Show(false);
	InitFightData();
}

void SimulationChallengeSquarePanel::InitMonsterUnit() {
	// This can run more than once on the same fight data, so the enemies of an earlier call are
	// removed first.
	newFightData->MonsterSquareDic.Clear();
	PVPModule::AnalysisSquareData(*newFightData, battleFormation);
	NewFightUnitCode::InitMatrices(*newFightData);
}

void SimulationChallengeSquarePanel::OnClickFightBtn() {
	if (!IsHaveHeroUnit()) return Toast(Words::NobodyFights);
	InitMonsterUnit();
	// Has to follow InitMonsterUnit, which replaces the enemy units; buffs given to them earlier
	// would be lost.
	DailyBuff::DailyBuffModule::InitUnitDailyBuff(*newFightData);
	// Clears the pets' places for this type of line-up, so the next practice does not begin with
	// them.
	PetData::PetAllDownByType(projectionType);
	StartFight(0, newFightType);
}
