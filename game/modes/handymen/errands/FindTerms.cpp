/*
 * Tells whether a condition is met by the current save, for a given helper. A condition is a kind
 * and up to three numbers whose meaning depends on the kind: often an id, a target and a way to
 * compare. Unknown kinds, counters and comparisons count as not met.
 */
#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/PetData.h"
#include "game/world/WorldRecords.h"

#include <optional>

using namespace WorldRecords;

namespace {

// The incoming type is matched against these values, which count up from 0 by position, so a new
// kind belongs at the end.
enum Kind : int {
	Always,
	Ability,
	Gear,
	Points,
	Himself,
	Counter,
	Scene,
	PetHouse,
	Trial,
	Story,
	Item,
	Artifacts,
	Pets
};

// Codes 1, 2 and 3 ask for greater, equal and less, so 5 against 3 holds for code 1 alone. Other
// codes give false.
bool Compare(float value, float target, int code) {
	enum : int { Greater = 1, Equal, Less };
	return code == Greater ? value > target : code == Equal ? value == target : code == Less && value < target;
}

std::optional<int> Times(int counter) {
	const EventHappenTimes &times = Happened();
	// Conditions number these from 1 in this order, so counter 4 is OpenBoxTimes. Moving an entry
	// would change what a condition asks for.
	const int counters[] = {
	    times.LostlandEndTimes, times.DelegateHandyManTimes, times.KillHandyManDigBossTimes,
	    times.OpenBoxTimes,     times.PlaceSnaresTimes,      PlayerData::Me->ThisAdvertisementInfo->AttribAdTimes,
	    times.FightBissTimes};
	if (counter < 1 || size_t(counter) > std::size(counters)) return {};
	return counters[counter - 1];
}

// One fitting pet is enough, so "above" looks at the highest level and "below" at the lowest. With
// pets of level 3 and 9, both hold for level 5.
bool HasPet(int id, float lv, int way) {
	enum : int { AnyAbove = 1, AnyAt, AnyBelow };
	if (PetData::GetPetIDNum(id) < 1) return false;
	switch (way) {
	case AnyAbove: return float(PetData::GetPetMaxLv(id)) > lv;
	case AnyAt: return PetData::PetIsHaveLv(id, Truncate(lv));
	case AnyBelow: return float(PetData::GetPetMinLv(id)) < lv;
	default: return false;
	}
}

} // namespace

bool HandymanErrands::IsUnLock(const Handyman &handyman, int type, float para1, float para2, float para3) {
	int id = Truncate(para1);
	const HandyManSystem &handymen = Handymen();
	switch (type) {
	case Always: return true;
	case Ability: return float(HandyManModule::GetHandyManAttrib(handyman, id)) >= para2;
	case Gear: return HandyManModule::IsHaveEquip(handyman, id);
	case Points: return float(handymen.Integral) > para1;
	case Himself: return handyman.ID == id;
	case Counter: {
		auto times = Times(id);
		return times && Compare(float(*times), para2, Truncate(para3));
	}
	case Scene: return IsPassed(id);
	case PetHouse: return Compare(float(Progress().PetHouseLv), para1, Truncate(para2));
	case Trial:
		// The level counts only on the very layer asked for. For layer 3 and level 5, layer 3 with
		// level 4 fails, while layer 4 passes with any level.
		return float(handymen.Layers) > para1 || (float(handymen.Layers) == para1 && float(handymen.TrialLv) >= para2);
	case Story: return float(PlayerData::Me->mainTaskInfo->TaskID) > para1;
	// The first number is the type of the prop here, the second its id and the third the amount
	// needed.
	case Item: return float(BackpackModule::GetPropNum(id, Truncate(para2))) >= para3;
	case Artifacts:
		// Id 0 stands for any artifact, so the highest star of them is compared.
		return float(id ? ArtifactModule::GetArtifactStarByID(id) : ArtifactModule::GetArtifactMaxStar()) >= para2;
	case Pets: return HasPet(id, para2, Truncate(para3));
	default: return false;
	}
}
