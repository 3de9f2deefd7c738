/*
 * Moves the alpha of an image or a whole group at a steady, signed speed to its target, sets it
 * exactly there and then calls back.
 */
#include "game/ui/tweens/AlphaChanges.h"

#include "engine/scene/Node.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Image.h"

COMPONENT_NAME(AlphaChanges)

float &AlphaChanges::Alpha() { return usesGroup ? node->Find<Group>("")->alpha : node->Find<Image>("")->color.a; }

void AlphaChanges::Init(float from, float to, float seconds, bool useGroup, std::function<void()> callback) {
	if (m_IsActive) return;
	usesGroup = useGroup;
	// Must come before Alpha(), which looks for the group.
	if (usesGroup && !node->Get<Group>()) node->Add<Group>();
	Alpha() = from;
	TargetAlpha = to;
	// From 1 to 0 in 0.5 seconds gives -2. A speed of 0 makes the next Frame() jump to the target
	// and end.
	ChangeSpeed = seconds > 0 ? (to - from) / seconds : 0;
	EndCallback = std::move(callback);
	m_IsActive = true;
}

void AlphaChanges::Stop() {
	m_IsActive = false;
	EndCallback = {};
}

void AlphaChanges::Frame() {
	if (!m_IsActive) return;
	float &alpha = Alpha();
	if (ChangeSpeed > 0 ? alpha < TargetAlpha : ChangeSpeed < 0 && alpha > TargetAlpha) {
		alpha += ChangeSpeed * Clock::RealStep();
		return;
	}
	m_IsActive = false;
	alpha = TargetAlpha;
	// A copy, since the callback may call Init() and so replace EndCallback while it runs.
	if (auto ended = EndCallback) ended();
}
