/*
 * Raises a message to the height its number gives and then counts real time. The name is read in
 * every frame, so a new number sets a new goal.
 */
#include "game/ui/effects/SuspensionMove.h"

#include "engine/base/Texts.h"
#include "engine/scene/Node.h"

#include <algorithm>

COMPONENT_NAME(SuspensionMove)

static constexpr float Between = 50;

// With a MaxY of 250, "1" rests at 250, "2" at 200 and "0" at 300.
float SuspensionMove::GetDestinationY() const { return float(MaxY) - Between * float(ToInt(node->name)) + Between; }

void SuspensionMove::Frame() {
	if (node->Dying()) return;
	if (hasArrived) rested += Clock::RealStep();
	Vec3 place = node->LocalPos();
	if (float rest = GetDestinationY(); place.y < rest)
		return node->SetLocalPos({place.x, std::min(place.y + float(Speed) * Clock::RealStep(), rest)});
	hasArrived = true;
	// Messages below MaxY wait their turn, however long they have rested.
	if (rested <= WaitTime || place.y < float(MaxY)) return;
	// Called through a copy, so the handler may replace the event while it runs.
	if (auto event = SuspensionMoveEvent) event();
	if (node->name == "0") node->Remove();
}
