/*
 * Keeps a home building's life bar in step with its record and, once the life is gone, shows ruins
 * and has the home building obstacles set anew.
 */
#include "game/home/invasion/units/buildings/HomeBuildAI.h"

#include "game/app/media/LoadSprite.h"
#include "game/home/invasion/rules/HomeObstacles.h"
#include "game/home/invasion/rules/InvasionRecords.h"

void HomeBuildAI::Init(std::shared_ptr<HomeBuildInfo> build) {
	ThisHomeBuildInfo = std::move(build);
	Embody(ThisHomeBuildInfo.get());
}

void HomeBuildAI::Frame() {
	if (StandsStill() || IsDead) return;
	lifeFill->fill.amount = InvasionRecords::LifeShare(*ThisHomeBuildInfo);
	if (ThisHomeBuildInfo->Hp > 0) return;
	ThisHomeBuildInfo->Hp = 0;
	// Ends the work of later frames, so the change to ruins happens once.
	IsDead = true;
	ShowPicture(LoadSprite::GetDevice("BuildRuins"));
	lifeBar->Show(false);
	HomeObstacles::Me->SetHomeBuildObstacles();
}
