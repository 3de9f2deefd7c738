/*
 * Runs a helper's errand from departure to harvest. Delegate writes the scene and the start time
 * into the helper, and these two fields are the whole state of an errand: GetHandyman searches the
 * roster for the scene, and GetExploreNeedTime counts from the time. GetHandyManReaped turns the
 * scene's events and finds into items, grants them and clears both fields. GetRewardInfo goes
 * through the same tables beforehand, but grants nothing and draws no chance.
 */
#include "game/modes/handymen/errands/HandymanErrands.h"

#include "engine/base/Random.h"
#include "game/app/GameCDManager.h"
#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Monster.h"
#include "game/world/WorldRecords.h"
#include "tables/drop_def.h"
#include "tables/instance_event_def.h"
#include "tables/partner_event_def.h"

#include <algorithm>

namespace {

constexpr int Full = 10000; ///< of an ability, and of a chance

/// Riddles and curiosities are for the player to find.
bool IsLeftAlone(int type, int id) {
	constexpr int Excluded = 10200;
	// The id counts for materials alone; another type with the same id is still given.
	return type == PropType::Curiosity || type == PropType::Riddle || (type == PropType::Material && id == Excluded);
}

/// What there is to do on a scene, in the order of the table.
std::vector<const CSV::instance_event_def *> EventsOf(int scene) {
	constexpr int Regular = 2;
	std::vector<const CSV::instance_event_def *> events;
	for (const auto &row : CSV::instance_event_def::ms_table)
		if (row.event_happen_type() == Regular && row.instance_id() == scene) events.push_back(&row);
	return events;
}

bool IsMet(const CSV::partner_event_def &find, const Handyman &handyman) {
	// The four columns are read with one index, so a row needs as many parameters of each sort as
	// it has conditions. One failed condition is enough to refuse, and a find without conditions
	// is open to everybody.
	for (int i = 0; i < find.unlock_term_ids().size(); i++)
		if (!HandymanErrands::IsUnLock(handyman, find.unlock_term_ids()[i], find.unlock_term_paras1()[i],
		                               find.unlock_term_paras2()[i], find.unlock_term_paras3()[i]))
			return false;
	return true;
}

struct Harvest {
	Records<PropInfo> items;

	void Add(int type, int id, int64_t num) {
		// Amounts are worked out in 64 bits and brought down to an int here. Each call grants at
		// once, while the merged list serves for showing, so granting that list again would pay
		// twice.
		int count = NumFormat::Count(num);
		if (count < 1) return;
		DropModule::AddDropProp(type, id, count, DropPropWay::其他);
		DropModule::Merge(items, {.ID = id, .Type = type, .Num = count});
	}

	void OfEvent(const CSV::instance_event_def &event, const Handyman &handyman) {
		constexpr int MostForEach = 10;
		int64_t herd = Monster::MonsterMaxNum(event.event_target());
		// Multiplied before it is divided, or an ability below 10000 would count for nothing. With
		// ability 2500 and a herd of 40, more is 10; a drop of 2 then gives 40 + 10 * 2 = 60, and
		// the limit is 10 * 40 = 400.
		int64_t more = HandymanErrands::GetHandymanEventValue(handyman, event.event_type()) * herd / Full;
		for (auto &text : DropModule::AnalysisDrop(event.drop_id(), 1, 0))
			if (auto drop = DropModule::ReadDrop(text); drop && !IsLeftAlone(drop->Type, drop->ID))
				Add(drop->Type, drop->ID, std::min(MostForEach * herd, herd + more * drop->Num));
	}

	void OfFind(const CSV::partner_event_def &find, const Handyman &handyman) {
		// The conditions are the same ones that GetRewardInfo tests, so what it lists as locked
		// can't be found here. A probability of 0 never passes.
		if (!IsMet(find, handyman) || Random::Range(0, Full) >= find.probability()) return;
		// A find that names no ability is measured by his overall quality instead.
		int64_t skill = find.ability_id() ? HandyManModule::GetHandyManAttrib(handyman, find.ability_id())
		                                  : HandyManModule::GetHandyManComprehensiveQuality(handyman);
		// The division comes before the last multiplication, so the bonus grows in whole multiples
		// of item_num. For 5 items, skill 3333 adds nothing, 3334 adds 5, and 7000 adds 10, which
		// makes 15.
		Add(find.item_type(), find.item_id(), find.item_num() + skill * 3 / Full * find.item_num());
	}
};

} // namespace

double HandymanErrands::GetExploreNeedTime(Handyman &handyman) {
	// The cooldown is in hours and the rest in seconds. With 8 hours and a start 30000 seconds
	// ago, this is 28800 - 30000 = -1200, so he is back. It says nothing useful for a helper at
	// home, whose scene must be checked first.
	return GameCDManager::GetHandyManCD() * 3600 - TimeFormat::Since(handyman.placeTime);
}

