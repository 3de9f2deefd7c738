/*
 * Reckons for the test player what is worth eating, wearing, selling or hunting, from the live
 * game state and its tables. Choices from the backpack go through one search for the highest
 * worth, where a worth of 0 rules an item out. Choices among events go through another, which
 * weighs expected yield against health lost, distance and a lacking tool. Nothing is cached, so a
 * place in the backpack holds only until its contents change.
 */
#include "tests/player/Judgement.h"

#include "game/fight/encounters/rules/EventKind.h"
#include "game/home/buildings/crafting/Recipe.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/EventDispCondition.h"
#include "tables/device_make.h"
#include "tables/drop_def.h"
#include "tables/drug_def.h"
#include "tables/food_def.h"
#include "tables/instance_def.h"
#include "tables/instance_event_def.h"
#include "tables/monster_def.h"
#include "tables/work_desk_def.h"
#include "tests/player/Screens.h"

namespace {

const Records<PropInfo> &Bag() { return PlayerData::GetbackpackInfo()->PropList; }

/// The place of what is worth most, if anything is worth something.
int Best(const std::function<double(const PropInfo &)> &worth) {
	// Only a worth above 0 can win, and of equals the first stays: worths of 0, 5 and 5 give place
	// 1.
	int best = -1;
	for (int i = 0; i < int(Bag().size()); i++)
		if (worth(*Bag()[i]) > (best < 0 ? 0 : worth(*Bag()[best]))) best = i;
	return best;
}

double WorthOfGear(int id) {
	constexpr int FirstSkill = 26, LastSkill = 28;
	if (id == 0) return 0;
	// The half point lets a piece without any of these attributes still beat an empty slot, which
	// is worth 0.
	double sum = 0.5;
	for (int attribute = Attributes::FirstAttack; attribute <= LastSkill; attribute++)
		if (attribute <= Attributes::FirstDefence || attribute >= FirstSkill)
			sum += PropModule::GetEquipAttrib(id, attribute);
	return sum;
}

// The damage to be expected from one blow. Each attack is lessened by the defence five ids further
// on, but not below 0, and the sum is scaled by the chance to hit. One attack of 10 against a
// defence of 4, with accuracy 90 and evasion 10, gives (1 + 6) * 90 / 100 = 6.3.
template<class Attack, class Defence> double BlowOf(Attack attack, Defence defence) {
	constexpr int Accuracy = 15, Evasion = 16;
	double damage = 1;
	for (int id = Attributes::FirstAttack; id <= Attributes::LastAttack; id++)
		damage += std::max(attack(id) - defence(id + 5), 0.0f);
	return damage * attack(Accuracy) / std::max(attack(Accuracy) + defence(Evasion), 1.0f);
}

// The mean number of wanted items from one event; 0 without a drop row. The divisor holds the 2 of
// the mean and a full range of 10000: 1 to 3 items over positions 0 to 5000 give 4 * 5000 / 20000
// = 1.
double YieldOf(const CSV::instance_event_def &event, const std::function<bool(ItemKind)> &isWanted) {
	auto *drop = CSV::drop_def::Find(event.drop_id());
	double yield = 0;
	for (int i = 0; drop && i < drop->item_type().size(); i++)
		if (isWanted({drop->item_type()[i], drop->item_id()[i]}))
			yield += (drop->min_item_num()[i] + drop->max_item_num()[i]) *
			         (drop->max_rand_pos()[i] - drop->min_rand_pos()[i]) / 20000.0;
	return yield;
}

} // namespace

