/*
 * Uncovers the map around a moving unit and around places that callers name. Both ways erase
 * through the same scratch card, in world coordinates.
 */
#include "game/modes/expedition/ScratchFog.h"

#include "game/ui/pictures/ScratchCard.h"

COMPONENT_NAME(ScratchFog)

static constexpr float Stride = 40;          ///< between two wipes
static constexpr Vec3 AboveFeet{0, 0.8f, 0}; ///< where the unit looks out

void ScratchFog::Created() { scratchCard = node->Parent()->Parent()->Find<ScratchCard>("Fog/Image"); }

void ScratchFog::Frame() {
	Vec2 now = node->LocalPos();
	// An OldPoint of (0, 0) lets the first frame wipe before the unit has moved.
	if (OldPoint != Vec2() && Distance(now, OldPoint) <= Stride) return;
	OldPoint = now;
	scratchCard->Erase(node->WorldPos() + AboveFeet);
	scratchCard->Save();
}

void ScratchFog::InceptionScratchFog(Vec3 localPosition) {
	InceptionScratchFog_NoSave(localPosition);
	SaveSratch();
}

void ScratchFog::InceptionScratchFog_NoSave(Vec3 localPosition) {
	// Moving the marker turns the local position into the world position that Erase takes.
	NodeRef marker = node->Parent()->At("BuildItem");
	marker->SetLocalPos(localPosition);
	scratchCard->Erase(marker->WorldPos() + AboveFeet);
}

void ScratchFog::SaveSratch() { scratchCard->Save(); }
