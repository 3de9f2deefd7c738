/*
 * Decides by a story's type what happens once it has been told: flags are saved, items given or
 * further panels opened. Follow handles the types in its switch first and then looks in a table
 * that the modes fill through Of. The player's records changed here also keep some of these
 * effects from happening twice.
 */
#include "game/tasks/plots/PlotSequel.h"

#include "engine/base/Texts.h"
#include "game/fight/campaign/NewFightStartStoryPanel.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeTestPanel.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/PlotEffectPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/elements/notices/DebrisInfoPanel.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/plot_def.h"

#include <algorithm>
#include <map>

namespace {

void Note(std::vector<int> &list, int id) {
	if (std::find(list.begin(), list.end(), id) == list.end()) list.push_back(id);
}

// The story is looked up from its row, which also works when it was not told from its beginning.
void NotePlayed(int rowID) {
	if (auto *row = CSV::plot_def::Get(rowID)) PlayerData::Me->eventHappenTimes->PlotPlayed.push_back(row->plot_id());
}

// The caller names the flag to set. It is set before the panel is opened or refreshed, so that
// Init can already see it.
void GoOnWithTrial(bool EggsInfo::*told) {
	(*PlayerData::Me->HomeEggsInfo).*told = true;
	if (HomeTestPanel::Me)
		HomeTestPanel::Me->Init();
	else
		Open<HomeTestPanel>();
}

void EnterInvasionMap() {
	constexpr int FirstStep = 100, TowerType = 302, Tower = 2200;
	HomeInvasionInfo &invasion = *PlayerData::Me->homeInvasion;
	// The map is noted before the list is counted, so a size of 1 means that this is the first.
	// The guide and the tower come with that one alone.
	invasion.LookPlotMapList.push_back(invasion.MapID);
	TaskbarModule::SideTaskTigger(3, invasion.MapID);
	if (invasion.LookPlotMapList.size() > 1) return; // only the first map has a tutorial
	if (auto guide = GuidePanel::Begin(FirstStep)) guide->InitHomeGuideID();
	DropModule::AddDropProp(TowerType, Tower, 1, DropPropWay::其他);
}

/// Who has heard all four recordings of the science city finds something.
void HearRecording(int story) {
	constexpr int Recordings = 4, FindType = 506, Find = 12001;
	auto &heard = GameInfoData::Me->technologySystem->LookTalkPlotList;
	// A story heard before returns here, so the list grows by one for each new one and the find is
	// given just once, when it reaches four.
	if (std::find(heard.begin(), heard.end(), story) != heard.end()) return;
	heard.push_back(story);
	if (heard.size() != Recordings) return;
	DropModule::AddDropProp(FindType, Find, 1, DropPropWay::其他);
	Toast(PropModule::GetPropName(FindType, Find) + "*1");
}

void FinishChapter() {
	NewFightTowerSystem &tower = GameInfoData::Me->newFightTypeSystem->towerSystem;
	int chapter = tower.NowChapter;
	tower.PlayerPlotChapterList.push_back(chapter);
	TalkingDataMoudle::GameEventMonitor("新战斗推图章节剧情：" + AsText(chapter));
}

} // namespace

/// Of the modes. Filled while the program starts, and never changed.
static std::map<HintPlotType, void (*)()> &Sequels() {
	// A local static is built on first use. The Of objects of other source files may therefore
	// register in whatever order they are initialised.
	static std::map<HintPlotType, void (*)()> all;
	return all;
}

// A second registration for the same type replaces the first.
PlotSequel::Of::Of(HintPlotType type, void (*follow)()) { Sequels()[type] = follow; }

void PlotSequel::ShowPage(int page, int story) {
	Open<DebrisInfoPanel>();
	if (!DebrisInfoPanel::Me) return;
	// The story id is captured by value, since the function runs when the page is closed, long
	// after this call. The further story has the type after which nothing follows by itself.
	DebrisInfoPanel::Me->Init(page, [story] {
		if (auto panel = Open<HintPlotPanel>()) panel->Init(story, 1, HintPlotType::其他);
	});
}

bool PlotSequel::Follow(HintPlotType type, int PlotTips, int rowID) {
	using enum HintPlotType;
	switch (type) {
	case 家园试炼开始剧情: GoOnWithTrial(&EggsInfo::IsLoadStartPlot); return true;
	case 家园试炼怪物剧情: GoOnWithTrial(&EggsInfo::IsLoadMonsterPlot); return true;
	case 家园试炼结束剧情: GoOnWithTrial(&EggsInfo::IsLoadEndPlot); return true;
	case 动物入侵开场剧情: PlayerData::Me->homeInvasion->IsLookPlot = true; return true;
	case 进入入侵地图剧情: EnterInvasionMap(); return true;
	// The city itself is opened by the effect panel, when its fade is over.
	case 科技迷城开场剧情一段:
		if (auto panel = Open<PlotEffectPanel>()) panel->Init(type);
		return true;
	case 科技迷城对话剧情: HearRecording(PlotTips); return true;
	case 新战斗推图对话剧情一段:
		if (NewFightStartStoryPanel::Me) NewFightStartStoryPanel::Me->InitState_4();
		return true;
	case 新战斗推图对话剧情二段:
		if (NewFightStartStoryPanel::Me) NewFightStartStoryPanel::Me->InitState_6();
		return true;
	case 新战斗推图章节剧情: FinishChapter(); return true;
	// The story is noted each time it is told, the event only if it is not in the list yet.
	case 小狐狸剧情:
		NotePlayed(rowID);
		Note(PlayerData::Me->eventHappenTimes->PuzzelEventStart, 3);
		return true;
	case 巨兔:
	case 金字塔: NotePlayed(rowID); return true;
	case 击败象龟Boss: ShowPage(2, 110015); return true;
	default: break;
	}
	// A type that the switch handles does not get here, so registering it would have no effect.
	auto sequel = Sequels().find(type);
	if (sequel == Sequels().end()) return false;
	sequel->second();
	return true;
}
