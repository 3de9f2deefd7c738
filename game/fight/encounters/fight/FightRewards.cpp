/*
 * Works out what a fight pays and hands it over. A win goes either from a fixed list straight to
 * Pay, or from drop IDs through Roll, which applies the factors, to Pay, which shows and grants. A
 * loss against a resource monster takes a shorter way to the same Pay. The factors are shared
 * between the methods and must be settled before items are counted. Looking up the drop IDs can
 * also change the save, so it should happen once for each win.
 */
#include "game/fight/encounters/fight/FightRewards.h"

#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/fight/encounters/fight/EventFight.h"
#include "game/fight/encounters/fight/SnareFight.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/items/DropModule.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/lost_land/LostLandEvents.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/places/crypt/HangUpModule.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "game/world/worldmap/ResourceMapMoudle.h"
#include "game/world/worldmap/SystemGrowsModule.h"
#include "tables/cave_content_def.h"
#include "tables/home_test.h"
#include "tables/instance_event_def.h"
#include "tables/instance_variation_def.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_grid_def.h"
#include "tables/lostland_monster_def.h"
#include "tables/monster_def.h"
#include "tables/monster_riddle_def.h"
#include "tables/pet_def.h"
#include "tables/tar_pits_event.h"

namespace {

constexpr int RareItems[] = {10105, 10133, 10152};

LostLandInfo &TheLostLand() { return *PlayerData::Me->ThisLostLandInfo; }

bool IsOfHandymen(FightType type) {
	return type == FightType::帮工每日Boss || type == FightType::帮工巨型Boss || type == FightType::帮工试炼Boss;
}

// Whatever is not one of the first two types comes out as Trial, so callers ask IsOfHandymen
// first.
HandyManModule::Ladder LadderOf(FightType type) {
	return type == FightType::帮工每日Boss   ? HandyManModule::OfTheDay
	       : type == FightType::帮工巨型Boss ? HandyManModule::Giant
	                                         : HandyManModule::Trial;
}

const CSV::tar_pits_event *MiningEvent() { return CSV::tar_pits_event::Get(GameInfoData::Me->miningSystem->EventID); }
const CSV::home_test *EggStage() { return CSV::home_test::Get(PlayerData::Me->HomeEggsInfo->StateID); }
const CSV::lostland_monster_def *LostLandCamp() { return CSV::lostland_monster_def::Get(TheLostLand().FightMonsterID); }

const CSV::lostland_event_def *LostLandEvent() {
	const LostLandInfo &land = TheLostLand();
	// The cast turns a negative ID into a huge number, so one comparison turns away both -1 and an
	// index past the end.
	if (size_t(land.ClickEventID) >= land.EventList.size()) return nullptr;
	return CSV::lostland_event_def::Get(land.EventList[land.ClickEventID]->ID);
}

/// A resource monster's row, and how far the player is with it.
struct Variation {
	const CSV::instance_variation_def *row = nullptr;
	ResourceMonsterInfo *record = nullptr;

	// Row IDs count from 1 and records from 0, so row 5 belongs to record 4. The first row with
	// this monster wins. Without a row both pointers stay null; with a row but too few records
	// only the record does, so callers test the record.
	explicit Variation(int monsterID) {
		auto &records = PlayerData::Me->ResourceMonsterInfoList;
		for (const auto &variation : CSV::instance_variation_def::ms_table) {
			if (variation.monster_id() != monsterID) continue;
			row = &variation;
			if (size_t(row->id() - 1) < records.size()) record = records[row->id() - 1].get();
			return;
		}
	}
};

void GoDeeperIntoCrypt() {
	constexpr int CryptRanks = 7;
	int storey = ++PlayerData::Me->monsterCryptInfo->Lv;
	TaskbarModule::UpdateTaskbarState_Type116();
	// Only a deeper storey replaces the best one, so the time kept is that of first reaching it.
	// The ladder and the statistics are told after each win.
	if (GameAchievement &best = FileSaveData::Me->GAchievement; storey > best.TowerLv) {
		best.TowerLv = storey;
		best.TowerUseTime = AsText(PlayerData::GetWorldInfo()->TheWorldTimeLong);
	}
	LeaderboardMoudle::RecordsScoreOfRow(CryptRanks, storey);
	TalkingDataMoudle::GameMonitorByKeyValuePair("变异地穴进度", "层数", AsText(storey));
}

void PassResourceMonster(ResourceMonsterInfo &record) {
	// This flag moves the next win from first_drop to normal_drop, and lets FailReward pay at all.
	record.IsPass = true;
	record.FightNum = 0;
	PlayerData::Me->explorationSchedule->KillResourceMonsterNum++;
	TaskbarModule::UpdateTaskbarState_Type8();
	SystemGrowsModule::SystemGrows(SystemEnum::变异笔记, record.VariationID, 1);
}

// The pointers turn into the answer: null means there is no row. The order of the tests matters,
// since a resource or crypt monster is judged by its own table whatever the type says.
bool HasRows(const FightRequest &request) {
	if (IsOfHandymen(request.type)) return HandyManModule::GetBoss(LadderOf(request.type));
	if (request.isResource) return Variation(request.monster->ID).record;
	if (request.isOfCrypt) return HangUpModule::Storey();
	switch (request.type) {
	case FightType::科技迷城事件: return MiningEvent();
	case FightType::家园试炼: return EggStage();
	case FightType::迷失之地Boss: return LostLandEvent();
	case FightType::迷失之地挑战: return LostLandCamp();
	default: return true;
	}
}

} // namespace

