/*
 * Arranges the line-up that the player keeps for the arena, on top of what SquareBase does.
 * Created sets the captions and the tutorial's boxes, and Init then stores the callback, the fight
 * type, the line-up's key and the limit of five pets before it calls InitFightData. The tutorial
 * asks GetGuidePosition where to point.
 */
#include "game/modes/arena/PVPSquarePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/ui/Screen.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(PVPSquarePanel)
SCREEN(PVPSquarePanel, .taps = Screen::Guided, .parts = {{"GuideBox", Screen::Free}}, .hidesHealth = true,
       .hasMusic = true)

void PVPSquarePanel::Created() {
	constexpr int Save = 2593; // a text
	SquareBase::Created();
	SetText("FightBtn/Text", Word(Save));
	PutStrongestFirst();
	At("Level")->Show(false);
	At("GuideBox")->Show(bool(GuidePanel::Me));
	for (int step : {3003, 3004})
		OnClick(Format("GuideBox/{0}", step), [this, step] {
			// The guide is told the place first, while the box still shows.
			if (GuidePanel::Me) GuidePanel::Me->OnClickGuide(GetGuidePosition(step));
			At(Format("GuideBox/{0}", step))->Show(false);
		});
}

void PVPSquarePanel::Init(std::function<void()> callback) {
	SquareCallback = std::move(callback);
	newFightType = NewFightType::野王争霸赛_PVP挑战;
	projectionType = PetProjectionType::PVP挑战;
	lineUp.PetLimitNum = 5;
	InitFightData();
}

Vec3 PVPSquarePanel::GetGuidePosition(int GuideID) const {
	if (GuideID == 3003 || GuideID == 3004) return PositionOf(At(Format("GuideBox/{0}", GuideID)));
	return GuideID == 3005 ? PositionOf(At("Ret")) : PositionOf({});
}