std::shared_ptr<Handyman> HandymanErrands::GetHandyman(int sceneID) {
	// Scene 0 means that a helper is at home, so asking for 0 would give one of those.
	for (auto &[id, handyman] : Roster())
		if (handyman->PlaceSceneID == sceneID) return handyman;
	return nullptr;
}

int HandymanErrands::GetHandymanEventValue(const Handyman &handyman, int EventType) {
	enum : int { Log = 1, Dig, Collect, Fight = 6 };
	// Indexed by the kind of event: 1 asks for Fight, 2 for Log, 3 for Dig, 4 and 5 both for
	// Collect. The cast to size_t turns a negative kind into a huge number, so one comparison
	// keeps out both ends.
	static constexpr int abilities[] = {0, Fight, Log, Dig, Collect, Collect};
	return size_t(EventType) < std::size(abilities) ? HandyManModule::GetHandyManAttrib(handyman, abilities[EventType])
	                                                : 0;
}

bool HandymanErrands::Delegate(Handyman &handyman, int sceneID) {
	// Both refusals come before the first change, so a failed call leaves the helper, the record
	// and the tasks as they were. This also keeps a scene to one helper, on which GetHandyman
	// relies when it returns the first match.
	if (!HandyManModule::IsFree(handyman) || GetHandyman(sceneID)) return false;
	handyman.PlaceSceneID = sceneID;
	handyman.placeTime = TimeFormat::GetNowSecondsTime();
	int &times = WorldRecords::Happened().DelegateHandyManTimes;
	times = NumFormat::Sum(times, 1);
	enum : int { SentOut = 213 };
	TaskbarModule::UpdateTaskbarState_Type66(sceneID, handyman.ID);
	TaskbarModule::UpdateTaskbarState_Type202_232(SentOut);
	TalkingDataMoudle::GameEventMonitorNullPara("帮工派遣");
	return true;
}

Records<PropInfo> HandymanErrands::GetHandyManReaped(Handyman &handyman) {
	constexpr int PointsForErrand = 20;
	// This guards the points as well as the items: a call too early, or a second one after the
	// harvest, gives neither.
	if (handyman.PlaceSceneID == 0 || GetExploreNeedTime(handyman) > 0) return {};
	int scene = handyman.PlaceSceneID;
	Handymen().Integral = NumFormat::Sum(Handymen().Integral, PointsForErrand);
	Harvest harvest;
	// He is still there while it is counted: some make a scene's herds larger.
	for (auto *event : EventsOf(scene)) harvest.OfEvent(*event, handyman);
	// Every find of the scene is tried by itself, so one errand can bring several or none.
	for (const auto &find : CSV::partner_event_def::ms_table)
		if (find.instance_id() == scene) harvest.OfFind(find, handyman);
	// Sets him at home again, and GetHandyman no longer sees him at the scene, so another can be
	// sent there.
	handyman.PlaceSceneID = 0;
	handyman.placeTime = 0;
	enum : int { FindsTaken = 214 };
	TaskbarModule::UpdateTaskbarState_Type202_232(FindsTaken);
	TalkingDataMoudle::GameEventMonitorNullPara("帮工领取奖励");
	return harvest.items;
}

HandymanErrands::Prospects HandymanErrands::GetRewardInfo(const Handyman &handyman, int sceneID) {
	Prospects prospects;
	auto add = [&](int type, int id) {
		// Several events and finds may give the same item; it is listed once, by type and id. The
		// amount is left unset, as it isn't known before the harvest.
		bool isListed = std::ranges::any_of(prospects.items, [&](auto &i) { return i->Type == type && i->ID == id; });
		if (!isListed) prospects.items.push_back(std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type}));
	};
	for (auto *event : EventsOf(sceneID)) {
		auto *drop = CSV::drop_def::Find(event->drop_id());
		// A missing drop row ends the loop before it begins. The table is read directly, so the
		// list shows what the row can give rather than one result of it.
		for (int i = 0; drop && i < drop->item_type().size(); i++)
			if (!IsLeftAlone(drop->item_type()[i], drop->item_id()[i])) add(drop->item_type()[i], drop->item_id()[i]);
	}
	for (const auto &find : CSV::partner_event_def::ms_table) {
		if (find.instance_id() != sceneID) continue;
		// The locked list keeps pointers to the table's own rows, so the caller can read the
		// unlock text from them. It isn't compared with the items: something can stand in both
		// when one row for it is open and another is not.
		if (IsMet(find, handyman))
			add(find.item_type(), find.item_id());
		else
			prospects.locked.push_back(&find);
	}
	return prospects;
}