bool FightRewards::HasSource(const FightRequest &request) {
	if (HasRows(request)) return true;
	Log::Error("The fight of type {0} against {1} has nothing to pay from", int(request.type), request.monster->ID);
	return false;
}

void FightRewards::InitReward(float RewardNumPara) {
	// A fixed list skips the factors, the roll and RecordProgress.
	if (auto fixed = FixedRewards()) return Pay(*fixed);

	// Must come before RecordProgress: OfMonster reads IsPass and the storey as they were during
	// the fight, and the progress changes both.
	std::vector<int> dropIDs = DropIDs();
	bool paysNothing = fight.ThisFightType == FightType::家园试炼 && dropIDs.empty();
	if (fight.ThisFightType != FightType::任务串) {
		// Factors of the present map replace those OfMonster may have set; without any, the
		// earlier ones stay. A 任务串 fight takes neither these nor the progress.
		factors = DropFactors::OfPresentMap().value_or(factors);
		RecordProgress();
	}
	// A home trial without a drop ID opens no box, though gifts added by Roll are still granted.
	Pay(Roll(dropIDs, RewardNumPara), !paysNothing);
}

std::optional<Spoils> FightRewards::FixedRewards() const {
	FightType type = fight.ThisFightType;
	Spoils spoils;
	if (IsOfHandymen(type)) {
		for (auto &item : HandyManModule::GetRewards(LadderOf(type))) spoils.Add(item->Type, item->ID, item->Num);
		return spoils;
	}
	auto *event = type == FightType::科技迷城事件 ? MiningEvent() : nullptr;
	// An empty result sends InitReward on to the drop tables; an empty Spoils would instead be
	// paid as it is.
	if (!event) return {};
	// The three columns run side by side, entry i of each making one item, so IDs and numbers must
	// be at least as many as the types.
	for (int i = 0; i < event->event_drop_type().size(); i++)
		spoils.Add(event->event_drop_type()[i], event->event_drop_id()[i], event->event_drop_num()[i]);
	return spoils;
}

// An empty list is no failure: Roll still adds the festival gifts and the arcane weapon to it.
std::vector<int> FightRewards::DropIDs() {
	switch (fight.ThisFightType) {
	case FightType::家园试炼:
		if (auto *stage = EggStage(); stage && stage->drop_id() >= 1) return {stage->drop_id()};
		return {};
	case FightType::陷阱Boss:
		if (auto *pet = SnareFight::GuardedPet(fight.Minfo->ID)) return {pet->extra_challenge_drop_id()};
		return {};
	case FightType::伙伴追捕: return {};
	case FightType::迷失之地格子解锁:
		if (auto *cell = CSV::lostland_grid_def::Find(TheLostLand().NowClickGridID))
			return {Truncate(cell->unlock_term_paras2()[0])};
		return {};
	case FightType::任务串: return {fight.FightDrop};
	default: break;
	}
	// Resource and crypt monsters pay from their own tables even in a fight of a Lost Land type.
	if (!fight.MonsterIsResourceMonster && !fight.MonsterIsCryptMonster) {
		if (fight.ThisFightType == FightType::迷失之地Boss) return OfLostLandEvent();
		if (fight.ThisFightType == FightType::迷失之地挑战) return OfLostLandCamp();
	}
	return {OfMonster()};
}

int FightRewards::OfMonster() {
	const MonsterInfo &monster = *fight.Minfo;
	if (fight.MonsterIsResourceMonster) {
		auto [row, record] = Variation(monster.ID);
		if (!record) return 0;
		// The first win leaves the factors alone; later ones take those of the variation.
		if (!record->IsPass) return row->first_drop();
		factors = DropFactors::OfResourceMonster(record->VariationID);
		return row->normal_drop();
	}
	if (fight.MonsterIsCryptMonster) return HangUpModule::Storey() ? HangUpModule::Storey()->drop_id() : 0;
	if (monster.IsBoss) return CSV::monster_riddle_def::Get(monster.ID)->drop_id();
	return fight.Event() ? fight.Event()->drop_id() : CSV::monster_def::Get(monster.ID)->animal_attack_drop_id();
}

std::vector<int> FightRewards::OfLostLandEvent() {
	auto *event = LostLandEvent();
	if (!event) return {};
	LostLandInfo &land = TheLostLand();
	// More than a lookup: it also deletes the event and counts the win, so a repeated call could
	// count twice.
	std::vector<int> drops = LostLandEvents::BossDrops(*event);
	LostLandModule::DeleteEvent(land.ClickEventID);
	land.ChallengeBossWinTimes++;
	return drops;
}

