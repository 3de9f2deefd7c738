/*
 * Runs the screens around a puzzle with stones: unlocking it with a torch, starting, failing and
 * succeeding. Created fills in the texts and opens at Unlock or Start, depending on what is saved
 * for the map. From there the buttons switch views through ShowView, and OnClickStart hides them
 * and begins a round. Failed and Finish show how a round ended, and OnClickRet is the way out of
 * every view.
 */
#include "game/modes/exploration/puzzles/OutMapTorchesPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"

#include <algorithm>

namespace NewMap_2 {

COMPONENT_NAME(OutMapTorchesPanel)

enum : int { Leave = 734, TryAgain = 2664, HowToPlay = 2667, SoClose, WellDone, NeedsTorch = 2702, NoTorch = 2704 };
constexpr int Torch = 100003;

// Returns a reference into the data of the map where the hero is, so assigning to it in
// OnClickUnlock changes that data. The data for this map has to exist.
static bool &IsUnlocked() { return OutMapUtil::GetOutMapData(PlayerData::GetHero()->MoveState.MapID)->stoneIsOpen; }

/// In the bag, and one more if he wears one that is not worn out.
static int Torches() {
	bool isWorn = std::ranges::any_of(HeroInfo::EquipArray(),
	                                  [](const PropInfo &piece) { return piece.ID == Torch && piece.Durable > 0; });
	// The worn one counts as 1: two in the bag and one in use make 3.
	return OutMapSystem::Instance->outBackpack.GetPropCount(PropType::Equipment, Torch) + isWorn;
}

void OutMapTorchesPanel::Init(Callback finishCallback, Callback onCloseCallback) {
	this->finishCallback = std::move(finishCallback);
	this->onCloseCallback = std::move(onCloseCallback);
}

void OutMapTorchesPanel::Created() {
	torchPlace = {};
	for (auto [path, text] : {std::pair<const char *, int>{"Start/Title", Words::Note},
	                          {"Start/Desc", HowToPlay},
	                          {"Start/Button/Text", Words::Start},
	                          {"Fail/Title", Words::Note},
	                          {"Fail/Desc", SoClose},
	                          {"Fail/Again/Text", TryAgain},
	                          {"Fail/False/Text", Leave},
	                          {"Success/Title", Words::Note},
	                          {"Success/Desc", WellDone},
	                          {"Success/Button/Text", Words::OK},
	                          {"Unlock/Desc", NeedsTorch},
	                          {"Unlock/Button/Text", Words::Unlock}})
		SetText(path, Word(text));
	// One torch is needed, so three show as 3/1. The count turns red only at 0.
	std::string count = Punctuation::Bracketed(AsText(Torches()) + "/1");
	SetText("Unlock/MaterialName",
	        PropModule::GetPropName(PropType::Equipment, Torch) + (Torches() ? count : InRed(count)));
	Find<Image>("Unlock/Material")->sprite = LoadSprite::GetMaterialSprite(PropType::Equipment, Torch);

	for (const char *button : {"Start/Button", "Fail/Again"}) OnClick(button, &OutMapTorchesPanel::OnClickStart);
	// The button of the success view closes the panel as well, since finishCallback has already
	// been called by then.
	for (const char *button : {"Ret", "Start/Ret", "Unlock/Ret", "Fail/False", "Success/Button"})
		OnClick(button, &OutMapTorchesPanel::OnClickRet);
	OnClick("Unlock/Button", &OutMapTorchesPanel::OnClickUnlock);
	OnClick("Unlock/Material", [] { PropInfoPanel::Show(PropType::Equipment, Torch, Torches()); });
	ShowView(IsUnlocked() ? "Start" : "Unlock");
}

void OutMapTorchesPanel::ShowView(std::string_view view) {
	// At most one view shows, and a name that matches none of them hides all four.
	for (const char *each : {"Start", "Fail", "Success", "Unlock"}) At(each)->Show(view == each);
}

const Sprite *OutMapTorchesPanel::Look(int stone, bool isLit) const {
	// Stones count from 0 but their pictures from 1: stone 0 is Stone_1_2 when lit and Stone_1_1
	// when not.
	return LoadSprite::GetNewMapRes(Format("Stone_{0}_{1}", stone + 1, isLit ? 2 : 1));
}

void OutMapTorchesPanel::OnClickUnlock() {
	// Having a torch is enough, in the bag or worn: nothing here takes it away.
	if (Torches() < 1) return Toast(Format(Word(NoTorch), PropModule::GetPropName(PropType::Equipment, Torch)));
	IsUnlocked() = true;
	ShowView("Start");
}

void OutMapTorchesPanel::OnClickStart() {
	ShowView("");
	Begin();
}

void OutMapTorchesPanel::Failed() {
	// finishCallback is not called here, so the player can try again or leave without the puzzle
	// counting as done.
	ShowView("Fail");
	Toast(Words::Failure);
}

void OutMapTorchesPanel::Finish() {
	Toast(Words::Success);
	ShowView("Success");
	// Called while the success view is open, so the caller hears of it before the player closes
	// the panel.
	if (finishCallback) finishCallback();
}

void OutMapTorchesPanel::OnClickRet() {
	// Taken out before the call, so a second tap cannot run it twice. It comes before ClosePanel,
	// while the panel is still there.
	if (auto callback = std::exchange(onCloseCallback, nullptr)) callback();
	LoadPanel::ClosePanel(node);
}

} // namespace NewMap_2
