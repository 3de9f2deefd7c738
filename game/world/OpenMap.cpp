#include "game/world/OpenMap.h"

#include "game/home/invasion/HomePanel.h"
#include "game/modes/volcanic_island/VolcanicIslandMapPanel.h"
#include "game/world/scenes/SceneMapPanel.h"

template<class Use> static void WithMap(Use use) {
	if (SceneMapPanel::Me)
		use(SceneMapPanel::Me);
	else if (HomePanel::Me)
		use(HomePanel::Me);
	else if (VolcanicIslandMapPanel::Me)
		use(VolcanicIslandMapPanel::Me);
}

void OpenMap::SetWidgetIDList() {
	WithMap([](auto &map) { map->SetWidgetIDList(); });
}

void OpenMap::InitWidgetList() {
	WithMap([](auto &map) { map->InitWidgetList(); });
}
