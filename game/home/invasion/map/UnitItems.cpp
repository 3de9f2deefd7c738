/*
 * Makes the map items for buildings, pets and monsters. Each Add clones a template from the
 * HomePanel, which therefore has to exist, and sets it on the middle of its cell. Stand then fits
 * the picture to the columns it covers and moves bar and icons above it. Defences, home buildings
 * and pets other than phantoms also pass a tap on to the HomePanel with their record. The Show
 * functions draw only the picture, and Add uses them too.
 */
#include "game/home/invasion/map/UnitItems.h"

#include "engine/base/Geometry.h"
#include "engine/base/Texts.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/MapLatticeData.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/units/MonsterInfo.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tables/animal_attack_device.h"
#include "tables/animal_attack_monster_else.h"
#include "tables/building_def.h"
#include "tables/monster_def.h"
#include "tables/pet_def.h"

namespace UnitItems {

namespace {

NodeRef Clone(const char *kind, NodeRef list, std::string name, Cell cell) {
	NodeRef item = Util::CloneObj(HomePanel::Me->node->At("Image")->At(kind), std::move(list));
	item->name = std::move(name);
	item->SetLocalPos(Lattice::MiddleOf(cell));
	return item;
}

/// Stands it on the middle of so many columns, with the bar above it. Width 0 is its own size.
void Stand(Node &item, const Sprite *sprite, int columns, float width = 0) {
	constexpr float Half = MapLatticeData::LatticeUnit_X / 2.0f;
	auto picture = item.Find<Image>("Image");
	picture->sprite = sprite;
	picture->NativeSize();
	// Replaces the picture's own size by a square, whatever its proportions.
	if (width > 0) picture->node->SetSize({width, width});
	// The item's origin is the middle of its first column, so each further column shifts the
	// picture by half a unit: three columns give one whole unit. Vertically its lower edge comes
	// to lie Half below the origin, however tall it is.
	Vec2 size = picture->node->Size(), middle{float(columns - 1) * Half, size.y / 2 - Half};
	picture->node->SetLocalPos(middle);
	// Heights are measured from the picture's upper edge. Templates need not have all three parts;
	// a missing one is skipped.
	for (auto [part, above] : {std::pair{"Hp", 4.0f}, {"Buff", 22.0f}, {"EffectIcon", 22.0f}})
		if (NodeRef found = item.Child(part)) found->SetLocalPos({middle.x, middle.y + size.y / 2 + above});
}

template<class Record> NodeRef Tappable(NodeRef item, const std::shared_ptr<Record> &record) {
	// The handler holds a shared pointer, so the record lives at least as long as the handler
	// does.
	item->Find<Button>("Image")->click.Add([record] { HomePanel::Me->OnClickUnit(record); });
	return item;
}

} // namespace

void ShowBuilding(Node &item, int BuildID) {
	if (auto *row = CSV::building_def::Get(BuildID))
		Stand(item, LoadSprite::GetBuildElement(row->res_id()), row->operation_scope_x());
}

// A MaxHp of 0 does not count as fallen, whatever Hp says, and neither does a pet that HomeGuards
// reports as free.
static bool HasFallen(const Pet &pet) { return pet.MaxHp > 0 && pet.Hp < 1 && !HomeGuards::IsFree(pet); }

Color ColourOf(const Pet &pet) {
	// Phantoms and fallen pets have pictures of their own and get the default colour instead of
	// the one for their awakening level.
	return pet.IsPhantoms || HasFallen(pet) ? Color() : PetData::GetPetColor(pet.awakenLv);
}

void ShowPet(Node &item, const Pet &pet) {
	constexpr float Width = 60;
	auto *row = CSV::pet_def::Get(pet.ID);
	if (!row) return;
	bool hasFallen = HasFallen(pet);
	// Picks the picture source for a living pet; a fallen one shows "PetDead" instead, phantom or
	// not.
	const Art &alive = pet.IsPhantoms ? LoadSprite::GetPetPhantoms : LoadSprite::GetUnitPicture;
	Stand(item, hasFallen ? LoadSprite::GetCommen("PetDead") : alive(row->res_id()), row->operation_scope_x(), Width);
	item.Find<Image>("Image")->color = ColourOf(pet);
	NodeRef gift = item.Child("EffectIcon");
	if (!gift) return;
	// The icon needs a nonzero pet_ai_type and is hidden on phantoms and fallen pets. Its sprite
	// is loaded only when it is shown.
	gift->Show(row->pet_ai_type() != 0 && !pet.IsPhantoms && !hasFallen);
	if (gift->Shown()) gift->Get<Image>()->sprite = LoadSprite::GetPetAIIcon(row->pet_ai_type());
}

NodeRef Add(NodeRef list, std::string name, const std::shared_ptr<DefenseBuild> &build) {
	NodeRef item = Clone("DefendBuildItem", list, std::move(name), Lattice::CellOf(*build));
	ShowBuilding(*item, build->ID);
	return Tappable(item, build);
}

NodeRef Add(NodeRef list, std::string name, const std::shared_ptr<HomeBuildInfo> &build) {
	NodeRef item = Clone("BuildItem", list, std::move(name), {build->X, build->Y});
	// Without a table row the item keeps the look of its template but can still be tapped.
	if (auto *row = CSV::animal_attack_device::Get(build->ID))
		Stand(*item, LoadSprite::GetHomeBuild(row->res_id()), row->device_position_cover_x());
	return Tappable(item, build);
}

NodeRef Add(NodeRef list, std::string name, const std::shared_ptr<Pet> &pet) {
	NodeRef item = Clone("PetItem", list, std::move(name), Lattice::CellOf(*pet));
	ShowPet(*item, *pet);
	return pet->IsPhantoms ? item : Tappable(item, pet);
}

NodeRef Add(NodeRef list, std::string name, const MonsterInfo &monster) {
	constexpr int Disguise = 10007;
	constexpr float Smallest = 44, ForEachSize = 12, OfAChild = 0.75f;
	NodeRef item = Clone("MonsterItem", list, std::move(name), Lattice::CellOf(monster));
	auto *kind = CSV::monster_def::Get(monster.ID);
	auto *habits = CSV::animal_attack_monster_else::Find(monster.ID);
	// Applies when DoubleDrops is bought and the invasion count is even. Only the picture changes;
	// the width still follows the monster's own body type.
	bool isDisguised = HomeInvasionModule::IsBought(HomeInvasionModule::DoubleDrops) &&
	                   InvasionRecords::Invasion().InvasionTimes % 2 == 0;
	// Body type 2 gives 44 + 2 * 12 = 68, and a monster with SplitTimes above 0 gets three
	// quarters of that, 51. Without a row of habits the body type counts as 1, which gives 56.
	float width =
	    (Smallest + ForEachSize * float(habits ? habits->body_type() : 1)) * (monster.SplitTimes > 0 ? OfAChild : 1);
	if (kind) Stand(*item, LoadSprite::GetUnitPicture(isDisguised ? Disguise : kind->res_id()), 1, width);
	return item;
}

} // namespace UnitItems
