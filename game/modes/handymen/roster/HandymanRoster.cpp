/*
 * Answers who the helpers are and whether they are busy, and changes their records when they train
 * or stay on the Lost Land. PlaceSceneID tells of an errand, OtherUserType and OtherUserPara of
 * any other place; a helper is free when neither is set. A stay begins in PlaceOnLostLand, is
 * timed by GetLostLandNeedTime, and is ended by the caller with LeaveLostLand. CheckHamdyMan
 * brings records back in line with the tables.
 */
#include "game/modes/handymen/roster/HandymanRoster.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/costs/Costs.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldRecords.h"
#include "tables/instance_def.h"
#include "tables/lostland_grid_def.h"
#include "tables/partner_def.h"
#include "tables/science_city_def.h"

#include <algorithm>

// Without the rules' row this is 0, and nobody can be trained.
static int MostTrainings() {
	auto *rules = CSV::science_city_def::Find(1);
	return rules ? rules->scientist_train_times() : 0;
}

Handyman HandymanRoster::CreatHandyMan(int ID) {
	Handyman handyman;
	handyman.ID = ID;
	return handyman;
}

// He comes from task 33 on. As the roster is asked first, this can be called again and again.
void HandymanRoster::InitHamdyMan() {
	constexpr int First = 10001, LastTaskAlone = 32;
	if (PlayerData::Me->mainTaskInfo->TaskID > LastTaskAlone && !Roster().Contains(AsText(First)))
		DropModule::AddDropProp(PropType::Handyman, First, 1, DropPropWay::其他);
}

// Who they are

std::shared_ptr<Handyman> HandymanRoster::GetHandymanByID(int ID) {
	auto *found = Roster().Find(AsText(ID));
	return found ? *found : nullptr;
}

// One who has no row is neither a worker nor a scientist, so IsWorker and IsScientist can both be
// false.
bool HandymanRoster::IsWorker(int ID) {
	auto *row = CSV::partner_def::Find(ID);
	return row && row->type() == 0;
}

bool HandymanRoster::IsScientist(int ID) {
	auto *row = CSV::partner_def::Find(ID);
	return row && row->type() > 0;
}

// Any type above 0 counts all scientists, whatever their own type; a negative one counts nobody.
int HandymanRoster::GetHandymanNum(int Type) {
	if (Type < 0) return 0;
	return int(std::ranges::count_if(
	    Roster(), [&](auto &each) { return Type == 0 ? IsWorker(each.second->ID) : IsScientist(each.second->ID); }));
}

bool HandymanRoster::AreAllWorkersHere() {
	// Goes by the table, not by the roster: a single worker's row without a helper is enough for
	// false. Rows of scientists are passed over.
	return std::ranges::all_of(CSV::partner_def::ms_table,
	                           [](auto &row) { return row.type() != 0 || Roster().Contains(AsText(row.id())); });
}

bool HandymanRoster::IsFree(const Handyman &handyman) {
	return handyman.PlaceSceneID == 0 && handyman.OtherUserType == None;
}

// What they wait for

static bool IsOnErrand(const Handyman &handyman) { return handyman.placeTime > 0 && handyman.PlaceSceneID >= 1; }
static bool HasFinished(Handyman &handyman) {
	return IsOnErrand(handyman) && HandyManModule::GetExploreNeedTime(handyman) <= 0;
}
// Scientists do not count, even when they have nothing to do.
static bool IsIdle(const Handyman &handyman) {
	return HandymanRoster::IsFree(handyman) && HandymanRoster::IsWorker(handyman.ID);
}

// A finished errand is enough at once. An idle worker matters only while there are fewer errands
// than passed scenes: with 3 scenes passed and 2 errands he does, with 3 errands he does not.
bool HandymanRoster::IsNeedRedPoint() {
	size_t onErrand = 0;
	bool isAnyIdle = false;
	for (auto &[id, handyman] : Roster()) {
		if (HasFinished(*handyman)) return true;
		onErrand += IsOnErrand(*handyman);
		isAnyIdle |= IsIdle(*handyman);
	}
	return isAnyIdle && onErrand < WorldRecords::Progress().PassSceneID.size();
}

// Unlike IsNeedRedPoint, this counts an idle worker even when errands are as many as the passed
// scenes.
bool HandymanRoster::HandyManIsHaveFree() {
	return std::ranges::any_of(Roster(), [](auto &each) { return HasFinished(*each.second) || IsIdle(*each.second); });
}

// On the Lost Land

std::shared_ptr<Handyman> HandymanRoster::GetLostLandHandyman(int GridID) {
	for (auto &[id, handyman] : Roster())
		if (handyman->OtherUserType == OnLostLand && handyman->OtherUserPara == GridID) return handyman;
	return nullptr;
}

