#include "game/modes/worldboss/BossOfWorldExchangePanel.h"

#include "game/ui/Screen.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(BossOfWorldExchangePanel)
SCREEN(BossOfWorldExchangePanel, .taps = Screen::Guided, .parts = {{"GuideBox", Screen::Free}})

static constexpr int AtGoods = 3010, AtReturn = 3011; // steps of the arena's tutorial

void BossOfWorldExchangePanel::Created() {
	PointsStoreView::Created();
	OnClick("GuideBox/3010", [this] {
		if (GuidePanel::Me) GuidePanel::Me->OnClickGuide(GetGuidePosition(AtGoods));
		At("GuideBox")->Show(false);
	});
}

void BossOfWorldExchangePanel::Init(ThePointsStoreType type, bool isFinishGuide) {
	At("GuideBox")->Show(type == ThePointsStoreType::PVP挑战 && !isFinishGuide && GuidePanel::Me);
	ShowStore(int(type));
}

Vec3 BossOfWorldExchangePanel::GetGuidePosition(int GuideID) const {
	if (GuideID == AtGoods) return PositionOf(At("GuideBox/3010"));
	return GuideID == AtReturn ? PositionOf(At("Ret")) : PositionOf({});
}
