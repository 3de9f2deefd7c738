/*
 * Moves a share of the backpack into a box when the hero falls, keeps the boxes in a limited
 * number of open places and gives them out again. When a game is given up, PassOn leaves its boxes
 * with the device, TakeOver brings them into the next game, and HandOver removes them from the
 * device as that game is saved. In between, isHeir marks that game and device hold the same boxes.
 * They share them by pointer, so a claim must not change a box in place.
 */
#include "game/fight/death/Inheritance.h"

#include "engine/base/Random.h"
#include "game/fight/death/InheritanceShowPanel.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/items/Backpack.h"
#include "game/items/DropModule.h"
#include "game/items/ItemProtection.h"
#include "game/items/PropType.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/places/bosses/Bosses.h"

#include <algorithm>
#include <cmath>

namespace Dead {

// One box

double InheritanceData::Share() {
	// The chapter is tested first, so killing the FogBeast makes no difference before chapter 2.
	// From then on it lowers the share from 0.35 to 0.15.
	if (PlayerData::GetHero()->NowOpenChapterID < 2) return 0.5;
	return std::ranges::count(PlayerData::Me->explorationSchedule->KillBossID, Bosses::FogBeast) ? 0.15 : 0.35;
}

InheritanceData::InheritanceData(double deadTime) : DeadTime(deadTime) {
	ToDrop(PlayerData::GetbackpackInfo()->PropList, Share());
}

void InheritanceData::ToDrop(Records<PropInfo> &list, double share) {
	std::vector<Records<PropInfo>> equipment; // equal pieces
	// Walks over a copy, because stacks that are used up are erased from the list on the way.
	for (const auto &prop : Records<PropInfo>(list)) {
		if (!ItemProtection::CanBeLost(prop->Type, prop->ID)) continue; // it stays with the hero
		if (prop->Type == PropType::Equipment) {
			auto equal = std::ranges::find(equipment, prop->ID, [](auto &pieces) { return pieces[0]->ID; });
			if (equal == equipment.end()) equal = equipment.insert(equal, Records<PropInfo>());
			equal->push_back(prop);
			continue;
		}
		auto left = std::make_shared<PropInfo>(*prop);
		// What stays is rounded down, so the box gets the odd item. Of 5 at a share of 0.35,
		// floor(3.25) = 3 stay and 2 go; a single one goes as a whole.
		prop->Num = int(std::floor((1 - share) * prop->Num));
		left->Num -= prop->Num;
		InheritancePropInfos.push_back(left);
		if (prop->Num < 1) std::erase(list, prop);
	}
	for (auto &pieces : equipment)
		for (size_t count = pieces.size() / 2; count > 0; count--) {
			auto picked = pieces.begin() + Random::Range(0, int(pieces.size()));
			auto piece = *picked;
			pieces.erase(picked);
			std::erase(list, piece);
			// Pieces with the same durability become one entry with a higher number; others stay
			// apart, so that their wear is not lost.
			auto equal = std::ranges::find_if(InheritancePropInfos, [&](auto &other) {
				return other->Type == piece->Type && other->ID == piece->ID && other->Durable == piece->Durable;
			});
			if (equal != InheritancePropInfos.end())
				(*equal)->Num++;
			else
				InheritancePropInfos.push_back(piece);
		}
}

// Has to follow the same rules as ToDrop, as ComeBack makes no box when this says no. Equipment
// counts from the second piece of an ID on, other items from the first. Two of the paid kind count
// as well, since one is left after paying.
bool InheritanceData::HoldsAnything(ItemKind paid) {
	std::vector<int> equipment;
	for (const auto &prop : PlayerData::GetbackpackInfo()->PropList) {
		if (prop->Num < 1 || !ItemProtection::CanBeLost(prop->Type, prop->ID)) continue;
		if (prop->Type == PropType::Equipment) {
			if (std::ranges::count(equipment, prop->ID)) return true;
			equipment.push_back(prop->ID);
		} else if (prop->Num > 1 || ItemKind{prop->Type, prop->ID} != paid) {
			return true;
		}
	}
	return false;
}

// All boxes

/// Lets the screens tell whether there is something to claim.
static void ShowWhetherAnyWaits(bool any) {
	if (MainPanel::Me) MainPanel::Me->ShowResourceRecovery(any);
	if (HomeFunctionPanel::Me) HomeFunctionPanel::Me->ShowDeadTombstone(any);
}

void Inheritance::Loaded() {
	constexpr int Most = 100; // all places are on the screen at once
	// A saved maximum of 3 is raised to the default of 5, and one of 400 is cut to 100.
	MaxInheritanceCount = std::clamp(MaxInheritanceCount, Inheritance().MaxInheritanceCount, Most);
	// Empty boxes go before the places are counted, or they would open places for themselves.
	std::erase_if(inheritanceDatas, [](const auto &box) { return box->InheritancePropInfos.empty(); });
	OpenPlaces(Inheritance().UnlockInheritanceCount);
}

void Inheritance::OpenPlaces(int atLeast) {
	// Never lowers the number: with 2 places open, 3 asked for and 4 boxes it becomes 4.
	UnlockInheritanceCount = std::max({UnlockInheritanceCount, atLeast, int(inheritanceDatas.size())});
}

void Inheritance::AddInheritanceData(std::shared_ptr<InheritanceData> box) {
	inheritanceDatas.push_back(std::move(box));
	ShowWhetherAnyWaits(true);
}

void Inheritance::ReplaceInheritanceData(int index, std::shared_ptr<InheritanceData> box) {
	if (index >= 0 && index < int(inheritanceDatas.size())) inheritanceDatas[index] = std::move(box);
}

void Inheritance::GetInheritance(std::shared_ptr<InheritanceData> box, float factor) {
	if (std::erase(inheritanceDatas, box) == 0) return; // claimed while a payment was under way
	InheritanceData claimed = *box; // the device may still hold the box itself, whole
	for (auto &prop : claimed.InheritancePropInfos) {
		// Copying the box copies only pointers to its items. Without new items the smaller numbers
		// would show up in the device's box too.
		prop = std::make_shared<PropInfo>(*prop);
		prop->Num = int(std::ceil(double(prop->Num) * factor));
	}
	std::erase_if(claimed.InheritancePropInfos, [](const auto &prop) { return prop->Num < 1; });
	DropModule::AddDropProp(claimed.InheritancePropInfos, false, 1);
	if (inheritanceDatas.empty()) ShowWhetherAnyWaits(false);
	if (auto panel = Open<InheritanceShowPanel>()) panel->Init(claimed);
	constexpr int InTheBag = 823; // a text
	Toast(InTheBag);
}

void Inheritance::PassOn() const {
	SlotSave::End(); // or the device would get back what is passed on here
	FileSaveData &device = *FileSaveData::Me;
	// An heir already has the device's boxes among his own, so keeping the old list would store
	// them twice.
	if (isHeir) device.Keepsakes.clear();
	device.Keepsakes.insert(device.Keepsakes.end(), inheritanceDatas.begin(), inheritanceDatas.end());
	device.KeepsakePlaces = std::max(device.KeepsakePlaces, UnlockInheritanceCount);
}

void Inheritance::TakeOver() {
	const FileSaveData &device = *FileSaveData::Me;
	// Zero places mean that nothing was passed on. The mark is set in the same step as it is
	// tested, so a second call adds nothing.
	if (device.KeepsakePlaces == 0 || std::exchange(isHeir, true)) return;
	inheritanceDatas.insert(inheritanceDatas.begin(), device.Keepsakes.begin(), device.Keepsakes.end());
	OpenPlaces(device.KeepsakePlaces);
}

std::function<void()> Inheritance::HandOver() {
	auto game = GameInfoData::Me->Inheritance;
	if (!std::exchange(game->isHeir, false)) return [] {};
	FileSaveData &device = *FileSaveData::Me;
	// The device is emptied here, while the captures are made, and not when the result is called.
	// The game is captured too, so the undo reaches the one that was being saved.
	return [game, boxes = std::exchange(device.Keepsakes, {}), places = std::exchange(device.KeepsakePlaces, 0)] {
		game->isHeir = true;
		FileSaveData::Me->Keepsakes = boxes;
		FileSaveData::Me->KeepsakePlaces = places;
	};
}

} // namespace Dead
