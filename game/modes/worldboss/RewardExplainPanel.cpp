/*
 * Lists the coins for each band of places, one entry per quantity in the settings.
 */
#include "game/modes/worldboss/RewardExplainPanel.h"

#include "game/modes/worldboss/BossOfWorldModule.h"
#include "tables/Boss_of_World_def.h"

COMPONENT_NAME(RewardExplainPanel)

void RewardExplainPanel::FirstFrame() {
	Clear();
	auto *row = BossOfWorldModule::Settings();
	// The row is tested before its size is read, so without settings the list stays empty.
	for (int band = 0; row && band < row->rank_drop_quantity().size(); band++)
		Add(PlacesOf(Usual, band),
		    {std::make_shared<PropInfo>(PropInfo{
		        .ID = row->rank_drop_id(), .Type = row->rank_drop_type(), .Num = row->rank_drop_quantity()[band]})});
}
