#pragma once

#include "engine/base/OrderedMap.h"
#include "game/items/PropInfo.h"
#include "game/save/Records.h"

#include <string>

/// What came of one event in one run of automatic gathering.
struct AcquisitionEventRecords {
	enum class Failure { NoTool = 15080, HeroDown = 2887, NoneLeft = 2888 }; ///< their texts

	int EventID = 0;
	int AcquisitionNum = 0;
	Counts EquipWearNum; ///< durability used, by the name of the piece
	/// What it would have cost by hand. It is reported, and not taken.
	int HpDecreaseNum = 0, OuterInjuryAddNum = 0;
	int ThriftyTriggerTimes = 0; ///< uses that cost no durability
	bool AcquisitionIsFinsh = true;
	std::string FailResult;
	Records<PropInfo> proplist;

	/// Gives false, for whoever stops with it.
	bool Fail(Failure why);
	std::string EventTargetName() const;

	/// Its part of the report on a scene, and the report on a single team.
	std::string Report() const;
	std::string TeamReport() const;
};
