/*
 * Grows lines of dots while IsCollimation is set, and hands their ends to Throw on the first ready
 * frame after it is cleared. IsSend carries the aim over to that frame, and IsCancel drops the
 * throw and hides the dots. Subclasses supply the start, the directions and the throw itself.
 */
#include "game/modes/exploration/throwing/AimLine.h"

#include "engine/scene/Clock.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/PanelUtil.h"

#include <algorithm>

namespace NewMap_2 {

void AimLine::Frame() {
	constexpr float Shortest = 10, Longest = 500, Speed = 100;
	if (Screen::WorldStands() || !NewSceneMapPanel::Me) return;
	std::vector<Vec2> ends;
	// IsReady is asked even when nobody aims, because ThrowingTrajectory counts its reloading down
	// in it.
	if (bool isReady = IsReady(); isReady && (IsCollimation || IsSend)) {
		for (Vec2 direction : Directions()) ends.push_back(Start() + direction * EndDis);
		if (!IsCollimation && !IsCancel) Throw(Start(), ends);
	}
	IsSend = IsCollimation && !ends.empty();
	EndDis = IsSend ? std::min(EndDis + Speed * Clock::Step(), Longest) : Shortest;
	if (!IsSend || IsCancel) ends.clear();
	if (!IsCollimation) IsCancel = false;
	ShowDots(ends);
}

void AimLine::ShowDots(const std::vector<Vec2> &ends) {
	constexpr size_t InALine = 30;
	size_t needed = ends.size() * InALine;
	for (size_t i = needed; i < dots.size(); i++)
		if (dots[i]) dots[i]->Show(false);
	if (needed == 0) return;
	NodeRef aim = NewSceneMapPanel::Me->node->At("Map/Aim");
	Vec2 start = Start();
	for (size_t i = 0; i < needed; i++) {
		if (i == dots.size()) dots.push_back(PanelUtil::CloneObj(aim->At("Item"), aim));
		dots[i]->Show(true);
		// Dot 0 lies 1/30 along the first line, dot 29 on its end, and dot 30 begins the second
		// line.
		dots[i]->SetLocalPos(Lerp(start, ends[i / InALine], float(i % InALine + 1) / float(InALine)));
	}
}

} // namespace NewMap_2
