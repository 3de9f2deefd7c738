/*
 * Shows the armour suit: its picture and score, the part in each place, and below them a list of
 * either attributes or suit effects. Init redraws everything from the saved armour and ends in
 * ShowTab, which fills the list for the chosen tab. ArmorInfoPanel calls Init again after a part
 * has been changed, so it must not rely on an empty panel. Tapping a place leads to the part worn
 * there or to the bag.
 */
#include "game/modes/handymen/armour/ArmorPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/ScienceCityPanel.h"
#include "game/modes/handymen/armour/ArmorInfoPanel.h"
#include "game/modes/handymen/armour/ArmorPartBagPanel.h"
#include "game/modes/handymen/armour/ArmorResetNamePanel.h"
#include "game/modes/handymen/armour/ArmorStrengthPanel.h"
#include "game/modes/handymen/armour/SuitPicture.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/armour_attribute_def.h"
#include "tables/armour_parts_def.h"
#include "tables/armour_suit_def.h"
#include "tables/role_attribute_def.h"

COMPONENT_NAME(ArmorPanel)
SCREEN(ArmorPanel, .taps = Screen::Guided)

const Sprite *SuitPicture(const std::string &view) {
	// The view is the first half of the picture's name, the suit id the second: "Armor_" and suit
	// 3 give "Armor_3".
	return LoadSprite::GetArmorSuit(view + AsText(ArmorModule::GetArmorSuitID(ArmorModule::Suit)));
}

void ArmorPanel::Created() {
	enum : int { NotOpenYet = 1105 };
	OnClick("Ret", [this] {
		LoadPanel::ClosePanel(node);
		// ScienceCityPanel leaves the limits alone while this panel is open, so that parts can be
		// tried on; leaving makes up for it at once.
		if (ScienceCityPanel::Me) ArmorModule::CorrectionData(); // now he has decided
	});
	OnClick("Title", [] { Open<ArmorResetNamePanel>(); });
	OnClick("Strength", [] { Open<ArmorStrengthPanel>(); });
	OnClick("Change", [] { Toast(NotOpenYet); });
	ShowAsReady(At("Change"), false);
	OnClick("Replace", [this] {
		// Places count from 1, so 0 stands for no particular one.
		if (auto bag = Open<ArmorPartBagPanel>()) bag->Init(FormIndex, 0);
	});
	for (int tab : {Attributes, SuitEffects})
		OnClick("Tabs/" + AsText(tab), [this, tab] {
			ShowAttribType = tab;
			ShowTab();
		});
	for (int place = 1; place <= ArmorModule::Places; place++)
		OnClick("Parts/" + AsText(place), [this, place] { OnClickPlace(place); });
	// Set before the red hint is refreshed, so that the hint already takes this visit into
	// account.
	GameInfoData::Me->technologySystem->IsIntoArmor = true;
	if (PlayerInfoPanel::Me) PlayerInfoPanel::Me->SetScienceRedHint();
	Init();
}

void ArmorPanel::Init() {
	enum { Score = 2044, Armour = 2140 };
	constexpr float AboveName = 9;
	SetText("Title/Text", Word(Armour) + " · " + ArmorModule::GetName());
	SetText("Score", Word(Score) + AsText(ArmorModule::GetArmorScoring(FormIndex)));
	Find<Image>("Suit")->sprite = SuitPicture("Armor_");
	for (int place = 1; place <= ArmorModule::Places; place++) {
		NodeRef cell = At("Parts/" + AsText(place));
		// Places count from 1 but the arrays from 0: place 3 reads index 2, here and for the level
		// below.
		int part = ArmorModule::PartsOf(FormIndex)[place - 1];
		auto *row = part ? CSV::armour_parts_def::Find(part) : nullptr;
		cell->Find<Image>("Image")->sprite =
		    row ? LoadSprite::GetArmorComponents(row->res()) : LoadSprite::GetCommen("Choose");
		cell->At("RedPoint")->Show(false);
		int level = GameInfoData::Me->armorSystem->EquipBoxLvList[place - 1];
		// The level belongs to the place, not to the part, so it shows on an empty place too.
		cell->Find<Text>("Durability")->text = level > 0 ? "+" + AsText(level) : "";
		cell->Find<Text>("Text")->text = row ? "" : ArmorModule::GetArmorPairDesc(place);
		// An empty place carries its name, and the picture moves up by 9 to make room for it; with
		// a part it returns to the middle.
		cell->At("Image")->SetLocalPos({0, row ? 0.0f : AboveName, 0});
	}
	ShowTab();
}

void ArmorPanel::ShowTab() {
	for (int tab : {Attributes, SuitEffects}) ShowAsTab(At("Tabs/" + AsText(tab)), tab == ShowAttribType);
	NodeRef lines = At("List/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(lines, "");
	// Only the growth counts. With 5 old lines still there and none added, the count stays 5 and
	// the text for an empty list appears.
	auto before = lines->Count(); // they go at the end of the frame
	ShowAttribType == SuitEffects ? ShowSuit(lines) : ShowAttributes(lines);
	SetText("Null", lines->Count() > before ? "" : Word(Words::None));
}

void ArmorPanel::ShowAttributes(const NodeRef &lines) const {
	for (const auto &row : CSV::armour_attribute_def::ms_table) {
		int amount = ArmorModule::GetArmorAttrib(FormIndex, row.id());
		// Attributes the suit does not give are left out; if none remains, ShowTab notices that no
		// line was added.
		if (amount < 1) continue;
		NodeRef line = PanelUtil::CloneObj(At("AttributeItem"), lines);
		line->name = AsText(row.id());
		line->Find<Text>("Armour")->text = DescFormat::GetDesc(row.name()) + " " + AsText(amount);
		line->Find<Text>("Desc")->text = DescFormat::GetDesc(row.desc());
		auto *ofHero = CSV::role_attribute_def::Find(row.role_attribute_id());
		// What the hero gains is a share of the armour's amount, cut to a whole number: a rate of
		// 0.5 and an amount of 7 give 3.5, shown as +3.
		line->Find<Text>("Hero")->text = ofHero ? DescFormat::GetDesc(ofHero->attribute_name()) + " +" +
		                                              AsText(Truncate(row.attribute_transform_rate() * float(amount)))
		                                        : "";
	}
}

void ArmorPanel::ShowSuit(const NodeRef &lines) const {
	int id = ArmorModule::GetArmorSuitID(FormIndex);
	auto *suit = id ? CSV::armour_suit_def::Find(id) : nullptr;
	// Without a full suit no line is added, and ShowTab says so.
	if (!suit) return;
	auto add = [&](std::string text) {
		PanelUtil::CloneObj(At("EffectItem"), lines)->Get<Text>()->text = std::move(text);
	};
	add(DescFormat::GetDesc(suit->name()));
	// Types and values are two lists read side by side, so each type in the table needs a value at
	// the same index.
	for (int i = 0; i < suit->suit_effect_type().size(); i++)
		add(ArmorModule::GetSuitEffectDesc(suit->suit_effect_type()[i], suit->suit_effect_para1()[i], 0, 0));
	add(DescFormat::GetDesc(suit->desc()));
}

void ArmorPanel::OnClickPlace(int place) {
	int part = ArmorModule::PartsOf(FormIndex)[place - 1];
	// An empty place, or a part without a row, opens the bag for this place instead.
	if (CSV::armour_parts_def::Find(part)) {
		if (auto info = Open<ArmorInfoPanel>()) info->Init(part, ArmorInfoPanel::Worn);
	} else if (auto bag = Open<ArmorPartBagPanel>()) {
		bag->Init(FormIndex, place);
	}
}
