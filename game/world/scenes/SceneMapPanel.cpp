#include "game/world/scenes/SceneMapPanel.h"

#include "engine/ui/Image.h"
#include "game/app/LoadSprite.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(SceneMapPanel)

void SceneMapPanel::Created() {
	Me = this;
	Find<Image>("Image")->sprite = LoadSprite::GetMap(PlayerData::GetHero()->MoveState.MapID);
}

void SceneMapPanel::FirstFrame() {
	if (!GuidePanel::Me) TimeSchedule::UpdateFunction();
}

/// Nothing can be caught on scenes yet.
void SceneMapPanel::UseSpecialProp(int, int, std::function<void(bool)> callback) {
	LoadPanel::TellNotOpen();
	callback(false);
}
