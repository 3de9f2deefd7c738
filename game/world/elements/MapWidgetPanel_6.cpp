/*
 * Completes an element as soon as it is presented; both buttons close the pop-up, and for one
 * element this also carries the city's story on.
 */
#include "game/world/elements/MapWidgetPanel_6.h"

#include "game/ui/Screen.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/story/ScenePuzzles.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/part_respond_event_def.h"

COMPONENT_NAME(MapWidgetPanel_6)
SCREEN(MapWidgetPanel_6, .taps = Screen::Guided, .parts = {{"Cost", Screen::Free}})

void MapWidgetPanel_6::Init(MapWidgetNature &widgetNature) {
	if (!Present(&widgetNature)) return;
	MapElementModule::Complete(*state);
	// Compares which object it is, not what it contains: the story is noted if this is the very
	// state that MapInfoModule keeps for the row.
	if (state == MapInfoModule::StateOf(*row)) MapElementModule::NoteStory(*row);
}

void MapWidgetPanel_6::OnColse() {
	Close();
	if (row && row->id() == WidgetIds::FireFind) ScenePuzzles::GoOnWithCityStory();
}
