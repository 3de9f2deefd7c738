/*
 * Rolls rows of drop_def and returns the hits, either as texts or as items with equal ones added
 * up; nothing is given to the player here. RollRow does the work for the AnalysisDrop family,
 * whose members differ in how often a number is drawn, how they adjust the windows and which Into
 * collects the hits. Environment first scales chances and counts by the state of the world. The
 * texts are written by DropText and read back by ReadDrop, so those two must agree.
 */
#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/RandomUtil.h"
#include "game/app/text/NumFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/SameItem.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/save/PlayerData.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/drop_def.h"

#include <algorithm>

using CSV::drop_def;

/// The columns that favour drops in the world's present season, weather and time of day.
struct Environment {
	CSV::Floats season, weather, daytime;

	// Each chain ends in a default: a season other than 51 to 53 counts as winter, a weather other
	// than 55 to 59 as rainstorm, a time other than 1 as night.
	explicit Environment(const drop_def &row, const WorldBaseInfo &world = *PlayerData::GetWorldInfo())
	    : season(world.SeasonID == 51   ? row.para_spring()
	             : world.SeasonID == 52 ? row.para_summer()
	             : world.SeasonID == 53 ? row.para_autumn()
	                                    : row.para_winter()),
	      weather(world.WeatherID == 55   ? row.para_sunshine()
	              : world.WeatherID == 56 ? row.para_rain()
	              : world.WeatherID == 57 ? row.para_cloud()
	              : world.WeatherID == 58 ? row.para_fog()
	              : world.WeatherID == 59 ? row.para_snow()
	                                      : row.para_rainstorm()),
	      daytime(world.TimeInterval == 1 ? row.para_day() : row.para_night()) {}

	float operator[](int entry) const { return season[entry] + weather[entry] + daytime[entry]; }
};

/// One number out of 10000 for a whole row, or a new one for each entry.
enum class Roll { Once, Each };

// Lower end included, upper end not, so windows that touch do not share a number. 0 to 2500 is a
// chance of one in four.
struct Window {
	float lower, upper;
};

static int Draw() { return RandomUtil::Range(0, 10000); }

/// Rolls a row. `adjust` may change each entry's window, `take` gets each hit with its type, id and count.
template<class Adjust, class Take> static void RollRow(int dropID, Roll roll, Adjust &&adjust, Take &&take) {
	// An id of 0 or without a row is logged and yields no hits, so callers return an empty list.
	const drop_def *row = dropID ? drop_def::Find(dropID) : nullptr;
	if (!row) return Log::Error("掉落为空");
	Environment environment(*row);
	int random = roll == Roll::Once ? Draw() : 0;
	for (int i = 0; i < row->item_type().size(); i++) {
		// With one number for the row, windows that lie side by side exclude each other; with a
		// new one for each entry, several can hit independently.
		if (roll == Roll::Each) random = Draw();
		// With p = 0.5 and a rand_para of 1, chances is 1.5 and a window of 1000 to 2000 becomes
		// 1500 to 3000. A para of 0 makes an entry independent of the world.
		float p = environment[i], chances = 1 + p * row->rand_para()[i], counts = 1 + p * row->num_para()[i];
		Window window{chances * float(row->min_rand_pos()[i]), chances * float(row->max_rand_pos()[i])};
		// Comes after the scaling, so what adjust adds is not multiplied by the world's influence.
		adjust(window, i);
		if (float(random) < window.lower || float(random) >= window.upper) continue;
		auto bound = [=](int num) { return std::min(Truncate(counts * float(num)), NumFormat::Largest); };
		// The + 1 lets the largest count come up too. Bounds are cut to whole numbers first: 3 at
		// a factor of 1.5 gives 4.
		int count = RandomUtil::Range(bound(row->min_item_num()[i]), bound(row->max_item_num()[i]) + 1);
		if (count >= 1) take(row->item_type()[i], row->item_id()[i], count);
	}
}

static auto Widened(float upwards) {
	return [=](Window &window, int) { window.upper += upwards; };
}

