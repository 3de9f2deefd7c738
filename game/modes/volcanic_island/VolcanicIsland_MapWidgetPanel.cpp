/*
 * Tells an element's stories, gives its first gift and takes its price. Init leads to Unlock, at
 * once or after the first story, and the button leads to Submit. Both work on the table row and
 * the saved state alone, so they need no open pop-up.
 */
#include "game/modes/volcanic_island/VolcanicIsland_MapWidgetPanel.h"

#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/modes/volcanic_island/riddles/IslandElement.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "tables/part_respond_event_def.h"

namespace VolcanicIsland {

COMPONENT_NAME(VolcanicIsland_MapWidgetPanel)

using Row = CSV::part_respond_event_def;
static ElementCost PriceOf(const Row &row) { return {row, ElementBag::Backpack()}; }

void VolcanicIsland_MapWidgetPanel::Init(MapWidgetNature &widgetNature) {
	constexpr int OnlyKind = 1;
	if (!Present(&widgetNature)) return;
	if (Truncate(row->type_para1()) != OnlyKind) return Close();
	ShowFirst();
	int firstStory = Truncate(row->type_para2()), everyStory = Truncate(row->type_para3());
	// The first story holds the unlocking back until it is told, and the story for every visit is
	// left out this time. Row and state are captured by themselves, as the pop-up may be closed by
	// then.
	if (!state->IsUnLock && firstStory > 0)
		return ArrivalPlots::Tell(firstStory, [state = state, row = row] { Unlock(*row, *state); });
	Unlock(*row, *state);
	if (everyStory > 0) ArrivalPlots::Tell(everyStory);
}

void VolcanicIsland_MapWidgetPanel::ShowFirst() {
	SetText("Tips", DescFormat::GetDesc(row->tips1()));
	if (!IsFree()) ShowCost(PriceOf(*row));
}

void VolcanicIsland_MapWidgetPanel::Unlock(const Row &row, MapWidgetNature &state) {
	state.IsUnLock = true;
	if (!PriceOf(row).Exists()) state.SetIsUse(true);
	// A first entry below 1 means no gift. IsDrop is set before the giving, so a second look
	// brings nothing more.
	if (state.IsDrop || row.type_para4().empty() || row.type_para4()[0] < 1) return;
	state.IsDrop = true;
	IslandElement::Give(DropModule::AnalysisDrop_3(row.type_para4()[0], 1), IslandElement::YouGet);
}

bool VolcanicIsland_MapWidgetPanel::Submit(const Row &row, MapWidgetNature &state) {
	// Checked before anything is taken: a refusal leaves backpack and element as they were.
	if (!PriceOf(row).Check()) return false;
	PriceOf(row).Take();
	IslandElement::Reward(row, IslandElement::YouGet);
	MapElementModule::Complete(state);
	MapElementModule::ReportVolcano(row);
	return true;
}

void VolcanicIsland_MapWidgetPanel::OnClickBtn() {
	if (IsFree() || state->IsUse()) return Close();
	if (!Submit(*row, *state)) return;
	std::string end = DescFormat::GetDesc(row->desc_end());
	// A "0" in the table stands for no closing text, just as an empty one does.
	if (end.empty() || end == "0") return Close();
	ShowCostLine("");
	SetText("Tips", "");
	ShowTexts(row->desc_end(), row->button_end());
}

} // namespace VolcanicIsland
