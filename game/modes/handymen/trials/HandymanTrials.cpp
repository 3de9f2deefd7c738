/*
 * Moves the player along three ladders of fights and keeps his place on each as a row id in the
 * saved HandyManSystem. GetBoss reads that place, GoTo writes it, and NextOf finds the row that
 * follows. The trial starts again from its first row with stronger monsters, the giant boss starts
 * again after a week, and the boss of the day stops at the end of its ladder. Rewards depend on
 * the present row, so they must be read before a victory moves the player on.
 */
#include "game/modes/handymen/trials/HandymanTrials.h"

#include "engine/base/Texts.h"
#include "game/app/GameCDManager.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/encounters/FightType.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/handymen/HandymanDayBossPanel.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/partner_monster_def.h"

#include <algorithm>

using Boss = CSV::partner_monster_def;

static constexpr double Week = 604'800;

/// The first row of a ladder behind that one; null at its end.
static const Boss *NextOf(HandymanTrials::Ladder ladder, int id = 0) {
	// Takes the first match in table order, so the rows of a ladder must stand by rising id, or
	// some would be skipped. Id 0 gives the first row.
	for (const Boss &boss : Boss::ms_table)
		if (boss.type() == ladder && boss.id() > id) return &boss;
	return nullptr;
}

static int &PlaceOn(HandymanTrials::Ladder ladder) {
	HandyManSystem &handymen = Handymen();
	return ladder == HandymanTrials::Trial   ? handymen.TrialLvTabID
	       : ladder == HandymanTrials::Giant ? handymen.BigBossTabID
	                                         : handymen.DayBossTabID;
}

/// False at the end of the ladder, where the player stays.
static bool GoTo(HandymanTrials::Ladder ladder, const Boss *boss) {
	if (boss) PlaceOn(ladder) = boss->id();
	return boss;
}

const Boss *HandymanTrials::GetBoss(Ladder ladder) { return Boss::Find(PlaceOn(ladder)); }

Records<PropInfo> HandymanTrials::GetRewards(Ladder ladder) {
	constexpr float MostOfTrial = 3;
	Records<PropInfo> rewards;
	auto *boss = GetBoss(ladder);
	if (!boss) return rewards;
	// With TrialPara 1 the factor is 1.2, with 3 it is 1.6, and from 10 on it stays at 3. The
	// product is cut, not rounded: 7 pieces at 1.2 give 8.
	float factor = ladder == Trial ? std::min(ToFloat(Handymen().TrialPara) / 5 + 1, MostOfTrial) : 1;
	for (int i = 0; i < boss->item_types().size(); i++)
		rewards.push_back(std::make_shared<PropInfo>(PropInfo{.ID = boss->item_ids()[i],
		                                                      .Type = boss->item_types()[i],
		                                                      .Num = Truncate(factor * float(boss->item_nums()[i]))}));
	return rewards;
}

// The trial

void HandymanTrials::InitTrial() {
	HandyManSystem &handymen = Handymen();
	// A known row means that the trial has begun; going on would throw away the player's level and
	// stage.
	if (GetBoss(Trial)) return;
	handymen.TrialPassTime = TimeFormat::GetNowSecondsTime();
	handymen.TrialFailTime = 0;
	handymen.TrialLv = handymen.Layers = 1;
	handymen.TrialPara = "1";
	GoTo(Trial, NextOf(Trial));
}

double HandymanTrials::GetTrialMakeCoolNeedTime() {
	// The pause is set in hours and the result is in seconds; it falls below 0 once the pause is
	// over.
	return GameCDManager::GetHandyManTrialCD() * 3600 - TimeFormat::Since(Handymen().TrialFailTime);
}

void HandymanTrials::UpdateTrialByTime() {
	if (GetTrialMakeCoolNeedTime() < 0) Handymen().TrialFailTime = 0;
}

/// The more errands were run, the slower it grows.
static float GrowthOfTrial(int points) { return points < 1000 ? 3 : points < 3000 ? 2 : points < 10000 ? 1.7f : 1.5f; }