/// Collects hits as texts.
static auto Into(std::vector<std::string> &drops, float factor, int extra = 0) {
	// The list is held by reference and must outlive the collector. The extra is added after the
	// factor, for each hit: 2 * 3 + 1 gives 7.
	return [=, &drops](int type, int id, int count) {
		drops.push_back(DropTables::DropText(type, id, Truncate(float(count) * factor + float(extra))));
	};
}

void DropTables::Merge(Records<PropInfo> &items, const PropInfo &drop) {
	for (const auto &item : items) {
		if (!IsSameItem(*item, drop)) continue;
		item->Num = int(std::min<int64_t>(int64_t(item->Num) + drop.Num, NumFormat::Largest));
		return;
	}
	// Stores a copy, so later additions do not touch the caller's drop.
	items.push_back(std::make_shared<PropInfo>(drop));
}

/// Collects hits as items, equal ones added up.
static auto Into(Records<PropInfo> &items, float factor) {
	return [=, &items](int type, int id, int count) {
		DropTables::Merge(items, {.ID = id, .Type = type, .Num = Truncate(float(count) * factor)});
	};
}

std::vector<std::string> DropTables::AnalysisDrop(int DropID, float BuyNum, int ExtraNum) {
	std::vector<std::string> drops;
	RollRow(DropID, Roll::Once, Widened(0), Into(drops, BuyNum, ExtraNum));
	return drops;
}

std::vector<std::string> DropTables::AnalysisDrop_2(int DropID, float BuyNum) {
	std::vector<std::string> drops;
	RollRow(DropID, Roll::Each, Widened(0), Into(drops, BuyNum));
	return drops;
}

// Only upper ends move, so neighbours may overlap and hit together: 0 to 1000 and 1000 to 2000,
// widened by 500, both contain 1200.
std::vector<std::string> DropTables::AnalysisDrop_5(int DropID, float ExtraDropPara, float BuyNum) {
	std::vector<std::string> drops;
	RollRow(DropID, Roll::Once, Widened(ExtraDropPara), Into(drops, BuyNum));
	return drops;
}

Records<PropInfo> DropTables::AnalysisDrop_3(int DropID, float BuyNum) {
	Records<PropInfo> items;
	RollRow(DropID, Roll::Each, Widened(0), Into(items, BuyNum));
	return items;
}

Records<PropInfo> DropTables::AnalysisDrop_3(const std::vector<int> &DropID, float BuyNum) {
	Records<PropInfo> items;
	// The rows share one list, so equal items from different rows are added up.
	for (int id : DropID) RollRow(id, Roll::Each, Widened(0), Into(items, BuyNum));
	return items;
}

// Draws a new number each time; three hits of one piece of the same item end as one entry of 3.
// With times at 0 or below the list is empty.
Records<PropInfo> DropTables::AnalysisDropTimes(int DropID, int times) {
	Records<PropInfo> items;
	while (times-- > 0) RollRow(DropID, Roll::Once, Widened(0), Into(items, 1));
	return items;
}

/// Rows of arcane weapons: a head frame and two purchases raise their chances.
static bool IsArcane(int dropID) { return dropID >= 400008 && dropID <= 400011; }
static bool HasLuckyFrame() { return BackpackModule::GetPropNum(PropType::HeadFrame, 13) >= 1; }

Records<PropInfo> DropTables::AnalysisDrop_4(int DropID, float ExtraDropPara, float BuyNum) {
	Records<PropInfo> items;
	if (!IsArcane(DropID)) {
		RollRow(DropID, Roll::Each, Widened(ExtraDropPara), Into(items, BuyNum));
		return items;
	}
	bool lucky = HasLuckyFrame(), bought = Entry::ArcaneWeaponWarehouse::Instance->IsBuy5001();
	RollRow(
	    DropID, Roll::Each,
	    [=](Window &window, int) {
		    // The bonuses add up and do not multiply: an upper end of 1000 becomes 1300 with the
		    // frame, 2000 with the purchase, 2300 with both. ExtraDropPara is inside the base and
		    // grows along.
		    float upper = window.upper + ExtraDropPara;
		    window.upper = (lucky ? upper + 0.3f * upper : upper) + (bought ? upper : 0);
	    },
	    Into(items, BuyNum));
	return items;
}