std::vector<int> FightRewards::OfLostLandCamp() {
	auto *camp = LostLandCamp();
	if (!camp) return {};
	LostLandInfo &land = TheLostLand();
	// BossList holds each camp once, while WinBossTimes counts every win under the ID as text.
	if (!Util::ArrayContain(land.BossList, camp->id())) land.BossList.push_back(camp->id());
	land.WinBossTimes[AsText(camp->id())]++;
	return {camp->drop_id(), camp->drop_extra_id()};
}

void FightRewards::RecordProgress() const {
	if (fight.MonsterIsCryptMonster)
		GoDeeperIntoCrypt();
	else if (auto *record = fight.MonsterIsResourceMonster ? Variation(fight.Minfo->ID).record : nullptr)
		PassResourceMonster(*record);
	fight.CountSuccess();
}

Spoils FightRewards::Roll(const std::vector<int> &dropIDs, float RewardNumPara) const {
	constexpr float WindowPerPurge = 200, WidestWindow = 1800;
	float window = 0;
	// Each unlock widens the window by 200 up to 1800: 3 give 600, 9 or more give 1800. Other
	// fights roll with 0.
	if (fight.ThisFightType == FightType::迷失之地Boss)
		window = std::min(WindowPerPurge * float(TheLostLand().lostLandAltars.UnLockTimes), WidestWindow);

	Spoils spoils;
	for (int id : dropIDs)
		if (id != 0) spoils.Add(DropModule::AnalysisDrop_5(id, window, 1));
	spoils.AddFestivalGifts(fight.NowEventID);
	spoils.AddArcaneWeapon(Spoils::ArcaneOfFights, fight.Event());

	DropBonus bonus = DropBonus::Of(fight.Event());
	// Gifts and weapon are already in the list, so they are scaled too. Each step cuts off the
	// fraction, so the order matters: 5 after the bonus, times 1.5, gives 7; a factor of 1.5 gives
	// 10, where a single cut at the end would give 11.
	for (PropInfo &item : spoils.items) {
		int count = Truncate(FactorOf(item) * float(Truncate(bonus.On(item.Num) * RewardNumPara)));
		item.Num = Truncate(double(count) * KnownMonster::DropFactor(fight.Minfo->ID));
	}
	return spoils;
}

float FightRewards::FactorOf(const PropInfo &item) const {
	return Util::ArrayContain(RareItems, item.ID) ? factors.rare : factors.normal;
}

void FightRewards::Pay(Spoils spoils, bool inBox) {
	std::erase_if(spoils.items, [](const PropInfo &item) { return item.Num == 0; }); // a loser's share may be too small
	// Several rows may bring the same.
	Spoils merged;
	merged.Merge(spoils);
	spoils = std::move(merged);
	// The fight's list takes the new spoils and hands back the old, which are added again only
	// within a series of fights.
	Spoils earlier = std::exchange(fight.DropInfoList, spoils);
	if (fight.FightTimes < fight.MaxTimes) fight.DropInfoList.Merge(earlier); // the newest stay in front
	size_t shown = 0;
	if (fight.MonsterIsCryptMonster || fight.MonsterIsResourceMonster) {
		if (auto list = Open<ShowRewardPanel>())
			list->Init(spoils.DropTexts(), fight.MonsterIsCryptMonster, false, false);
		shown = spoils.items.size();
	} else if (inBox) {
		fight.stage.ShowSpoils(fight.DropInfoList);
		shown = EventStage::ListedSpoils;
	}
	// Grants the new spoils alone and not the fight's list, or earlier wins of the series would be
	// paid twice.
	spoils.Grant(shown);
}

void FightRewards::FailReward() {
	if (!fight.MonsterIsResourceMonster || fight.Minfo->Lv < 2) return;
	auto [row, record] = Variation(fight.Minfo->ID);
	// A monster never beaten leaves nothing, nor does one below level 2.
	if (!record || !record->IsPass) return;
	float share = ResourceMapMoudle::ShareOfLoser(record->VariationID);
	factors = DropFactors::OfResourceMonster(record->VariationID);
	// The share scales both factors: half of 1.2 is 0.6, so 4 items become 2, and a single one
	// becomes 0 and is thrown out by Pay.
	factors = {share * factors.normal, share * factors.rare};
	record->FightNum = 0;

	Spoils spoils;
	if (row->normal_drop() != 0) spoils.Add(DropModule::AnalysisDrop(row->normal_drop(), 1, 0));
	DropBonus bonus = DropBonus::Of(fight.Event());
	// Unlike in Roll, bonus and factor are multiplied before the one cut.
	for (PropInfo &item : spoils.items) item.Num = Truncate(bonus.On(item.Num) * FactorOf(item));
	Pay(spoils);
}
