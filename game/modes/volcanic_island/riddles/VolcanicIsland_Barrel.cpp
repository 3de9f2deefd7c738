/*
 * Gives the base barrel four recipes, one for each powder, which share the same glue, and follows
 * up what was made. Created fills the recipes and hands them to Init, while Converted shows,
 * records and reports the pigments.
 */
#include "game/modes/volcanic_island/riddles/VolcanicIsland_Barrel.h"

#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/volcanic_island/riddles/IslandElement.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"
#include "tables/part_respond_event_def.h"

namespace VolcanicIsland {

COMPONENT_NAME(VolcanicIsland_Barrel)

void VolcanicIsland_Barrel::Created() {
	constexpr int WidgetID = 500014, Riddle = 106, FirstPowder = 40, LastPowder = 43, Material = 1, FishGlue = 10027;
	constexpr int FirstDrop = 713140; ///< a pigment for each powder
	Puzzle_Barrel::Created();
	auto *row = CSV::part_respond_event_def::Get(WidgetID);
	Puzzle::Conversion made{.name = row ? DescFormat::GetDesc(row->name()) : "",
	                        .constants = {{Material, FishGlue, 1}},
	                        .showsNeed = false};
	// Inputs and drops grow in step, so both have the same place for one recipe: powder 42 comes
	// third, with drop 713140 + 42 - 40 = 713142.
	for (int powder = FirstPowder; powder <= LastPowder; powder++) {
		made.inputs.push_back({Riddle, powder, 1});
		made.drops.push_back(FirstDrop + powder - FirstPowder);
	}
	Init(std::move(made));
}

void VolcanicIsland_Barrel::Converted(const Records<PropInfo> &pigments) {
	constexpr int PigmentMade = 123;
	for (auto &pigment : pigments) {
		std::string name = PropModule::GetPropName(pigment->Type, pigment->ID);
		Toast(Format(Word(Words::YouGet), name + "*" + AsText(pigment->Num)));
		// The task is told only when AddOnce accepts the pigment's ID, not for each further one of
		// the same kind.
		if (WorldRecords::AddOnce(VolcanicIsland::Instance->makePigmentList, pigment->ID))
			TaskbarModule::UpdateTaskbarState_Type122_N(PigmentMade);
		IslandElement::Report(conversion.name.c_str(), ("合成_" + name).c_str());
	}
}

} // namespace VolcanicIsland
