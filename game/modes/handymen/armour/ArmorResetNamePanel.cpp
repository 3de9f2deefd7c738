/*
 * Takes a typed name for the suit and stores it in the save's armour system. IsResetName is set as
 * soon as the dialog is created, whether or not a name is confirmed afterwards.
 */
#include "game/modes/handymen/armour/ArmorResetNamePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/InputField.h"
#include "game/app/Words.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/armour/ArmorPanel.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(ArmorResetNamePanel)
SCREEN(ArmorResetNamePanel, .taps = Screen::Guided)

static ArmorSystem &Armour() { return *GameInfoData::Me->armorSystem; }

void ArmorResetNamePanel::Created() {
	enum : int { PresentName = 2080 };
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] { OnClickTrue(); });
	SetText("Now", Word(PresentName) + Word(Words::Colon) + "  " + ArmorModule::GetName());
	Armour().IsResetName = true;
}

void ArmorResetNamePanel::OnClickTrue() {
	enum : int { NothingTyped = 5001, GoodName = 2089 };
	std::string name(Trim(Find<InputField>("Name")->Value()));
	// Blanks alone trim down to nothing and are refused too; the dialog then stays open for
	// another try.
	if (name.empty()) return Toast(NothingTyped);
	Armour().Name = name;
	// Me is null unless that panel is open; if it is, it has to draw the new name.
	if (ArmorPanel::Me) ArmorPanel::Me->Init();
	Toast(GoodName);
	LoadPanel::ClosePanel(node);
}
