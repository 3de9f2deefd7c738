/*
 * Shows one energy stone and lets the player power it. Init has to follow the opening, since it
 * sets the stone that the button acts on, and it runs again after a core is spent to redraw the
 * panel as active.
 */
#include "game/world/places/islands/EnergyStonePanel.h"

#include "game/app/media/LoadSprite.h"
#include "game/ui/Toast.h"
#include "game/world/places/Milestones.h"
#include "game/world/places/Places.h"
#include "game/world/places/islands/EnergyRiddle.h"
#include "tables/land.h"

COMPONENT_NAME(EnergyStonePanel)

namespace {
enum : int { Activate = 280, IsCold = 967, Glows = 968, NoCore = 977, IsOn = 1033 };
} // namespace

void EnergyStonePanel::Created() {
	OnClick("True", [this] { OnClickTrueBtn(); });
	ClosesOn({"Ret"});
}

void EnergyStonePanel::Init(int id) {
	StoneID = id;
	auto *land = EnergyRiddle::LandOfStone(id);
	if (!land) return Close();
	bool isActive = EnergyRiddle::StoneIsAction(id);
	SetDesc("Title", land->res_name());
	SetPicture("Icon", LoadSprite::GetMapElement(EnergyRiddle::PictureOfStone(id)));
	SetWord("Desc", isActive ? Glows : IsCold);
	LabelButton("True", Places::OfEnergyStone(id), isActive ? IsOn : Activate);
}

void EnergyStonePanel::OnClickTrueBtn() {
	// The journey comes before anything is paid. Once there, a click on a cold stone spends a
	// core, and a click on an active one closes the panel.
	if (SetsOutFor(Places::OfEnergyStone(StoneID))) return;
	if (!EnergyRiddle::StoneIsAction(StoneID))
		return EnergyRiddle::ActionStone(StoneID) ? Init(StoneID) : Toast(NoCore);
	Close();
	Milestones::Announce({"石台激活_完成", "神秘老者_开启"});
}
