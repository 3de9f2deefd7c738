/*
 * Turns a player's possessions into counts, one number for each Part, so that two moments can be
 * compared. Saved reads the files of a slot and Now the texts that the running game would give for
 * the same files; both go through AddGame, which follows Places and leaves the counting to
 * AddThing and AddMember. Bookings of the service are added to both, and orders that are paid but
 * not delivered only to Saved. ChangesTo sets two such inventories against each other, and Text
 * and DifferenceTo put the result into words.
 */
#include "tests/owned/Owned.h"

#include "engine/base/DateTime.h"
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/login/payment/ProductID.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/save/files/GameFilePath.h"
#include "game/save/files/SlotFile.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/OrderRecords.h"
#include "service/core/State.h"

#include <algorithm>
#include <cstdio>
#include <set>

namespace {

/// Where a save keeps something of the player's; "*" stands for each entry.
struct Place {
	// The kind is the word by which the rules in Entry find a change, so renaming one here means
	// renaming it there. A path that ends without a star hands over its value whole, and AddMember
	// takes that apart.
	const char *kind, *path;
};
// Goods are counted without their path, so three pieces moved from the backpack to the warehouse
// are no change. Of the other kinds, a thing without an id keeps its path as its name.
constexpr Place Places[] = {
    {"goods", "backpackInfo/PropList/*"},
    {"goods", "WarehouseSystem/propInfoList/*"},
    {"goods", "EquipManager/MapEquipDic/*/*"}, // worn
    {"goods", "DefenseBuildList/*"},
    {"goods", "DefenseBuildDic/*/*"},
    {"goods", "outMapSystem/outBackpack/propList/*"},
    {"goods", "outMapSystem/outBackpack/offeredPropList/*"},
    {"goods", "outMapSystem/OutMapDic/*/outBackpack/propList/*"},
    {"goods", "BackpackManager/backpacks/1/PropList/*"}, // on the other island
    {"whereabouts", "hero/MoveState/MapID"},
    {"along", "outMapSystem/outBackpack/petList/*/UnitID"}, // copies of his companions
    {"hero", "hero/Gold"},
    {"hero", "hero/TalentPoint"},
    {"hero", "hero/StrengthenLv"},
    {"hero", "hero/AdvancedLv"},
    {"hero", "hero/UnLockSkillCardList"},
    {"hero", "TalentSkillList"},
    {"hero", "VolumeIDList"},
    {"hero", "EscapeProps"},
    {"companion", "PetHouse/*"},
    {"companion", "WarehouseSystem/petList/*"},
    {"snare", "snaresSystem/PlaceSnaresDic/*"},
    {"lasting gear", "foreverEquipSystem/ForeverEquipBag/*"},
    {"lasting gear", "foreverEquipSystem/ForeverEquipRailDic/*"},
    {"artifact", "artifactBag/ArtifactDic/*"},
    {"artifact", "artifactBag/ArtifactShardsDic"},
    {"talisman", "talismanSystem/talismanList/*"},
    {"talisman", "talismanSystem/talismanShardsDic"},
    {"arcane weapon", "ArcaneWeaponWarehouse/weapons/*"},
    {"arcane weapon", "ArcaneWeaponWarehouse/WearTotem"},
    {"ability", "EntryWarehouse/warehouse/*"},
    {"invasion", "homeInvasion/InvasionState"},
    {"building", "FunctonBuildList/*"},
    {"building", "homeInvasion/HomeBuildDic/*"},
    {"training", "GStregthen/*/*/StrengthenLv"},
    {"training", "GStregthen/*/*/AdvancedLv"},
    {"training", "GStregthen/*/*/PutMaterialNum"},
    {"exhibit", "Museum/makeDecorationList/*"},
    {"exhibit", "Museum/unlockElementList/*"},
    {"exhibit", "Museum/unlockElementPetList/*"},
    {"exhibit", "Museum/flagPatternList/*"},
    {"exhibit", "Museum/museumDecorationInfoList/*"},
    {"exhibit", "Museum/museumElementInfoList/*"},
    {"exhibit", "Museum/museumElementPetInfoList/*"},
    {"exhibit", "Museum/museumShowroom/showcaseDic"},
    {"helper", "handyManSystem/PlaceHandyman/*"},
    {"helper", "handyManSystem/HandymanStashDic"},
    {"armour", "armorSystem/EquipDic"},
    {"armour", "miningSystem/Oil"},
    {"armour", "miningSystem/BagList"},
    {"game pass", "codexMessage/GamePassID"},
    {"game pass", "codexMessage/BuyLv"},
    {"game pass", "codexMessage/IsBuyAdvance"},
    {"game pass", "codexMessage/Lv"},
    {"game pass", "codexMessage/Exp"},
    {"game pass", "codexMessage/GetFreeRewardIDList"},
    {"game pass", "codexMessage/GetExtraRewardIDList"},
    {"chore", "DayTaskMessage/ThisTaskDic"},
    {"chore", "DayTaskMessage/Activation"},
    {"chore", "WeekTaskMessage/ThisTaskDic"},
    {"chore", "WeekTaskMessage/Activation"},
    {"level pass", "IslandAssassin/holidyTaskBook/TaskResetDay"},
    {"level pass", "IslandAssassin/holidyTaskBook/tasks/*/TaskState"},
    {"festival", "festival/TimePropTotalDic"},
    {"festival claim", "festival/FestivalTaskDic"},
    {"festival claim", "festival/FightChallengeDic"},
    {"festival claim", "festival/GetActiveBoxDic"},
    {"festival", "springFestivalData/kumquatData"},
    {"Lost Land", "ThisLostLandInfo/ResourceValue"},
    {"Lost Land", "ThisLostLandInfo/ExploreBoxNum"},
    {"Lost Land", "ThisLostLandInfo/ExpendsDic"},
    {"Lost Land", "ThisLostLandInfo/SkillsLearnedList"},
    {"keepsake", "Inheritance/UnlockInheritanceCount"},
    {"keepsake", "Inheritance/InheritanceDatas"},
};

std::string Join(const std::string &path, std::string_view name) {
	return path.empty() ? std::string(name) : Format("{0}/{1}", path, name);
}

/// Calls for all that lies at a path, with its own one: "GStregthen/PetStrengthenInfo/1".
template<class Do> void ForEach(const Json &value, std::string_view path, const std::string &own, const Do &act) {
	// What is not there ends the search quietly. AddGame depends on this, as it looks for every
	// place in every file.
	if (value.IsNull()) return;
	if (path.empty()) return act(own, value);
	// "hero/Gold" is split into "hero" and "Gold". At the last step there is no slash, and the min
	// keeps the start of the rest within the text, so that it becomes empty.
	std::string_view step = path.substr(0, path.find('/')), rest = path.substr(std::min(step.size() + 1, path.size()));
	if (step != "*") return ForEach(value[step], rest, Join(own, step), act);
	// Elements of a list add nothing to the path, since their position says nothing about what
	// they are; entries of a dictionary add their name.
	for (const Json &element : value.Elements()) ForEach(element, rest, own, act);
	for (auto &[name, member] : value.Members()) ForEach(member, rest, Join(own, name), act);
}

bool HoldsPossessions(const SlotFile &file) {
	return std::ranges::count(std::vector<std::string>{"HeroFile.txt", "GameInfo.txt", "GameFile.txt"}, file.name);
}

/// The products that were paid for with money, but for these orders and those that reached another game.
std::vector<std::string> Owed(const std::vector<std::string> &delivered) {
	std::vector<std::string> products;
	Service::Change([&](Service::State &state) {
		// An order is left out when the caller knows it as delivered or when any save has noted
		// it, so that it is not owed twice.
		for (const Json &order : state.store.Rows("SELECT id, product FROM orders WHERE user = ? AND paid IS NOT NULL",
		                                          {ToInt(FileSaveData::Owner())}))
			if (std::string id = order["id"].AsText();
			    !std::ranges::count(delivered, id) && !OrderRecords::IsInAnySave(id))
				products.push_back(order["product"].AsText());
	});
	return products;
}

/// The second in which a save began, on the clock that the service follows. The game's own is behind it when the time
/// has come late.
double DateOf(const Json &token) {
	DateTime date;
	std::sscanf(token["dateTime"].AsText().c_str(), "%d-%d-%d %d:%d:%d", &date.year, &date.month, &date.day, &date.hour,
	            &date.minute, &date.second);
	// Takes away what the game's clock is ahead of the service's. If the game is 3 seconds behind,
	// the difference is -3 and the date moves 3 seconds later.
	return double(date.Seconds()) - (Clock::LocalDate() - Clock::Date());
}

/// They are still to be taken back.
std::vector<std::string> OpenRequests() {
	std::vector<std::string> tokens;
	for (const auto &request : FileSaveData::Me->GSystem.UnsettledRequests) tokens.push_back(request.Token);
	return tokens;
}

} // namespace

