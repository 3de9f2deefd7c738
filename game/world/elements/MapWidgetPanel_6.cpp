#include "game/world/elements/MapWidgetPanel_6.h"

#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/PlotStoryPanel.h"
#include "game/ui/ListenMouseClick.h"
#include "game/world/scenes/MapInfoModule.h"
#include "tables/part_respond_event_def.h"

COMPONENT_NAME(MapWidgetPanel_6)

/// The element from which the city in the fog is first seen, and the story of that.
static constexpr int CityLights = 400012, CityAppears = 103;

static void GoOnWithCityStory() {
	const TechnologySystem &city = *GameInfoData::Me->technologySystem;
	if (!city.IsLookOpenHlot) {
		if (auto story = Open<HintPlotPanel>()) story->Init(CityAppears, 0, HintPlotType::科技迷城开场剧情一段);
	} else if (!city.IsShowPlotStory) {
		Open<PlotStoryPanel>();
	}
}

void MapWidgetPanel_6::Init(int ID) {
	if (!Present(MapInfoModule::GetMapWidgetNature(ID))) return;
	MapElementModule::Complete(*state);
	MapElementModule::NoteStory(*row);
}

void MapWidgetPanel_6::Init(MapWidgetNature &widgetNature) {
	if (Present(&widgetNature)) MapElementModule::Complete(*state);
}

void MapWidgetPanel_6::OnColse() {
	if (!ListenMouseClick::GetButtonIsCanClick()) return;
	Close();
	if (row && row->id() == CityLights) GoOnWithCityStory();
}