void HandymanTrials::UpdateTrialInfoByFight() {
	constexpr int MostPoints = 99'999;
	HandyManSystem &handymen = Handymen();
	if (handymen.TrialLv < TrialLevels) {
		handymen.TrialLv++;
		GoTo(Trial, NextOf(Trial, handymen.TrialLvTabID));
	} else if (handymen.Integral <= MostPoints) {
		// From level 10 the trial returns to level 1 of the next stage. Growth multiplies: with
		// fewer than 1000 points TrialPara goes from 1 to 3 and then to 9. Above 99,999 points
		// this branch is not taken and the player stays at the last level.
		handymen.TrialPassTime = TimeFormat::GetNowSecondsTime();
		handymen.TrialFailTime = 0;
		handymen.TrialLv = 1;
		handymen.Layers = NumFormat::Sum(handymen.Layers, 1);
		handymen.TrialPara = AsText(GrowthOfTrial(handymen.Integral) * ToFloat(handymen.TrialPara));
		GoTo(Trial, NextOf(Trial));
	}
	TalkingDataMoudle::GameMonitorByKeyValuePair("帮工试炼完成", "关卡",
	                                             Format("{0}-{1}", handymen.Layers, handymen.TrialLv));
	TaskbarModule::UpdateTaskbarState_Type225();
}

// The giant boss

static void MakeGiant(const Boss &boss) {
	Handymen().BigBoss = Monster::CreateMonster(boss.monster_id(), 0, 1, false, true, 1);
}

void HandymanTrials::UpdateBigBoss() {
	HandyManSystem &handymen = Handymen();
	if (GetBoss(Giant) && TimeFormat::Since(handymen.UpdateBossTime) <= Week) return;
	if (!GoTo(Giant, NextOf(Giant))) return;
	handymen.BigBossLv = 1;
	handymen.UpdateBossTime = TimeFormat::GetNowSecondsTime();
	MakeGiant(*GetBoss(Giant));
}

double HandymanTrials::GetUpdateBigBossNeedTime() { return Week - TimeFormat::Since(Handymen().UpdateBossTime); }

void HandymanTrials::BigBossDied() {
	if (GoTo(Giant, NextOf(Giant, Handymen().BigBossTabID))) {
		Handymen().BigBossLv++;
		MakeGiant(*GetBoss(Giant));
	} else {
		Handymen().BigBoss->Hp = 0; // the last one stays beaten until the week is over
	}
	int &beaten = WorldRecords::Happened().KillHandyManDigBossTimes;
	beaten = NumFormat::Sum(beaten, 1);
}

void HandymanTrials::BigBossHolds(int hp) {
	Handymen().BigBoss->Hp = hp;
	BackpackModule::DeleteProp(GiantBossTicket.type, GiantBossTicket.id, 1);
}

void HandymanTrials::CheckBigBoss() {
	MonsterInfo &boss = *Handymen().BigBoss;
	boss.Hp = std::max(boss.Hp, 0);
	int most = Truncate(Monster::GetMonsterBaseAttrib(boss, 1));
	// The maximum is only ever lowered here, and the wounds keep their share: 500 of 1000 becomes
	// 400 of 800 when the row allows 800.
	if (most >= boss.MaxHp) return;
	boss.Hp = Truncate(double(boss.Hp) / boss.MaxHp * most);
	boss.MaxHp = most;
}

// The boss of the day

enum DayBossStages { FirstFight = 1, SecondFight };

static bool IsDayBossWaiting() {
	const HandyManSystem &handymen = Handymen();
	// Announced but not yet fought, or beaten once: DayBossFought clears DayBossCame and stamps
	// DayBossDay, so after a fight only the second stage keeps it waiting.
	bool isToBeFought = handymen.DayBossStage == SecondFight || handymen.DayBossCame > handymen.DayBossDay;
	return isToBeFought && HandymanTrials::GetBoss(HandymanTrials::OfTheDay);
}

