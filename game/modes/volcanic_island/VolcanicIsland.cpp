/*
 * Keeps how far the player has come on the island and works out what follows from it: which scenes
 * are open, which herd events show and what a used element tells. Progress is one number,
 * currentSceneID, which AreaIsUnlock and Passed raise but do not lower. A won fight comes in
 * through EventPass, which makes nests and chests usable again, and the herd counts held by
 * Monster then decide what EventIsShow lets through. The riddle draws keep a valid saved draw, so
 * they can be called repeatedly.
 */
#include "game/modes/volcanic_island/VolcanicIsland.h"

#include "engine/base/Random.h"
#include "game/app/Util.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/units/Monster.h"
#include "game/world/OpenMap.h"
#include "game/world/places/islands/SudokuRiddle.h"
#include "game/world/scenes/EventDispCondition.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/herds/HerdTeam.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/instance_def.h"
#include "tables/moire_def.h"

#include <algorithm>

namespace VolcanicIsland {

static const VolcanicIsland::Key key("volcanicIsland");

namespace {

enum Elements : int { RoostChest = 500026, NestChest = 500027, FirstAltar = 500019, LastAltar = 500021 };
enum Events : int {
	RoostFight = 20036,
	NestFight = 20037,
	FirstReveal = 20041,
	LastReveal = 20045,
	Guard = 20046,
	QuietNest = 20047
};
enum Herds : int { Roosting = 15099, Nesting = 15100 };

void MakeUsable(int element) {
	if (auto state = MapInfoModule::FindMapWidgetNature(element)) state->SetIsUse(false);
}

} // namespace

void VolcanicIsland::Loaded() {
	if (!IsScene(currentSceneID)) currentSceneID = FirstInstanceTabID; // what is passed opens the others again
}

bool VolcanicIsland::AreaIsUnlock(int areaID) {
	auto *scene = CSV::instance_def::Find(GetSceneID(areaID));
	if (!scene || !EventDispCondition::SceneIsDisp(*scene)) return false;
	// The minimum stops at the last scene, the maximum keeps what is open already: with the fifth
	// scene open, areaID 2 names the third and changes nothing.
	currentSceneID = std::max(currentSceneID, std::min(scene->id(), int(LastInstanceTabID)));
	return true;
}

void VolcanicIsland::Passed(int scene) {
	// Passing an early scene again takes nothing back, and passing the last one stays at the last.
	// The clamp needs currentSceneID within the range, which Loaded sees to.
	currentSceneID = std::clamp(scene + 1, currentSceneID, int(LastInstanceTabID));
}

void VolcanicIsland::EventPass(int EventID) {
	if (EventID == NestFight) {
		MakeUsable(WidgetIds::EmberNest);
		MakeUsable(NestChest);
		// The second herd moves in once the first is beaten. Its count lets EventIsShow offer
		// RoostFight, which in turn frees the roost's chest.
		AddRace(Roosting);
	}
	if (EventID == RoostFight) MakeUsable(RoostChest);
	if (EventID >= FirstReveal && EventID <= LastReveal) OpenMap::Refresh();
	TalkingDataMoudle::GameMonitorByKeyValuePair("火山岛", "完成事件", AsText(EventID));
}

int VolcanicIsland::HowToRefill(int widget) {
	enum : int { BeatItsOwner = 14120, TakeEggsFirst = 17823 };
	if (widget != WidgetIds::EmberNest && widget != NestChest && widget != RoostChest) return 0;
	// The roost's chest waits for either herd, because beating the nesting one brings the roosting
	// one.
	bool comes = Monster::GetRaceNum(Nesting) > 0 || (widget == RoostChest && Monster::GetRaceNum(Roosting) > 0);
	return comes ? BeatItsOwner : TakeEggsFirst;
}

bool VolcanicIsland::EventIsShow(int eventID) {
	bool isNesting = Monster::GetRaceNum(Nesting) > 0, isRoosting = Monster::GetRaceNum(Roosting) > 0;
	switch (eventID) {
	case QuietNest: return !isNesting && !isRoosting;
	case NestFight: return isNesting;
	case RoostFight: return isRoosting;
	default: return true;
	}
}

void VolcanicIsland::AddRace(int RaceID) { Monster::AddRace(RaceID); }

bool VolcanicIsland::HearsGuardFirst(const HerdTeam &team, std::function<void()> then) {
	constexpr int HerStory = 1111;
	if (team.EventID != Guard || worldMapLanNiPlot) return false;
	// The mark is set in the callback, so a story that never got that far is told again at the
	// next attack.
	ArrivalPlots::Tell(HerStory, [then = std::move(then)] {
		Instance->worldMapLanNiPlot = true;
		then();
	});
	return true;
}

void VolcanicIsland::InitSudokuInfo() {
	if (!SudokuRiddle::HasSolution(sudokuInfo.HintNumList))
		sudokuInfo.HintNumList = SudokuRiddle::Sums(SudokuRiddle::Draw());
}

void VolcanicIsland::InitSpectrumInfo() {
	constexpr int First = 13, Last = 16;
	int &variant = spectrumInfo.TabID;
	// A saved variant stays only if it lies within 13 to 16 and moire_def has a row for it.
	if (variant < First || variant > Last || !CSV::moire_def::Find(variant)) variant = Random::Range(First, Last + 1);
}

bool VolcanicIsland::IsFinishFourPigment() {
	constexpr int Pigments[] = {44, 45, 46, 47};
	return fourPigment = fourPigment || std::ranges::all_of(Pigments, [&](int pigment) {
		                     return Util::ArrayContain(makePigmentList, pigment);
	                     });
}

bool VolcanicIsland::IsFinishThreeAltar() {
	auto isUsed = [](int altar) {
		// An altar without a state counts as unused. Once threeAltar is set, an altar that becomes
		// usable again does not undo it.
		auto state = MapInfoModule::FindMapWidgetNature(altar);
		return state && state->IsUse();
	};
	bool all = true;
	for (int altar = FirstAltar; altar <= LastAltar; altar++) all = all && isUsed(altar);
	return threeAltar = threeAltar || all;
}

} // namespace VolcanicIsland
