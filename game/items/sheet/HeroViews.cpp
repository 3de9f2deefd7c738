/*
 * Writes the hero's worn pieces, pet, vitals and attributes into nodes that the caller hands over,
 * so any screen with children of the same names can use it. Nothing is kept between calls: each
 * function reads the present state and also overwrites what an empty place showed before, which
 * lets HeroPage call them again and again on the same nodes.
 */
#include "game/items/sheet/HeroViews.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/info/AttribRows.h"
#include "game/pets/widgets/PetCell.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "tables/pet_def.h"

// PlaceNames is the first of a run of texts, one for each place: an empty place 0 shows text 56
// and place 6 shows text 62.
enum : int { PlaceNames = 56, Ordinary = 66, Advanced = 67, Life = 68 };

void HeroViews::ShowWorn(NodeRef places, const std::function<bool(int equipType)> &hasPiece) {
	const EquipSet &worn = HeroInfo::EquipArray();
	for (int place = 0; place < int(worn.size()); place++) {
		const PropInfo &piece = worn[place];
		NodeRef slot = places->At(AsText(place));
		bool isWorn = piece.ID != 0;
		slot->Find<Image>("Image")->sprite =
		    isWorn ? LoadSprite::Getequipment(piece.ID) : LoadSprite::GetCommen("Null");
		slot->Find<Text>("Text")->text = isWorn ? "" : Word(PlaceNames + place);
		slot->Find<Text>("Durability")->text = isWorn ? AsText(piece.Durable) : "";
		// The bag is asked only about empty places, and by equipment type, which is the place plus
		// one.
		slot->At("RedPoint")->Show(!isWorn && hasPiece(place + 1));
	}
}

void HeroViews::ShowPet(NodeRef place, const std::shared_ptr<Pet> &pet, bool hasOthers) {
	bool isThere = pet && pet->ID != 0;
	auto icon = place->Find<Image>("Image");
	// The picture is emptied first because ShowPetIcon runs only for a pet that is there; without
	// this the icon of one that has left would stay.
	icon->sprite = LoadSprite::GetCommen("Null");
	icon->color = {};
	if (isThere) ShowPetIcon(icon->node, *pet);
	ShowRace(place->At("Race"), isThere ? pet->ID : 0);
	place->Find<Text>("Text")->text = isThere ? "" : Word(Words::Companion);
	auto *species = isThere ? CSV::pet_def::Find(pet->ID) : nullptr;
	// The food is widened to 64 bits before it is multiplied, so a large value cannot overflow.
	// 250 of 400 gives 25000 / 400, shown as 62%. A load of 0 or a missing table row gives an
	// empty text and no division.
	place->Find<Text>("Durability")->text =
	    species && species->food_load() > 0 ? AsText(int(int64_t(pet->FoodValue) * 100 / species->food_load())) + "%"
	                                        : "";
	place->At("RedPoint")->Show(!isThere && hasOthers);
}

void HeroViews::ShowVitals(NodeRef list) {
	const HeroInfo &hero = *PlayerData::GetHero();
	const struct {
		const char *name;
		int text, attribute;
		double now;
	} vitals[] = {{"Hp", 27, 1, hero.Hp}, {"Vigor", 28, 2, hero.Vigor}, {"Food", 29, 3, hero.Food}};
	for (auto &vital : vitals) {
		float most = Hero::GetHeroAttrib(vital.attribute, true);
		NodeRef row = list->At(vital.name);
		row->Find<Text>("Text")->text = Word(vital.text) + Word(Words::Colon);
		// A maximum of 0 empties the bar instead of being divided by. The bar takes the exact
		// share, while the text below cuts both numbers: 45.7 of 90 fills about 0.51 and reads
		// 45/90.
		row->Find<Image>("Slider/Image")->fill.amount = most > 0 ? float(vital.now / most) : 0;
		row->Find<Text>("Slider/Text")->text = AsText(Truncate(vital.now)) + "/" + AsText(Truncate(most));
	}
}

void HeroViews::ShowAttributes(NodeRef list) {
	AttribRows rows{[](int id) { return Hero::GetHeroAttrib(id, true); }, true, true};
	ShowSectionTitle(list->At("Normal"), Ordinary);
	// PetsPage lists the same ids in the same order for a pet, so a change here alone makes the
	// two pages differ.
	rows.Show(list->At("Normal"), {4, 9, 5, 10, 6, 11, 7, 12, 8, 13, 14});
	ShowSectionTitle(list->At("Top"), Advanced);
	rows.ShowAdvanced(list->At("Top"));
	ShowSectionTitle(list->At("Life"), Life);
	rows.Show(list->At("Life"), {26, 29, 27, 30, 28, 31});
}
