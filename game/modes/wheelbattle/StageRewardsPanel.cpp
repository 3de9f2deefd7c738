/*
 * Fills one list of rewards from two sources: the table, for what each stage of a layer can bring,
 * or the line-ups that have just earned something. Both ways clear the rows before they add their
 * own.
 */
#include "game/modes/wheelbattle/StageRewardsPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/modes/wheelbattle/WheelStages.h"
#include "tables/wheel_battle_def.h"

namespace WheelBattle {

COMPONENT_NAME(StageRewardsPanel)

namespace {
enum : int { Storey = 1783, Gains = 2067, ForYourLineUps = 2757, StageIs = 2758, OfStorey = 2759 };
}

void StageRewardsPanel::Init(int layer) {
	Clear();
	SetText("Title", Format(Word(OfStorey), layer));
	SetText("TopTitle/1", Word(Storey));
	SetText("TopTitle/2", Word(Gains));
	// Takes the same two table values as the grant in Suggestions.cpp, so what is announced and
	// what is paid follow one table.
	for (auto *stage : WheelStages::GetLayerAllLevel(layer))
		Add(DescFormat::GetDesc(stage->name()),
		    DropModule::AnalysisDrop_3(stage->suggest_drop_id(), stage->suggest_reward_coefficient()));
}

// Only shows the items; they have been added to the player's belongings before they get here.
void StageRewardsPanel::Init(const std::vector<Suggestions::Earned> &earned) {
	Clear();
	SetText("Title", Word(ForYourLineUps));
	SetText("TopTitle/1", Word(Storey));
	SetText("TopTitle/2", Word(Gains));
	for (const auto &[layer, level, items] : earned) Add(Format(Word(StageIs), layer, level), items);
}

} // namespace WheelBattle
