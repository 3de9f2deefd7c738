/*
 * Plays a whole formation fight in memory, round by round, and files what happens as records under
 * the round's number. The constructor readies both sides; SetUp then resets the progress and
 * prepares each unit, and RunRound is repeated until FightResult is decided and Finish has
 * reported it. Within a round, upkeep comes first, then the turns in their order, then the changes
 * of hit points at its end. The rules are static functions of other classes that work on the
 * shared fightData.
 */
#include "game/fight/engine/FightSimulation.h"

#include "engine/base/Random.h"
#include "game/fight/engine/NewFightSkillModule.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/TalismanModule.h"
#include "game/fight/engine/rounds/ThisFight.h"
#include "game/fight/engine/sides/EnemySide.h"
#include "game/fight/engine/sides/PreparedUnit.h"
#include "game/fight/engine/skills/GrantedSkills.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"

#include <climits>
#include <map>

namespace {

constexpr int GrowingEvent = 3000006; ///< its monsters grow with each defeat
constexpr int FightTotemSlots = 2;    ///< among the slots of arcane weapons

struct Reporter {
	const char *name;
	void (*send)(FightSimulation &);
};

/// Filled while the program starts, and never changed.
std::map<NewFightType, Reporter> &Reporters() {
	// A local static is made at the first call, so a Report constructed early, as a static object
	// of another source file, already finds the map.
	static std::map<NewFightType, Reporter> all;
	return all;
}

/// Whether the monsters that are met on the autumn map were wounded before the fight.
bool WereTrapped() {
	const OutMapSystem &maps = *OutMapSystem::Instance;
	const auto *event = maps.EventDataDic.Find(AsText(maps.NewEventMapDataID));
	return maps.playerData.MapID == MapIds::AutumnMap && event && (*event)->IsInjured;
}

bool StillFights(const FightSide &side) {
	bool any = false;
	ForUnits(side, [&](const FightUnit &unit) { any |= !unit.IsDead() && !unit.IsAtTheBrink(); });
	return any;
}

} // namespace

// Before and after

uint64_t FightSimulation::DrawSeed() { return uint32_t(Random::Range(INT_MIN, INT_MAX)); }

FightSimulation::FightSimulation(std::shared_ptr<NewFightData> data, NewFightType type, int lv, int otherPara,
                                 uint64_t seed)
    : FightProgress{.fightData = std::move(data)}, fightType(type), FightLayerID(lv), otherPara(otherPara), dice(seed) {
	fightData->IsAddAttribLvPara = lv == GrowingEvent;
	MakeReady();
}

// The order matters: the grids are written again after the player's units are reset, since
// ClearUnits wrote them from the state before, and the attributes are noted only then.
void FightSimulation::MakeReady() {
	fightData->NowRoundNum = 0;
	ThisFight::Scope scope(*this);
	ClearUnits();
	if (fightType == NewFightType::推塔)
		PlayerSide::ResetUnitHp(*fightData);
	else
		PlayerSide::ResetUnitState(*fightData);
	NewFightUnitCode::InitMatrices(*fightData);
	InitialAttrib();
	SetMonsterStartHp();
}

// Serves MakeReady and SetUp, and runs inside their scope. Round 0 stands for the time before
// round 1.
void FightSimulation::ClearUnits() {
	FightContext::fightData = fightData;
	FightContext::NowRoundNum = 0;
	FightUpkeep::ClearUnitStateAtFightStart(*fightData);
	TalismanModule::ClearHealer(*fightData);
	fightData->HeroUnitInfo.fightType = fightType;
	fightData->ForAllUnits([&](FightUnit &unit) { unit.fightType = fightType; });
	NewFightUnitCode::InitMatrices(*fightData);
}

void FightSimulation::InitialAttrib() {
	using namespace Attributes;
	constexpr int Spare = 102;
	fightData->ForAllUnits([&](FightUnit &unit) {
		unit.FightStartAttribDic.Clear();
		for (int id : {AttackSpeed, Accuracy, Dodge, CritChance, AllAttacks, AllDefences, Spare}) {
			float value = FightAttributes::GetUnitAttrib(*fightData, unit, id);
			unit.FightStartAttribDic[id] = value;
		}
	});
}

