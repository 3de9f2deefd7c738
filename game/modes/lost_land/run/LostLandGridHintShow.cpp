/*
 * Draws one box of the map and, for a while, the news that it was opened or raised. Show sets the
 * pictures and starts the hint; Frame ends it and takes the box off both lists of news in Land().
 * While no hint is up, the text belongs to a helper who stays there.
 */
#include "game/modes/lost_land/run/LostLandGridHintShow.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/lost_land/LostLandEvents.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/world/WorldRecords.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_grid_def.h"

COMPONENT_NAME(LostLandGridHintShow)

void LostLandGridHintShow::Show(int box) {
	enum : int { Opened = 1682, Raised };
	BoxID = box;
	auto *row = CSV::lostland_grid_def::Get(box);
	if (!row) return;
	auto *event = LostLandEvents::Of(box);
	bool isLocked = LostLandModule::IsLocked(*row);
	Find<Image>("")->sprite = LoadSprite::GetLostLandRes("EventColor_" + AsText(LostLandModule::GetBoxLv(box)));
	auto sign = Find<Image>("Image");
	sign->node->Show(isLocked || event);
	// The lock hides the event, whose type is only read when the box is open.
	if (isLocked || event)
		sign->sprite = LoadSprite::GetLostLandRes(isLocked ? "Lock" : "EventType_" + AsText(event->event_type()));

	bool isOpened = WorldRecords::Has(Land().NewSkillUnLockList, box);
	bool isRaised = WorldRecords::Has(Land().NewSkillLvUpBoxList, box);
	// If the box is on both lists, the opening is what is told.
	SetText("Text", isOpened || isRaised ? Word(isOpened ? Opened : Raised) : "");
	HintShowST = isOpened || isRaised ? Clock::Game() : 0;
}

/// A helper who stays there shows whether his time is over.
void LostLandGridHintShow::ShowStay() {
	enum : int { Over = 1699, Busy };
	if (auto handyman = HandyManModule::GetLostLandHandyman(BoxID))
		SetText("Text", Word(HandyManModule::GetLostLandNeedTime(*handyman) < 0 ? Over : Busy));
}

void LostLandGridHintShow::Frame() {
	constexpr double HintTime = 5;
	// The helper's text waits until the hint is gone, as both use the same label.
	if (HintShowST == 0) return ShowStay();
	if (Clock::Game() - HintShowST <= HintTime) return;
	HintShowST = 0;
	SetText("Text", "");
	// The news is struck off only after its full five seconds, so a map closed earlier tells it
	// again the next time Show runs. Without this each later Show would repeat it.
	std::erase(Land().NewSkillUnLockList, BoxID);
	std::erase(Land().NewSkillLvUpBoxList, BoxID);
}