void HandymanTrials::UpdateHandyManSystem() {
	constexpr int MostTickets = 999;
	HandyManSystem &handymen = Handymen();
	if (TimeFormat::DaysSince(handymen.LastDay)) {
		handymen.LastDay = TimeFormat::GetNowDay();
		// A stock of 999 still gets one more; from 1000 on the day passes without.
		if (BackpackModule::GetPropNum(GiantBossTicket) <= MostTickets)
			DropModule::AddDropProp(GiantBossTicket.type, GiantBossTicket.id, 1, DropPropWay::其他);
	}
	// Only 0 means not yet begun; a negative id marks the end and must not start the ladder again.
	if (handymen.DayBossTabID == 0) GoTo(OfTheDay, NextOf(OfTheDay));
}

void HandymanTrials::DayBossIsShow() {
	HandyManSystem &handymen = Handymen();
	if (IsDayBossWaiting()) return DayBossReturns();
	if (TimeFormat::DaysSince(handymen.DayBossDay) == 0 || !GetBoss(OfTheDay)) return;
	handymen.DayBossStage = FirstFight;
	handymen.DayBossCame = TimeFormat::GetNowDay();
	TimeSchedule::KeepGains();
	if (auto notice = Open<HandymanDayBossPanel>()) notice->Init(HandymanDayBossPanel::Comes);
}

void HandymanTrials::DayBossReturns() {
	auto notice = IsDayBossWaiting() ? Open<HandymanDayBossPanel>() : Ref<HandymanDayBossPanel>();
	if (notice) notice->Init(HandymanDayBossPanel::ComesAgain);
}

void HandymanTrials::DayBossFought(bool isWon) {
	HandyManSystem &handymen = Handymen();
	bool wasLast = handymen.DayBossStage != FirstFight;
	handymen.DayBossDay = TimeFormat::GetNowDay();
	handymen.DayBossCame = 0;
	// Only a won first fight leads to the second; a defeat in either brings the first fight back.
	handymen.DayBossStage = isWon && !wasLast ? SecondFight : FirstFight;
	if (isWon && wasLast) UpdateDayBoss();
}

void HandymanTrials::UpdateDayBoss() {
	int &boss = Handymen().DayBossTabID;
	// At the end the id is negated, so GetBoss finds no row: 35 becomes -35. The check for 0 or
	// more keeps a later call from turning it back.
	if (boss >= 0 && !GoTo(OfTheDay, NextOf(OfTheDay, boss))) boss = -boss;
}

// Fights

void HandymanTrials::SetMonsterAddon(FightType fightType, int MonsterID) {
	struct {
		float hp = 1, attack = 1, defence = 1;
	} factors;
	auto grow = [&](const Counts &wins) {
		if (auto *times = wins.Find(AsText(MonsterID))) {
			// Ten wins give 3 for health and attack and 2 for defence; the caps are met at 45 and
			// at 20 wins.
			factors.hp = factors.attack = std::min(1 + 0.2f * float(*times), 10.f);
			factors.defence = std::min(1 + 0.1f * float(*times), 3.f);
		}
	};
	const HandyManSystem &handymen = Handymen();
	switch (fightType) {
	case FightType::帮工每日Boss:
		if (handymen.DayBossStage == SecondFight) factors = {2, 2, 1.5f};
		break;
	case FightType::帮工试炼Boss: factors.hp = factors.attack = factors.defence = ToFloat(handymen.TrialPara); break;
	case FightType::陷阱Boss: grow(PlayerData::Me->snaresSystem->PetExtraBossTimesDic); break;
	case FightType::伙伴追捕: grow(PlayerData::Me->snaresSystem->PetChasesTimesDic); break;
	default: break;
	}
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	// Written for other kinds of fight too, as 1, so that the factors of an earlier fight do not
	// carry over.
	world.MonsterHpAddOn = factors.hp;
	world.MonsterAttAddOn = factors.attack;
	world.MonsterDefendAddOn = factors.defence;
}