// Wounded monsters on the autumn map begin with four fifths: MaxHp 1000 gives Hp 800 and Damage
// 200. Otherwise Hp is set to MaxHp and Damage is left as it was.
void FightSimulation::SetMonsterStartHp() {
	float share = fightType == NewFightType::新副本秋天 && WereTrapped() ? 0.8f : 1;
	ForUnits(fightData->MonsterSquareDic, [&](FightUnit &unit) {
		unit.Hp = Truncate(share * float(unit.MaxHp));
		if (share < 1) unit.Damage = float(unit.MaxHp - unit.Hp);
	});
}

void FightSimulation::SetUp() {
	NewFightData &data = *fightData;
	// Only the FightProgress part is replaced, which puts its members back to their defaults;
	// fightData has to be handed over again or it would be lost with them.
	static_cast<FightProgress &>(*this) = {.fightData = fightData};
	RoundNum = 1;
	IsLoadEnd = false;
	data.NumberOfActions = data.PlayerBeCritTimes = data.MonsterBeCritTimes = 0;
	data.HeroBuffInfos.clear();
	data.MonsterBuffInfos.clear();
	data.BossGrade = EnemySide::BossGrade(data); // a win counts before it is shown

	ThisFight::Scope scope(*this);
	ClearUnits();
	data.PlayerTotemFightData.Init(Entry::ArcaneWeaponWarehouse::Instance->GetWearedWeapon(FightTotemSlots));
	Entry::ArcaneWeaponManager::CheckRestraintRelationship(data.PlayerTotemFightData, data.EnemyTotemFightData);
	// Made after the units are cleared and the player's totems are filled in; Finish drops it
	// again.
	data.ForAllUnits([&](FightUnit &unit) { unit.prepared = std::make_shared<PreparedUnit>(data, unit); });

	int purification = data.IsUseServerData ? 0 : TalismanModule::PurificationSkill(fightType);
	if (const Skill *skill = purification != 0 ? Skill::Find(purification) : nullptr)
		data.HeroBuffInfos.push_back(SkillDispatch::CreateSideBuff(*skill, 1));
	StatisticalUnitHp(data, RoundNum);
	GrantedSkills::AddMonthCardSkill(data);
}

// The report goes out first, while buffs and prepared data are still on the units. RunRound calls
// this with its scope already closed. IsLoadEnd comes last and ends the loops of Run and
// PreloadFightProgress.
void FightSimulation::Finish() {
	ReportChallengeResult();
	FightUpkeep::ClearUnitBuff(*fightData);
	fightData->ForAllUnits([](FightUnit &unit) { unit.prepared = nullptr; });
	IsLoadEnd = true;
}

// The pointer to the name is kept, not the text, so it must last as long as the program, as a
// literal does. A second report for the same type replaces the first.
FightSimulation::Report::Report(NewFightType type, const char *name, void (*send)(FightSimulation &)) {
	Reporters()[type] = {name, send};
}

bool FightSimulation::IsReported() const { return Reporters().contains(fightType); }

void FightSimulation::ReportChallengeResult() {
	auto found = Reporters().find(fightType);
	if (found == Reporters().end()) return;
	found->second.send(*this);
	// The mode has its result by now; a null name leaves out only the analytics.
	if (!found->second.name) return;
	TalkingDataMoudle::GameMonitorByKeyValuePair(
	    "孤岛刺客", "悬赏令掉落途径", Format("{0}_{1}", found->second.name, FightResult == Won ? "胜利" : "失败"));
}

void FightSimulation::ClearPreFightData() {
	fightData->ForAllUnits([](FightUnit &unit) { unit.TotemReduceAttribDic.Clear(); });
}

void FightSimulation::MonsterGrow() { EnemySide::MonsterGrow(fightData->MonsterGatherID); }

// Rounds

