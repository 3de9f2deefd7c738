#pragma once

#include "game/items/PropInfo.h"

namespace CSV {
class cave_content_def;
}
struct MonsterInfo;

/// The monster crypt, in which the hero goes down storey by storey and that gathers rewards by itself.
class HangUpModule {
public:
	/// The storey on which he fights next; the last one stays.
	static int GetNowLv();
	static int Deepest();
	static const CSV::cave_content_def *Storey();
	static std::shared_ptr<MonsterInfo> CreateGuardian();

	static bool IsGathering();
	static void GatherFromNow();
	/// Real seconds since then, seven days at the most.
	static int IdleSeconds();
	/// Works out what has gathered, for every full minute.
	static void SettlementBonus();
	/// Gives that. The lists stay, to be shown.
	static void putRewardInBack();
	static void ClearLastDropInfo();
	static int GetDropNum(const Records<PropInfo> &list, int type, int id);
};
