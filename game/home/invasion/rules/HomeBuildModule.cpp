/*
 * Builds the records of home buildings from the rows of animal_attack_device and answers for their
 * attributes. A new record gets the plain life of the table; Refill later overwrites life and
 * maximum with the value raised by CommonEffectModule. Without a row the kind and each attribute
 * are 0.
 */
#include "game/home/invasion/rules/HomeBuildModule.h"

#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/units/Attributes.h"
#include "tables/animal_attack_device.h"

std::shared_ptr<HomeBuildInfo> HomeBuildModule::InitHomeBuild(int BuildID, int X, int Y) {
	double life = GetBuildTabAttrib(BuildID, Attributes::Hp);
	return std::make_shared<HomeBuildInfo>(HomeBuildInfo{BuildID, life, life, X, Y});
}

int HomeBuildModule::KindOf(int buildID) {
	auto *row = CSV::animal_attack_device::Find(buildID);
	return row ? row->device_type() : 0;
}

float HomeBuildModule::GetBuildTabAttrib(int buildID, int AttribID) {
	auto *row = CSV::animal_attack_device::Find(buildID);
	if (!row) return 0;
	if (AttribID == Attributes::Hp) return float(row->hp());
	const int defences[] = {row->harm_defend(), row->fire_defend(), row->thunder_defend(), row->poison_defend(),
	                        row->acid_defend()};
	// The defences above must stand in the order in which the attributes are numbered from
	// FirstDefence, since the number itself is the index. An attribute that is neither life nor a
	// defence gives 0.
	return Attributes::IsDefence(AttribID) ? float(defences[AttribID - Attributes::FirstDefence]) : 0;
}

float HomeBuildModule::GetBuildAttrib(const HomeBuildInfo &build, int AttribID) {
	constexpr int HomeBuildingAttribute = 11;
	return CommonEffectModule::Raised(GetBuildTabAttrib(build.ID, AttribID), HomeBuildingAttribute, build.ID, AttribID);
}

void HomeBuildModule::Refill(HomeBuildInfo &build) { build.Hp = build.MaxHp = GetBuildAttrib(build, Attributes::Hp); }

void HomeBuildModule::DropUnsound() {
	auto &builds = InvasionRecords::Invasion().HomeBuildDic;
	// The loop runs over a copy, so erasing from the real map does not disturb it.
	for (auto &[key, build] : RecordMap<HomeBuildInfo>(builds))
		if (!Lattice::IsSound(*build)) builds.Erase(key);
}
