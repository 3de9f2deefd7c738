/*
 * Shows the tutorial's buttons that belong to the present step, names the widget its hand points
 * at, and turns an arrow toward a spot on the home's map. The tables decide by step number which
 * widget is meant. A press on one of these buttons goes to GuidePanel with the button's place.
 */
#include "game/world/mainscreen/GuideButtons.h"

#include "engine/ui/Canvas.h"
#include "game/home/invasion/HomePanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/guide/GuidePanel.h"

#include <cmath>
#include <numbers>

namespace {

constexpr int TimeStep = 4; ///< the time itself is to be pressed, not what covers it in the step before

struct Shown {
	const char *button;
	int from, to; ///< steps
};
// Both ends count: -1 to 6 covers eight steps, and 100 to 100 a single one.
constexpr Shown Buttons[] = {
    {"Guide_1", -1, 6},           {"UpLeft/Guide_2", -1, 6}, {"UpRight/Guide_3", -1, 6},
    {"RightDown/Guide_4", -1, 6}, {"Guide_100", 100, 100},   {"Guide_112", 114, 114},
};
constexpr Shown Arrow = {"Guide_103", 105, 105};

constexpr std::pair<int, const char *> Targets[] = {
    {1, "Guide_1"},
    {2, "UpLeft/Guide_2"},
    {3, "UpRight/Guide_3"},
    {TimeStep, "UpRight/TimeBG"},
    {6, "RightDown/Guide_4"},
    {32, "RightDown/Bag"},
    {42, "RightDown/Achievement"},
    {47, "RightDown/Task"},
    {101, "UpRight/HomeInvasion"},
};

// Without a GuidePanel no step fits, so ShowGuide hides all of them.
bool IsIn(const Shown &shown, int step) { return GuidePanel::Me && step >= shown.from && step <= shown.to; }

} // namespace

void GuideButtons::Created() {
	for (auto &shown : Buttons)
		OnClick(shown.button, [button = At(shown.button)] {
			if (GuidePanel::Me) GuidePanel::Me->OnClickGuide(button->WorldPos());
		});
}

void GuideButtons::ShowGuide() {
	int step = PlayerData::Me->explorationSchedule->GuideID;
	for (auto &shown : Buttons) At(shown.button)->Show(IsIn(shown, step));
	At(Arrow.button)->Show(IsIn(Arrow, step));
	// Step 4 lies within -1 to 6, so the loop has just shown this button. It must be hidden after
	// the loop, or it would lie over the time.
	if (step == TimeStep) At("UpRight/Guide_3")->Show(false);
}

NodeRef GuideButtons::Target(int GuideID) const {
	for (auto [step, widget] : Targets)
		if (step == GuideID) return At(widget);
	return {};
}

void GuideButtons::UpdateGuide103() {
	if (!At(Arrow.button)->Shown() || !HomePanel::Me) return;
	NodeRef map = HomePanel::Me->node->At("Image");
	float x = map->LocalPos().x + 1084 - Canvas::Size().x / 2, y = map->LocalPos().y + 80;
	// The angle is in degrees and right in all four quarters: x and y of 100 give 45, x of -100
	// with y of 100 gives 135.
	At(Arrow.button)->angles.z = std::atan2(y, x) * 180 / std::numbers::pi_v<float>;
}