// Counts what the player should have once this save is loaded, which is more than its files hold:
// paid orders that are not delivered yet are added as if he had them.
Owned Owned::Saved(int folder) {
	Owned owned;
	std::vector<Json> files;
	for (const SlotFile &file : SlotFile::All())
		if (HoldsPossessions(file)) files.push_back(PlayerData::ReadData(GameFilePath::GetfilePath(file.In(folder))));
	owned.AddGame(files);
	// The date is read from the first file that is kept, so SlotFile::All has to list the one with
	// this token before the others.
	owned.AddBookings(DateOf(files.front()["heroFileFileToken"]), OpenRequests());
	std::vector<std::string> delivered;
	for (const Json &file : files)
		for (const Json &order : file["OrderRecords"]["Orders"].Elements()) delivered.push_back(order.AsText());
	for (const std::string &product : Owed(delivered)) owned.AddOrdered(product);
	return owned;
}

Owned Owned::Now() {
	Owned owned;
	std::vector<Json> files;
	for (const SlotFile &file : SlotFile::All())
		if (HoldsPossessions(file)) files.push_back(*Json::Parse(file.Text(0, nullptr)));
	owned.AddGame(files);
	// The limit lies far beyond the time of any booking, so none is cut off. Orders still owed are
	// not added here; AwaitsOrders tells whether there are some.
	owned.AddBookings(1e12, OpenRequests());
	return owned;
}

