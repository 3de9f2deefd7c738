/*
 * Raises the museum's flags, gathers their time, turns it into goods and sums up their bonuses.
 * Each flag keeps a row id of museum_flag, from which its level, decoration, limits and rewards
 * are read. OnUpdateFlag feeds the clock to the flags; Receive pays out the full periods. Upgrade
 * takes the cost, moves the flag to its next row, and then UpdateFlagItem must run so that the
 * decoration in the bag or on the map follows. Patterns are kept apart from the flags, as items in
 * the museum's own list.
 */
#include "game/modes/museum/flags/MuseumFlag.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "tables/museum_flag.h"
#include "tables/museum_flag_pattern.h"
#include "tables/role_attribute_def.h"

#include <algorithm>

Global<Signal<>> Museum::MuseumFlags::flagsChanged;

namespace Museum {

namespace {

/// What the tables say of all flags together, so that no attribute of a hero walks them.
struct FlagTables {
	// No table has been read yet; Now compares this with the table's version and reads again when
	// they differ.
	int version = -1;
	OrderedMap<int, int> firstLevels; ///< by type of flag
	std::vector<int> opened;          ///< types that can be raised
	std::vector<int> decorations;     ///< that stand for flags

	static const FlagTables &Now() {
		static Global<FlagTables> tables;
		if (tables->version != CSV::museum_flag::ms_table.Version()) tables = FlagTables::Read();
		return tables;
	}

private:
	static FlagTables Read() {
		FlagTables tables{.version = CSV::museum_flag::ms_table.Version()};
		for (const CSV::museum_flag &row : CSV::museum_flag::ms_table) {
			// A type that is already there keeps its smallest id, so the rows need not be sorted
			// by level.
			if (!tables.firstLevels.Add(row.type(), row.id()))
				tables.firstLevels[row.type()] = std::min(tables.firstLevels[row.type()], row.id());
			if (row.open() == 1 && !Util::ArrayContain(tables.opened, row.type())) tables.opened.push_back(row.type());
			if (!Util::ArrayContain(tables.decorations, row.decoration_id()))
				tables.decorations.push_back(row.decoration_id());
		}
		return tables;
	}
};

constexpr int UpgradeType = 505, UpgradeItem = 16010; ///< what raises a flag

// Counts levels across the stages: lv 3 of stage 2 is 3 + (2 - 1) * 10 = 13.
int LevelNumber(const CSV::museum_flag &row) { return row.lv() + (row.advance() - 1) * MuseumFlag::StarCount; }

} // namespace

void MuseumFlag::Loaded() {
	auto *row = CSV::museum_flag::Find(currentFlagID);
	// Goes back to the type's first level when the row is gone or belongs to another type. A type
	// without rows keeps its id, and Row then has to be checked.
	if (const int *first = FlagTables::Now().firstLevels.Find(flagType); first && (!row || row->type() != flagType))
		currentFlagID = *first;
	const auto &patterns = CSV::museum_flag_pattern::ms_table;
	if (!patterns.empty() && !patterns.Contains(selectPattern)) selectPattern = patterns.begin()->id();
}

const CSV::museum_flag *MuseumFlag::Row() const {
	// Comparing ids lets currentFlagID change without a reset here; an id that has no row is
	// looked up again on each call.
	if (!museum_Flag || museum_Flag->id() != currentFlagID) museum_Flag = CSV::museum_flag::Find(currentFlagID);
	return museum_Flag;
}

const CSV::museum_flag *MuseumFlag::NextRow() const {
	// Levels of one type must have consecutive ids: a gap or a row of another type counts as the
	// top.
	auto *next = CSV::museum_flag::Find(currentFlagID + 1);
	return next && next->type() == flagType ? next : nullptr;
}

void MuseumFlag::FlagUpgradation() {
	if (NextRow()) currentFlagID++;
}

/// Calls with each bonus of a level: its place in the row's lists.
static void ForBonuses(const CSV::museum_flag *row, int objectType, int attributeID, int valueType, auto &&call) {
	if (!row) return;
	// The four attribute lists of a row belong together by index, so they must be equally long.
	for (int i = 0; i < row->attribute_id().size(); i++)
		if (row->effect_object_type()[i] == objectType && row->attribute_id()[i] == attributeID &&
		    row->attribute_value_type()[i] == valueType)
			call(row->attribute_value()[i]);
}

enum ValueType : int { Flat = 1, Percent = 2 };

int MuseumFlag::GetFlagAttribute(int objectType, int attributeID) const {
	int sum = 0;
	// Each bonus loses its fraction before it is added: 2.6 and 1.6 give 3, not 4.
	ForBonuses(Row(), objectType, attributeID, Flat, [&](float value) { sum += int(value); });
	return sum;
}

float MuseumFlag::GetFlagAttributePercent(int objectType, int attributeID) const {
	float sum = 0;
	// The table holds percents, the sum is a share: 15 and 5 become 0.2.
	ForBonuses(Row(), objectType, attributeID, Percent, [&](float value) { sum += value / 100; });
	return sum;
}

std::string MuseumFlag::GetAttributeDesc(int id, bool isOwn) {
	// Ids of texts; those without a number count on, so PercentBonus is 3098, ForYou 3099,
	// ForYourPets 3100 and ForOwnersPets 7221.
	enum : int { FlatBonus = 3097, PercentBonus, ForYou, ForYourPets, ForOwner = 7220, ForOwnersPets };
	auto *row = CSV::museum_flag::Find(id);
	if (!row) return Word(Words::None);
	std::string text;
	for (auto [group, title] :
	     {std::pair(1, isOwn ? ForYou : ForOwner), std::pair(2, isOwn ? ForYourPets : ForOwnersPets)}) {
		// Without a bonus for this group its title is left out too.
		if (!Util::ArrayContain(row->effect_object_type(), group)) continue;
		std::string lines;
		for (int i = 0; i < row->attribute_id().size(); i++) {
			int valueType = row->attribute_value_type()[i];
			auto *attribute = CSV::role_attribute_def::Find(row->attribute_id()[i]);
			if (row->effect_object_type()[i] != group || !attribute || (valueType != Flat && valueType != Percent))
				continue;
			lines += Format(Word(valueType == Flat ? FlatBonus : PercentBonus),
			                DescFormat::GetDesc(attribute->attribute_name()), row->attribute_value()[i]) +
			         "\n";
		}
		text += Word(title) + "\n" + lines;
	}
	if (std::string tips = DescFormat::GetDesc(row->additional_tips()); !tips.empty()) text += tips + "\n";
	return text.empty() ? Word(Words::None) : text;
}

void MuseumFlag::OnUpdate(double currentTime) {
	auto *row = Row();
	if (!row || row->time() < 1 || !MuseumFlags::IsOpened(flagType)) {
		// Marks the clock as stopped, so that the time until the flag gathers again is not
		// credited to it.
		lastUpdateTime = -1;
		return;
	}
	// The first update after a stop or a load just sets the starting point. lastUpdateTime is not
	// among the saved fields, so time between two runs of the game does not count.
	double passed = lastUpdateTime < 0 ? 0 : currentTime - lastUpdateTime;
	lastUpdateTime = currentTime;
	// The day changes before the time is added, so a stretch that crosses midnight counts wholly
	// for the new day, and a flag that had reached its daily limit can go on.
	if (int today = TimeFormat::GetNowDay(); today != lastRewardDay) {
		todayRewardTime = 0;
		lastRewardDay = today;
	}
	double most = row->max_time() * 60.0, mostToday = row->day_max_time() * 60.0;
	// A clock that was set back adds nothing, and the next update counts from the new time. Once
	// either limit is reached, both counters stand still.
	if (passed <= 0 || totalTime >= most || todayRewardTime >= mostToday) return;
	int minute = int(todayRewardTime / 60);
	totalTime = std::min(totalTime + passed, most);
	todayRewardTime = std::min(todayRewardTime + passed, mostToday);
	// Signals when a whole minute of today has filled up, not on each update: from 59.5 to 60.5
	// seconds the minute goes from 0 to 1.
	if (int(todayRewardTime / 60) != minute) (*MuseumFlags::flagsChanged)();
}

int MuseumFlag::Periods() const {
	auto *row = Row();
	// Rounds down to full periods: 5400 seconds are 90 minutes, which with a time of 40 make 2.
	return row && row->time() > 0 ? NumFormat::Count(int64_t(totalTime / 60 / row->time())) : 0;
}

// Needs a row; callers make sure of it first, OnReceive through HasReward and the panel through
// its check of the row.
std::vector<PropInfo> MuseumFlag::Goods(int periods) const {
	std::vector<PropInfo> goods;
	auto *row = Row();
	for (int i = 0; i < row->reward_type().size(); i++) {
		int type = row->reward_type()[i], id = row->reward_id()[i];
		if (type <= 0) continue;
		// Equal goods are merged into one entry: 5 and 3 of the same item over 2 periods become 10
		// + 6 = 16. The product is taken in 64 bits so that many periods cannot overflow it.
		auto same = std::ranges::find_if(goods, [=](auto &prop) { return prop.Type == type && prop.ID == id; });
		if (same == goods.end()) same = goods.insert(same, {.ID = id, .Type = type});
		same->Num = NumFormat::Sum(same->Num, int64_t(periods) * row->reward_num()[i]);
	}
	return goods;
}

std::vector<PropInfo> MuseumFlag::OnReceive() {
	if (!HasReward()) return {};
	std::vector<PropInfo> goods = Goods(Periods());
	// Must come after Goods, as Periods is worked out from totalTime. todayRewardTime stays, so
	// collecting often does not get round the daily limit.
	totalTime = 0;
	return goods;
}

// All flags

static std::vector<MuseumFlag> &Flags() { return Museum::Instance->museumFlagList; }

bool MuseumFlags::IsFlagDecoration(int decorationID) {
	return Util::ArrayContain(FlagTables::Now().decorations, decorationID);
}

bool MuseumFlags::IsOpened(int flagType) { return Util::ArrayContain(FlagTables::Now().opened, flagType); }

/// The type of flag for which a decoration stands, at whatever level; 0 for others.
static int FlagTypeOf(int decorationID) {
	// The short list of decorations turns ordinary ones away before the walk through the table.
	if (!MuseumFlags::IsFlagDecoration(decorationID)) return 0;
	for (const CSV::museum_flag &row : CSV::museum_flag::ms_table)
		if (row.decoration_id() == decorationID) return row.type();
	return 0;
}

// Can be called again at any time: flags that exist are kept, and a decoration is given just when
// the player has none of that type, neither in the bag nor on the map.
void MuseumFlags::UpdateFlagItem() {
	auto &museum = *Museum::Instance;
	for (auto &[type, first] : FlagTables::Now().firstLevels) {
		auto flag = std::ranges::find(Flags(), type, &MuseumFlag::flagType);
		if (flag == Flags().end()) {
			MuseumFlag made;
			made.flagType = type;
			made.currentFlagID = first;
			made.Loaded();
			// Inserting may move the vector's contents, so the iterator is taken anew from the
			// result.
			flag = Flags().insert(flag, made);
		}
		auto *row = flag->Row();
		if (!row || !IsOpened(type)) continue;
		int id = row->decoration_id();
		bool isOwned = false;
		// Matches by type, not by id, because the decoration may still be that of an earlier
		// level; it keeps its entry and, on the map, its place.
		for (MuseumProp &prop : museum.makeDecorationList)
			if (FlagTypeOf(prop.ID) == type) prop.ID = id, isOwned = true;
		for (auto &thing : museum.museumDecorationInfoList)
			if (FlagTypeOf(thing->ID) == type) thing->ID = id, isOwned = true;
		if (!isOwned) MuseumCollection::AddProp(ItemType(PlaceType::Decoration), id, 1);
	}
}

// Compares with the decoration of the present level, so it finds a flag after UpdateFlagItem has
// renewed the ids.
MuseumFlag *MuseumFlags::GetFlag(int decorationID) {
	for (MuseumFlag &flag : Flags())
		if (auto *row = flag.Row(); row && row->decoration_id() == decorationID) return &flag;
	return nullptr;
}

Cost MuseumFlags::UpgradeCost(const MuseumFlag &flag) {
	return {UpgradeType, UpgradeItem, flag.Row() ? flag.Row()->upgrade_points() : 0};
}

bool MuseumFlags::Upgrade(MuseumFlag &flag) {
	// Both rows are fetched before the flag is raised, since the report below names the old and
	// the new level. Paying is tested last, so nothing is taken from the player at the top level.
	auto *row = flag.Row(), *next = flag.NextRow();
	if (!row || !next || !Costs{UpgradeCost(flag)}.Pay()) return false;
	flag.FlagUpgradation();
	UpdateFlagItem();
	MuseumScore::UpdateScore();
	TalkingDataMoudle::GameMonitorByKeyValuePair(
	    "博物馆", "旗帜升级", Format("{0}  {1}-{2}", row->type(), LevelNumber(*row), LevelNumber(*next)));
	(*flagsChanged)();
	return true;
}

std::vector<PropInfo> MuseumFlags::Receive(MuseumFlag &flag) {
	std::vector<PropInfo> goods = flag.OnReceive();
	for (const PropInfo &prop : goods) DropModule::AddDropProp(prop.Type, prop.ID, prop.Num, DropPropWay::其他);
	return goods;
}

int MuseumFlags::GetFlagAttribute(int objectType, int attributeID) {
	int sum = 0;
	for (const MuseumFlag &flag : Flags()) sum += flag.GetFlagAttribute(objectType, attributeID);
	return sum;
}

float MuseumFlags::GetFlagAttributePercent(int objectType, int attributeID) {
	float sum = 0;
	for (const MuseumFlag &flag : Flags()) sum += flag.GetFlagAttributePercent(objectType, attributeID);
	return sum;
}

void MuseumFlags::OnUpdateFlag() {
	// One reading of the clock serves all flags, so they advance by the same moment.
	double now = TimeFormat::GetNowSecondsTime();
	for (MuseumFlag &flag : Flags()) flag.OnUpdate(now);
}

// Patterns

void MuseumFlags::DropFlagPattern(int id, int count) {
	MuseumCollection::AddProp(MuseumFlag::FlagPatternType, id, count);
}

bool MuseumFlags::HasPattern(int id) {
	return std::ranges::any_of(Museum::Instance->flagPatternList,
	                           [id](const MuseumProp &prop) { return prop.ID == id; });
}

void MuseumFlags::UpdateFlagPatterns() {
	constexpr int Free = 0;
	for (const CSV::museum_flag_pattern &row : CSV::museum_flag_pattern::ms_table) {
		CSV::Ints para3 = row.unlock_para3();
		// A pattern that the player has is skipped, which keeps repeated calls from giving it
		// twice.
		if (HasPattern(row.id()) || !MuseumCollection::ConditionIsFinish(true, row.unlock_type(), row.unlock_para1(),
		                                                                 row.unlock_para2(), &para3))
			continue;
		DropFlagPattern(row.id(), 1);
		// Patterns whose first condition is 0, or that have no condition, are not listed as new.
		// For the others, back() counts on the drop above having appended its entry to
		// flagPatternList.
		if (row.unlock_type().size() > 0 && row.unlock_type()[0] != Free)
			Museum::Instance->newFlagPatternList.push_back(Museum::Instance->flagPatternList.back());
	}
}

void MuseumFlags::ReceivedRank(int rankType, int rank) {
	// Places below the tenth are ignored. The others are noted before the patterns are checked, so
	// that a condition on a rank can be met in the same call.
	if (rank > 10) return;
	GameInfoData::Me->rankRecord->ReceivedRank_10(rankType, rank);
	UpdateFlagPatterns();
}

}
