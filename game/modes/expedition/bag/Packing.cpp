/*
 * Transfers items between lists of shared records while keeping one entry for equal things and one
 * for each piece of equipment. Both adding and moving end in Put, which decides whether to merge.
 * The room in the bag is not checked while moving, so callers ask FitsIn first.
 */
#include "game/modes/expedition/bag/Packing.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/ui/Toast.h"

#include <algorithm>

static void Put(Records<PropInfo> &list, const std::shared_ptr<PropInfo> &item) {
	auto same = std::ranges::find_if(list, [&](const auto &one) {
		// Equipment matches nothing, so each piece keeps its own record.
		return item->Type != PropType::Equipment && one->Type == item->Type && one->ID == item->ID;
	});
	if (same == list.end())
		list.push_back(item);
	else
		(*same)->Num = NumFormat::Sum((*same)->Num, item->Num);
}

void Packing::Add(Records<PropInfo> &list, int type, int id, int count) {
	bool isEach = type == PropType::Equipment;
	// Three pieces of equipment make three rounds of 1; 30 of a material make one round of 30. A
	// count below 1 makes none.
	for (int left = isEach ? count : std::min(count, 1); left > 0; left--)
		if (auto item = PropModule::CreatProp(type, id, isEach ? 1 : count)) Put(list, item);
}

void Packing::Move(const std::shared_ptr<PropInfo> &item, int count, Records<PropInfo> &from, Records<PropInfo> &to) {
	auto whole = item; // `item` may be the entry that goes
	if (std::ranges::count(from, whole) == 0 || count < 1) return;
	if (whole->Type == PropType::Equipment || count >= whole->Num) {
		std::erase(from, whole);
		return Put(to, whole);
	}
	// The copy keeps the other fields; moving 3 of 10 leaves 7 in the old record.
	auto part = std::make_shared<PropInfo>(*whole);
	part->Num = count;
	whole->Num -= count;
	Put(to, part);
}

void Packing::TellNoRoom(const PropInfo &item) {
	constexpr int NoRoomFor = 7101;
	Toast(Format(Word(NoRoomFor), PropModule::GetPropName(item.Type, item.ID)));
}

int Packing::FitsIn(const PropInfo &item) {
	return std::min(item.Num, OutMapSystem::Instance->outBackpack.GetRoomFor(item.Type, item.ID));
}
