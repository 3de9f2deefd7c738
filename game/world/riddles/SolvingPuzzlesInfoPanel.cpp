/*
 * Shows a riddle's find with its picture, name and a hint. Init() fills the panel, and both
 * buttons end in OnClickClose(), which calls back, secures the role's work state and closes.
 */
#include "game/world/riddles/SolvingPuzzlesInfoPanel.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/exploration/RoleController.h"
#include "game/ui/PutAside.h"
#include "tables/riddle_def.h"

COMPONENT_NAME(SolvingPuzzlesInfoPanel)
static const PutAside::Notice keptFinds("SolvingPuzzlesInfoPanel");

void SolvingPuzzlesInfoPanel::Created() {
	// Noted before Init() resizes the node, since later finds need the room as it was first laid
	// out.
	pictureRoom = At("Image")->Size();
	SetText("True/Text", Word(Words::Confirm));
	OnClick("True", &SolvingPuzzlesInfoPanel::OnClickClose);
	OnClick("Ret", &SolvingPuzzlesInfoPanel::OnClickClose);
}

void SolvingPuzzlesInfoPanel::Init(int propID, std::function<void()> onCloseCallback) {
	enum : int { DustyPicture = 1, RubIt = 2817, FindItsPlace = 252 };
	constexpr float Wide = 300;
	this->onCloseCallback = std::move(onCloseCallback);
	auto *riddle = CSV::riddle_def::Get(propID);
	if (!riddle) return OnClickClose();
	SetText("Title", DescFormat::GetDesc(riddle->riddle_name()));
	SetText("Hint", Word(propID == DustyPicture ? RubIt : FindItsPlace));
	auto picture = Find<Image>("Image");
	picture->sprite = LoadSprite::GetRiddlePic(propID);
	// A picture 240 wide keeps its own size; one 512 wide gets the size of the room.
	picture->node->SetSize(picture->sprite->Size().x < Wide ? picture->sprite->Size() : pictureRoom);
}

void SolvingPuzzlesInfoPanel::OnClickClose() {
	// Taken out before it is called, so that closing again cannot run it twice.
	if (auto callback = std::exchange(onCloseCallback, {})) callback();
	if (NewMap_2::RoleController::Me && !LoadPanel::PanelIsActive("HintPlotPanel"))
		NewMap_2::RoleController::Me->SecureWorkState();
	LoadPanel::ClosePanel(node);
}
