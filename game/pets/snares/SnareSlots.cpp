/*
 * Reads the slots of a scene from its table row and manages the snares in them. Placed snares lie
 * in PlaceSnaresDic under the trap ID as text, and a slot without an entry there is empty; Find is
 * the lookup that the other functions share. Set moves a snare from the backpack into a slot and
 * tells tasks, statistics and the save about it. The last functions let the speed-up offer reach
 * the snare whose ID OfferSpeedUp has noted.
 */
#include "game/pets/snares/SnareSlots.h"

#include "game/app/GameCDManager.h"
#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/pets/snares/PetSnares.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/Aids.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/instance_def.h"
#include "tables/pet_catch_def.h"

static std::vector<int> &NewSnares() { return PlayerData::Me->explorationSchedule->firstSnaresResponseList; }
// Offered, MayCatch, RarestIsLocked and Set all go by this place, so their answers change when the
// hero moves on.
static int HerosPlace() { return PlayerData::GetHero()->MoveState.StartPlaceID; }

bool SnareSlot::IsOpen() const {
	// A payment is remembered only as the trap ID in this list. Other kinds have their condition
	// tested anew each time.
	if (unlockType == PaidFor) return Util::ArrayContain(AllSnares().OpenSnareIDs, trapID);
	return PetData::UnLockConditionIsFinish(unlockType, float(para1), float(para2), float(para3));
}

bool SnareSlot::IsNew() const { return unlockType == OpenedBySnare && Util::ArrayContain(NewSnares(), para1); }

bool SnareSlot::CanBePaidFor() const {
	// Only tests the backpack and takes nothing out of it.
	return unlockType == PaidFor && !IsOpen() && BackpackModule::GetPropNum(para1, para2) >= para3;
}

std::vector<SnareSlot> SnareSlots::Of(int sceneID) {
	std::vector<SnareSlot> slots;
	auto *scene = CSV::instance_def::Get(sceneID);
	// The trap columns run side by side, so one index reads the same slot in each. A first ID of 0
	// means no slots, and an unknown scene gives an empty list too.
	for (int i = 0; scene && i < scene->trap_id().size() && scene->trap_id()[0] != 0; i++)
		slots.push_back({scene->trap_id()[i], scene->trap_unlock_type()[i], scene->trap_unlock_para1()[i],
		                 scene->trap_unlock_para2()[i], scene->trap_unlock_para3()[i],
		                 DescFormat::GetDesc(scene->trap_unlock_desc()[i])});
	return slots;
}

std::shared_ptr<Snares> SnareSlots::Find(int trapID) {
	auto *snares = AllSnares().PlaceSnaresDic.Find(AsText(trapID));
	// The caller shares ownership, so the snare outlives its slot for as long as he holds it.
	return snares ? *snares : nullptr;
}

double SnareSlots::TimeLeft(Snares &snares) {
	// The table's time is in minutes: 30 of them with 1700 seconds passed leave 100. The result
	// goes below 0 once the time is over.
	return double(GameCDManager::GetSnaresCD(snares.ID)) * 60 - PetData::GetSnaresPassTime(snares);
}

int SnareSlots::CountSet() { return int(AllSnares().PlaceSnaresDic.size()); }

std::string SnareSlots::PlacesSet() {
	std::vector<std::string> places;
	// A scene is named once, however many of its slots are filled.
	for (const auto &scene : CSV::instance_def::ms_table)
		if (std::ranges::any_of(scene.trap_id(), [](int trapID) { return Find(trapID) != nullptr; }))
			places.push_back(DescFormat::GetDesc(scene.instance_name()));
	return Join(places, Punctuation::Also());
}

std::vector<const CSV::pet_catch_def *> SnareSlots::Offered() {
	std::vector<const CSV::pet_catch_def *> offered;
	// The pointers lead into the table itself, so the loop has to go by reference, and the caller
	// must not delete them.
	for (const auto &snare : CSV::pet_catch_def::ms_table)
		if (snare.is_display() == 1 && PetData::SnaresIsInMap(snare, HerosPlace())) offered.push_back(&snare);
	return offered;
}

bool SnareSlots::MayCatch(int snareID) { return PetSnares::MayCatch(snareID, HerosPlace()); }

bool SnareSlots::RarestIsLocked() { return PetSnares::RarestIsLocked(HerosPlace()); }

bool SnareSlots::Set(int trapID, int snareID) {
	// Both tests come before any change. Without the first, a new snare would replace the one that
	// stands there.
	if (Find(trapID) || BackpackModule::GetPropNum(PropType::Snare, snareID) < 1) return false;
	AllSnares().PlaceSnaresDic[AsText(trapID)] =
	    std::make_shared<Snares>(PropModule::CreatSnares(snareID, HerosPlace()));
	BackpackModule::DeleteProp(PropType::Snare, snareID, 1);
	TaskbarModule::UpdateTaskbarState_Type64(snareID);
	TalkingDataMoudle::GameMonitorByKeyValuePair("陷阱", "放置陷阱", AsText(snareID));
	PlayerData::Me->eventHappenTimes->PlaceSnaresTimes++;
	TaskbarModule::UpdateTaskbarState_Type77();
	if (TimeSchedule::Me) TimeSchedule::Me->NeedSaveFile(); // the player may well leave while it waits
	return true;
}

void SnareSlots::NoteOpened(int trapID) { AllSnares().OpenSnareIDs.push_back(trapID); }

void SnareSlots::NoteSeen(const SnareSlot &slot) {
	// The list holds snare IDs, so all slots opened by the same snare stop being new together.
	if (slot.IsNew()) std::erase(NewSnares(), slot.para1);
}

void SnareSlots::OfferSpeedUp(int trapID) {
	// Noted before the offer opens, because Hurried finds the snare by the ID in
	// ThisAdvertisementInfo.
	PlayerData::Me->ThisAdvertisementInfo->SnaresID = PlayerData::Me->ThisFileShopInfo->SnaresID = trapID;
	if (auto offer = Open<AdFunctionPanel>()) offer->Init(AdvertisementType::陷阱加速);
}

// Looked up at each call, since the slot may have been emptied in the meantime.
static std::shared_ptr<Snares> Hurried() { return SnareSlots::Find(PlayerData::Me->ThisAdvertisementInfo->SnaresID); }
static double *SetAt() {
	auto snares = Hurried();
	// Points into the snare without owning it, so it holds only while the snare does and should
	// not be kept.
	return snares ? &snares->PlaceTime : nullptr;
}
static double LeftOfHurried() {
	auto snares = Hurried();
	return snares ? SnareSlots::TimeLeft(*snares) : 0;
}
static const Aids::Of speedUp(AdvertisementType::陷阱加速, {.start = SetAt, .left = LeftOfHurried});
