/*
 * Runs the course of the wheel battle: the calendar, the revivals and the outcome of fights. The
 * date rule first brings week, day and twelve weeks up to date. For a fight, FightBegins takes a
 * snapshot of the line-up, ChallengeBefore gives the enemies their old wounds, and Settle records
 * the end through PassLevel or PassFail. The present stage and the enemies' remaining hit points
 * are the state that these share, and they are saved with the game.
 */
#include "game/modes/wheelbattle/WheelBattle.h"

#include "engine/base/Texts.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/ShareLeft.h"
#include "game/items/DropModule.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/wheelbattle/WheelStages.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/RecordModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskEvents.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/DateRule.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/wheel_battle_def.h"

#include <algorithm>
#include <cmath>

namespace WheelBattle {

static const WheelBattle::Key key("wheelBattle");

namespace {

constexpr auto LineUpKind = PetProjectionType::车轮战;

/// Until that week begins.
std::string TimeUntil(int week) {
	constexpr int64_t Day = 86400;
	// A week begins week * 7 - 10 days after the zero of the clock; for week 2858 that is 19996
	// days.
	int64_t left = (int64_t(week) * 7 - 10) * Day - int64_t(TimeFormat::GetNowSecondsTime());
	return left < 1 ? ""
	                : TimeFormat::GetTimeFormat_3(WholeMinutes(double(left)),
	                                              TimeUnit::Day + TimeUnit::Hour + TimeUnit::Minute, "", 3, false);
}

std::string StageKey(int layer, int level) { return Format("{0}_{1}", layer, level); }

void Log(const char *outcome, int layer, int level) {
	RecordModule::AddRecord(RecordModule::RecordGroupName::车轮战挑战,
	                        Format("{0}_{1}层_{2}关", outcome, layer, level));
}

/// The share of his hit points that the hero has left.
void RecordHero(const NewFightData &fight) {
	ForUnits(fight.HeroSquareDic, [](const FightUnit &unit) {
		if (unit.UnitType != UnitTypes::Hero) return;
		// Rounded to five decimals before it is stored as text, so a third becomes 0.33333.
		double left = std::nearbyint(double(ShareLeft(unit)) * 100000) / 100000;
		PlayerData::GetHero()->ProjectionHpDataDic[KeyOf(LineUpKind)] = AsText(left);
	});
}

} // namespace

// Weeks and days

void WheelBattle::BeginAnew(int layer) {
	// maxLayer is left alone, because WeeklyUpdate starts the next week from it.
	currentLayer = layer;
	currentLevel = 1;
	maxLevel = 0;
	reviveCount = extraReviveCount = reviveByAdCount = 0;
	ResetMonsterData();
	PetData::PetAllDownByType(PetData::Everyone(), LineUpKind);
	PlayerData::GetHero()->ProjectionHpDataDic.Erase(KeyOf(LineUpKind));
}

void WheelBattle::WeeklyUpdate() {
	int now = TimeFormat::GetNowTimeStampWeeks();
	if (week == now) return;
	bool isEarlier = now < week;
	// The week that is being left is put aside whichever way the date moves, and only this one is
	// kept. Say week 2900 is left for 2905: a new week begins, and on the way back 2900 is found
	// here and goes on where it stood.
	auto left =
	    std::make_shared<Week>(Week{week, MonthStartWeek, currentLayer, currentLevel, maxLevel, reviveCount,
	                                reviveByAdCount, extraReviveCount, wheelBattleMonsterData, WeekChallengeRecord});
	auto before = std::exchange(PutAside, {left});
	week = now;
	auto known = !before.empty() && before[0]->week == now ? before[0] : nullptr;
	// The player had gone from this week to an earlier date and kept his progress there. That
	// progress is the newer one, so only the start of the twelve weeks is brought back.
	if (known && known->hasGoneOn) {
		MonthStartWeek = known->MonthStartWeek;
	} else if (known && (isEarlier || known->maxLevel > 0)) { // else it was only looked at, on a wrong date
		GoOnWith(*known);
	} else if (isEarlier) {
		// A step back to a week that is not known resets nothing. The mark is set on the record
		// already in PutAside, which shares this pointer, so that the return does not undo what is
		// played meanwhile.
		left->hasGoneOn = true;
	} else {
		BeginAnew(maxLayer);
		WeekChallengeRecord.clear();
	}
}

void WheelBattle::GoOnWith(const Week &last) {
	MonthStartWeek = last.MonthStartWeek;
	currentLayer = last.currentLayer;
	currentLevel = last.currentLevel;
	maxLevel = last.maxLevel;
	reviveCount = last.reviveCount;
	reviveByAdCount = last.reviveByAdCount;
	extraReviveCount = last.extraReviveCount;
	wheelBattleMonsterData = last.wheelBattleMonsterData;
	WeekChallengeRecord = last.WeekChallengeRecord;
}

bool WheelBattle::RenewsRevivalsDaily() { return MonthCardManager::Runs() || FileSaveData::Me->GProperty.Vip.IsBuyVIP; }

void WheelBattle::DayUpdate() {
	if (TimeFormat::DaysSince(day) == 0) return;
	day = TimeFormat::GetNowDay();
	// reviveCount counts the used ones, so 0 gives all five back.
	if (RenewsRevivalsDaily()) reviveCount = 0; // those that he has earned stay for the week, as they do without a card
	reviveByAdCount = 0;
}

void WheelBattle::MonthUpdata() {
	int now = TimeFormat::GetNowTimeStampWeeks(), gone = TimeFormat::DaysSince(MonthStartWeek, now);
	bool isFirst = MonthStartWeek == 0 && now == FirstMonthUpWeek;
	if (!isFirst && (MonthStartWeek <= 0 || gone < MonthContinueWeek)) return;
	// Keeps to the rhythm of twelve even after a long absence: with a start in 2858 and now 2883,
	// 25 weeks are gone, 25 % 12 is 1, and the new start is 2882.
	MonthStartWeek = isFirst ? now : now - gone % MonthContinueWeek;
	BeginAnew(1);
}

static const DateRule begins([] {
	WheelBattle &battle = *WheelBattle::Instance;
	// The week goes first because it may bring back an older MonthStartWeek and older counts of
	// revivals, which the other two then judge. MonthUpdata goes last, so that its first layer
	// replaces the one the week began on.
	battle.WeeklyUpdate();
	battle.DayUpdate();
	battle.MonthUpdata();
});

std::string WheelBattle::RefreshCountdown2() const { return TimeUntil(week + 1); }
std::string WheelBattle::MonthRefreshCountdown2() const {
	return TimeUntil(MonthStartWeek ? MonthStartWeek + MonthContinueWeek : FirstMonthUpWeek);
}

// Revivals

void WheelBattle::ConsumeRevive() { extraReviveCount > 0 ? extraReviveCount-- : reviveCount++; }

void WheelBattle::RecoverReviveCountByAd() {
	// Only a used revival can be given back. The daily limit is not checked here but in
	// ReviveAdIsCanUse.
	if (reviveCount < 1) return;
	reviveCount--;
	reviveByAdCount++;
}

int WheelBattle::ReviveAdIsCanUse() const {
	enum : int { NoneMissing = 3361, NoneToday = 3362 };
	return reviveCount < 1 ? NoneMissing : reviveByAdCount >= maxReviveByAdCount ? NoneToday : 0;
}

// Fights

bool WheelBattle::IsCleared() const {
	return WheelStages::IsLastLayer(maxLayer) && WheelStages::IsLayerLastLevel(maxLayer, maxLevel);
}

bool WheelBattle::HasMonsterData() const {
	// The -1 of an empty record matches no stage, so after a reset this is false.
	return wheelBattleMonsterData.layer == currentLayer && wheelBattleMonsterData.level == currentLevel;
}

void WheelBattle::ChallengeBefore(NewFightData &fight) const {
	if (!HasMonsterData()) return;
	for (auto &[column, units] : fight.MonsterSquareDic) {
		const std::vector<int> *left = wheelBattleMonsterData.monsterHPDic.Find(AsText(column));
		// Enemies are matched by column and place within it; those without a stored value begin
		// unhurt.
		for (size_t i = 0; left && i < std::min(units.size(), left->size()); i++) {
			units[i]->Hp = std::clamp((*left)[i], 0, units[i]->MaxHp);
			// Both values have to agree, since PassFail works from Damage. With 400 left of 1000,
			// Damage is 600, and another loss without a hit stores 400 again.
			units[i]->Damage = units[i]->MaxHp - units[i]->Hp;
		}
	}
}

/// As others will find it, if he wins quickly enough.
void WheelBattle::FightBegins() {
	// Taken at the start and kept until PassLevel, which adds the rounds and sends it.
	NewFightData mine = PVPModule::GetFightData(LineUpKind);
	battleFormation = Json::Object();
	if (Json hero = PVPModule::GetHero(mine, LineUpKind); !hero.IsNull()) battleFormation.Set("hero", hero);
	battleFormation.Set("petList", PVPModule::GetPetList(mine, LineUpKind))
	    .Set("monthCardSkillIDList", PVPModule::GetMonthCardSkillIDList(LineUpKind))
	    .Set("dailyBuffUpDays", TimeFormat::GetNowDay());
	if (Json buffs = PVPModule::GetDailyBuffList(); !buffs.IsNull()) battleFormation.Set("dailyBuffIDs", buffs);
	battleFormation.Set("TotemMsg", PVPModule::GetTotemList()).Set("head", PVPModule::GetHead());
}

void WheelBattle::Settle(const NewFightData &fight, bool isWon, int rounds) {
	auto *stage = WheelStages::GetTab(currentLayer, currentLevel);
	// Stage and key are fixed before PassLevel, which moves on to the next stage.
	std::string at = StageKey(currentLayer, currentLevel);
	// Replaces the whole outcome, so a lost fight shows no rewards from the one before.
	lastFight = {.stage = stage ? WheelStages::NameOf(*stage) : ""};
	if (isWon && stage) {
		lastFight.rewards = DropModule::AnalysisDrop_6(stage->drop_id(), float(stage->drop_coefficient()));
		DropModule::AddDropProp(lastFight.rewards, false, 1); // the settlement lists them
	}
	EventHappenTimes &times = WorldRecords::Happened();
	(isWon ? times.wheelBattlePassTimes : times.wheelBattleFailTimes)[at]++;
	TalkingDataMoudle::GameMonitorByKeyValuePair("车轮战", isWon ? "通关成功" : "挑战失败", at);
	isWon ? PassLevel(rounds) : PassFail(fight);
	PetData::RecordHPInfo(fight, LineUpKind);
	RecordHero(fight);
	if (TimeSchedule::Me) TimeSchedule::Me->NeedSaveFile();
}

void WheelBattle::PassLevel(int rounds) {
	constexpr int LevelsForARevival = 5;
	// Copies of the stage that was won, because the current one changes below while the report and
	// the ranking still need the old one.
	int layer = currentLayer, level = currentLevel;
	Log("挑战成功", layer, level);
	// Levels 5, 10 and so on bring a revival, once a week for each stage; WeekChallengeRecord
	// remembers which have paid.
	if (level % LevelsForARevival == 0 && !std::ranges::count(WeekChallengeRecord, StageKey(layer, level))) {
		WeekChallengeRecord.push_back(StageKey(layer, level));
		extraReviveCount++;
	}

	if (!WheelStages::IsLayerLastLevel(layer, level)) {
		maxLevel = std::max(maxLevel, level);
		currentLevel = level + 1;
	} else if (!WheelStages::IsLastLayer(layer)) {
		currentLayer = layer + 1;
		currentLevel = 1;
		if (currentLayer > maxLayer) maxLayer = currentLayer, maxLevel = 1;
	} else {
		// After the very last level the current stage stays where it is, and IsCleared becomes
		// true.
		maxLayer = layer, maxLevel = level;
	}

	// Only a win against unhurt enemies is an example to others. The report has no purpose: after one that is lost, the
	// next such win is reported.
	bool wereUnhurt = wheelBattleMonsterData.layer != layer || wheelBattleMonsterData.level != level;
	const SuggestLevelData *others = suggestions.Of(layer, level);
	if (wereUnhurt && others && others->IsReport(rounds))
		ServicesDataMethod::ReportWheelBattleData(rounds, layer, level, battleFormation.Set("round", rounds).Write());
	ResetMonsterData();
	// What cannot be told now waits for the day's report.
	LeaderboardMoudle::RecordsRankScore(RankLists::WheelBattle, WheelStages::Code(layer, level));
	ServicesDataMethod::reportScore(RankLists::WheelBattle, WheelStages::Code(layer, level));
	TaskEvents::UpdateTaskbarState_Type244();
}

void WheelBattle::PassFail(const NewFightData &fight) {
	Log("挑战失败", currentLayer, currentLevel);
	// A new record replaces the old one, so the lists below start empty.
	wheelBattleMonsterData = {.layer = currentLayer, .level = currentLevel};
	// The fallen are stored too, as 0, which keeps each enemy at its place for ChallengeBefore.
	// Fractions are cut off: 1000 less 250.5 leaves 749. Damage beyond the maximum gives 0.
	for (const auto &[column, units] : fight.MonsterSquareDic)
		for (const auto &unit : units)
			wheelBattleMonsterData.monsterHPDic[AsText(column)].push_back(
			    std::clamp(Truncate(unit->MaxHp - double(unit->Damage)), 0, unit->MaxHp));
}

} // namespace WheelBattle
