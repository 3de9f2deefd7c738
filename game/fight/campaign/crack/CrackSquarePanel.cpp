/*
 * Prepares a fight in the crack on top of SquareBase: Init sets the limits and loads the line-up,
 * and the fight button checks the conditions, places the monsters and starts. The try is only
 * checked here and is spent by CrackModule::Win, so a level can be fought repeatedly until it is
 * won.
 */
#include "game/fight/campaign/crack/CrackSquarePanel.h"

#include "game/app/Words.h"
#include "game/fight/campaign/crack/CrackChallenge.h"
#include "game/fight/campaign/crack/CrackModule.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/crack_def.h"

COMPONENT_NAME(CrackSquarePanel)
SCREEN(CrackSquarePanel, .hidesHealth = true, .hasMusic = true)

void CrackSquarePanel::Created() {
	SquareBase::Created();
	UpdateChains::dateChanged->Add(*this, [this] {
		CrackModule::Enter(); // he has a new try
		ShowTries();
	});
}

// The monsters come from `level`, but the name shown comes from the level chosen in the record.
// Callers pass currentLevel, which keeps the two in step.
void CrackSquarePanel::Init(int level) {
	levelID = level;
	isFullHP = true;
	lineUp.PetLimitNum = 5;
	projectionType = PetProjectionType::裂缝;
	InitFightData();
	SetText("Level", CrackModule::LevelName());
	ShowTries();
	TalkingDataMoudle::GameEventMonitorNullPara("塔楼-进入布阵界面");
}

void CrackSquarePanel::ShowTries() {
	SetText("Times", CrackModule::TriesText());
	ShowAsReady(At("FightBtn"), MayStart());
}

// Decides how the fight button looks. The click checks the same two conditions one by one, to tell
// the player which of them fails.
bool CrackSquarePanel::MayStart() const { return CrackModule::Record().times > 0 && IsHaveHeroUnit(); }

void CrackSquarePanel::InitMonsterUnit() {
	if (auto *level = CSV::crack_def::Get(levelID))
		NewFightTypeModule::InitMonsterUnit(*newFightData, level->monster_gather_id());
}

void CrackSquarePanel::OnClickFightBtn() {
	if (CrackModule::Record().times < 1) return Toast(Words::TriesUsedUp);
	if (!IsHaveHeroUnit()) return Toast(Words::NobodyFights);
	Commit();
	InitMonsterUnit();
	StartFight(0, NewFightType::裂缝);
	// The entrance is not needed during the fight; CrackSettlePanel opens it again when it closes.
	LoadPanel::ClosePanel("CrackChallengePanel");
}
