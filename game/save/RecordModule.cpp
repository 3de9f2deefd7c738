#include "game/save/RecordModule.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/GameInfoData.h"
#include "game/save/TimeSystem.h"

#include <algorithm>
#include <map>

static constexpr int maxRecordCount = 100;
static constexpr int SecondsADay = 86400;

struct Group {
	const char *name;
	int days; ///< for which its lines are kept
};
/// In the order of RecordGroupName.
static constexpr Group Groups[] = {
    {"排行榜货币", 30},         {"累充3领取", 7},  {"伙伴自动入库", 7}, {"博物馆收藏值钻石", 30},
    {"博物馆最高排名钻石", 30}, {"车轮战挑战", 7}, {"新限时商店", 30},  {"累充4领取", 7},
    {"累充5领取", 7},           {"博物馆", 7},     {"支付记录", 30}};

/// When a line was written; 0 for one that does not say.
static int64_t TimeOf(const std::string &line) { return ReadInt64(line.substr(0, line.find('#'))).value_or(0); }

void RecordModule::AddRecord(RecordGroupName group, const std::string &text) {
	auto &lines = GameInfoData::Me->recordModule.recordDic[Groups[size_t(group)].name];
	if (lines.size() >= maxRecordCount) {
		std::multimap<int64_t, std::string> sorted;
		for (std::string &line : lines) sorted.emplace(TimeOf(line), std::move(line));
		lines.clear();
		for (auto &[time, line] : sorted) lines.push_back(std::move(line));
		lines.erase(lines.begin());
	}
	lines.push_back(AsText(int64_t(TimeFormat::GetNowSecondsTime())) + "#" + text);
}

void RecordModule::Init() {
	// By a wrong clock of the device all lines could lie in the future, or be long out of date.
	if (!TimeSystem::Me().IsConfirmed) return;
	int64_t now = int64_t(TimeFormat::GetNowSecondsTime());
	for (auto &[name, lines] : recordDic) {
		auto group =
		    std::find_if(std::begin(Groups), std::end(Groups), [&](const Group &one) { return one.name == name; });
		int keep = (group == std::end(Groups) ? 7 : group->days) * SecondsADay;
		std::erase_if(lines, [&](const std::string &line) {
			int64_t time = TimeOf(line);
			return time > now || (time > 0 && now - time >= keep);
		});
	}
}
