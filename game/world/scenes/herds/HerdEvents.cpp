/*
 * Leads from a tap on a team to the panel that fits its event. MayAttack and AsksForItem are the
 * two questions that can hold a tap back, and IntoUnitEvent begins the event itself without asking
 * them again. It notes the target, checks that a beast is left, records the tap, and then fights
 * or gathers by the event's type. Items given and taps made are kept in the world's records, so
 * they outlast the panels.
 */
#include "game/world/scenes/herds/HerdEvents.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/encounters/AutomaticBattlePanel.h"
#include "game/fight/encounters/FightType.h"
#include "game/fight/encounters/SkillSetPanel.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/modes/expedition/OutMapSquarePanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementType.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/prompts/SpecialFightHintPanel.h"
#include "game/world/places/prompts/UsePropUnLockPanel.h"
#include "game/world/scenes/EventDispCondition.h"
#include "game/world/worldmap/ResourceMapMoudle.h"
#include "game/world/worldmap/SystemGrowsModule.h"
#include "tables/instance_event_def.h"
#include "tables/monster_def.h"

#include <algorithm>

using namespace WorldRecords;

namespace {

enum : int { TooTired = 2561, OutOfReach = 2653, IsStrong = 2654 }; // texts

void Fight(HerdTeam team, int level) {
	auto *row = CSV::monster_def::Get(team.MonsterID);
	if (!row) return;
	// A monster without a gather ID is fought through the skill panel. Any other goes to the
	// line-up, which opens only while the hero is able to fight on a scene's map.
	if (row->monster_gather_id() == 0) {
		auto monster = Monster::CreateMonster(team.MonsterID, team.index, level, false, false);
		if (auto skills = Open<SkillSetPanel>()) skills->Init(monster, team.EventID, false, false, FightType::其他);
	} else if (PlayerData::GetHero()->IsCanSceneMapFight) {
		if (auto lineUp = Open<OutMapSquarePanel>()) lineUp->Init(team.EventID, ScenarioType::外出场景);
	} else {
		Toast(TooTired);
	}
}

// The level is 1 except on maps that grow, which keep their own.
int LevelHere() {
	int map = Whereabouts().MapID;
	return ResourceMapMoudle::Grows(map) ? SystemGrowsModule::GetSystemGrowsData(SystemEnum::无序之境, map)->Lv : 1;
}

/// One beast is far stronger than others of its kind. Who has no booby along is warned first.
bool WarnsFirst(HerdTeam team) {
	constexpr int InTheCrack = 20021, Booby = 11031;
	if (team.EventID != InTheCrack) return false;
	// A booby counts both as the pet that fights and as one that is merely out with the hero.
	if (PetData::GetFightPet()->ID == Booby || PetData::GetOutPetByID(Booby)) return false;
	// The fight is handed to the panel, so it begins from there and the caller must not begin it
	// too. It is always at level 1.
	if (auto panel = Open<SpecialFightHintPanel>())
		panel->Init(Word(OutOfReach), Word(IsStrong), Word(Words::Fight), Word(Words::Leave),
		            [team] { Fight(team, 1); });
	TalkingDataMoudle::GameEventMonitorNullPara("出现缺少蓝脚鲣鸟提示");
	return true;
}

/// Takes the best one from the bag if the hero holds none. Without any he is offered one.
bool TakeTool(int eventType) {
	struct Tool {
		int lacking;
		AdvertisementType offer;
	};
	constexpr Tool Tools[] = {
	    {575, AdvertisementType::补充斧头}, {576, AdvertisementType::补充十字镐}, {577, AdvertisementType::补充镰刀}};
	// The table follows the order of the event types from Fell on: Fell itself gives 0, the next
	// type 1, the one after it 2. Other types would reach outside it, so EventKind::NeedsTool has
	// to be asked first.
	const Tool &tool = Tools[eventType - EventKind::Fell];
	int equipType = EventKind::ToolType(eventType);
	// Wearing 0 stands for an empty hand. Only then is the bag searched, so a tool that he already
	// holds is never exchanged.
	if (!HeroInfo::Wears(equipType, 0) || BackpackModule::AutomaticEquipByType(equipType)) return true;
	constexpr int OnlyStored = 13881;
	// A tool that lies in the warehouse gets a text of its own, but the offer opens in both cases.
	Toast(Warehouse::WarehouseSystem::Instance->HasEquip(equipType) ? OnlyStored : tool.lacking);
	if (auto offer = Open<AdFunctionPanel>()) offer->Init(tool.offer);
	return false;
}

void Gather(HerdTeam team) {
	auto monster = Monster::CreateMonster(team.MonsterID, team.index, 1, false, false);
	if (!monster) return;
	if (auto panel = Open<AutomaticBattlePanel>()) panel->Init(team.EventID, *team.Team(), monster);
}

} // namespace

