#include "game/ui/effects/SuspensionMove.h"

#include "engine/base/Texts.h"
#include "engine/scene/Node.h"

COMPONENT_NAME(SuspensionMove)

static constexpr float Between = 50;

float SuspensionMove::GetDestinationY() const { return float(MaxY) - Between * float(ToInt(node->name)) + Between; }

void SuspensionMove::FixedFrame() {
	if (node->Dying()) return;
	float y = node->LocalPos().y;
	if (y < GetDestinationY()) {
		node->SetLocalPos({0, y + float(Speed) * Clock::FixedStep});
		return;
	}
	if (WaitST == 0) WaitST = Clock::Game();
	if (Clock::Game() - WaitST <= WaitTime || y < float(MaxY)) return;
	if (auto event = SuspensionMoveEvent) event();
	if (node->name == "0") node->Remove();
}
