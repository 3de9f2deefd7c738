/*
 * Fills the head of the item pop-up from a PropSubject: title, icon, race badge and a few lines of
 * text. Two blocks below "Top" take turns: "2", with stars, for armour parts and equipment, and
 * "1" for the rest. Show first sets what both have in common, then passes the starred block to
 * ShowArmour or ShowEquip, or writes two lines from Kind and Count into the plain one. The same
 * nodes serve one subject after another, so whatever one subject writes or hides, the next has to
 * set again.
 */
#include "game/items/info/PropInfoTop.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/PropSubject.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/units/MonsterInfo.h"
#include "game/units/PetData.h"
#include "tables/armour_parts_def.h"
#include "tables/equipment_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/monster_def.h"
#include "tables/pet_def.h"

// Forever equipment has a picture for each star, counted from 0: with three pictures, star 2 is
// the last that works. An unknown ID or a star outside the list gives null, so the image gets no
// sprite.
static const Sprite *Icon(const PropSubject &subject) {
	if (subject.type != PropType::ForeverEquipment) return LoadSprite::GetMaterialSprite(subject.type, subject.id, -1);
	auto *row = CSV::forever_equipment_def::Find(subject.id);
	if (!row || subject.star < 0 || subject.star >= row->res().size()) return nullptr;
	return LoadSprite::GetForeverEquipIcon(row->res()[subject.star]);
}

// Hides as well as shows, because the stars of the previous subject are still there. A count of 3
// shows "1" to "3" and hides "4" and "5"; a count above 5 shows five.
static void ShowStars(NodeRef top, int count) {
	for (int star = 1; star <= 5; star++) top->At("1")->At(AsText(star))->Show(star <= count);
}

// Armour and equipment share these text nodes at different heights, so each of them places the
// nodes anew.
static void Place(NodeRef top, const char *text, float y) { top->At(text)->SetLocalPos({144, y, 0}); }

// Empties "2" and "Text", which ShowEquip fills, or the quality and durability of an earlier piece
// would stay beside the armour.
static void ShowArmour(NodeRef top, const CSV::armour_parts_def &part) {
	Place(top, "1", -15);
	Place(top, "3", 15);
	top->Find<Text>("1")->text = Word(2054);
	top->Find<Text>("2")->text = "";
	top->Find<Text>("3")->text = Word(2052) + ArmorModule::GetArmorFormDesc(part.form_type());
	top->Find<Text>("Text")->text = "";
	ShowStars(top, part.parts_star());
}

static void ShowEquip(NodeRef top, const PropSubject &subject, const CSV::equipment_def &equipment) {
	Place(top, "1", 29);
	Place(top, "3", -29);
	const PropInfo *piece = subject.Piece();
	top->Find<Text>("1")->text = Word(101) + Word(Words::Colon);
	top->Find<Text>("2")->text = Word(102) + Word(Words::Colon) + AsText(equipment.equip_quality());
	constexpr int UsedOnMap = 17280; // at home no place takes javelins and their like
	bool isWorn = equipment.map_attack() == 0;
	top->Find<Text>("3")->text =
	    isWorn ? Word(103) + Word(Words::Colon) + PropModule::GetEquipTypeDesc(subject.id) : Word(UsedOnMap);
	// A particular piece tells its own durability. Where Piece finds none, as for a mere kind of
	// equipment, the value comes from the ID alone.
	top->Find<Text>("Text")->text = AsText(piece ? piece->Durable : PropModule::GetEquipAbrasion(subject.id));
	ShowStars(top, equipment.equip_star());
}

// The monster is tested first because its pointer marks such a subject, whatever the type says.
// Handyman equipment and buildings get their level added, pets their own kind in brackets.
static std::string Kind(const PropSubject &subject) {
	if (subject.monster) return Word(829);
	if (subject.type == PropType::Handyman) return HandyManModule::GetHandyManTypeDesc(subject.id);
	std::string kind = PropModule::GetPropTypeDesc(subject.type);
	if (subject.type == PropType::HandymanEquipment)
		return kind + Format(Word(Words::LevelAndMore), HandyManModule::GetEquipLv(subject.id), "");
	if (PropType::IsBuilding(subject.type))
		return kind + Format(Word(Words::LevelAndMore), PropModule::GetPropLv(subject.type, subject.id), "");
	return subject.type == PropType::Pet ? kind + Punctuation::Bracketed(PetData::GetPetTypeDesc(subject.id)) : kind;
}

static std::string Count(const PropSubject &subject) {
	// A pet that defends the home tells how well it is fed instead of a count: 30 of a load of 40
	// gives 0.75, written as 75.00%. A missing row or a load of 0 counts as empty, which also
	// avoids dividing by zero.
	if (subject.isHomePet && subject.pet) {
		auto *species = CSV::pet_def::Find(subject.id);
		float full = species && species->food_load() > 0 ? float(subject.pet->FoodValue) / species->food_load() : 0;
		return Word(551) + Fixed(full * 100, 2) + "%";
	}
	// A monster is one whatever num says. For other subjects num is told only if it is known, else
	// a word takes its place.
	std::string count = subject.monster                          ? "1"
	                    : subject.infoType == PropInfoType::其他 ? AsText(subject.num)
	                                                             : Word(1602);
	return Word(Words::Count) + Word(Words::Colon) + count;
}

void PropInfoTop::Show(NodeRef panel, const PropSubject &subject) {
	NodeRef plain = panel->At("Top/1"), starred = panel->At("Top/2"), race = panel->At("Top/Race");
	auto *monster = subject.monster ? CSV::monster_def::Find(subject.monster->ID) : nullptr;
	panel->Find<Text>("Title")->text = subject.monster ? (monster ? DescFormat::GetDesc(monster->monster_name()) : "")
	                                                   : PropModule::GetPropName(subject.type, subject.id);
	const Sprite *icon =
	    subject.monster ? (monster ? LoadSprite::GetUnitIcon(monster->res_id()) : nullptr) : Icon(subject);
	// Both blocks get the icon, though one at most is seen, so the choice between them further
	// down need not care about it.
	for (const NodeRef &top : {plain, starred}) {
		auto image = top->Find<Image>("");
		image->sprite = icon;
		// Only pets are tinted. The others need the default colour set, or they would keep the
		// tint of a pet shown before.
		image->color = subject.type == PropType::Pet ? subject.iconColor : Color();
	}
	const Sprite *raceIcon = nullptr;
	if (subject.type == PropType::Pet) raceIcon = LoadSprite::GetPetRaceIcon(PetData::GetPetRaceID(subject.id));
	// Without a sprite the badge is hidden, which covers both subjects that are no pets and pets
	// without a race icon.
	race->Show(raceIcon);
	race->Find<Image>("")->sprite = raceIcon;

	bool isArmour = subject.type == PropType::ArmourPart, isEquip = subject.type == PropType::Equipment;
	starred->Show(isArmour || isEquip);
	plain->Show(!isArmour && !isEquip);
	if (isArmour) {
		// With a table row the work ends here. Without one the starred block is hidden again, and
		// as the plain one is hidden already, title and icon data are set but neither block shows.
		if (auto *part = CSV::armour_parts_def::Find(subject.id)) return ShowArmour(starred, *part);
		starred->Show(false);
	} else if (isEquip) {
		if (auto *equipment = CSV::equipment_def::Find(subject.id)) return ShowEquip(starred, subject, *equipment);
		starred->Show(false);
	} else {
		plain->Find<Text>("1")->text = Word(Words::Type) + Word(Words::Colon) + Kind(subject);
		plain->Find<Text>("2")->text = Count(subject);
	}
}