bool HerdEvents::MayAttack(int EventID) {
	auto *event = CSV::instance_event_def::Get(EventID);
	if (!event) return false;
	CSV::Ints kinds = event->attack_condition();
	// An empty list, or one that begins with 0, sets no condition.
	if (kinds.empty() || kinds[0] == 0 ||
	    EventDispCondition::ConditionIsFinish(kinds, event->attack_condition_para1(), event->attack_condition_para2(),
	                                          event->attack_condition_para3(), event->attack_condition_para4(),
	                                          event->attack_condition_para5(), event->attack_condition_type()))
		return true;
	// A tip that is empty or "0" means that the refusal stays silent.
	if (std::string why = DescFormat::GetDesc(event->attack_tips()); !why.empty() && why != "0") Toast(why);
	return false;
}

bool HerdEvents::AsksForItem(HerdTeam team, std::function<void()> unlocked) {
	constexpr int ItemCondition = 30, UnlockOccasion = 4;
	auto *event = CSV::instance_event_def::Get(team.EventID);
	auto *monster = CSV::monster_def::Get(team.MonsterID);
	// An event is asked for its item once: after it has been given, the record makes this false.
	if (!event || !monster || Has(Progress().UnLockSceneUnits, team.EventID)) return false;
	CSV::Ints kinds = event->attack_condition();
	// The place of the condition in the list is also its place in the parameter lists. With the
	// kinds 12 and 30, i is 1, and the second entry of each of the three lists describes the item.
	int i = int(std::ranges::distance(kinds.begin(), std::ranges::find(kinds, ItemCondition)));
	if (i == kinds.size()) return false;
	auto item = PropModule::CreatProp(event->attack_condition_para1()[i], event->attack_condition_para2()[i],
	                                  event->attack_condition_para3()[i]);
	// The event still counts as asking, but no panel opens and unlocked isn't called.
	if (!item) return true;
	auto given = [team, unlocked = std::move(unlocked)] {
		// The record comes before the callback, so that asking again from within it finds the
		// event unlocked.
		AddOnce(Progress().UnLockSceneUnits, team.EventID);
		unlocked();
	};
	if (auto panel = Open<UsePropUnLockPanel>())
		panel->Init(DescFormat::GetDesc(monster->monster_name()), DescFormat::GetDesc(event->event_ui_desc()),
		            Word(Words::Unlock), LoadSprite::GetUnitPicture(monster->res_id()), *item, given,
		            NoviceBenefit::GetNoviceBenefitShopID(UnlockOccasion, team.EventID, 0));
	return true;
}

void HerdEvents::Aim(HerdTeam team) {
	GameInfoData::Me->goOutConfigurationData->EventTargetID = team.MonsterID;
	GameInfoData::Me->goOutConfigurationData->EventTargetModelIndex = team.index;
}

void HerdEvents::IntoUnitEvent(HerdTeam team) {
	constexpr int RabbitRiddle = 4;
	auto *event = CSV::instance_event_def::Get(team.EventID);
	if (!event) return;
	// The target is noted before the check below, so it changes even when none is left.
	Aim(team);
	// Gather reads the team without a check of its own and relies on this one.
	if (!team.Team() || team.Team()->Num < 1) return Toast(Words::NoneLeftHere);
	// Only a tap on a team that still has beasts is recorded.
	AddOnce(Happened().ClickEvents, team.EventID);
	if (team.EventID == GiantRabbit) AddOnce(Happened().PuzzelEventStart, RabbitRiddle);
	int type = event->event_type();
	// When the warning has been given, the fight isn't begun here but left to its panel.
	if (type == EventKind::Fight && !WarnsFirst(team)) Fight(team, LevelHere());
	// Picking up needs no tool. For the other kinds TakeTool may put one into his hand, and
	// gathering begins only if he then has one.
	if (type == EventKind::PickUp || (EventKind::NeedsTool(type) && TakeTool(type))) Gather(team);
}
