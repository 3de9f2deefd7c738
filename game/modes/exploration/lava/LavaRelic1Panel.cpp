/*
 * Runs a riddle of several steps that are answered by offering things from the bag. One button
 * shows the riddle for the current step, another the bag, where a tap chooses the offering. The
 * right thing moves lavaRelicData on by one step and gives that step's reward, a wrong one is lost
 * and punished. After the last step the relic is finished here, or on the first frame of a later
 * visit.
 */
#include "game/modes/exploration/lava/LavaRelic1Panel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/ItemProtection.h"
#include "game/items/Items.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/expedition/BagShelf.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"

#include <algorithm>

namespace NewMap_2::LavaMap {

COMPONENT_NAME(LavaRelic1Panel)
SCREEN(LavaRelic1Panel, .taps = Screen::Guided, .parts = {{"PropUI/Ret", Screen::Free}, {"RiddleUI", Screen::Free}})

static constexpr int Offerings = 3220, Offer = 3221, WrongOffering = 3224;

static OutBackpack &Bag() { return OutMapSystem::Instance->outBackpack; }

void LavaRelic1Panel::Created() {
	Begin(1);
	SetText("PropUI/Left/T1/Text", Word(Offerings));
	SetText("PropUI/Right/T2/Text", Word(Words::Bag));
	SetText("PropUI/Left/Enshrine/Text", Word(Offer));
	OnClick("Content/Dragon", &LavaRelic1Panel::InitRiddle);
	OnClick("Content/Container", &LavaRelic1Panel::InitPropUI);
	OnClick("PropUI/Left/Enshrine", &LavaRelic1Panel::OnClickEnshrine);
	OnClick("PropUI/Ret", [this] { At("PropUI")->Show(false); });
	OnClick("RiddleUI/ClickBG", [this] { At("RiddleUI")->Show(false); });
	auto shelf = Find<BagShelf>("PropUI/Right/Shelf");
	shelf->tapped = [this](const auto &item) {
		// Choosing only puts the thing on display, and a second tap replaces it; nothing leaves
		// the bag until the button is pressed.
		EnshrineProp = item;
		InitPropUI();
	};
	shelf->held = [](const auto &item) { PropInfoPanel::Show(item->Type, item->ID, item->Num); };
}

/// An earlier game may have ended between the last answer and its reward.
void LavaRelic1Panel::FirstFrame() {
	// Without a definition there is nothing to finish, and the check stands first so that the
	// second call isn't made then.
	if (!lavaRelicData->lava_Relic_Def || !lavaRelicData->GetRelicIsFinish()) return;
	LoadPanel::ClosePanel(node);
	Finish();
}

void LavaRelic1Panel::InitRiddle() {
	At("RiddleUI")->Show(true);
	SetText("RiddleUI/Desc", lavaRelicData->GetPuzzleDesc(lavaRelicData->Schedule));
}

/// What is wrong is gone, so nothing that he must not lose lies there.
void LavaRelic1Panel::InitPropUI() {
	constexpr int Vessels = 7, Tools = 8; // types that nobody would give away
	constexpr ItemKind Key{1, 71002};
	At("PropUI")->Show(true);
	Find<Image>("PropUI/Left/BG/Icon")->sprite =
	    EnshrineProp ? LoadSprite::GetMaterialSprite(EnshrineProp->Type, EnshrineProp->ID)
	                 : LoadSprite::GetCommen("Null");
	Records<PropInfo> offered;
	std::ranges::copy_if(Bag().propList, std::back_inserter(offered), [this, Key](const auto &item) {
		// The chosen thing is left off the shelf, since it is shown on the left, and comes back
		// there when another is chosen.
		return item != EnshrineProp && item->Type != Vessels && item->Type != Tools &&
		       ItemKind{item->Type, item->ID} != Key && ItemProtection::CanBeLost(item->Type, item->ID);
	});
	Find<BagShelf>("PropUI/Right/Shelf")->Show(offered);
	ShowAsReady(At("PropUI/Left/Enshrine"), EnshrineProp != nullptr);
}

/// The right thing stays his; a wrong one is gone, and has woken somebody.
void LavaRelic1Panel::OnClickEnshrine() {
	// Clears the choice at once, so whatever happens next, the same thing can't be offered again
	// without being chosen anew.
	auto offering = std::exchange(EnshrineProp, nullptr);
	if (!offering) return Toast(Words::NothingChosen);
	At("PropUI")->Show(false);
	if (!lavaRelicData->AnswerIsTrue(offering->Type, offering->ID, 1)) {
		Bag().DeleteProp(offering, 1);
		return Punish(WrongOffering, [] {});
	}
	// The reward belongs to the step just answered, so it is read with the old number: at step 2
	// he gets the drop of 2, and the finish is then tested with 3. Testing before the increase
	// would miss the last step.
	auto reward = lavaRelicData->GetRelicDrop(lavaRelicData->Schedule++);
	bool isDone = lavaRelicData->GetRelicIsFinish();
	PuzzleDrop(reward, [this, isDone] {
		if (isDone) LoadPanel::ClosePanel(node);
	});
	// Called outside the callback above, which only closes the panel, so the finish does not wait
	// for that callback.
	if (isDone) Finish();
}

} // namespace NewMap_2::LavaMap
