#pragma once

#include "game/modes/islands/IslandEliminateData.h"
#include "game/modes/islands/IslandsPlunder.h"

/// An island of the special waters that nobody holds.
inline std::shared_ptr<IslandsPlunder::Island> FreeIsland(int row = 1) {
	using namespace IslandsPlunder;
	auto island = std::make_shared<Island>();
	island->channel = ::IslandsPlunder::IslandsPlunder::SpecialChannelID;
	island->id = island->channel * 1000 + row;
	island->plunderUserID = island->occupyingUserID = Island::Nobody;
	return island;
}

/// One that Mira took in two rounds and a bit.
inline std::shared_ptr<IslandsPlunder::Island> HeldIsland(int row = 1) {
	auto island = FreeIsland(row);
	island->plunderUserID = 7;
	island->plunderNickname = "Mira";
	island->plunderHead = Json::Object().Set("head", 2);
	island->stageData = Json::Parse(R"({"petIDs": [9, 7, 12, 10, 15], "RoundMonsterHp": [0.75, 0.25]})").value();
	return island;
}
