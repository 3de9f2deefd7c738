/*
 * Keeps the lists of what the player owns for the museum and works out which decorations, exhibits
 * and companions he may have. The lists live in Museum::Instance; an item type leads to its list,
 * and adding, counting and taking go through that. What is open is read from the unlock columns of
 * the tables at the moment of asking. Refresh ties both together: it fills in missing entries,
 * raises ids to the level reached, and sorts last, since the earlier steps change what the order
 * is made from.
 */
#include "game/modes/museum/collection/MuseumCollection.h"

#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/Pet.h"
#include "tables/decoration_def.h"
#include "tables/element_def.h"
#include "tables/element_pet_def.h"

#include <algorithm>

namespace Museum {

std::vector<MuseumProp> &Museum::Owned(PlaceType type) {
	if (type == PlaceType::Decoration) return makeDecorationList;
	return type == PlaceType::Element ? unlockElementList : unlockElementPetList;
}

Records<PlacedInfo> &Museum::Placed(PlaceType type) {
	if (type == PlaceType::Decoration) return museumDecorationInfoList;
	return type == PlaceType::Element ? museumElementInfoList : museumElementPetInfoList;
}

static std::vector<MuseumProp> *ListOf(int itemType) {
	auto &museum = *Museum::Instance;
	if (auto type = PlaceTypeOf(itemType)) return &museum.Owned(*type);
	return itemType == MuseumFlag::FlagPatternType ? &museum.flagPatternList : nullptr;
}

// An entry matches by type and id together. A count of 0 still makes an entry, which Refresh uses
// to list decorations of which the player has none.
void MuseumCollection::AddProp(int type, int id, int count) {
	std::vector<MuseumProp> *list = ListOf(type);
	if (!list) return;
	auto same = std::ranges::find_if(*list, [=](const MuseumProp &prop) { return prop.Type == type && prop.ID == id; });
	if (same == list->end())
		list->push_back({id, type, count});
	else
		same->Num = NumFormat::Sum(same->Num, count);
}

// Adds up over the whole list, because raising levels rewrites ids in place and can leave several
// entries with the same one.
int MuseumCollection::GetPropCount(int type, int ID) {
	int sum = 0;
	if (std::vector<MuseumProp> *list = ListOf(type))
		for (const MuseumProp &prop : *list)
			if (prop.ID == ID) sum = NumFormat::Sum(sum, prop.Num);
	return sum;
}

bool MuseumCollection::DeletePropCount(int type, int ID, int count) {
	// Taking 0 succeeds without touching the list; a negative count is refused.
	if (count < 1) return count == 0;
	if (std::vector<MuseumProp> *list = ListOf(type))
		for (MuseumProp &prop : *list) {
			if (prop.ID != ID) continue;
			// Takes as much as this entry has and goes on with the rest: wanting 4 from entries of
			// 2 and 3 leaves 0 and 1. Emptied entries stay in the list with a count of 0.
			int taken = std::clamp(prop.Num, 0, count);
			prop.Num -= taken;
			count -= taken;
		}
	return count == 0;
}

// What the player may have

enum Condition : int { Free = 0, ArtifactAdvanced = 1, PetAwakened = 3, RankReached = 5 };

static bool Holds(int condition, int para1, int para2, int para3) {
	switch (condition) {
	case Free: return true;
	case ArtifactAdvanced: {
		auto *artifact = PlayerData::Me->artifactBag->ArtifactDic.Find(AsText(para1));
		return artifact && (*artifact)->AdvanceLv >= para2;
	}
	case PetAwakened:
		return std::ranges::any_of(PlayerData::Me->GetPetHouse(),
		                           [&](auto &pet) { return pet->ID == para1 && pet->awakenLv >= para2; }) ||
		       Warehouse::WarehouseSystem::Instance->HasAwakenPet(para1, para2);
	case RankReached: return GameInfoData::Me->rankRecord->GetRankCount(para1, para2, true) >= para3;
	default: return false;
	}
}

bool MuseumCollection::ConditionIsFinish(bool all, CSV::Ints types, CSV::Ints para1, CSV::Ints para2,
                                         const CSV::Ints *para3) {
	// An empty list opens nothing, while a leading Free opens at once, whatever conditions follow
	// it.
	if (types.empty()) return false;
	if (types[0] == Free) return true;
	// Stops at the first condition that settles it: with `all`, true then false ends in false;
	// without it, false then true ends in true. Getting through the loop means that all held or
	// that none did, which is `all` itself. Both parameter lists need an entry for each type.
	for (int i = 0; i < types.size(); i++)
		if (Holds(types[i], para1[i], para2[i], para3 ? (*para3)[i] : 0) != all) return !all;
	return all;
}

// An unclock_type of 1 asks for all conditions; with another value one of them is enough.
static bool IsOpen(const PlaceObject &thing) {
	return MuseumCollection::ConditionIsFinish(thing.unclock_type == 1, thing.unclock_id, thing.unclock_para1,
	                                           thing.unclock_para2);
}

bool MuseumCollection::IsUnlock(PlaceType type, int id) {
	auto thing = PlaceObject::Get(type, id);
	return thing && IsOpen(*thing);
}

std::string MuseumCollection::LockedUntil(int decorationID) {
	return IsUnlock(PlaceType::Decoration, decorationID)
	           ? ""
	           : DescFormat::GetDesc(CSV::decoration_def::Get(decorationID)->unclock_desc());
}

/// Calls with everything that the kind's table has, in its order.
static void ForAll(PlaceType type, auto &&call) {
	auto walk = [&](const auto &table) {
		for (const auto &row : table) call(*PlaceObject::Find(type, row.id()));
	};
	switch (type) {
	case PlaceType::Decoration: return walk(CSV::decoration_def::ms_table);
	case PlaceType::Element: return walk(CSV::element_def::ms_table);
	case PlaceType::ElementPet: return walk(CSV::element_pet_def::ms_table);
	}
}

int MuseumCollection::MaxLv(const PlaceObject &thing) {
	int most = thing.lv;
	ForAll(thing.type, [&](const PlaceObject &other) {
		if (other.family == thing.family) most = std::max(most, other.lv);
	});
	return most;
}

// Keeping up with the player

/// Gives one of each family of exhibits that is open, once, and lets all that the player has of a family be its highest
/// open level, wherever it is.
static void FollowProgress(PlaceType type, std::vector<int> &given) {
	auto &museum = *Museum::Instance;
	OrderedMap<int, int> highest; // by family, the id
	ForAll(type, [&](const PlaceObject &thing) {
		if (!IsOpen(thing)) return;
		int &id = highest[thing.family];
		// The highest id stands for the highest level, so ids within a family have to rise with
		// the level.
		id = std::max(id, thing.id);
	});
	for (auto &[family, id] : highest) {
		// Families are noted, not ids: when level 2 opens after level 1 was given, no second piece
		// comes, and the raising below turns the first into level 2.
		if (Util::ArrayContain(given, family)) continue;
		given.push_back(family);
		MuseumCollection::AddProp(ItemType(type), id, 1);
	}
	auto raise = [&](int &id) {
		// Ids that have no row or family, and families of which nothing is open, stay as they are.
		auto thing = PlaceObject::Find(type, id);
		if (!thing || thing->family < 1) return;
		if (int *best = highest.Find(thing->family)) id = *best;
	};
	for (MuseumProp &prop : museum.Owned(type)) raise(prop.ID);
	for (auto &thing : museum.Placed(type)) raise(thing->ID);
	// Showcases hold bare ids, so just the rooms whose exhibits are of this type are touched;
	// elsewhere the same number would mean a row of another table.
	for (auto room : MuseumShowroom::showRoomTypeList)
		if (MuseumShowroom::ExhibitsOf(room) == type)
			for (auto &[index, id] : museum.museumShowroom.showcaseDic[room]) raise(id);
}

bool MuseumCollection::IsShowroomDecoration(int id) { return Util::ArrayContain(showroomDecorationIDList, id); }

bool MuseumCollection::IsShowroomUp() {
	return std::ranges::any_of(Museum::Instance->museumDecorationInfoList,
	                           [](auto &thing) { return IsShowroomDecoration(thing->ID); });
}

void MuseumCollection::ShowroomDecorationIDUpgrade() {
	auto &museum = *Museum::Instance;
	// The level picks the id: level 1 gives 11000, level 3 gives 11002. It has to lie from 1 to 3.
	int id = showroomDecorationIDList[museum.museumShowroom.GetLv() - 1];
	for (MuseumProp &prop : museum.makeDecorationList)
		if (IsShowroomDecoration(prop.ID)) prop.ID = id;
	for (auto &thing : museum.museumDecorationInfoList)
		if (IsShowroomDecoration(thing->ID)) thing->ID = id;
}

/// Decorations by family and level, those that cannot be made first; exhibits by family.
static void Sort() {
	auto &museum = *Museum::Instance;
	for (PlaceType type : placeTypes)
		std::ranges::stable_sort(museum.Owned(type), {}, [&](const MuseumProp &prop) {
			// The rank is compared before family and level, so the showroom comes first, then the
			// flags, then the rest. An id without a row gets 3 and goes to the end.
			int rank = MuseumCollection::IsShowroomDecoration(prop.ID) ? 0
			           : MuseumFlags::IsFlagDecoration(prop.ID)        ? 1
			                                                           : 2;
			auto thing = PlaceObject::Find(type, prop.ID);
			if (!thing) return std::tuple(3, 0, 0);
			return type == PlaceType::Decoration ? std::tuple(rank, thing->family, thing->lv)
			                                     : std::tuple(2, thing->family, 0);
		});
}

void MuseumCollection::Refresh() {
	auto &museum = *Museum::Instance;
	auto isListed = [&](int id) {
		return std::ranges::any_of(museum.makeDecorationList, [id](const MuseumProp &prop) { return prop.ID == id; });
	};
	for (const CSV::decoration_def &row : CSV::decoration_def::ms_table)
		if (!isListed(row.id()) && !IsShowroomDecoration(row.id()) && !MuseumFlags::IsFlagDecoration(row.id()))
			AddProp(ItemType(PlaceType::Decoration), row.id(), 0);
	// An entry whose count has dropped to 0 is still listed, so the showroom is not given a second
	// time.
	if (std::ranges::none_of(showroomDecorationIDList, isListed) &&
	    CSV::decoration_def::Find(showroomDecorationIDList[0]))
		AddProp(ItemType(PlaceType::Decoration), showroomDecorationIDList[0], 1);
	MuseumShowrooms::TidyShowrooms();
	// The showroom above is added with its first id, so this has to come later to bring it to the
	// present level.
	ShowroomDecorationIDUpgrade();
	FollowProgress(PlaceType::Element, museum.unlockElementTypeIDList);
	FollowProgress(PlaceType::ElementPet, museum.unlockElementPetTypeIDList);
	MuseumFlags::UpdateFlagItem();
	Sort();
}

}