bool Owned::AwaitsOrders() { return !Owed(GameInfoData::Me->OrderRecords->Orders).empty(); }

/// Neither diamonds, rights, looks nor companions.
static bool LiesInTheBag(int type) {
	// Types up to Equipment count as lying in the bag; beyond it only those listed here do.
	constexpr int DefenceMaterial = 601;
	constexpr int Others[] = {PropType::Token,          PropType::HandymanEquipment, PropType::ChestFragment,
	                          PropType::GrowthMaterial, DefenceMaterial,             PropType::HomePetItem};
	return type <= PropType::Equipment || std::ranges::count(Others, type);
}

void Owned::AddOrdered(const std::string &product) {
	// A product that cannot be read or has no goods adds nothing.
	auto id = ProductID::Read(product);
	auto goods = id ? Goods::Find(id->type, id->id) : std::nullopt;
	if (!goods) return;
	// Gold goes to the same Part that the hero's own purse has, and goods to the one that AddThing
	// would use, so a later delivery matches what was added here. Other contents are left out of
	// the count.
	for (const Goods::Part &part : goods->Contents())
		if (part.type == PropType::Gold)
			counts[{.kind = "hero", .member = "hero/Gold"}] += part.count;
		else if (LiesInTheBag(part.type))
			counts[{"goods", part.type, part.id}] += part.count;
}

void Owned::AddGame(const std::vector<Json> &files) {
	for (const Place &place : Places)
		for (const Json &file : files)
			ForEach(file, place.path, "",
			        [&](const std::string &path, const Json &thing) { AddThing(place.kind, path, thing); });
}

void Owned::AddThing(const char *kind, const std::string &path, const Json &thing) {
	// Saves spell the name of the id in two ways, and the code that tells two things of a kind
	// apart is likewise found under one of two names.
	const Json &id = thing[thing.Has("ID") ? "ID" : "id"];
	Part part{kind, thing["Type"].Int(), id.Int(), thing[thing.Has("UnitID") ? "UnitID" : "code"].AsText()};
	// A thing without a number of its own is a single piece.
	int count = thing["Num"].Int(1);
	// Added to the hero's gold, so bringing it home from an expedition is no change.
	if (part.type == PropType::Gold) { // in the pack of an expedition
		counts[{.kind = "hero", .member = "hero/Gold"}] += count;
	} else if (part.kind == "goods") {
		// Of goods only the amount counts, and their other members are not looked at.
		if (part.id) counts[part] += count; // else it is an empty place
	} else {
		// A thing with an id counts once as itself, and its members are then counted under it. A
		// companion 11002 thus gives one Part with an empty member and others such as "FoodValue".
		if (part.id) counts[part]++;
		// With an id the path is dropped, so a companion keeps its identity when it moves from the
		// house to the warehouse. A bare value such as the hero's gold has only its path to be
		// known by.
		part.member = id.IsNull() ? path : "";
		AddMember(part, thing);
	}
}

