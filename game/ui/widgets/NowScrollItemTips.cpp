/*
 * Makes a scroll view settle on pages. Dragging, the buttons and the wheel only choose
 * targethorizontal, and Frame() eases the view towards it unless a drag is going on. Each of the
 * three also reports the page through getScrollItemTips. All of them wait until Frame() has worked
 * out the page positions.
 */
#include "game/ui/widgets/NowScrollItemTips.h"

#include "engine/scene/Node.h"
#include "engine/ui/Input.h"

#include <cmath>

COMPONENT_NAME(NowScrollItemTips)

void NowScrollItemTips::FirstFrame() { rect = node->Find<Scroll>(""); }

void NowScrollItemTips::Frame() {
	if (page.empty()) {
		int count = rect->Content()->Count();
		// Five children give 0, 0.25, 0.5, 0.75 and 1. A single one gets 0, which avoids dividing
		// by zero.
		for (int i = 0; i < count; i++) page.push_back(count > 1 ? float(i) / float(count - 1) : 0);
	}
	// Goes by the target, so the buttons change as soon as a turn begins.
	int shown = GetIndex(targethorizontal);
	if (before) before->Show(shown > 0);
	if (next) next->Show(shown + 1 < int(page.size()));
	if (isDrag) return;
	float now = rect->Position().x;
	// Takes a share of the remaining way: at 10 and a step of 0.02 seconds, a fifth each frame.
	rect->SetPosition({Lerp(now, targethorizontal, Clock::Step() * smooting), rect->Position().y});
}

int NowScrollItemTips::GetIndex(float posX) const {
	int nearest = 0;
	for (int i = 1; i < int(page.size()); i++)
		if (std::abs(page[i] - posX) < std::abs(page[nearest] - posX)) nearest = i;
	return nearest;
}

void NowScrollItemTips::Report(float position) {
	if (getScrollItemTips) getScrollItemTips(GetIndex(position));
}

void NowScrollItemTips::DragEnd(const PointerEvent &) {
	isDrag = false;
	if (page.empty()) return;
	targethorizontal = page[GetIndex(rect->Position().x)];
	Report(targethorizontal);
}

void NowScrollItemTips::Turn(int pages) {
	if (page.empty()) return;
	// While the view still moves, a tap turns no further and only reports the page it is heading
	// for.
	bool settled = std::abs(rect->Position().x - targethorizontal) < 0.01f;
	if (settled) SetOut(pages);
	Report(targethorizontal);
}

void NowScrollItemTips::SetOut(int pages) {
	int next = GetIndex(targethorizontal) + pages;
	// Beyond the first or last page the target stays as it is.
	if (next >= 0 && next < int(page.size())) targethorizontal = page[next];
}

void NowScrollItemTips::ClickLift() { Turn(-1); }
void NowScrollItemTips::ClickRight() { Turn(1); }

/// A wheel turns by many small steps, which together are meant for one page.
void NowScrollItemTips::Wheel(const PointerEvent &event) {
	constexpr double Pause = 0.3;
	// Steps within 0.3 seconds of the last turn are dropped. Unlike the buttons, the wheel need
	// not wait for the view to settle.
	if (isDrag || page.empty() || Clock::Real() - wheelTurned < Pause) return;
	wheelTurned = Clock::Real();
	SetOut(event.wheel < 0 ? 1 : -1);
	Report(targethorizontal);
}
