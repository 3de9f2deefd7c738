/*
 * Ends an island element on behalf of a riddle: its table row supplies the drop, its map state is
 * marked, and the items won are handed over and listed. The calls are static and keep no state, so
 * a riddle makes its own checks first. An id without a row gives no drop, and one without a map
 * state is not marked.
 */
#include "game/modes/volcanic_island/riddles/IslandElement.h"

#include "game/app/Words.h"
#include "game/items/DropModule.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/LoadPanel.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_event_def.h"

namespace VolcanicIsland {

void IslandElement::Solve(int id, int title) {
	if (auto *row = CSV::part_respond_event_def::Get(id)) Reward(*row, title);
	Complete(id);
}

void IslandElement::Complete(int id) {
	if (auto state = MapInfoModule::FindMapWidgetNature(id)) MapElementModule::Complete(*state);
}

void IslandElement::UseUp(int id) {
	if (auto state = MapInfoModule::FindMapWidgetNature(id)) state->SetIsUse(true);
}

void IslandElement::Reward(const CSV::part_respond_event_def &row, int title) {
	// The first entry decides: an empty list, or a first entry of 0 or less, gives nothing.
	CSV::Ints drops = row.type_para5();
	if (!drops.empty() && drops[0] > 0) Give(DropModule::AnalysisDrop_3(std::vector<int>(drops), 1), title);
}

void IslandElement::Give(const Records<PropInfo> &items, int title) {
	if (items.empty()) return;
	// The items are added before the list opens, so they are given even if no panel comes up.
	DropModule::AddDropProp(items, false, 1);
	if (auto list = Open<ShowRewardPanel>()) list->Init(Word(title), items, 0, "", {});
}

void IslandElement::Report(const char *what, const char *value) {
	TalkingDataMoudle::GameMonitorByKeyValuePair("火山岛", what, value);
}

} // namespace VolcanicIsland