Records<PropInfo> DropTables::AnalysisDrop_6(int DropID, float BuyNum) {
	Records<PropInfo> items;
	float wider = 0;
	if (IsArcane(DropID)) {
		auto store = Entry::ArcaneWeaponWarehouse::Instance;
		// In numbers out of 10000: the frame adds 3 percent to each entry, each purchase 10,
		// together 2300.
		wider = (HasLuckyFrame() ? 300.f : 0) + (store->IsBuy5001() ? 1000.f : 0) + (store->IsBuy5002() ? 1000.f : 0);
	}
	// Each window grows by as much, and moves to make room for those before it.
	RollRow(
	    DropID, Roll::Once,
	    [=](Window &window, int i) {
		    // With wider at 300, windows of 0 to 500 and 500 to 1000 become 0 to 800 and 800 to
		    // 1600. They still touch without overlapping, so the single number hits at most one of
		    // them.
		    window.lower += float(i) * wider;
		    window.upper += float(i + 1) * wider;
	    },
	    Into(items, BuyNum));
	return items;
}

// Without a row the influence is 0, which leaves chances and counts unchanged. The index must lie
// within the row.
float DropTables::EnvironmentEffectPara(int DropID, int index) {
	const drop_def *row = drop_def::Find(DropID);
	return row ? Environment(*row)[index] : 0;
}

// No roll: lists what the row can give, one piece per entry, leaving out those that cannot be
// created.
Records<PropInfo> DropTables::DropIDToPropList(int DropID) {
	Records<PropInfo> items;
	const drop_def *row = drop_def::Find(DropID);
	for (int i = 0; row && i < row->item_type().size(); i++)
		if (auto item = PropModule::CreatProp(row->item_type()[i], row->item_id()[i], 1)) items.push_back(item);
	return items;
}

std::string DropTables::AnalysisDropToString(int DropID) {
	const drop_def *row = drop_def::Find(DropID);
	if (!row) return "null";
	std::string text;
	// Shows the table's own ranges, without the world's influence. The last entry ends in a comma
	// too.
	for (int i = 0; i < row->item_type().size(); i++)
		text += PropModule::GetPropName(row->item_type()[i], row->item_id()[i]) +
		        Format("*({0}~{1}),", row->min_item_num()[i], row->max_item_num()[i]);
	return text;
}

// Damaged texts are left out, so the result can be shorter than the input and positions need not
// match.
std::vector<std::string> DropTables::GetDropDesc(const std::vector<std::string> &DropInfoList) {
	std::vector<std::string> texts;
	for (const std::string &text : DropInfoList)
		if (auto drop = ReadDrop(text))
			texts.push_back(PropModule::GetPropName(drop->Type, drop->ID) + "*" + AsText(drop->Num));
	return texts;
}

std::string DropTables::DropText(int type, int ID, int Num) {
	return Format("掉落类型={0}|掉落ID={1}|掉落数量={2}", type, ID, Num);
}

std::optional<PropInfo> DropTables::ReadDrop(std::string_view drop) {
	std::optional<int> numbers[3];
	auto fields = Split(drop, "|");
	// Fields count by position, type, id, number; the label before the equals sign is not checked.
	// Fields past the third are ignored.
	for (size_t i = 0; i < std::size(numbers) && i < fields.size(); i++) {
		auto parts = Split(fields[i], "=");
		if (parts.size() > 1) numbers[i] = ReadInt(parts[1]);
	}
	auto &[type, id, num] = numbers;
	// One missing or unreadable number rejects the whole drop; no default is put in its place.
	if (type && id && num) return PropInfo{.ID = *id, .Type = *type, .Num = *num};
	Log::Error("damaged drop: {0}", drop);
	return {};
}
