/*
 * Keeps the showrooms of a museum: which showcases are unlocked, what stands in them, and the one
 * being built. MuseumShowroom answers from that state, while MuseumShowrooms changes the player's
 * own. Putting up an exhibit takes it out of the collection, and removing it gives it back. One
 * build is recorded at a time; BeginBuild notes its start, and IsBuildingFinish has to be called
 * to unlock the showcase once the time is up.
 */
#include "game/modes/museum/showroom/MuseumShowroom.h"

#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/museum/Museum.h"
#include "tables/museum_showroom_build.h"

#include <algorithm>

Global<Signal<>> Museum::MuseumShowrooms::showcaseBuilt;

namespace Museum {

// Brings loaded data into order: indices outside 1 to ShowcaseCount are dropped and logged, then
// the default showcases are added where they are absent.
void MuseumShowroom::Loaded() {
	for (ShowRoomType type : showRoomTypeList) {
		auto &there = unlockShowcaseDic[type];
		std::erase_if(there, [&](int index) {
			bool isOdd = index < 1 || index > ShowcaseCount(type);
			if (isOdd) Log::Warning("the museum's showroom {0} has no showcase {1}", int(type), index);
			return isOdd;
		});
		for (int index = 1; index <= DefaultShowcases; index++)
			if (!Util::ArrayContain(there, index)) there.push_back(index);
	}
}

bool MuseumShowroom::IsUnlock(ShowRoomType type, int index) const {
	auto *there = unlockShowcaseDic.Find(type);
	return there && Util::ArrayContain(*there, index);
}

// Gives 0 for an empty showcase, which callers test as an ID below 1.
int MuseumShowroom::ExhibitIn(ShowRoomType type, int index) const {
	auto *room = showcaseDic.Find(type);
	const int *id = room ? room->Find(index) : nullptr;
	return id ? *id : 0;
}

std::optional<MuseumProp> MuseumShowroom::GetShowcaseMuseumProp(ShowRoomType type, int index) const {
	int id = ExhibitIn(type, index);
	if (id < 1) return {};
	return MuseumProp{id, ItemType(ExhibitsOf(type)), 1};
}

int64_t MuseumShowroom::GetSurplusTime() {
	if (!IsBuilding() || startBuildTime <= 0) return 0;
	auto *row = MuseumShowrooms::BuildRow(ShowRoomType(buildType), buildIndex);
	// The table's time is in minutes: 1.5 gives 90 seconds, and 30 seconds after the start 60 are
	// left. Without a row nothing is left, which IsBuildingFinish takes as done.
	return row ? std::max<int64_t>(0, int64_t(row->time() * 60.0 - TimeFormat::Since(startBuildTime))) : 0;
}

std::string MuseumShowroom::GetSurplusTimeString() {
	constexpr int StillBuilding = 3443;
	int64_t left = GetSurplusTime();
	if (left < 1) return "";
	std::string text = DescFormat::GetWorldStockDesc(StillBuilding) + "\n";
	// 3725 seconds splits into 1, 2 and 5; below an hour the first part is left out.
	if (left >= 3600) text += TimeFormat::SetDoubleDigit(left / 3600) + ":";
	return text + TimeFormat::SetDoubleDigit(left / 60 % 60) + ":" + TimeFormat::SetDoubleDigit(left % 60);
}

int MuseumShowroom::UnlockedCount() const {
	int count = 0;
	for (auto &[type, there] : unlockShowcaseDic) count += int(there.size());
	return count;
}

int MuseumShowroom::GetLv() const {
	int count = UnlockedCount();
	// 17 showcases are level 1, 18 to 27 level 2, and 28 or more level 3.
	return count < 18 ? 1 : count < 28 ? 2 : 3;
}

int MuseumShowroom::GetBaseScore() const {
	int exhibits = 0, built = 0;
	for (ShowRoomType type : showRoomTypeList) {
		if (auto *room = showcaseDic.Find(type))
			for (auto &[index, id] : *room)
				if (auto thing = PlaceObject::Find(ExhibitsOf(type), id)) exhibits += thing->score;
		// The default showcases earn nothing; the lower bound keeps a shorter list from lowering
		// the score.
		if (auto *there = unlockShowcaseDic.Find(type)) built += std::max(0, int(there->size()) - DefaultShowcases);
	}
	// The exhibits' share loses its fraction before the showcases' share is added.
	return int(float(exhibits) * ShowcaseScorePara) + built * UnlockShowcaseScore;
}

// What the player does

static MuseumShowroom &Showroom() { return Museum::Instance->museumShowroom; }

bool MuseumShowrooms::AddExhibits(ShowRoomType type, int index, int ID) {
	PlaceType kind = MuseumShowroom::ExhibitsOf(type);
	// All conditions are tested before anything changes, so a refusal leaves the collection and
	// the showcase as they were.
	if (!Showroom().IsUnlock(type, index) || !PlaceObject::Find(kind, ID) ||
	    MuseumCollection::GetPropCount(ItemType(kind), ID) < 1)
		return false;
	MuseumCollection::DeletePropCount(ItemType(kind), ID, 1);
	// Whatever stood there goes back to the collection first; overwriting it directly would lose
	// it.
	RemoveExhibits(type, index);
	Showroom().showcaseDic[type][index] = ID;
	return true;
}

void MuseumShowrooms::RemoveExhibits(ShowRoomType type, int index) {
	int id = Showroom().ExhibitIn(type, index);
	if (id < 1) return;
	MuseumCollection::AddProp(ItemType(MuseumShowroom::ExhibitsOf(type)), id, 1);
	Showroom().showcaseDic[type].Erase(index);
}

void MuseumShowrooms::TidyShowrooms() {
	for (ShowRoomType type : MuseumShowroom::showRoomTypeList) {
		// Strays are gathered first because RemoveExhibits erases from the very dictionary that is
		// being walked.
		std::vector<int> strays;
		for (auto &[index, id] : Showroom().showcaseDic[type])
			if (!Showroom().IsUnlock(type, index)) strays.push_back(index);
		for (int index : strays) {
			Log::Warning("the museum's showroom {0} has no showcase {1}", int(type), index);
			RemoveExhibits(type, index);
		}
	}
}

const CSV::museum_showroom_build *MuseumShowrooms::BuildRow(ShowRoomType type, int index) {
	for (const CSV::museum_showroom_build &row : CSV::museum_showroom_build::ms_table)
		if (row.showroom_type() == type && row.showcase_index() == index) return &row;
	return nullptr;
}

void MuseumShowrooms::BeginBuild(ShowRoomType type, int index) {
	Showroom().buildType = type;
	Showroom().buildIndex = index;
	Showroom().startBuildTime = int64_t(TimeFormat::GetNowSecondsTime());
}

// More than a question: it unlocks the finished showcase and clears the build, so it answers true
// once for a build and false until the next one is over.
bool MuseumShowrooms::IsBuildingFinish() {
	MuseumShowroom &room = Showroom();
	if (!room.IsBuilding() || room.GetSurplusTime() > 0) return false;
	int index = room.buildIndex;
	// The stored type is matched against the known ones, and an index out of range or already
	// unlocked is not added. The build is cleared in any case.
	for (ShowRoomType type : MuseumShowroom::showRoomTypeList)
		if (type == room.buildType && index >= 1 && index <= MuseumShowroom::ShowcaseCount(type) &&
		    !room.IsUnlock(type, index))
			room.unlockShowcaseDic[type].push_back(index);
	// Cleared before the signal goes out, so that listeners find the showcase unlocked and no
	// build under way.
	room.startBuildTime = 0;
	room.buildType = room.buildIndex = -1;
	MuseumCollection::ShowroomDecorationIDUpgrade();
	(*showcaseBuilt)();
	return true;
}

}
