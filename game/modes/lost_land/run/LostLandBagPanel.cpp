/*
 * Lists the finds of the running exploration and keeps the list current while it is open. Frame
 * adds up the counts and redraws only when the sum has changed. Created calls it once, so that the
 * list is there from the start.
 */
#include "game/modes/lost_land/run/LostLandBagPanel.h"

#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/ui/Screen.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(LostLandBagPanel)
SCREEN(LostLandBagPanel, .taps = Screen::Guided)

void LostLandBagPanel::Created() {
	for (const char *button : {"Ret", "True"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
	OnClick("Guide_204", [] {});
	At("Guide_204")->Show(bool(GuidePanel::Me)); // it lies over the finds
	Frame();
}

/// The hero goes on finding things while the player looks at them.
void LostLandBagPanel::Frame() {
	const auto &finds = Land().DropList;
	int64_t count = 0;
	for (const auto &find : finds) count += find->Num;
	// The sum starts at -1, so an empty bag is drawn too and gets its text.
	if (std::exchange(shown, count) == count) return;
	SetText("Null", finds.empty() ? Word(Words::NothingHere) : "");
	Find<RewardList>("Finds")->Show(finds);
}

Vec3 LostLandBagPanel::GetGuidePosition(int GuideID) const {
	// Other guide numbers give an empty node.
	return PositionOf(GuideID == 204 ? node->Child("Guide_204") : GuideID == 205 ? node->Child("Ret") : NodeRef());
}
