/*
 * Pays for passes of the two resource maps and renews maps and monsters when their time is over. A
 * pass runs through Passed, which pays, marks the map, counts the pass for the tasks and then
 * renews the map if it is due. UpdateResourceMap does the same renewal by the clock, but only
 * while the hero is elsewhere. All state lies in the player's record; times are kept there as text
 * in world seconds.
 */
#include "game/world/worldmap/ResourceMapMoudle.h"

#include "engine/draw/Painter.h"
#include "game/app/GameCDManager.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/PropInfo.h"
#include "game/items/PropType.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/tasks/SceneTasks.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "game/world/worldmap/SystemGrowsModule.h"
#include "tables/instance_disorder_def.h"
#include "tables/instance_variation_def.h"

using namespace WorldRecords;

namespace {

/// The members of the record that belong to one of the two maps.
struct MapState {
	std::string &renewedAt;
	bool &wasPassed;
	int &playsLeft;
};

// The result refers into the record, so assigning to its members changes what is saved. Every
// number but 1 yields the second map, so callers must have checked theirs.
MapState StateOf(int tabid) {
	ResourceMapInfo &maps = *PlayerData::Me->resourceMapInfo;
	if (tabid == 1) return {maps.Map_1_UpdateTime, maps.IsPassMap_1, maps.Map_1_Num};
	return {maps.Map_2_UpdateTime, maps.IsPassMap_2, maps.Map_2_Num};
}

/// 1 or 2; 0 for any other scene.
int NumberOf(int SceneID) {
	for (int tabid : {1, 2})
		if (auto *row = CSV::instance_disorder_def::Find(tabid); row && row->instance_id() == SceneID) return tabid;
	return 0;
}

int64_t Now() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }

bool HasRunOut(float hours, const std::string &since) {
	// Text that is no number counts as second 0. The span must be exceeded: with 2 hours, 7200
	// seconds are not enough and 7201 are. The reckoning is in double because a float cannot hold
	// large counts of seconds exactly.
	return double(hours) * 3600 < double(Now()) - double(ReadInt64(since).value_or(0));
}

void RenewWhenDue(int tabid, int SceneID) {
	if (!HasRunOut(GameCDManager::GetResourceMapCD(tabid), StateOf(tabid).renewedAt)) return;
	// The next span counts from now and not from when this one ended, so time missed is not made
	// up for.
	StateOf(tabid).renewedAt = AsText(Now());
	ScenePassModule::ClearSceneState(SceneID);
}

/// Rolls a drop, gives it with its counts multiplied, and adds it to the list, to an equal item's count if there is one.
void Pay(int dropID, float normal, float rare, Records<PropInfo> &paid) {
	for (const std::string &entry : DropModule::AnalysisDrop(dropID, 1, 0)) {
		auto item = DropModule::ReadDrop(entry);
		if (!item) continue;
		// Fractions are cut off: 3 pieces at a factor of 1.5 make 4.
		int count = Truncate((ResourceMapMoudle::IsRare(*item) ? rare : normal) * float(item->Num));
		DropModule::AddDropProp(item->Type, item->ID, count, DropPropWay::其他);
		DropModule::Merge(paid, {.ID = item->ID, .Type = item->Type, .Num = count});
	}
}

} // namespace

void ResourceMapMoudle::InitResourceMonster() {
	// Rows are appended without a look at what the list already holds, so a second call would
	// enter each monster twice.
	for (auto &row : CSV::instance_variation_def::ms_table)
		PlayerData::Me->ResourceMonsterInfoList.push_back(std::make_shared<ResourceMonsterInfo>(
		    ResourceMonsterInfo{.VariationID = row.id(), .UpdateTime = AsText(Now()), .FightNum = 1}));
}

void ResourceMapMoudle::UpdateRescourceMonster() {
	// Nothing is renewed while this panel is open, so a monster's count of fights does not change
	// beneath it.
	if (LoadPanel::PanelIsActive("FightEventPanel")) return;
	for (auto &monster : PlayerData::Me->ResourceMonsterInfoList) {
		if (!HasRunOut(GameCDManager::GetResourceMonsterCD(monster->VariationID), monster->UpdateTime)) continue;
		// Set and not added to: however many spans have gone by, one fight is left.
		monster->FightNum = 1;
		monster->UpdateTime = AsText(Now());
	}
}

void ResourceMapMoudle::UpdateResourceMap(int tabid) {
	auto *row = CSV::instance_disorder_def::Find(tabid);
	if (row && Whereabouts().MapID != row->instance_id()) RenewWhenDue(tabid, row->instance_id());
}

void ResourceMapMoudle::Passed(int SceneID) {
	constexpr int ResourceMapPassed = 220; // a task event
	int tabid = NumberOf(SceneID);
	if (tabid == 0) return;
	// Must come before `wasPassed` is set, since the first reward is paid only while that is still
	// false.
	PassReward(tabid);
	StateOf(tabid).wasPassed = true;
	StateOf(tabid).playsLeft = 0;
	Progress().PassResourceMapTimes = NumFormat::Sum(Progress().PassResourceMapTimes, 1);
	TaskbarModule::UpdateTaskbarState_Type9();
	SceneTasks::HandInAll(SceneID);
	RenewWhenDue(tabid, SceneID);
	TaskbarModule::UpdateTaskbarState_Type202_232(ResourceMapPassed);
}

void ResourceMapMoudle::Reopened(int SceneID) {
	if (int tabid = NumberOf(SceneID)) StateOf(tabid).playsLeft = 1;
}

bool ResourceMapMoudle::IsRare(const PropInfo &item) {
	constexpr int FogCrystal = 10105, StarIron = 10133;
	return item.Type == PropType::Material && (item.ID == FogCrystal || item.ID == StarIron);
}

void ResourceMapMoudle::PassReward(int tabid) {
	auto *row = CSV::instance_disorder_def::Get(tabid);
	if (!row) return;
	constexpr auto Maps = SystemEnum::无序之境;
	int scene = row->instance_id();
	// Both factors are read before the map grows at the end, so a pass is paid by the level that
	// was beaten, not by the next.
	float normal = Grows(scene) ? SystemGrowsModule::SystemNormalDropPara(Maps, scene) : 1;
	float rare = Grows(scene) ? SystemGrowsModule::SystemRareDropPara(Maps, scene) : 1;
	Records<PropInfo> paid;
	// The first pass pays this on top of the normal drop, without factors. Both go into one list,
	// so 2 and 3 of the same item are shown as 5.
	if (!StateOf(tabid).wasPassed) Pay(row->first_drop(), 1, 1, paid);
	Pay(row->normal_drop(), normal, rare, paid);
	std::vector<std::string> shown;
	for (const auto &item : paid) shown.push_back(DropModule::DropText(item->Type, item->ID, item->Num));
	if (auto rewards = Open<ShowRewardPanel>()) rewards->Init(shown, false, false, true);
	SystemGrowsModule::SystemGrows(Maps, scene, 1);
}
