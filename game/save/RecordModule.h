#pragma once

#include "game/save/Saved.h"

/// A log of payments, rewards and the like, kept with the save for whoever looks into a player's trouble. Each group
/// holds about a hundred lines for some days.
class RecordModule {
public:
	enum class RecordGroupName {
		排行榜货币,
		累充3领取,
		伙伴自动入库,
		博物馆收藏值钻石,
		博物馆最高排名钻石,
		车轮战挑战,
		新限时商店,
		累充4领取,
		累充5领取,
		博物馆,
		支付记录
	};

	/// Lines by group: the game time in seconds, "#" and the text.
	OrderedMap<std::string, std::vector<std::string>> recordDic;

	SAVED(recordDic)

	/// Adds a line to the log of the present game.
	static void AddRecord(RecordGroupName group, const std::string &text);
	/// Takes out the lines that have been kept long enough; when a save is entered.
	void Init();
};
