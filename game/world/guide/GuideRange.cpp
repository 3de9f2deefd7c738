#include "game/world/guide/GuideRange.h"

#include "engine/base/Texts.h"
#include "game/fight/campaign/NewFightSquarePanel.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/items/BackpackModule.h"
#include "game/modes/arena/ChallengesSystemData.h"
#include "game/modes/arena/WildKingMainPanel.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/volcanic_island/VolcanicIsland_ViticulturePanel.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/world/WorldRecords.h"

#include <climits>
#include <iterator>

using WorldRecords::Progress;

namespace {

/// Back to where the player was before the feature began to explain itself.
void Return() { Progress().GuideID = Progress().OldGuideID; }

template<bool ExplorationSchedule::*done> void FinishFeature(bool) {
	Progress().*done = true;
	Return();
}

void FinishStart(bool isPass) {
	if (isPass)
		Progress().GuideID = GuideRange::MaxStartGuide + 1;
	else
		FileSaveData::Me->GSystem.IsCanPassGuild = true;
}

/// The player has not placed the tower yet, so it is put where the tutorial would have led him; then the first
/// invasion is over at once.
void DefendHome() {
	constexpr int Tower = 2200, X = 23, Y = 21;
	if (HomePanel::Me) HomePanel::Me->CancelPlace();
	if (!DefendBuildModule::Place(Tower, X, Y)) DefendBuildModule::Add(DefendBuildModule::Create(Tower, X, Y));
}

void FinishHome(bool isPass) {
	constexpr int Last = GuideRange::MaxHomeGuide;
	if (!isPass) return;
	int &step = Progress().GuideID;
	if (step < Last) {
		DefendHome();
		HomeInvasionModule::BeginRun();
	}
	if (step <= Last && PlayerData::Me->homeInvasion->InvasionIsHappen) HomeInvasionModule::InvasionSettle();
	step = Last + 1;
}

void FinishLineUp(bool) {
	GameInfoData::Me->newFightTypeSystem->IsFinishSquareGuide = true;
	Return();
	if (NewFightSquarePanel::Me) NewFightSquarePanel::Me->GuideEndHint();
}

void FinishFight(bool) {
	GameInfoData::Me->newFightTypeSystem->IsFinishFightGuide = true;
	Return();
}

void FinishPuzzle(bool isPass) {
	Progress().IsLookPuzzel1Guide = true;
	if (isPass)
		Return();
	else
		Progress().GuideID = GuideRange::MaxStartGuide + 1;
}

void FinishArena(bool) {
	auto &arena = GameInfoData::Me->ChallengesSystemDataDic["10"];
	if (!arena) arena = std::make_shared<ChallengesSystemData>();
	arena->isFinishGuide = true;
	Return();
	if (WildKingMainPanel::Me) WildKingMainPanel::Me->GuideFinish();
}

void FinishWheelBattle(bool) {
	WheelBattle::WheelBattle::Instance->isFinishGuide = true;
	Return();
}

void FinishVineyard(bool isPass) {
	VolcanicIsland::VolcanicIsland_ViticulturePanel::FinishGuide(isPass);
	Return();
}

void FinishIslands(bool) {
	IslandsPlunder::IslandsPlunder::Instance->isElimimateGuide = true;
	Return();
}

using P = GuidePositions;
using R = GuideRange;
using S = ExplorationSchedule;
constexpr GuideRange Ranges[] = {
    {100, R::MaxStartGuide, &P::GetStartGuidePosition, FinishStart},
    {200, R::MaxHomeGuide, &P::GetHomeGuidePosition, FinishHome},
    {300, R::MaxLostLandGuide, &P::GetLostLandGuidePosition, FinishFeature<&S::IsFinishLostLandGuide>},
    {400, R::MaxArtifactGuide, &P::GetArtifactPosition, FinishFeature<&S::IsLookArtifactShow>},
    {500, R::MaxForeverEquipGuide, &P::GetForeverEquipPosition, FinishFeature<&S::IsFinishForeverEquipGuide>},
    {600, R::MaxMiningGuide, &P::GetMiningPosition, FinishFeature<&S::IsFinishMiningGuide>},
    {1010, R::MaxSquareGuide, &P::GetFightPosition, FinishLineUp},
    {2000, R::MaxFightGuide, &P::GetFightPosition, FinishFight},
    {2007, R::MaxPuzzle1EndGuide, &P::GetPuzzle1EndGuidePosition, FinishPuzzle},
    {2010, R::MaxOpenPuzeele1Guide, &P::GetOpenPuzzle1GuidePosition, [](bool) { Return(); }},
    {3020, R::MaxPVPGuide, &P::GetPVPGuidePosition, FinishArena},
    {3200, R::MaxWheelBattleGuide, &P::GetWheelBattleGuide, FinishWheelBattle},
    {3300, R::MaxViticulturePanelGuide, &P::GetVolcanicIslandGuide, FinishVineyard},
    {5000, R::MaxIslandElimimateGuide, &P::GetIslandElimatePosition, FinishIslands},
    {INT_MAX, INT_MAX, nullptr, [](bool) { Return(); }},
};

} // namespace

const GuideRange &GuideRange::Of(int GuideID) {
	const GuideRange *range = Ranges;
	while (GuideID >= range->end && range + 1 != std::end(Ranges)) range++;
	return *range;
}
