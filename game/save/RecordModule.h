#pragma once

#include "game/save/Saved.h"

/// A log of payments, rewards and the like, kept with the save for whoever looks into a player's trouble. Each group
/// holds about a hundred lines for some days.
class RecordModule {
public:
	enum class RecordGroupName {
		排行榜货币,         ///< what rank lists have paid, and what was spent of it
		累充3领取,          ///< rewards for topping up; unused
		伙伴自动入库,       ///< pets that the warehouse has taken in by itself
		博物馆收藏值钻石,   ///< diamonds for the museum's collection
		博物馆最高排名钻石, ///< diamonds for its best place among the museums
		车轮战挑战,         ///< fights of the wheel battle
		新限时商店,         ///< chests of the chest store
		累充4领取,          ///< rewards for topping up; unused
		累充5领取,          ///< rewards for topping up
		博物馆,             ///< when the museum was released for another game
		支付记录            ///< payments
	};

	/// Lines by group: the game time in seconds, "#" and the text.
	OrderedMap<std::string, std::vector<std::string>> recordDic;

	SAVED(recordDic)

	/// Adds a line to the log of the present game.
	static void AddRecord(RecordGroupName group, const std::string &text);
	/// Takes out the lines that have been kept long enough; when a save is entered.
	void Init();
};
