/*
 * Shows the picture of the monster that the relic's punishment event names, and starts the fight
 * when it is tapped; only a win finishes the relic.
 */
#include "game/modes/exploration/lava/LavaRelic4Panel.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"

namespace NewMap_2::LavaMap {

COMPONENT_NAME(LavaRelic4Panel)

void LavaRelic4Panel::Created() {
	Begin(4);
	// Begin has closed the panel in this case, and GetErrorEvent below reads the row.
	if (!lavaRelicData->lava_Relic_Def) return;
	auto *event = CSV::survive_instance_event::Find(lavaRelicData->GetErrorEvent());
	auto *guardian = event ? CSV::survive_monster_def::Find(event->event_target()) : nullptr;
	if (guardian) Find<Image>("Content/Monster")->sprite = LoadSprite::GetUnitPicture(guardian->res_id());
	OnClick("Content/Monster", [this] {
		Fight([this](bool isWon) {
			if (!isWon) return;
			LoadPanel::ClosePanel(node);
			Finish();
		});
	});
}

} // namespace NewMap_2::LavaMap
