/*
 * Keeps a level for each pair of kind and number, and turns levels into factors on drops.
 * Everything goes through GetSystemGrowsData, which adds a missing entry, so even asking for a
 * factor can lengthen the saved list. Callers that want the factor of the level just beaten must
 * ask before they call SystemGrows.
 */
#include "game/world/worldmap/SystemGrowsModule.h"

#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/config/GamePara.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"

#include <algorithm>

std::shared_ptr<SystemGrowsData> SystemGrowsModule::Create(int Type, int ID, int Lv) {
	return std::make_shared<SystemGrowsData>(SystemGrowsData{.SystemType = Type, .SystemID = ID, .Lv = Lv});
}

SystemGrowsData *SystemGrowsModule::GetSystemGrowsData(SystemEnum systemEnum, int SystemID) {
	auto &all = GameInfoData::Me->systemGrowsDatas;
	for (auto &system : all)
		if (system->SystemType == int(systemEnum) && system->SystemID == SystemID) return system.get();
	return all.emplace_back(Create(int(systemEnum), SystemID, 1)).get();
}

void SystemGrowsModule::SystemGrows(SystemEnum systemEnum, int SystemID, int GrowLv) {
	constexpr int Milestones[] = {1, 10, 25, 50, 75, 100, 120};
	SystemGrowsData &system = *GetSystemGrowsData(systemEnum, SystemID);
	int before = system.Lv, wanted = NumFormat::Sum(before, GrowLv);
	// Growth beyond MaxLv is cut off there.
	system.Lv = std::min(wanted, system.MaxLv);
	// What is reported is the level that was beaten, not the one reached: growing from 10 to 11
	// reports 10, and growing from 11 to 12 nothing.
	if (wanted > system.MaxLv || !Util::ArrayContain(Milestones, before)) return;
	const char *name = systemEnum == SystemEnum::变异笔记 ? "变异笔记" : "无序之境";
	TalkingDataMoudle::GameMonitorByKeyValuePair(Format("系统等级成长通关_{0}_{1}", name, SystemID), AsText(before),
	                                             "*");
}

float SystemGrowsModule::SystemNormalDropPara(SystemEnum systemEnum, int SystemID) {
	return SystemNormalDropParaByLv(GetSystemGrowsData(systemEnum, SystemID)->Lv);
}

float SystemGrowsModule::SystemNormalDropParaByLv(int Lv) {
	constexpr int MoreEachLevel = 55;
	// If the parameter were 0.05, level 10 would give 1.5.
	return GamePara(MoreEachLevel) * float(Lv) + 1;
}

float SystemGrowsModule::SystemRareDropPara(SystemEnum systemEnum, int SystemID) {
	return SystemRareDropParaByLv(GetSystemGrowsData(systemEnum, SystemID)->Lv);
}

float SystemGrowsModule::SystemRareDropParaByLv(int Lv) {
	constexpr int OnTenthLevels = 56;
	// Level 20 gets the parameter, level 21 again 1.
	return Lv % 10 == 0 ? GamePara(OnTenthLevels, 1) : 1;
}
