#include "game/modes/wheelbattle/WheelBattleRankListPanel.h"

#include "game/app/Words.h"

namespace WheelBattle {

COMPONENT_NAME(WheelBattleRankListPanel)

void WheelBattleRankListPanel::Created() {
	constexpr int StartsAfresh = 2604; // a text
	RankScreen::Created();
	SetText("Content/Desc", Word(StartsAfresh));
}

Vec3 WheelBattleRankListPanel::GetGuidePosition(int GuideID) const {
	return PositionOf(GuideID == 3104 ? At("Content/Ret") : NodeRef());
}

} // namespace WheelBattle
