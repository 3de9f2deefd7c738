/*
 * Puts the jigsaw board on its own node and handles the gluing that ends the riddle. The board
 * receives the record and the rules of JigsawRiddle as functions, so this panel never touches a
 * piece itself. Gluing goes through two checks, the picture and then the glue, and a failed one
 * leaves the panel open with a toast.
 */
#include "game/world/places/doors/JigsawPanel.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/readers/Reading.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/ShowImageHintPanel.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Chapter2SystemModule.h"
#include "game/world/places/Places.h"
#include "game/world/places/doors/JigsawBoard.h"
#include "game/world/places/doors/JigsawRiddle.h"
#include "tables/map_chips.h"

COMPONENT_NAME(JigsawPanel)
SCREEN(JigsawPanel, .taps = Screen::Guided, .parts = {{"Left", Screen::Free}, {"Right", Screen::Free}},
       .world = Screen::SlowAsMenu)

namespace {

enum : int {
	NotRightYet = 869,
	SoThatIsIt = 870,
	HelpDrag = 1039,
	HelpTakeBack = 1040,
	HelpGlue = 1041,
	NoGlue = 1055
};

const JigsawInfo &Jigsaw() { return WorldRecords::Progress().jigsawInfo; }

} // namespace

void JigsawPanel::Created() {
	ClosesOn({"Ret"});
	OnClick("GluingBtn", [this] { OnClickGluingBtn(); });
	OnClick("HintBtn", [this] { At("HintUI")->Show(true); });
	OnClick("HintUI/True", [this] { At("HintUI")->Show(false); });
	SetText("HintUI/Desc", Reading::Lines({HelpDrag, HelpTakeBack, HelpGlue}));
	if (auto *row = CSV::map_chips::Get(1)) SetDesc("Title", row->title());

	// The kind and the price of the glue are fixed when the panel is built, but Owned is asked
	// each time the line is made, so the number can follow what the player has.
	Uncovered::Keep(Find<Text>("Glue"), [glue = JigsawRiddle::Glue()] {
		std::string line = PropModule::GetPropName(glue.type, glue.id) + Word(Words::Colon) +
		                   Format("{0}/{1}", glue.Owned(), glue.count);
		return glue.IsMet() ? line : InRed(line);
	});

	// The record must be ready before the board's Init, which clones one slot and one list entry
	// for each element it finds there.
	Chapter2SystemModule::InitJigsawInfo();
	node->Add<JigsawBoard>()->Init({Jigsaw, JigsawRiddle::SlotCentre, JigsawRiddle::Drop});
}

void JigsawPanel::OnClickGluingBtn() {
	// The picture is checked before Finish takes the glue, so a wrong one costs nothing.
	if (!JigsawRiddle::IsJigsawTrue()) return Toast(NotRightYet);
	if (!JigsawRiddle::Finish()) return Toast(NoGlue);
	// The riddle is finished by now, so this panel closes even if the picture cannot be shown.
	if (auto whole = Open<ShowImageHintPanel>())
		whole->Init(LoadSprite::GetJigsawDebris(Jigsaw().MapID), Word(SoThatIsIt));
	Close();
}