void FightSimulation::Run() {
	for (SetUp(); !IsLoadEnd;) RunRound();
}

Task FightSimulation::PreloadFightProgress() {
	SetUp();
	for (RunRound(); !IsLoadEnd; RunRound()) co_await NextFrame();
}

void FightSimulation::RunRound() {
	if (IsLoadEnd) return;
	{
		ThisFight::Scope scope(*this);
		FightContext::NowRoundNum = RoundNum;
		BeginRound();
		Decide(true);
		if (FightResult == Undecided) {
			GrantedSkills::InitHaloSkill(*this);
			TakeTurns();
			EndRound();
		}
	}
	if (FightResult != Undecided) Finish();
}

void FightSimulation::BeginRound() {
	NewFightData &data = *fightData;
	// Called twice below: once after the buffs are updated, and again because the skills triggered
	// in between may change who can act.
	auto noteTheBarred = [&] { FightOrder::SetUnitCanAtt(data, CannotAttDic[RoundNum], CannotUseSkillDic[RoundNum]); };
	FightUpkeep::UpdateUnitBuff(data, RoundNum);
	FightUpkeep::ClearUnitState(data);
	noteTheBarred();
	StatisticalShildData(data, RoundNum);
	if (RoundNum == 1) FightTotems::TotemTotaldamage(data);
	// This assigns the round's whole list, while Add and the others append to it, so records filed
	// for this round before this line would be lost.
	RoundFightProgressDic[RoundNum] = SkillActions::UnitSkillTrigger();
	noteTheBarred();
	for (bool players : {true, false})
		for (int effect : {Effects::Cleanse, Effects::Dispel})
			SideEffects::Purification(data.SideBuffs(players), data.Side(players), effect);
}

// The grids are written first, so that the cells of units that died since the last look turn
// negative. The result is set afresh at each call, and when both sides are beaten at once it is
// Lost.
void FightSimulation::Decide(bool atRoundStart) {
	NewFightUnitCode::InitMatrices(*fightData);
	auto isBeaten = [&](bool players) {
		return NewFightUnitCode::MatrixIsNull(fightData->Matrix(players)) ||
		       (atRoundStart && !StillFights(fightData->Side(players)));
	};
	FightResult = isBeaten(true) ? Lost : isBeaten(false) ? Won : Undecided;
}

void FightSimulation::TakeTurns() {
	FightOrder::Entries order, noView;
	FightOrder::GetFightOrder(*fightData, order, noView);
	if (!noView.empty()) NoViewDic[RoundNum] = std::move(noView);
	if (!order.empty()) OrderDic[RoundNum] = order;
	for (size_t i = 0; i < order.size() && FightResult == Undecided; i++) TakeTurn(order[i]);
}

void FightSimulation::TakeTurn(const OrderEntry &entry) {
	using enum NewFightUnitAttState;
	// AddInjuredUnit collects here and TriggerSkillInjured reads it; without the clearing,
	// injuries of the last turn would be answered again.
	InjuredUnitDatas.Clear();
	FightUnit &attacker = *GetUnitInfo(entry);
	// The order was drawn up before the first turn, so a unit may have lost its chance by now.
	// Such a turn, like one without targets, ends before Decide and afterTurn.
	if (!UnitControl::IsCanAtt(attacker)) return;
	StatisticalShildData(*fightData, RoundNum);
	FightUnits targets = AttackTargets::GetGeneralAttackTarget(attacker);
	if (targets.empty()) return;

	attacker.AttState = Att;
	for (FightUnit *target : targets) target->AttState = Defend;
	Attack(attacker, targets, entry.Strike);
	attacker.AttState = None;
	for (FightUnit *target : targets) target->AttState = None;
	Decide(false);
	if (afterTurn) afterTurn();
}

