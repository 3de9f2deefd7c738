/*
 * Works out from the tables and the save whether a chapter may open, and carries out the opening.
 * Conditions(), Material() and TimeLeft() only look, so a panel can ask them again and again.
 * OpenNext() stores the new chapter number and then passes the news to the map, adverts, tasks and
 * event speed.
 */
#include "game/world/places/chapters/ChapterOpening.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/items/PropType.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/places/Places.h"
#include "game/world/scenes/SceneEventSpeed.h"
#include "game/world/worldmap/WorldMapPanel.h"
#include "tables/instance_chapter_def.h"

#include <algorithm>

namespace {

enum SpecialKind : int { OwnsSeaChart = 1, PassedEventOften, HerdIsGone };

ChapterOpening::Condition Special(int kind, std::string desc) {
	constexpr int CountedEvent = 12, Often = 50, Herd = 15071;
	switch (kind) {
	case OwnsSeaChart: return {desc, "", ChapterOpening::HasSeaChart()};
	case PassedEventOften: {
		// The counts are keyed by the number as text. No entry counts as 0: it shows (0/50) and is
		// unmet, while 50 passes are enough.
		auto *times = WorldRecords::Progress().PassEventNumDic.Find(AsText(CountedEvent));
		return {desc, Format("({0}/{1})", times ? *times : 0, Often), times && *times >= Often};
	}
	case HerdIsGone: return {desc, "", Monster::GetRaceNum(Herd) == 0};
	// An unknown kind comes out met and without text, so it does not hold up the chapter.
	default: return {};
	}
}

/// Lists that begin with 0 stand for none.
bool HasAny(CSV::Ints list) { return !list.empty() && list[0] != 0; }

} // namespace

std::vector<ChapterOpening::Condition> ChapterOpening::Conditions(const CSV::instance_chapter_def &chapter) {
	std::vector<Condition> conditions;
	CSV::Ints scenes = chapter.open_condition_instance_id(), kinds = chapter.open_condition_spe_id();
	CSV::Texts sceneTexts = chapter.open_condition_instance_desc();
	// The texts set the number of rounds, so the list of scene ids must be at least as long.
	for (int i = 0; HasAny(scenes) && i < sceneTexts.size(); i++)
		conditions.push_back({DescFormat::GetDesc(sceneTexts[i]), "",
		                      Util::ArrayContain(WorldRecords::Progress().PassSceneID, scenes[i])});
	// With 3 scene texts the first special condition still fits, as 3 + 0 is below 4, and the
	// second does not.
	for (int i = 0; HasAny(kinds) && i < kinds.size() && sceneTexts.size() + i < MostConditions; i++)
		conditions.push_back(Special(kinds[i], DescFormat::GetDesc(chapter.open_condition_spe_desc()[i])));
	return conditions;
}

std::optional<Cost> ChapterOpening::Material(const CSV::instance_chapter_def &chapter) {
	if (!HasAny(chapter.open_need_auxiliary_type())) return {};
	// Only the first entry of the three parallel lists is used.
	return Cost{chapter.open_need_auxiliary_type()[0], chapter.open_need_auxiliary_id()[0],
	            chapter.open_need_auxiliary_num()[0]};
}

int64_t ChapterOpening::TimeLeft(const CSV::instance_chapter_def &chapter) {
	// The table counts in days. 2 days at world time 100000 with an EventValue of 500 leave 172800
	// - 100000 - 5 = 72795; a higher EventValue brings the opening nearer.
	return Truncate(chapter.open_condition_time() * 86400 - float(Places::WorldTime()) -
	                float(PlayerData::GetHero()->EventValue) / 100);
}

bool ChapterOpening::HasSeaChart() {
	constexpr int SeaChart = 13001, SeaChartClue = 60001;
	return Cost{PropType::Clue, SeaChart, 1}.IsMet() || Util::ArrayContain(PlayerData::Me->EscapeProps, SeaChartClue);
}

int ChapterOpening::Next() { return Truncate(double(PlayerData::GetHero()->NowOpenChapterID) + 1); }

void ChapterOpening::OpenNext() {
	constexpr int ByChapters = 2;
	// Stored before the calls below, so whatever they read of it is already the new number.
	int opened = PlayerData::GetHero()->NowOpenChapterID = Next();
	int &mostEver = FileSaveData::Me->GAchievement.OpenChapterNum;
	// This mark never falls: after 5 chapters, opening the 2nd in another run leaves it at 5.
	mostEver = std::max(mostEver, opened);
	Hero::SetPlayerState(PlayerState::None);
	TimeSchedule::KeepGains();
	if (WorldMapPanel::Me) WorldMapPanel::Me->OpenChapter();
	AdvertisementModule::HandOutChapter2AttribReward();
	TaskbarModule::UpdateTaskbarState_Type76();
	SceneEventSpeed::UpdateSpeed(ByChapters);
}
