/*
 * Answers questions about the museum on the screen, whoever owns it. Without an owner the calls go
 * to Museum::Instance; with one they go to the owner's records, or to the layout and flags that
 * ParseReportData has read into this object. That function builds the view of somebody else's
 * museum and gives null when the data cannot be read, so a caller has to test the result.
 */
#include "game/modes/museum/scene/MuseumViewData.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/modes/museum/Museum.h"
#include "game/net/SensitiveWords.h"
#include "tables/museum_flag.h"

#include <algorithm>

namespace Museum {

std::string MuseumViewData::Title() const {
	enum : int { OwnMuseum = 3395, MuseumOf = 3437 };
	return IsOwn() ? Word(OwnMuseum) : Format(Word(MuseumOf), nickName);
}

const Records<PlacedInfo> &MuseumViewData::Placed(PlaceType type) const {
	// Static, so that the reference returned for a type without things stays valid after the call.
	static const Records<PlacedInfo> None;
	if (IsOwn()) return Museum::Instance->Placed(type);
	auto *things = placed.Find(type);
	return things ? *things : None;
}
const std::vector<MuseumFlag> &MuseumViewData::Flags() const {
	return owner ? museumFlagList : Museum::Instance->museumFlagList;
}
// Though the method is const, it hands out the live record, not a copy: a change made through it
// lands in the player's or the owner's own data. The same holds for the getters below.
MuseumBaseInfo &MuseumViewData::BaseInfo() const {
	return owner ? owner->museumBaseInfo : Museum::Instance->museumBaseInfo;
}
MuseumResourceMachine &MuseumViewData::Machines() const {
	return owner ? owner->museumResourceMachine : Museum::Instance->museumResourceMachine;
}
MuseumIntrusionMark &MuseumViewData::Marks() const {
	return owner ? owner->museumIntrusionMark : Museum::Instance->museumIntrusionMark;
}
MuseumShowroom &MuseumViewData::Showroom() const {
	return owner ? owner->museumShowroom : Museum::Instance->museumShowroom;
}
MuseumSpoilsInfo &MuseumViewData::Spoils() const {
	return owner ? owner->museumSpoilsInfo : Museum::Instance->museumSpoilsInfo;
}
MuseumStolenInfo &MuseumViewData::Stolen() const {
	return owner ? owner->museumStolenInfo : Museum::Instance->museumStolenInfo;
}

const MuseumFlag *MuseumViewData::GetFlag(int decorationID) const {
	// A flag without a table row cannot be matched to a decoration and is passed over.
	for (const MuseumFlag &flag : Flags())
		if (flag.Row() && flag.Row()->decoration_id() == decorationID) return &flag;
	return nullptr;
}

bool MuseumViewData::PlaceShowroomDecoration() const {
	return std::ranges::any_of(Placed(PlaceType::Decoration),
	                           [](auto &thing) { return MuseumCollection::IsShowroomDecoration(thing->ID); });
}

/// Things of a layout: texts such as "1203_14_7" in a packed list, or objects in the oldest ones. Nothing when it is
/// damaged.
static std::optional<Records<PlacedInfo>> ReadThings(const Json &list, PlaceType type, int version) {
	Records<PlacedInfo> things;
	// An absent list is an empty layout, unlike a damaged one, which gives no value at all.
	if (list.IsNull() || version < 1) return things;
	std::optional<Json> all = version == 1 ? list : Unpacked(list);
	if (!all || !all->IsArray()) return {};
	for (const Json &one : all->Elements()) {
		std::vector<std::string> parts = version == 1
		                                     ? std::vector{one["ID"].AsText(), one["x"].AsText(), one["y"].AsText()}
		                                     : Split(one.AsText(), "_");
		// One bad entry refuses the whole list, so a museum is never shown with gaps. Parts after
		// the third are ignored.
		if (parts.size() < 3) return {};
		auto id = ReadInt(parts[0]), x = ReadInt(parts[1]), y = ReadInt(parts[2]);
		if (!id || !x || !y) return {};
		// The type is not in the entry; it comes from the list in which the entry stood.
		things.push_back(std::make_shared<PlacedInfo>(PlacedInfo{*id, *x, *y, type}));
	}
	return things;
}

std::shared_ptr<MuseumViewData> MuseumViewData::ParseReportData(const std::shared_ptr<OtherUserData> &owner) {
	// Both refer into the owner's data and are valid as long as the owner is held.
	const Json &user = owner->museumData_V1["userInfo"], &report = owner->museumData_V1["museumData"];
	if (!user.IsObject() || !report.IsObject()) return {};
	auto view = std::make_shared<MuseumViewData>();
	// From here on IsOwn is false, so Placed and Flags read the lists filled below.
	view->owner = owner;
	// A report without a version counts as version 1, the form with objects, and not as the 3 that
	// a new view starts with.
	view->dataVersion = report["dataVersion"].Int(1);
	// The name was written by another player and appears in Title, so it is filtered before it is
	// kept.
	view->nickName = SensitiveWords::BlockSensitiveWords(user["nickName"].AsText());
	view->like = user["like"].Int(-1);
	view->userID = user["userID"].Int(-1);
	view->score = report["score"].Int(-1);
	for (auto [type, name] : {std::pair(PlaceType::Decoration, "decoration"), std::pair(PlaceType::Element, "element"),
	                          std::pair(PlaceType::ElementPet, "elementPet")}) {
		auto things = ReadThings(report[name], type, view->dataVersion);
		// The comma logs first and then gives null. A single unreadable list is enough to refuse
		// the museum.
		if (!things) return Log::Error("somebody's museum cannot be read"), nullptr;
		view->placed[type] = std::move(*things);
	}
	for (const Json &flag : report["flagList"].Elements()) {
		MuseumFlag &added = view->museumFlagList.emplace_back();
		added.flagType = flag["flagType"].Int();
		// A flag that lacks its ID or pattern falls back to the first of each.
		added.currentFlagID = flag["currentFlagID"].Int(1);
		added.selectPattern = flag["selectPattern"].Int(1);
		added.Loaded();
	}
	return view;
}

}