bool HandymanRoster::IsGoodEnough(const Handyman &handyman, int GridID) {
	auto *box = CSV::lostland_grid_def::Get(GridID);
	if (!box) return false;
	// The two lists go in pairs: an ability's id and the least value for it. A need of 500 refuses
	// 499 and lets 500 pass; a box that asks for nothing takes anyone.
	for (int i = 0; i < box->unlock_term_paras1().size(); i++)
		if (box->unlock_term_paras2()[i] >
		    float(HandyManModule::GetHandyManAttrib(handyman, Truncate(box->unlock_term_paras1()[i]))))
			return false;
	return true;
}

bool HandymanRoster::PlaceOnLostLand(Handyman &handyman, int GridID) {
	if (!IsGoodEnough(handyman, GridID)) return false;
	handyman.OtherUserType = OnLostLand;
	handyman.OtherUserPara = GridID;
	// The stay is counted from here by GetLostLandNeedTime.
	handyman.placeTime = TimeFormat::GetNowSecondsTime();
	return true;
}

// The table gives hours: 2 hours of which 1800 seconds have passed leave 7200 - 1800 = 5400. If
// the box is unknown, the stay counts as over.
double HandymanRoster::GetLostLandNeedTime(Handyman &handyman) {
	auto *box = CSV::lostland_grid_def::Find(handyman.OtherUserPara);
	return (box ? box->unlock_term_paras3()[0] * 3600.0 : 0) - TimeFormat::Since(handyman.placeTime);
}

// Does not look at the time, so callers ask GetLostLandNeedTime first. The helper is already free
// when UnLockBox runs, since its argument is taken and cleared before the call.
void HandymanRoster::LeaveLostLand(Handyman &handyman) {
	handyman.OtherUserType = None;
	LostLandModule::UnLockBox(std::exchange(handyman.OtherUserPara, 0));
}

// Training

int HandymanRoster::StudyTimesLeft(const Handyman &handyman) {
	return std::max(MostTrainings() - handyman.StudyTimes, 0);
}

int HandymanRoster::Study(Handyman &handyman, int course) {
	enum : int { LearntAll = 2086 };
	// Asked before paying, so that no manual is lost on one who has learnt all.
	if (StudyTimesLeft(handyman) < 1) return LearntAll;
	if (!Costs{Manual}.Pay()) return Costs::NotEnough;
	handyman.StudyTimes++;
	handyman.StudyDic[AsText(course)]++;
	auto *row = CSV::partner_def::Find(handyman.ID);
	// Only reports the training. A name such as "A#B" is reported as "A".
	TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", "科学家培养", row ? Split(row->name(), "#")[0] : "");
	return 0;
}

/// Whoever is somewhere that is not there any more comes home too, and the hero has lost nothing in a fight that was
/// cut short.
void HandymanRoster::CheckHamdyMan() {
	// Setting it to 0 in the same step makes sure that the health is given back only once; 0 means
	// that none was kept.
	if (double health = std::exchange(Handymen().HeroHp, 0); health > 0) PlayerData::GetHero()->Hp = health;
	for (auto &[id, handyman] : Roster()) {
		handyman->StudyTimes = std::clamp(handyman->StudyTimes, 0, MostTrainings());
		int64_t levels = 0;
		for (auto &[course, lv] : handyman->StudyDic) levels += lv;
		// Too many levels are not trimmed but all taken back, and the times with them, so he can
		// be trained anew. With a limit of 10, levels of 6 and 5 make 11 and are cleared. The sum
		// is 64 bits wide so that large stored values do not overflow it.
		if (levels > MostTrainings()) {
			handyman->StudyDic.Clear();
			handyman->StudyTimes = 0;
		}
		if (handyman->PlaceSceneID != 0 && !CSV::instance_def::Find(handyman->PlaceSceneID)) handyman->PlaceSceneID = 0;
		if (handyman->OtherUserType != OnLostLand) continue;
		auto *box = CSV::lostland_grid_def::Find(handyman->OtherUserPara);
		// A box that is gone or already open has no use for him, so he is set free without opening
		// anything.
		if (!box || !LostLandModule::IsLocked(*box)) handyman->OtherUserType = handyman->OtherUserPara = 0;
	}
}

// On the scenes

float HandymanRoster::GetRaceUpdataPara(int sceneID, int type) {
	if (sceneID == 0) return 0; // what lives nowhere; those at home do not care for it
	// The first helper on the scene with that bonus decides. Bonuses are not added up, so a second
	// one there with the same type changes nothing.
	for (auto &[id, handyman] : Roster()) {
		auto *row = handyman->PlaceSceneID == sceneID ? CSV::partner_def::Find(handyman->ID) : nullptr;
		if (!row) continue;
		for (int i = 0; i < row->instance_addition_type().size(); i++)
			if (row->instance_addition_type()[i] == type) return float(row->addition_para1()[i]);
	}
	return 0;
}