namespace Judgement {

const MainTaskInfo &StoryTask() { return *PlayerData::Me->mainTaskInfo; }

// The task in hand is not past yet. When none is left every task counts as past, whatever id is
// still held.
bool IsStoryPast(int task) { return StoryTask().TaskID > task || StoryTask().TaskState == MainTaskInfo::NoneLeft; }

int Owned(ItemKind item) { return BackpackModule::GetPropNum(item); }

// Whatever is neither Hp nor Vigour reads the food, so no attribute but these three may be asked
// for.
double Share(int attribute) {
	const HeroInfo &hero = *PlayerData::GetHero();
	return (attribute == Attributes::Hp       ? hero.Hp
	        : attribute == Attributes::Vigour ? hero.Vigor
	                                          : hero.Food) /
	       Hero::GetHeroAttrib(attribute);
}

int PlaceInBag(ItemKind item) {
	return Best([&](const PropInfo &prop) { return prop.Type == item.type && prop.ID == item.id; });
}

int FirstInBag(int type) {
	return Best([&](const PropInfo &prop) { return prop.Type == type; });
}

int BetterGear() {
	return Best([](const PropInfo &piece) {
		if (piece.Type != PropType::Equipment) return 0.0;
		// The worth is the gain over what is worn in the same slot, so an equal piece gives 0 and
		// is not chosen. Equipment types count from 1, the slots from 0.
		return WorthOfGear(piece.ID) - WorthOfGear(HeroInfo::EquipArray()[PropModule::GetEquipType(piece.ID) - 1].ID);
	});
}

bool IsWholesome(ItemKind item) {
	constexpr int FirstHeart = 13, LastHeart = 15; // one a day
	auto *food = item.type == PropType::Food ? CSV::food_def::Find(item.id) : nullptr;
	return food && food->increase_food() > 20 && food->increase_inner_injury() <= 0 && food->time() == 0 &&
	       (item.id < FirstHeart || item.id > LastHeart);
}

// Also the filter for meals: what is not wholesome feeds 0, so it is neither chosen nor counted as
// a store.
static int FoodIn(const PropInfo &item) {
	return IsWholesome({item.Type, item.ID}) ? CSV::food_def::Get(item.ID)->increase_food() : 0;
}

int BestMeal() { return Best(FoodIn); }

int FoodInBag() {
	int sum = 0;
	for (const auto &item : Bag()) sum += FoodIn(*item) * item->Num;
	return sum;
}

int BestMedicine() {
	return Best([](const PropInfo &item) {
		return item.Type == PropType::Medicine ? CSV::drug_def::Get(item.ID)->increase_hp() : 0;
	});
}

// Weighs whole stacks, not single items: twenty at 3 each come before one at 50.
int BestToSell() {
	constexpr int LastPlainMaterial = 10028;
	return Best([](const PropInfo &item) {
		return item.Type == PropType::Material && item.ID <= LastPlainMaterial
		           ? PropModule::GetPropSellValue(item.Type, item.ID) * item.Num
		           : 0;
	});
}

// Blows needed, rounded up, times what the monster deals with each, as if both struck equally
// often. With 100 health against blows of 30 that is 4 exchanges; at 6.3 each they cost 25.2. Work
// goes by a fixed 25 a blow instead of the hero's attack.
double CostOf(const CSV::instance_event_def &event) {
	auto monster = Monster::CreateMonster(event.event_target(), 0, 1, false, false, 1);
	auto ofHero = [](int id) { return Hero::GetHeroAttrib(id); };
	auto ofMonster = [&](int id) { return Monster::GetMonsterAttrib(*monster, id); };
	bool isFight = event.event_type() == EventKind::Fight;
	double blow = isFight ? BlowOf(ofHero, ofMonster) : 25;
	return std::ceil(monster->Hp / blow) * BlowOf(ofMonster, ofHero);
}

static bool IsOpen(const CSV::instance_def &scene) {
	using VolcanicIsland::VolcanicIsland;
	if (VolcanicIsland::IsScene(scene.id())) return VolcanicIsland::Instance->IsOpen(scene.id());
	return scene.chapter() > 0 && scene.chapter() <= PlayerData::GetHero()->NowOpenChapterID;
}

// The scene is looked up first, since the later conditions read it. A herd with none of its race
// left is not there, even if its event would be shown.
bool IsThere(const CSV::instance_event_def &event) {
	auto *scene = CSV::instance_def::Find(event.instance_id());
	if (!scene || !EventKind::IsOfHerd(&event) || !IsOpen(*scene)) return false;
	return EventDispCondition::SceneIsDisp(*scene) && EventDispCondition::EventIsDisp(event) &&
	       VolcanicIsland::VolcanicIsland::EventIsShow(event.id()) && Monster::GetRaceNum(event.event_target()) > 0;
}

static const CSV::instance_event_def *Easiest(const std::function<double(const CSV::instance_event_def &)> &yieldOf,
                                              bool mayMakeTool) {
	const CSV::instance_event_def *best = nullptr;
	double least = 0;
	for (const auto &event : CSV::instance_event_def::ms_table) {
		// Taken by reference, because the address of the best row is returned.
		double yield = yieldOf(event);
		// Less than one wanted item in five events is not worth the trouble.
		if (yield < 0.2 || !IsThere(event) || event.attack_condition()[0] != 0) continue;
		int place = Screens::PlaceOf(event.instance_id());
		// He travels alone, and so keeps away from packs.
		if (auto *kind = CSV::monster_def::Find(event.event_target()); kind && kind->monster_gather_id() != 0) continue;
		bool lacksTool = EventKind::NeedsTool(event.event_type()) &&
		                 !HeroInfo::EquipArray()[EventKind::ToolSlot(event.event_type())].ID;
		if (lacksTool && !mayMakeTool) continue;
		double way = place == Screens::Place()  ? 0
		             : place == MapIds::Volcano ? 2000
		                                        : 60; // nobody sails there for meat
		// Trouble for each item gained. A cost of 30 elsewhere on the mainland with a yield of 0.5
		// gives (20 + 30 + 60) / 0.5 = 220; the same cost on the spot with a yield of 2 but no
		// tool gives 1050 / 2 = 525, so the first wins. The flat 20 keeps yield in play where cost
		// and way are 0.
		double trouble = (20 + CostOf(event) + way + (lacksTool ? 1000 : 0)) / yield;
		if (!best || trouble < least) best = &event, least = trouble;
	}
	return best;
}

const CSV::instance_event_def *SourceOf(const std::function<bool(ItemKind)> &isWanted, bool mayMakeTool) {
	return Easiest([&](auto &event) { return YieldOf(event, isWanted); }, mayMakeTool);
}

const CSV::instance_event_def *EasiestOf(int eventKind) {
	// The comparison serves as a yield of 1 or 0, so other kinds fall below the least yield and
	// the trouble stays undivided.
	return Easiest([eventKind](auto &event) { return event.event_type() == eventKind; }, true);
}

const CSV::device_make *RecipeOf(ItemKind item) {
	for (const auto &row : CSV::device_make::ms_table)
		if (ItemKind{row.disp_type(), row.disp_id()} == item && Recipe(row).IsUnlocked()) return &row;
	return nullptr;
}

// Unlike RecipeOf, this does not ask whether the recipe is unlocked.
const CSV::work_desk_def *DeskRecipeOf(ItemKind item) {
	for (const auto &row : CSV::work_desk_def::ms_table)
		if (ItemKind{row.process_item_type(), row.process_item_id()} == item) return &row;
	return nullptr;
}

} // namespace Judgement
