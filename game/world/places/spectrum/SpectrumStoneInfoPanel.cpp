/*
 * Leads to the picture or to a stone, depending on the index that Init stores. Init fills the
 * panel from the row; the button first lets SetsOutFor act, then opens the screen that fits the
 * state. After the right amount SpectrumStonePanel opens this panel again, now for an open stone,
 * and from there the button reaches SpectrumFinishPanel once all are open.
 */
#include "game/world/places/spectrum/SpectrumStoneInfoPanel.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/ui/LoadPanel.h"
#include "game/world/places/Milestones.h"
#include "game/world/places/Places.h"
#include "game/world/places/spectrum/SpectrumFinishPanel.h"
#include "game/world/places/spectrum/SpectrumPanel.h"
#include "game/world/places/spectrum/SpectrumRiddle.h"
#include "game/world/places/spectrum/SpectrumStonePanel.h"
#include "tables/moire_def.h"

COMPONENT_NAME(SpectrumStoneInfoPanel)

namespace {
enum : int { AboutSpectrum = 889, StoneIsSilent = 890, StoneIsOpen = 896, HaveALook = 898 };
}

void SpectrumStoneInfoPanel::Created() {
	OnClick("True", [this] { OnClickTrueBtn(); });
	ClosesOn({"Ret"});
}

void SpectrumStoneInfoPanel::Init(int Index) {
	StoneIndex = Index;
	auto *row = SpectrumRiddle::Variant();
	if (!row) return Close();
	bool isOpen = SpectrumRiddle::IsOpen(Index);
	// The riddle lists hold the spectrum at 0 and the stones from 1 on, so the index is not
	// lowered by 1 as in SpectrumRiddle::Wanted.
	SetDesc("Title", row->riddle_res_name()[Index]);
	SetWord("Desc", Index == 0 ? AboutSpectrum : isOpen ? StoneIsOpen : StoneIsSilent);
	SetPicture("Icon", LoadSprite::GetMapElement(row->riddle_res_id()[Index]));
	LabelButton("True", Places::OfSpectrum(Index), isOpen ? Words::Confirm : HaveALook);
}

void SpectrumStoneInfoPanel::OnClickTrueBtn() {
	// When this is true, no screen is opened here and this panel is not closed.
	if (SetsOutFor(Places::OfSpectrum(StoneIndex))) return;
	if (StoneIndex == 0) {
		Open<SpectrumPanel>();
	} else if (!SpectrumRiddle::IsOpen(StoneIndex)) {
		if (auto stone = Open<SpectrumStonePanel>()) stone->Init(StoneIndex);
	} else if (SpectrumRiddle::AllOpen()) {
		Open<SpectrumFinishPanel>();
		Milestones::Announce({"光谱解密完成", "击败巨型蜥蜴人_开启"});
	}
	Close();
}