/// Numbers add up; anything else counts once.
void Owned::AddMember(const Part &part, const Json &value) {
	auto add = [&](const std::string &name, const Json &inner) {
		Part member = part;
		member.member = Join(part.member, name);
		AddMember(member, inner);
	};
	// The id is left out, as the Part or the path has it already.
	for (auto &[name, inner] : value.Members())
		if (name != "ID" && name != "id") add(name, inner);
	// Lists are compared by content and not by order. Objects go by their ID, and a plain entry
	// becomes a name with the count 1: a list with 3 and 5 gives "/3" and "/5", and an entry that
	// is there twice counts 2.
	for (const Json &element : value.Elements())
		if (element.IsObject())
			add(element["ID"].AsText(), element);
		else if (std::string text = element.AsText(); !text.empty() && !(part.kind == "armour" && text == "0"))
			add(text, 1); // else it is an empty place
	if (value.IsObject() || value.IsArray()) return;
	std::string text = value.AsText();
	// Texts that read as numbers are counted as such, so a health of "0.5" adds one half; true
	// counts 1 and false 0.
	auto number = value.Type() == Json::Kind::Bool ? double(value.Bool()) : ReadDouble(text);
	// Any other text becomes part of the path. When it changes from "a" to "b", two changes
	// result: one Part falls to 0 and another rises to 1.
	if (number)
		counts[part] += *number;
	else if (!text.empty())
		add(text, 1);
}

/// A save notes whole seconds.
void Owned::AddBookings(double until, const std::vector<std::string> &openTokens) {
	Service::Change([&](Service::State &state) {
		// Times are in milliseconds, the limit in seconds. A save begun at 100.7 is noted as 100,
		// so the added second lets a booking at 100.5 count. Bookings for ordered products count
		// whatever their time, as a payment outlasts the loading of an older save. Those with an
		// open token do not count, because they are to be taken back.
		for (const Json &line : state.store.Rows("SELECT item, reason, token, time, amount, "
		                                         "reason IN (SELECT product FROM orders) AS isOrdered FROM bookings "
		                                         "WHERE user = ? AND reason <> 'set'", // a test has set the balance
		                                         {ToInt(FileSaveData::Owner())}))
			if ((line["isOrdered"].Int() || line["time"].Double() / 1000 < until + 1) &&
			    !std::ranges::count(openTokens, line["token"].AsText()))
				counts[{"booking", 0, line["item"].Int(), line["reason"].AsText()}] += line["amount"].Double();
	});
}

std::vector<Owned::Change> Owned::ChangesTo(const Owned &later) const {
	// A Part that only one side has gets 0 on the other, so it makes no difference whether
	// something is missing or counted as 0.
	std::map<Part, std::pair<double, double>> both;
	for (auto &[part, count] : counts) both[part].first = count;
	for (auto &[part, count] : later.counts) both[part].second = count;
	std::vector<Change> changes;
	for (auto &[part, count] : both)
		if (count.first != count.second) changes.push_back({part, count.first, count.second});
	return changes;
}

std::string Owned::Change::Text() const {
	std::string text = part.kind;
	if (part.kind == "goods") text += " " + PropModule::GetPropName(part.type, part.id);
	if (part.id) text += " " + AsText(part.id);
	if (!part.code.empty()) text += " " + part.code;
	if (!part.member.empty()) text += " " + part.member;
	// DifferenceTo cuts the text at the last colon and blank, so the values have to stay behind
	// them.
	return Format("{0}: {1} -> {2}", text, before, after);
}

// Sums up the changes for a reader and leaves out what balances.
std::string Owned::DifferenceTo(const Owned &later) const {
	std::map<std::string, double> sums;
	for (Change change : ChangesTo(later)) {
		// Without the code, single pieces of the same sort fall together: one companion lost and
		// another of the same id gained add up to 0 and are not told.
		change.part.code.clear();
		std::string text = change.Text();
		// Searched from the end, because a name may contain the same signs while the two numbers
		// do not.
		sums[text.substr(0, text.rfind(": "))] += change.after - change.before;
	}
	std::string lines;
	// Only the plus has to be written, as a negative sum brings its own sign.
	for (auto &[what, sum] : sums)
		if (sum != 0) lines += Format("{0} {1}{2}; ", what, sum > 0 ? "+" : "", sum);
	return lines;
}