void FightSimulation::Attack(FightUnit &attacker, const FightUnits &targets, int strike) {
	using namespace Occasions;
	Add(SkillActions::FightSkillProcess(attacker, BeforeAttack));
	for (FightUnit *target : targets) Add(SkillActions::FightSkillProcess(*target, BeforeHit));

	auto blow = NormalAttack::FightProcess(attacker, targets, strike);
	// Read while blow still owns the record; Add takes it below, and the later steps need the
	// number.
	auto damage = float(blow->BaseDamage);
	NoteHitPoints(*blow);
	Add(std::move(blow));
	TriggerSkillInjured(damage);

	Add(SkillActions::FightSkillProcess(attacker, AfterAttack));
	Add(SkillActions::FightSkillProcess(attacker, targets, damage, AfterAttack));
	for (FightUnit *target : targets) {
		// The dead get no card and no sink check, but the last loop still runs their skills for
		// AfterHit.
		if (target->IsDead()) continue;
		Add(SkillActions::UniversalCard(attacker, *target, damage));
		Add(FightTriggers::SinkTrigger(*target));
	}
	ForUnits(fightData->Side(!attacker.IsPlayers()), [&](FightUnit &unit) {
		if (!unit.IsDead()) Add(FightTriggers::ReasonCollapsesTrigger(unit));
	});
	for (FightUnit *target : targets) Add(SkillActions::FightSkillProcess(*target, AfterHit));
}

void FightSimulation::TriggerSkillInjured(float BaseDamage) {
	// The answers hurt units too, who do not answer again.
	const auto injured = InjuredUnitDatas;
	for (const auto &[injury, units] : injured)
		for (const auto &unit : units)
			for (auto &answer : injury == Injuries::Death ? FightTriggers::TriggerByDead(*unit, BaseDamage)
			                                              : FightTriggers::TriggerByDamage(*unit, injury, BaseDamage))
				RoundFightProgressDic[RoundNum].push_back(std::move(answer));
}

/// Poison and balm end with the last blow, too: nobody would see them. Whoever hangs on at the brink still does.
void FightSimulation::EndRound() {
	NewFightData &data = *fightData;
	if (FightResult != Undecided) return data.ForAllUnits(LifeAndDeath::Endangered);
	auto record = std::make_shared<FightRecord>();
	for (bool players : {true, false}) LifeAndDeath::GetHpChange(data.Side(players), *record);

	SideEffects::AddUpUses(*record);
	// Runs whether or not the record holds anything yet. The record is filed only when totems
	// healed or a buff or talisman was triggered.
	bool healed = FightTotems::TotemRestoreHp(data);
	if (healed || !record->UnitTriggerBuffDic.empty() || !record->UnitTriggerTalisman.empty()) {
		NoteHitPoints(*record);
		RoundFightProgressDic[RoundNum].push_back(std::move(record));
	}
	data.NumberOfActions++;
	StatisticalUnitHp(data, RoundNum);
	data.NumberOfActions = 0;
	NewFightUnitCode::InitMatrices(data);
	// After round 30 this gives 31, which is over the limit: the fight is decided one last time,
	// and one still open is lost.
	if (++RoundNum <= MostRounds) return;
	Decide(true); // the last enemy may just have fallen to poison
	if (FightResult == Undecided) FightResult = Lost;
}

void FightSimulation::Add(std::shared_ptr<FightRecord> record) {
	// Callers hand on results unchecked; a null record is neither filed nor counted.
	if (!record) return;
	RoundFightProgressDic[RoundNum].push_back(std::move(record));
	ThisFight::CountAction();
}

void FightSimulation::NoteHitPoints(FightRecord &record) {
	hitPoints.Clear();
	FightUpkeep::GetUnitHp(*fightData, hitPoints);
	record.UnitHpDic = hitPoints;
}

// The list takes the pointer that the side holds, not a bare reference, so the unit is looked up
// by address in its own column. One that is not found there is not noted.
void FightSimulation::AddInjuredUnit(FightUnit &unit, int injury) {
	if (const auto *column = fightData->Side(unit.IsPlayers()).Find(unit.ColumnNum))
		for (const auto &held : *column)
			if (held.get() == &unit) InjuredUnitDatas[injury].push_back(held);
}
