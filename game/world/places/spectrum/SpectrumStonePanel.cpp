/*
 * Lets the player set a number of pieces and tries it on the stone. The buttons go through Choose,
 * which keeps putInNum between 0 and what is owned; the True button hands it to
 * SpectrumRiddle::Try. A wrong number leaves the panel open for another attempt, the right one
 * replaces it with SpectrumStoneInfoPanel.
 */
#include "game/world/places/spectrum/SpectrumStonePanel.h"

#include "engine/base/Texts.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/places/spectrum/SpectrumRiddle.h"
#include "game/world/places/spectrum/SpectrumStoneInfoPanel.h"
#include "tables/moire_def.h"

#include <algorithm>

COMPONENT_NAME(SpectrumStonePanel)

namespace {
enum : int { YouHave = 288, HowMany = 894, TryFreely = 895, WrongNumber = 902 };
}

void SpectrumStonePanel::Created() {
	OnClick("Material/Add", [this] {
		if (putInNum >= material.Owned()) return Toast(Words::NotEnough); // it keeps none, but wants to see them
		Choose(putInNum + 1);
	});
	OnClick("Material/Delete", [this] { Choose(putInNum - 1); });
	OnClick("Material/Image", [this] { PropInfoPanel::ShowOwned(material); });
	OnClick("True", [this] { OnClickActivateBtn(); });
	ClosesOn({"Ret"});
}

void SpectrumStonePanel::Init(int Index) {
	StoneIndex = Index;
	// Comes before the rest, because the Num text copies the material and Choose(0) asks how much
	// of it is owned.
	material = SpectrumRiddle::Wanted(Index);
	SetText("Desc", Word(HowMany) + "\n" + InRed(Word(TryFreely)));
	Uncovered::Keep(Find<Text>("Num"), [material = material] { return Word(YouHave) + AsText(material.Owned()); });
	SetPicture("Material/Image", LoadSprite::GetMaterialSprite(material.type, material.id));
	if (auto *row = SpectrumRiddle::Variant())
		SetPicture("Icon", LoadSprite::GetMapElement(row->riddle_res_id()[Index]));
	Choose(0);
}

void SpectrumStonePanel::Frame() {
	ShowAsReady(At("Material/Delete"), putInNum > 0);
	ShowAsReady(At("Material/Add"), putInNum < material.Owned());
}

void SpectrumStonePanel::Choose(int amount) {
	// The lower bound is applied last, so 0 wins: with 5 owned, 6 becomes 5 and -1 becomes 0.
	putInNum = std::max(std::min(amount, material.Owned()), 0);
	SetText("Material/Image/Num", AsText(putInNum));
}

void SpectrumStonePanel::OnClickActivateBtn() {
	if (!SpectrumRiddle::Try(StoneIndex, putInNum)) return Toast(WrongNumber);
	if (auto stone = Open<SpectrumStoneInfoPanel>()) stone->Init(StoneIndex);
	Close();
}
