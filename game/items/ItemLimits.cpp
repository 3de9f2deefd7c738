/*
 * Answers how many more of an item the player can keep or sell, and whether another would be of
 * use, from what the backpack holds and which rights he has bought. NumFormat::Largest stands for
 * "no limit".
 */
#include "game/items/ItemLimits.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/save/FileSaveData.h"

#include <algorithm>

bool ItemLimits::IsOwnedForGood(int type, int id) {
	// The range counts on the codes from RoleSkin to HomeDecoration holding nothing but things
	// owned once.
	bool isUnique = (type >= PropType::RoleSkin && type <= PropType::HomeDecoration) ||
	                type == PropType::MuseumFlagPattern || type == PropType::Handyman;
	return isUnique && BackpackModule::GetPropNum(type, id) > 0;
}

bool ItemLimits::IsNeedless(int type, int id) {
	constexpr int Reviving = 10081, Perfect = 10093;
	return type == PropType::Material && (id == Reviving || id == Perfect) &&
	       FileSaveData::Me->GProperty.functionAccess.NondestructiveResurrection;
}

int ItemLimits::RoomFor(int type, int id) {
	if (type != PropType::ChestFragment) return NumFormat::Largest;
	// With 480 fragments there is room for 20; a count above the maximum gives 0, not a negative
	// number.
	return std::max(MaxFragments - BackpackModule::GetPropNum(type, id), 0);
}

int ItemLimits::RoomForGoldOf(int type, int id) {
	int price = PropModule::GetPropSellValue(type, id);
	// Rounds down: 1000 gold below the limit, at a price of 300, leaves room for 3. The test for a
	// price below 1 also keeps the division from a zero.
	return price < 1 ? NumFormat::Largest : (NumFormat::Largest - BackpackModule::GetPropNum(Items::Gold)) / price;
}

std::string ItemLimits::FullText() {
	constexpr int KeepsAtMost = 10070;
	return Format(Word(KeepsAtMost), MaxFragments);
}
