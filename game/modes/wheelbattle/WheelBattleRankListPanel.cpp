#include "game/modes/wheelbattle/WheelBattleRankListPanel.h"

#include "game/app/Words.h"

namespace WheelBattle {

COMPONENT_NAME(WheelBattleRankListPanel)

void WheelBattleRankListPanel::Created() {
	RankScreen::Created();
	SetText("Content/Desc", Word(Words::HigherIsBetter));
}

Vec3 WheelBattleRankListPanel::GetGuidePosition(int GuideID) const {
	return PositionOf(GuideID == 3104 ? At("Content/Ret") : NodeRef());
}

} // namespace WheelBattle
