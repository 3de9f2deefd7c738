/*
 * Shows one part of the armour with its form, place, stars and effects, and one button whose
 * meaning depends on the mode. From the bag it puts the part on, for a worn part it opens the bag
 * to find another, and otherwise it only closes. After a change the armour panel and the city are
 * redrawn if they are open.
 */
#include "game/modes/handymen/armour/ArmorInfoPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/ScienceCityPanel.h"
#include "game/modes/handymen/armour/ArmorPanel.h"
#include "game/modes/handymen/armour/ArmorPartBagPanel.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "tables/armour_parts_def.h"

#include <utility>

COMPONENT_NAME(ArmorInfoPanel)
SCREEN(ArmorInfoPanel, .taps = Screen::Guided)

void ArmorInfoPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] { OnClickTrue(); });
}

void ArmorInfoPanel::Init(int ID, int mode) {
	enum { Replace = 2050, OfForm = 2052, OfPlace, Stars };
	constexpr int MostStars = 6;
	part = ID;
	FunctionType = mode;
	auto *row = CSV::armour_parts_def::Get(part);
	if (!row) return LoadPanel::ClosePanel(node);
	SetText("Title", DescFormat::GetDesc(row->name()));
	Find<Image>("Icon")->sprite = LoadSprite::GetArmorComponents(row->res());
	SetText("Form", Word(OfForm) + ArmorModule::GetArmorFormDesc(row->form_type()));
	SetText("Place", Word(OfPlace) + ArmorModule::GetArmorPairDesc(row->part_type()));
	SetText("Star", Word(Stars));
	// Every star is set, not only the lit ones: a part with 4 stars shows 1 to 4 and hides 5 and
	// 6.
	for (int star = 1; star <= MostStars; star++) At("Stars/" + AsText(star))->Show(star <= row->parts_star());
	SetText("About/Viewport/Content/Does", ArmorModule::GetPartDesc(*row));
	SetText("About/Viewport/Content/Desc", DescFormat::GetDesc(row->desc()));
	SetText("True/Text", Word(mode == Worn ? Replace : mode == InBag ? Words::PutOn : Words::Confirm));
}

void ArmorInfoPanel::OnClickTrue() {
	auto *row = CSV::armour_parts_def::Find(part);
	if (row && FunctionType == InBag) Equip();
	// The bag is opened for the form and place of this very part, so that only a fitting one
	// replaces it.
	if (row && FunctionType == Worn)
		if (auto bag = Open<ArmorPartBagPanel>()) bag->Init(row->form_type(), row->part_type());
	LoadPanel::ClosePanel(node);
}

void ArmorInfoPanel::Equip() {
	enum : int { Replaced = 2051, AllComplete = 2152 };
	// If the part cannot be put on, nothing is redrawn and no message appears; OnClickTrue still
	// closes the panel.
	if (!ArmorModule::Equip(part)) return;
	Toast(Replaced);
	if (ArmorPanel::Me) ArmorPanel::Me->Init();
	if (ScienceCityPanel::Me) ScienceCityPanel::Me->SetArmorSuit();
	LoadPanel::ClosePanel("ArmorPartBagPanel");
	// The flag is touched only once the suit is complete, because the first test ends the line
	// before that. It is then set and its old value read in one go, so the hint appears a single
	// time.
	if (!ArmorModule::IsComplete() || std::exchange(GameInfoData::Me->armorSystem->IsShowHint, true)) return;
	if (auto hint = Open<ShowHintInfoPanel>()) hint->Init(Word(Words::Note), Word(AllComplete));
}
