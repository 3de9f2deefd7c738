#include "engine/base/Texts.h"
#include "engine/plays/PlayHand.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/entry/MapEntry.h"
#include "game/modes/exploration/LavaRelicManager.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/Attributes.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "tables/maintask_def.h"
#include "tables/survive_instance_event.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

namespace {

enum Maps : int { Winter = 100000, Woods = 100001, Cinders = 100002 };
constexpr int InTurn[] = {Woods, Winter, Cinders};
int visits = 0, tasks = 0;
int hasHadEnough = 0; ///< visits in a row that brought nothing

bool IsOpen(int map) { return !MapEntry::IsUsedUp(*OutMapUtil::GetOutMapData(map)); }

NodeRef Nearest(const std::function<bool(const std::string &name)> &isWanted) {
	NodeRef nearest;
	auto away = [](const NodeRef &thing) {
		return Distance(Vec2(thing->LocalPos()), NewMap_2::RoleController::Me->GetDownLocalPosition());
	};
	for (const NodeRef &thing : NewMap_2::NewSceneMapPanel::Me->Objects()->Children())
		if (thing->Visible() && isWanted(thing->name) && (!nearest || away(thing) < away(nearest))) nearest = thing;
	return nearest;
}

/// With what he can throw, from where he stands or from nearer; else he walks up to it.
bool Hunt(Player &player, const NodeRef &beast) {
	using NewMap_2::RoleController;
	player.Note("hunts " + beast->name);
	if (RoleController::Me->IsEquipThrow() && See("OutMapMainPanel/RightDown/Throw/Pad") &&
	    !PlayHand().Do("throw " + beast->name)) {
		Pass(1);
		return Expedition::Answer(player);
	}
	Coordinate box = NewMap_2::AStarFindPath::GetBoxCoordinate(beast->LocalPos());
	PlayHand().Do(Format("walk {0} {1}", box.x, box.y)); // it may come to meet him, or run
	return Expedition::Answer(player);
}

bool IsFit() {
	const HeroInfo &hero = *PlayerData::GetHero();
	return Judgement::Share(Attributes::Hp) > 0.5 && hero.Food > 50 && hero.Vigor > 50;
}

/// From the bag that stays there.
void Eat(Player &player) {
	constexpr int Hungry = 200;
	std::string bag = "OutMapMainPanel/SmallBag/";
	auto meal = [] {
		const auto &things = GameInfoData::Me->outMapSystem->outBackpack.propList;
		auto isMeal = [](const auto &thing) { return Judgement::IsWholesome({thing->Type, thing->ID}); };
		auto found = std::ranges::find_if(things, isMeal);
		return found == things.end() ? -1 : int(found - things.begin());
	};
	if (PlayerData::GetHero()->Food > Hungry || meal() < 0) return;
	player.Note("eats what he has found");
	if (!See(bag + "List")) Tap(bag + "Icon");
	for (int bites = 0; bites < 10 && PlayerData::GetHero()->Food < Hungry && meal() >= 0; bites++)
		Tap(Format("{0}List/Shelf/Scroll View/Viewport/Content/{1}", bag, meal()));
	Tap(bag + "Icon");
}

/// He comes with empty hands, and what he wears there stays there.
void Dress(Player &player) {
	const auto &things = GameInfoData::Me->outMapSystem->outBackpack.propList;
	for (size_t i = 0; i < things.size(); i++) {
		constexpr int Javelin = 20004; // is thrown out of the bag
		const PropInfo thing = *things[i];
		if (thing.Type != PropType::Equipment || thing.ID == Javelin ||
		    HeroInfo::EquipArray()[PropModule::GetEquipType(thing.ID) - 1].ID)
			continue;
		player.Note("puts on " + PropModule::GetPropName(thing.Type, thing.ID));
		const char *bag = "OutMapMainPanel/LeftDown/Buttons/Bag";
		Tap(See(bag) ? bag : "OutMapMainPanel/RightDown/FunctionBtn/Bag");
		Tap(Format("OutMapBagPanel/Right/Shelf/Scroll View/Viewport/Content/{0}", i--));
		Do("tap \"装备\"");
		Tap("OutMapBagPanel/Ret");
	}
}

void Sleep(Player &player) {
	if (Judgement::Share(Attributes::Hp) > 0.6 && Judgement::Share(Attributes::Vigour) > 0.3) return;
	Tap("OutMapMainPanel/RightDown/FunctionBtn/Sleep");
	if (See("OutMapSleepPanel/1/8")) Tap("OutMapSleepPanel/1/8");
	if (WaitFor([] { return bool(See("OutMapSleepPanel/3/Button")); }, See("OutMapSleepPanel/2") ? 200 : 1)) {
		player.Note("has slept out there");
		Tap("OutMapSleepPanel/3/Button");
	} else {
		Tap("OutMapSleepPanel/Ret");
	}
}

const MainTaskInfo &Task() { return *OutMapUtil::GetOutMapData(PlayerData::GetHero()->MoveState.MapID)->mainTaskInfo; }

void HandIn(Player &player) {
	player.Note(Format("hands in task {0} of the map", Task().TaskID));
	if (!See("OutMapMainPanel/LeftUp/TaskList")) Tap("OutMapMainPanel/LeftUp/TaskArrow");
	Tap("OutMapMainPanel/LeftUp/TaskList/Scroll View/Viewport/Content/Item");
	Tap(Format("OutMapTaskPanel/SideTaskList/Scroll View/Viewport/Content/{0}/Button", Task().TaskID));
	Tap("OutMapTaskPanel/TaskInfo/True");
	Expedition::Answer(player);
	tasks++;
}

/// Beside himself, if he has its plan.
bool PutUp(Player &player, int building) {
	const auto &things = GameInfoData::Me->outMapSystem->outBackpack.propList;
	auto isPlan = [&](const auto &thing) { return thing->Type == NewMap_2::MapItems::Plan && thing->ID == building; };
	auto plan = std::ranges::find_if(things, isPlan);
	if (plan == things.end()) return false;
	player.Note(Format("puts up building {0}", building));
	if (!See("OutMapMainPanel/SmallBag/List")) Tap("OutMapMainPanel/SmallBag/Icon");
	Tap(Format("OutMapMainPanel/SmallBag/List/Shelf/Scroll View/Viewport/Content/{0}", plan - things.begin()));
	Pass(2.5); // the map comes to where it will stand
	Tap("NewSceneMapPanel/Map/BuildFunctionBtn/True");
	return true;
}

/// The nearest of an event's things, or of its beasts.
NodeRef ThingOf(int event) {
	std::string standing = AsText(event) + "_";
	std::string roaming = Format("Monster_{0}", CSV::survive_instance_event::Get(event)->event_target());
	return Nearest([&](const std::string &name) { return name.starts_with(standing) || name == roaming; });
}

/// The stone figures of the Cinder Path want to be touched in the order that their tablet tells.
bool TouchFigures(Player &player, int relic) {
	NodeRef figures = See(Format("NewSceneMapPanel/Map/Objects/{0}", relic));
	if (!figures || !Expedition::GoTo(player, figures) || !See("LavaRelic3Panel")) return false;
	player.Note("reads the tablet of the stone figures");
	Tap("LavaRelic3Panel/Content/ShitaiCounty");
	WaitFor([] { return !See("LavaRelic3Panel/Riddle"); }, 20);
	for (int figure : {3, 1, 4, 2}) Tap(Format("LavaRelic3Panel/Content/StoneFigure/{0}", figure));
	Pass(2);
	return Expedition::Answer(player);
}

/// It only wakes when he says so, at the end of the path.
void WakeBeast(Player &player) {
	player.Note("wakes the lava beast");
	PlayHand().Do("walk 32 22");
	if (See("SmallHintPanel/True")) Tap("SmallHintPanel/True");
	Pass(3);
}

/// What the map asks of him comes first. False when he does not know how, or has just failed.
bool WorkOnTask(Player &player) {
	enum Types : int { Event = 200, Relic = 245, Building = 246 };
	constexpr int LavaBeast = 4000018;
	if (Task().TaskState == MainTaskInfo::Done) return HandIn(player), true;
	auto *row = Task().Row();
	if (!row || Task().TaskState > MainTaskInfo::Done) return false;
	if (row->task_type() == Building) return PutUp(player, row->type_para1());
	if (row->task_type() == Relic) return TouchFigures(player, row->type_para1());
	if (row->type_para1() == LavaBeast && !NewMap_2::LavaMap::LavaRelicManager::Instance->IsCalledBoss)
		WakeBeast(player);
	NodeRef thing = row->task_type() == Event ? ThingOf(row->type_para1()) : NodeRef();
	if (!thing) return false;
	if (!thing->name.starts_with("Monster_")) return Expedition::Visit(player, thing);
	return Hunt(player, thing);
}

/// Until he has had enough. He goes to each thing once.
int LookAround(Player &player) {
	constexpr int Enough = 12;
	int found = 0;
	std::vector<std::string> seen;
	Eat(player);
	Sleep(player);
	Dress(player);
	for (int tries = 0; found < Enough && IsFit() && See("OutMapMainPanel"); tries++) {
		if (tries < 3 * Enough && WorkOnTask(player)) {
			found++;
			Dress(player);
			continue;
		}
		NodeRef thing = Nearest([&](const std::string &name) {
			return name.ends_with("_Event") && !std::ranges::count(seen, name); // he goes to each once a visit
		});
		if (!thing) break;
		seen.push_back(thing->name);
		found += Expedition::Visit(player, thing);
		Dress(player);
	}
	return found;
}

void SetOut(Player &player) {
	int map = InTurn[size_t(visits) % std::size(InTurn)];
	if (!IsOpen(map)) return void(visits++);
	if (player.Recover() || !WorldMap::Enter(player)) return;
	player.Note(Format("sets out for map {0}", map));
	Tap("WorldMapPanel/Fog/4");
	Tap(Format("OutMapListPanel/Scroll View/Viewport/Content/{0}/GoBtn", map));
	if (See("OutChoosePetPanel")) {
		Tap("OutChoosePetPanel/Pets/Scroll View/Viewport/Content/0");
		Tap("OutChoosePetPanel/Go");
	}
	WaitFor([] { return Screens::IsExploring() || !Screens::TopDialog().empty(); }, 60);
}

} // namespace

bool BeyondTheFog::IsOffered() {
	return IsUrgent() || (WorldRecords::IsPassed(MapIds::Storehouse) && std::ranges::any_of(InTurn, IsOpen));
}

bool BeyondTheFog::IsUrgent() { return bool(See("OutMapMainPanel")); }

bool BeyondTheFog::Play(Player &player) {
	if (!IsUrgent()) return SetOut(player), false;
	int map = PlayerData::GetHero()->MoveState.MapID, found = LookAround(player);
	visits++;
	player.Note(Format("has found {0} things on map {1}", found, map));
	if (See("OutMapMainPanel")) {
		Tap("OutMapMainPanel/RightDown/FunctionBtn/Export");
		if (See("SmallHintPanel")) Tap("SmallHintPanel/True");
		Do("until WorldMapPanel 20");
	}
	hasHadEnough = found > 0 ? 0 : hasHadEnough + 1;
	if (hasHadEnough < int(std::size(InTurn))) return found > 0;
	hasHadEnough = 0;
	throw EnoughForToday("he finds nothing more beyond the fog");
}

bool BeyondTheFog::IsGoalReached() { return tasks > 0; }
