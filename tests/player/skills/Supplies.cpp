// Getting things: gathering, making and building.
#include "game/fight/encounters/rules/GearWear.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/BuildingWork.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/buildings/crafting/Recipe.h"
#include "game/items/PropModule.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/Attributes.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "tables/device_def.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Judgement;
using WorldRecords::IsPassed;

namespace {

constexpr int Kitchen = 1002, KitchenTasks = 9;

/// Gear that he makes once a scene is passed, unless he has as good.
constexpr std::pair<int, int> Wishes[] = {{1001, 1021}, {1002, 3021}, {1002, 2021}, {1003, 1031},
                                          {1005, 1051}, {1005, 2031}, {1005, 4021}, {1009, 1061}};

bool HasAsGoodAs(int equipment) {
	int worn = HeroInfo::EquipArray()[PropModule::GetEquipType(equipment) - 1].ID;
	auto worth = [](int id) {
		return PropModule::GetEquipAttrib(id, Attributes::FirstAttack) +
		       PropModule::GetEquipAttrib(id, Attributes::FirstDefence);
	};
	return worn == GearWear::Smock || (worn != 0 && worth(worn) >= worth(equipment));
}

} // namespace

/// Food for a day, and the gear of his wishes.
bool Player::StockUp() {
	constexpr int ADaysFood = 200;
	bool canCook = Screens::Place() == MapIds::Home && BuildGenerate::IsHaveBuild(Kitchen);
	for (ItemKind meal : {RoastMeat, GrilledFish}) {
		Recipe recipe(*RecipeOf(meal));
		if (canCook && recipe.Materials().AreMet() && StoryTask().TaskID > KitchenTasks)
			return Make(meal, recipe.GetMakeMaxCount(6));
	}
	if (FoodInBag() < ADaysFood && Gather(IsWholesome, 3)) return true;
	for (auto [scene, gear] : Wishes)
		if (IsPassed(scene) && !HasAsGoodAs(gear) && RecipeOf({PropType::Equipment, gear}) &&
		    StoryTask().TaskID > KitchenTasks &&
		    (Recipe(*RecipeOf({PropType::Equipment, gear})).Materials().AreMet() ||
		     PropModule::GetEquipType(gear) == 1))
			return Make({PropType::Equipment, gear}, 1);
	return false;
}

bool Player::Obtain(ItemKind item, int count) {
	int missing = count - Owned(item);
	if (missing <= 0) return false;
	if (++depth > 8) throw std::runtime_error("he needs " + PropModule::GetPropName(item.type, item.id) + " to get it");
	if (!Make(item, missing) && !Gather([&](ItemKind found) { return found == item; }, (missing + 1) / 2) &&
	    !Desk::Make(*this, item))
		Wait(PropModule::GetPropName(item.type, item.id));
	return true;
}

bool Player::Obtain(const Costs &costs) {
	return std::ranges::any_of(costs, [&](const Cost &cost) { return Obtain({cost.type, cost.id}, cost.count); });
}

bool Player::Gather(const std::function<bool(ItemKind)> &isWanted, int count) {
	auto *source = SourceOf(isWanted, !isMakingTool);
	if (source) Meet(*source, count);
	return source;
}

bool Player::Make(ItemKind item, int count) {
	auto *row = RecipeOf(item);
	if (!row) return false;
	Recipe recipe(*row);
	if (Obtain(recipe.Materials(count))) return true;
	if (Build(row->make_device()) || GoTo(MapIds::Home)) return true;
	Note(Format("makes {0} {1}", count, PropModule::GetPropName(item.type, item.id)));
	recipe.LacksVigour(count) ? Rest() : Screens::Craft(row->id(), count);
	return true;
}

/// One of that kind. He makes it first, if he has none.
void Player::Use(int type) {
	int place = type == PropType::Food ? BestMeal() : FirstInBag(type);
	if (place >= 0) return Screens::UseFromBag(place);
	auto isIt = [type](const CSV::device_make &row) { return row.disp_type() == type && Recipe(row).IsUnlocked(); };
	auto row = std::ranges::find_if(CSV::device_make::ms_table, isIt);
	if (row == CSV::device_make::ms_table.end())
		throw std::runtime_error(Format("he cannot make anything of type {0}", type));
	Make({type, row->disp_id()}, 1);
}

bool Player::Build(int device) {
	if (BuildGenerate::IsHaveBuild(device)) return false;
	FunctionBuild *site = nullptr;
	for (int level = device; !site && CSV::device_def::Find(level); level -= BuildGenerate::IdsOfLevel)
		site = BuildGenerate::GetFunctionBuild(level);
	if (!site) throw std::runtime_error(Format("the home has no site for device {0}", device));
	if (Obtain(BuildingWork::StepCosts(*site))) return true;
	if (GoTo(MapIds::Home)) return true;
	Note(Format("builds {0}", device));
	Screens::Build(device);
	return true;
}

bool Player::Wear(int equipment) {
	if (HeroInfo::Wears(PropModule::GetEquipType(equipment), equipment)) return false;
	if (int place = PlaceInBag({PropType::Equipment, equipment}); place >= 0) return Screens::UseFromBag(place), true;
	return Obtain({PropType::Equipment, equipment}, 1);
}
