/*
 * Shows the suit's bag while it fills, and hands its content to the backpack when the player
 * confirms. Frame compares the total number of things with the last one shown and redraws when it
 * differs.
 */
#include "game/modes/handymen/mining/ArmorMiningBagPanel.h"

#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/mining/MiningBag.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/Tabs.h"

COMPONENT_NAME(ArmorMiningBagPanel)
SCREEN(ArmorMiningBagPanel, .taps = Screen::Guided)

void ArmorMiningBagPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] {
		MiningBag::ReceiveAromorBagProp();
		LoadPanel::ClosePanel(node);
	});
	// Fills the dialog at once. As shown begins at -1, this first pass draws even an empty bag.
	Frame();
}

/// The suit goes on finding things while the player looks at them.
void ArmorMiningBagPanel::Frame() {
	auto &bag = GameInfoData::Me->miningSystem->BagList;
	int64_t count = 0;
	// New finds can only raise the total, whether they join a stack or begin one, so an equal
	// total means an unchanged bag while the panel is open.
	for (const auto &find : bag) count += find->Num;
	if (std::exchange(shown, count) == count) return;
	SetText("Null", bag.empty() ? Word(Words::NothingHere) : "");
	ShowAsMain(At("True"), !bag.empty());
	Find<RewardList>("Finds")->Show(bag);
}
