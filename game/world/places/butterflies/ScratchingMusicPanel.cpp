/*
 * Shows how far the picture is cleared and how many keys the player owns. Frame() reads both anew
 * from the shared state, and Created() calls it once so that the texts are there from the start.
 */
#include "game/world/places/butterflies/ScratchingMusicPanel.h"

#include "engine/base/Texts.h"
#include "game/items/PropModule.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Milestones.h"
#include "game/world/places/Places.h"
#include "tables/riddle_def.h"

COMPONENT_NAME(ScratchingMusicPanel)

namespace {
constexpr int DustyPicture = 1; ///< row of riddle_def
enum : int { ProgressIs = 384, AllClear = 2819, NoDustLeft = 18760 };
} // namespace

void ScratchingMusicPanel::Created() {
	ClosesOn({"Button", "Ret"});
	if (auto *row = CSV::riddle_def::Get(DustyPicture)) SetDesc("Title", row->riddle_name());
	Milestones::Reach(Milestones::Picture);
	Frame();
}

void ScratchingMusicPanel::Frame() {
	if (auto *row = CSV::riddle_def::Find(DustyPicture)) {
		Cost key{row->riddle_key_type(), row->riddle_key_id(), 1};
		SetText("PropNum", PropModule::GetPropName(key.type, key.id) + Word(Words::Colon) + AsText(key.Owned()));
	}
	const ExplorationSchedule &progress = WorldRecords::Progress();
	bool isClear = progress.IsShowButterfly;
	SetText("Progress", Word(ProgressIs) + Fixed(isClear ? 100 : ToFloat(progress.ButterflyShowPara), 2) + "%");
	if (isClear) SetWord("Hint", NoDustLeft); // before, how to rub
	// Toasts only on the change to clear: the flag starts true, a pass over an unfinished picture
	// makes it false, and the pass that first finds it clear toasts and sets it again.
	if (isClear && !IsShowFinishHint) Toast(AllClear);
	IsShowFinishHint = isClear;
}
