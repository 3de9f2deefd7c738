#include "game/ui/widgets/NowScrollItemTips.h"

#include "engine/scene/Node.h"

#include <cmath>

COMPONENT_NAME(NowScrollItemTips)

void NowScrollItemTips::FirstFrame() { rect = node->Find<Scroll>(""); }

void NowScrollItemTips::Frame() {
	if (page.empty()) {
		int count = rect->Content()->Count();
		for (int i = 0; i < count; i++) page.push_back(count > 1 ? float(i) / float(count - 1) : 0);
	}
	int shown = GetIndex(targethorizontal);
	if (before) before->Show(shown > 0);
	if (next) next->Show(shown + 1 < int(page.size()));
	if (isDrag) return;
	float now = rect->Position().x;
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
	int next = GetIndex(targethorizontal) + pages;
	bool settled = std::abs(rect->Position().x - targethorizontal) < 0.01f;
	if (settled && next >= 0 && next < int(page.size())) targethorizontal = page[next];
	Report(targethorizontal);
}

void NowScrollItemTips::ClickLift() { Turn(-1); }
void NowScrollItemTips::ClickRight() { Turn(1); }
