/*
 * Keeps track of exhibits on loan, both those that a player took and those that were taken from a
 * museum. MuseumLoan::Init reads one entry, Merge fits a list to a new answer, and OnUpdate drops
 * what has run out. Stolen exhibits are matched by family instead of id, so one loan stands for
 * all levels of the exhibit.
 */
#include "game/modes/museum/raids/records/MuseumLoans.h"

#include "game/app/Log.h"
#include "game/modes/museum/Museum.h"
#include "game/net/SensitiveWords.h"

#include <algorithm>

namespace Museum {

/// The kind of thing for which an exhibit's kind stands.
static std::optional<PlaceType> KindOf(int type) {
	// Other kinds give nothing, and the callers then treat the exhibit as unknown.
	if (type == MuseumShowroom::Artifact || type == MuseumShowroom::Pet)
		return MuseumShowroom::ExhibitsOf(MuseumShowroom::ShowRoomType(type));
	return {};
}

bool MuseumLoan::Init(const Json &loan) {
	if (!HasAll(loan, {"userID", "nickName", "ID", "startTime", "time"})) return false;
	// Both tests come before the first assignment, so a failed read leaves the loan as it was.
	// "1_710203" gives type 1 and ID 710203.
	auto parts = Split(loan["ID"].AsText(), "_");
	if (parts.size() < 2) return false;
	userID = loan["userID"].Int();
	nickName = SensitiveWords::BlockSensitiveWords(loan["nickName"].AsText());
	instanceID = loan["ID"].AsText();
	type = ToInt(parts[0]);
	ID = ToInt(parts[1]);
	startTime = loan["startTime"].Int64();
	time = loan["time"].Int64();
	return true;
}

bool MuseumSpoilsInfo::Spoils::Init(const Json &spoils) {
	// The index is looked for before the base class writes its fields, as a missing one must leave
	// those alone, too.
	if (!HasAll(spoils, {"index"}) || !MuseumLoan::Init(spoils)) return false;
	index = spoils["index"].Int();
	return true;
}

std::optional<MuseumProp> MuseumSpoilsInfo::Spoils::GetSpoilsMuseumProp() const {
	auto kind = KindOf(type);
	if (!kind) return {};
	return MuseumProp{ID, ItemType(*kind), 1};
}

/// Brings a list up to date: what stays keeps its place and its record, which screens may hold.
template<class T> static void Merge(Records<T> &list, const Json &answer, auto T::*identity) {
	Records<T> read;
	for (const Json &element : answer.Elements()) {
		auto entry = std::make_shared<T>();
		if (entry->Init(element))
			read.push_back(entry);
		else
			Log::Warning("an exhibit that is away from its museum cannot be read");
	}
	auto in = [&](const Records<T> &where, const T &entry) {
		return std::ranges::find_if(where, [&](auto &other) { return (*other).*identity == entry.*identity; });
	};
	// With 1, 2 and 3 in the list and 2 and 4 in the answer, 1 and 3 go, 2 is overwritten where it
	// stands and 4 is added at the end.
	std::erase_if(list, [&](auto &entry) { return in(read, *entry) == read.end(); });
	// The values are copied into the old object instead of exchanging the pointer; whoever holds
	// that pointer sees the new ones.
	for (auto &entry : read)
		if (auto old = in(list, *entry); old != list.end())
			**old = *entry;
		else
			list.push_back(entry);
}

template<class T> static void DropOver(Records<T> &list) {
	std::erase_if(list, [](auto &entry) { return entry->GetSurplusTime() < 1; });
}

void MuseumSpoilsInfo::Init(const Json &info) {
	// An answer without the list changes nothing, not even the time, so NeedUpdate does not take
	// it for a fresh one.
	if (!info["spoilsList"].IsArray()) return;
	outputTime = info["outputTime"].Int();
	Merge(spoilsList, info["spoilsList"], &Spoils::index);
	time = Now();
}

void MuseumSpoilsInfo::OnUpdate() { DropOver(spoilsList); }

bool MuseumSpoilsInfo::IsFull() const { return int(spoilsList.size()) >= Museum::Instance->museumConfig.spoilsCount; }

std::shared_ptr<MuseumSpoilsInfo::Spoils> MuseumSpoilsInfo::GetSpoils(std::string_view instanceID, int owner) const {
	auto found = std::ranges::find_if(
	    spoilsList, [&](auto &spoils) { return spoils->instanceID == instanceID && spoils->userID == owner; });
	return found == spoilsList.end() ? nullptr : *found;
}

void MuseumStolenInfo::Init(const Json &list) {
	if (!list.IsArray()) return;
	Merge(stolenList, list, &Stolen::instanceID);
	time = Now();
}

static bool IsShown(const MuseumLoan &loan) {
	auto kind = KindOf(loan.type);
	auto exhibit = kind ? PlaceObject::Find(*kind, loan.ID) : std::nullopt;
	auto *room = Museum::Instance->museumShowroom.showcaseDic.Find(loan.type);
	// An exhibit is found only when kind has a value, so *kind can be used in the search.
	return exhibit && room && std::ranges::any_of(*room, [&](auto &showcase) {
		       auto shown = PlaceObject::Find(*kind, showcase.second);
		       return shown && shown->family == exhibit->family;
	       });
}

void MuseumStolenInfo::InitOwn(const Json &list) {
	// What is kept depends on the showroom of Museum::Instance, which has to be filled by now:
	// with no showcases in it, every loan would be dropped.
	Init(list);
	std::erase_if(stolenList, [](auto &stolen) { return !IsShown(*stolen); });
}

void MuseumStolenInfo::OnUpdate() { DropOver(stolenList); }

std::shared_ptr<MuseumStolenInfo::Stolen> MuseumStolenInfo::GetStolen(int type, int ID) const {
	auto kind = KindOf(type);
	auto wanted = kind ? PlaceObject::Find(*kind, ID) : std::nullopt;
	if (!wanted) return {};
	for (auto &stolen : stolenList) {
		// The kind belongs to the wanted type, so a loan of another type must not be looked up
		// with it.
		auto row = stolen->type == type ? PlaceObject::Find(*kind, stolen->ID) : std::nullopt;
		if (row && row->family == wanted->family) return stolen;
	}
	return {};
}

bool MuseumStolenInfo::IsSteal(std::string_view instanceID) const {
	auto parts = Split(instanceID, "_");
	// A text with fewer than two parts names no exhibit and counts as not stolen.
	return parts.size() >= 2 && IsSteal(ToInt(parts[0]), ToInt(parts[1]));
}

}
