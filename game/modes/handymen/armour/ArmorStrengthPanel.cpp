/*
 * Shows the strengthening level of each place of the suit and raises the chosen one.
 * ClickPartIndex holds the chosen place, counted from 1; the clicks change it or the level and
 * then call Init, which draws everything again from the save. ArmorModule supplies the limits,
 * chances and growth, and does the raising itself.
 */
#include "game/modes/handymen/armour/ArmorStrengthPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/modes/handymen/armour/ArmorPanel.h"
#include "game/modes/handymen/armour/StrengthenCost.h"
#include "game/modes/handymen/armour/SuitPicture.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/science_city_project.h"

COMPONENT_NAME(ArmorStrengthPanel)
SCREEN(ArmorStrengthPanel, .taps = Screen::Guided)

/// The grade that is reached by the advance which raises it.
static std::string WhatRaisesTheLimit(int place) {
	constexpr int Further = 11400;
	// The grade is shown one above the row's level, so a row of level 2 reads as grade 3. Without
	// a further row the text stays empty.
	auto *row = ScienceCityModule::GetNextGrowth(place);
	return row ? Format(Word(Further), DescFormat::GetDesc(row->name()),
	                    ToLower(Format(Word(Words::Grade), row->level() + 1)))
	           : "";
}

void ArmorStrengthPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Right/True", [this] {
		// The outcome is told first, then both panels are redrawn, as each shows what depends on
		// the levels.
		Toast(ArmorModule::Strengthen(ClickPartIndex));
		if (ArmorPanel::Me) ArmorPanel::Me->Init();
		Init();
	});
	for (int place = 1; place <= ArmorModule::Places; place++)
		OnClick("Places/" + AsText(place), [this, place] {
			ClickPartIndex = place;
			Init();
		});
	Init();
}

void ArmorStrengthPanel::Init() {
	enum { AtItsLimit = 753, Place = 2058, Raised = 2060, Level = 2082 };
	auto &levels = GameInfoData::Me->armorSystem->EquipBoxLvList;
	// Places count from 1 but the list from 0, so place 6 is found at index 5.
	int level = levels[ClickPartIndex - 1];
	Find<Image>("Suit")->sprite = SuitPicture("Armor_");
	for (int place = 1; place <= ArmorModule::Places; place++) {
		NodeRef mark = At("Places/" + AsText(place));
		mark->At("Click")->Show(place == ClickPartIndex);
		mark->Find<Text>("Name")->text = ArmorModule::GetArmorPairDesc(place);
		mark->Find<Text>("Lv")->text = "+" + AsText(levels[place - 1]);
		mark->At("Lv")->Show(levels[place - 1] > 0);
	}
	SetText("Right/Place", Word(Place) + ArmorModule::GetArmorPairDesc(ClickPartIndex));
	int most = ArmorModule::GetPartStrengthMaxLimit(ClickPartIndex);
	// From here on the limit decides what the right side shows. At level 4 of 5 it gives the
	// growth, chance and materials for level 5; at 5 of 5 it tells that the limit is reached and
	// what would raise it, and the button is no longer shown as ready.
	bool isAtLimit = level >= most;
	SetText("Right/Level", Format("{0}{1}/{2}", Word(Level), level, most));
	SetText("Right/Raised",
	        isAtLimit ? Word(AtItsLimit) : Format("{0}{1}%", Word(Raised), ArmorModule::GetStrengthGrowth(level + 1)));
	SetText("Right/Chance",
	        isAtLimit ? WhatRaisesTheLimit(ClickPartIndex)
	                  : Format("{0}{1}%", Word(Words::ChanceIs), ArmorModule::GetStrengthPara(ClickPartIndex)));
	At("Right/Needs")->Show(!isAtLimit);
	// An empty cost is passed at the limit, so that no materials of an earlier choice stay in the
	// list.
	Find<CostList>("Right/Materials")->Show(isAtLimit ? Costs() : StrengthenCost(level + 1));
	ShowAsReady(At("Right/True"), !isAtLimit);
}
