#include "game/modes/handymen/armour/ArmorPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/armour/ArmorInfoPanel.h"
#include "game/modes/handymen/armour/ArmorPartBagPanel.h"
#include "game/modes/handymen/armour/ArmorResetNamePanel.h"
#include "game/modes/handymen/armour/ArmorStrengthPanel.h"
#include "game/modes/handymen/armour/SuitPicture.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Toast.h"
#include "game/ui/gestures/GuardedTap.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/armour_attribute_def.h"
#include "tables/armour_parts_def.h"
#include "tables/role_attribute_def.h"

COMPONENT_NAME(ArmorPanel)

const Sprite *SuitPicture(const std::string &view) {
	return LoadSprite::GetArmorSuit(view + AsText(ArmorModule::GetArmorSuitID(ArmorModule::Suit)));
}

void ArmorPanel::Created() {
	enum : int { NotOpenYet = 1105 };
	OnGuardedTap(*node, "Ret", [this] { LoadPanel::ClosePanel(node); });
	OnGuardedTap(*node, "Title", [] { Open<ArmorResetNamePanel>(); });
	OnGuardedTap(*node, "Strength", [] { Open<ArmorStrengthPanel>(); });
	OnGuardedTap(*node, "Change", [] { Toast(NotOpenYet); });
	OnGuardedTap(*node, "Replace", [this] {
		if (auto bag = Open<ArmorPartBagPanel>()) bag->Init(FormIndex, 0);
	});
	for (int place = 1; place <= ArmorModule::Places; place++)
		OnGuardedTap(*node, "Parts/" + AsText(place), [this, place] { OnClickPlace(place); });
	GameInfoData::Me->technologySystem->IsIntoArmor = true;
	if (PlayerInfoPanel::Me) PlayerInfoPanel::Me->SetScienceRedHint();
	Init();
}

void ArmorPanel::Init() {
	enum Texts { Score = 2044, Armour = 2140 };
	SetText("Title/Text", Word(Armour) + " · " + ArmorModule::GetName());
	SetText("Score", Word(Score) + AsText(ArmorModule::GetArmorScoring(FormIndex)));
	Find<Image>("Suit")->sprite = SuitPicture("Armor_");
	for (int place = 1; place <= ArmorModule::Places; place++) {
		NodeRef cell = At("Parts/" + AsText(place));
		int part = ArmorModule::PartsOf(FormIndex)[place - 1];
		auto *row = part ? CSV::armour_parts_def::Find(part) : nullptr;
		cell->Find<Image>("Image")->sprite =
		    row ? LoadSprite::GetArmorComponents(row->res()) : LoadSprite::GetCommen("Choose");
		cell->At("RedPoint")->Show(false);
		int level = GameInfoData::Me->armorSystem->EquipBoxLvList[place - 1];
		cell->Find<Text>("Durability")->text = level > 0 ? "+" + AsText(level) : "";
		cell->Find<Text>("Text")->text = row ? "" : ArmorModule::GetArmorPairDesc(place);
	}
	ShowAttributes();
}

void ArmorPanel::ShowAttributes() {
	enum : int { None = 147 };
	NodeRef lines = At("Attributes/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(lines, "");
	for (const auto &row : CSV::armour_attribute_def::ms_table) {
		int amount = ArmorModule::GetArmorAttrib(FormIndex, row.id());
		if (amount < 1) continue;
		NodeRef line = PanelUtil::CloneObj(At("AttributeItem"), lines);
		line->name = AsText(row.id());
		line->Find<Text>("Armour")->text = DescFormat::GetDesc(row.name()) + " " + AsText(amount);
		auto *ofHero = CSV::role_attribute_def::Find(row.role_attribute_id());
		line->Find<Text>("Hero")->text = ofHero ? DescFormat::GetDesc(ofHero->attribute_name()) + " +" +
		                                              AsText(Truncate(row.attribute_transform_rate() * float(amount)))
		                                        : "";
	}
	SetText("Null", lines->Count() ? "" : Word(None));
}

void ArmorPanel::OnClickPlace(int place) {
	int part = ArmorModule::PartsOf(FormIndex)[place - 1];
	if (CSV::armour_parts_def::Find(part)) {
		if (auto info = Open<ArmorInfoPanel>()) info->Init(part, ArmorInfoPanel::Worn);
	} else if (auto bag = Open<ArmorPartBagPanel>()) {
		bag->Init(FormIndex, place);
	}
}
