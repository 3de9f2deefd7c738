/*
 * Plays the maps beyond the fog, where a round takes two kinds of steps. From home, SetOut travels
 * to the map whose turn it is; once OutMapMainPanel shows, the pastime is urgent and LookAround
 * does the whole visit in one step. There the map's task comes before the things that lie about,
 * and a missing tool, material or plan is fetched first, one errand per call, so that WorkOnTask
 * is simply asked again. The counters outlive the evenings: they choose the next map, tell when he
 * has had enough and show whether the goal is reached.
 */
#include "engine/base/Texts.h"
#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/app/Util.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/entry/MapEntry.h"
#include "game/modes/exploration/LavaRelicManager.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/units/FishController.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/Attributes.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "tables/device_make.h"
#include "tables/drop_def.h"
#include "tables/maintask_def.h"
#include "tables/part_respond_event_def.h"
#include "tables/part_respond_exchange_normal.h"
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
// SetOut takes the visits modulo three: visit 0 goes to Woods, 1 to Winter, 2 to Cinders, and 4 to
// Winter again.
constexpr int InTurn[] = {Woods, Winter, Cinders};
int visits = 0, tasks = 0;
int hasHadEnough = 0; ///< visits in a row that brought nothing

bool IsOpen(int map) { return !MapEntry::IsUsedUp(*OutMapUtil::GetOutMapData(map)); }

// Gives an empty reference if nothing visible is wanted, so callers have to test it. Of two
// equally near things the earlier child stays. It needs the panel and the role of such a map,
// since it follows both Me pointers.
NodeRef Nearest(const std::function<bool(const std::string &name)> &isWanted) {
	NodeRef nearest;
	auto away = [](const NodeRef &thing) {
		return Distance(Vec2(thing->LocalPos()), NewMap_2::RoleController::Me->GetDownLocalPosition());
	};
	for (const NodeRef &thing : NewMap_2::NewSceneMapPanel::Me->Objects()->Children())
		if (thing->Visible() && isWanted(thing->name) && (!nearest || away(thing) < away(nearest))) nearest = thing;
	return nearest;
}

const OutBackpack &Bag() { return OutMapSystem::Instance->outBackpack; }

/// Turns to the weapon in his bag that suits what he hunts: the ring opens under his finger.
void TakeInHand(int weapon) {
	using NewMap_2::RoleController;
	const std::string ring = "OutMapMainPanel/RightDown/Throw/SwitchEquip/";
	// Each turn tries one place of the ring, from 0 to 7, and looks at the weapon in hand again.
	// The limit ends the search if the wanted weapon is not among them. The choices are read only
	// while the finger is down, because pressing is what opens them.
	for (int place = 0; place < 8 && RoleController::Me->GetEquipID() != weapon && See(ring + "Icon"); place++) {
		Input::Press(Canvas::ToScreen(See(ring + "Icon")->WorldPos()));
		Pass(0.1);
		std::vector<NodeRef> choices = See(ring + "List") ? See(ring + "List")->Children() : std::vector<NodeRef>();
		if (size_t(place) < choices.size()) Input::Move(Canvas::ToScreen(choices[size_t(place)]->WorldPos()));
		Pass(0.1);
		Input::Release();
		Pass(0.1);
	}
}

/// With what he can throw, from where he stands or from nearer; else he walks up to it.
bool Hunt(Player &player, const NodeRef &beast) {
	using NewMap_2::RoleController;
	player.Note("hunts " + beast->name);
	if (beast->Get<NewMap_2::FishController>()) TakeInHand(NewMap_2::MapItems::Harpoon);
	// Only a throw for which Do returns nothing counts as done. After any other result, or with
	// nothing to throw, he goes on to the walk below.
	if (RoleController::Me->IsEquipThrow() && See("OutMapMainPanel/RightDown/Throw/Pad") &&
	    !PlayHand().Do("throw " + beast->name)) {
		Pass(1);
		return Expedition::Answer(player);
	}
	Coordinate box = NewMap_2::AStarFindPath::GetBoxCoordinate(beast->LocalPos());
	PlayHand().Do(Format("walk {0} {1}", box.x, box.y)); // it may come to meet him, or run
	return Expedition::Answer(player);
}

// Ends the visit in LookAround. Eat and Sleep run only once, before that loop, so what he uses up
// afterwards is not made good until the next visit.
bool IsFit() {
	const HeroInfo &hero = *PlayerData::GetHero();
	return Judgement::Share(Attributes::Hp) > 0.5 && hero.Food > 50 && hero.Vigor > 50;
}

/// From the bag that stays there.
void Eat(Player &player) {
	constexpr int Hungry = 200;
	std::string bag = "OutMapMainPanel/SmallBag/";
	// The place of the first wholesome thing in the bag, or -1. The shelf names its entries by the
	// same places, and a finished meal may shift them, so it is asked anew for each bite.
	auto meal = [] {
		const auto &things = OutMapSystem::Instance->outBackpack.propList;
		auto isMeal = [](const auto &thing) { return Judgement::IsWholesome({thing->Type, thing->ID}); };
		auto found = std::ranges::find_if(things, isMeal);
		return found == things.end() ? -1 : int(found - things.begin());
	};
	if (PlayerData::GetHero()->Food > Hungry || meal() < 0) return;
	player.Note("eats what he has found");
	if (!See(bag + "List")) Tap(bag + "Icon");
	// Ten bites at most, or a tap that does not feed him would go on for ever.
	for (int bites = 0; bites < 10 && PlayerData::GetHero()->Food < Hungry && meal() >= 0; bites++)
		Tap(Format("{0}List/Shelf/Scroll View/Viewport/Content/{1}", bag, meal()));
	Tap(bag + "Icon");
}

/// He comes with empty hands, and what he wears there stays there.
void Dress(Player &player) {
	const auto &things = OutMapSystem::Instance->outBackpack.propList;
	for (size_t i = 0; i < things.size(); i++) {
		constexpr int Javelin = 20004; // is thrown out of the bag
		// A copy, because the entry may leave the list when he puts it on, and its type and ID are
		// needed before that.
		const PropInfo thing = *things[i];
		// A slot with an ID in it is taken, so of two things for the same slot he wears only the
		// first. Slots count from 0 and equip types from 1, hence the minus one.
		if (thing.Type != PropType::Equipment || thing.ID == Javelin ||
		    HeroInfo::EquipArray()[PropModule::GetEquipType(thing.ID) - 1].ID)
			continue;
		player.Note("puts on " + PropModule::GetPropName(thing.Type, thing.ID));
		const char *bag = "OutMapMainPanel/LeftDown/Buttons/Bag";
		Tap(See(bag) ? bag : "OutMapMainPanel/RightDown/FunctionBtn/Bag");
		// Steps back because the next thing moves up into the gap. At i = 2 entry 2 is tapped, i
		// falls to 1 and the loop raises it to 2 again. At 0 the unsigned value wraps round, and
		// the same increment brings it back to 0.
		Tap(Format("OutMapBagPanel/Right/Shelf/Scroll View/Viewport/Content/{0}", i--));
		Do("tap \"装备\"");
		Tap("OutMapBagPanel/Ret");
	}
}

void Sleep(Player &player) {
	// Either lack is enough: with 0.55 of his health he sleeps, though IsFit would still let him
	// go on.
	if (Judgement::Share(Attributes::Hp) > 0.6 && Judgement::Share(Attributes::Vigour) > 0.3) return;
	Tap("OutMapMainPanel/RightDown/FunctionBtn/Sleep");
	if (See("OutMapSleepPanel/1/8")) Tap("OutMapSleepPanel/1/8");
	// The long wait applies only if the second page shows that sleep has begun. Otherwise he looks
	// briefly for the button and closes the panel.
	if (WaitFor([] { return bool(See("OutMapSleepPanel/3/Button")); }, See("OutMapSleepPanel/2") ? 200 : 1)) {
		player.Note("has slept out there");
		Tap("OutMapSleepPanel/3/Button");
	} else {
		Tap("OutMapSleepPanel/Ret");
	}
}

// Looked up on every call, so after a task is handed in it may be another one. It is valid only
// while he stands on a map that has such data.
const MainTaskInfo &Task() { return *OutMapUtil::GetOutMapData(PlayerData::GetHero()->MoveState.MapID)->mainTaskInfo; }

void HandIn(Player &player) {
	player.Note(Format("hands in task {0} of the map", Task().TaskID));
	// The arrow is tapped only while the list is hidden, since the list has to be open for the
	// next tap.
	if (!See("OutMapMainPanel/LeftUp/TaskList")) Tap("OutMapMainPanel/LeftUp/TaskArrow");
	Tap("OutMapMainPanel/LeftUp/TaskList/Scroll View/Viewport/Content/Item");
	Tap(Format("OutMapTaskPanel/SideTaskList/Scroll View/Viewport/Content/{0}/Button", Task().TaskID));
	Tap("OutMapTaskPanel/TaskInfo/True");
	Expedition::Answer(player);
	tasks++;
}

/// Beside himself, if he has its plan.
bool PutUp(Player &player, int building) {
	const auto &things = OutMapSystem::Instance->outBackpack.propList;
	auto isPlan = [&](const auto &thing) { return thing->Type == NewMap_2::MapItems::Plan && thing->ID == building; };
	auto plan = std::ranges::find_if(things, isPlan);
	// False sends WorkOnTask on to DrawPlan.
	if (plan == things.end()) return false;
	player.Note(Format("puts up building {0}", building));
	if (!See("OutMapMainPanel/SmallBag/List")) Tap("OutMapMainPanel/SmallBag/Icon");
	Tap(Format("OutMapMainPanel/SmallBag/List/Shelf/Scroll View/Viewport/Content/{0}", plan - things.begin()));
	Pass(2.5); // the map comes to where it will stand
	const std::string buttons = "NewSceneMapPanel/Map/BuildFunctionBtn";
	Tap(buttons + "/True");
	// The model's place is read anew before each drag, so the steps add up if it follows the
	// finger: (0,-1), (-1,-1), (-1,0), (-1,1), (0,1), (1,1), (1,0), (1,-1). That is once round the
	// start, and the ninth step goes one further to (1,-2). After each step he confirms, and the
	// buttons vanish once the place is accepted.
	for (Vec2 way : {Vec2{0, -1}, {-1, 0}, {0, 1}, {0, 1}, {1, 0}, {1, 0}, {0, -1}, {0, -1}, {0, -1}}) { // round him
		if (!See(buttons)) return true;
		constexpr float Boxes = 130; // two of them
		Vec2 model = Canvas::ToScreen(See(Format("NewSceneMapPanel/Map/Objects/Build_{0}", building))->WorldPos());
		Input::Press(model + Vec2{0, 10});
		Pass(0.1);
		Input::Move(model + way * (Boxes * Canvas::Scale()));
		Pass(0.1);
		Input::Release();
		Tap(buttons + "/True");
	}
	// The loop looks at the buttons only before a step, so the last confirmation is checked here.
	if (!See(buttons)) return true;
	Tap(buttons + "/False");
	return false;
}

/// The nearest of an event's things, or of its beasts.
NodeRef ThingOf(int event) {
	// The underscore keeps a shorter number from matching a longer one: "70210_" does not fit
	// "702108_Event". A beast has to match by its full name.
	std::string standing = AsText(event) + "_";
	std::string roaming = Format("Monster_{0}", CSV::survive_instance_event::Get(event)->event_target());
	return Nearest([&](const std::string &name) { return name.starts_with(standing) || name == roaming; });
}

/// Somebody on the map has it, for what the beasts leave there.
bool TradeFor(Player &player, int tool) {
	for (const auto &offer : CSV::part_respond_exchange_normal::ms_table) {
		if (offer.reward_auxiliary_type() != PropType::Equipment || offer.reward_auxiliary_id() != tool) continue;
		auto sells = [&](const auto &shop) {
			return Util::ArrayContain(shop.type_para4(), offer.exchange_normal_id());
		};
		auto shop = std::ranges::find_if(CSV::part_respond_event_def::ms_table, sells);
		NodeRef place = shop == CSV::part_respond_event_def::ms_table.end()
		                    ? NodeRef()
		                    : See(Format("NewSceneMapPanel/Map/Objects/{0}", shop->id()));
		// Whoever trades it may not be on this map, so the next offer is tried.
		if (!place) continue;
		// Too little to pay with means one hunt and no trade in this call. With 1 of 3 he hunts,
		// and the trade comes in a later call, when the bag holds 3.
		if (Bag().GetPropCount(offer.need_auxiliary_type()[0], offer.need_auxiliary_id()[0]) <
		    offer.need_auxiliary_num()[0]) {
			NodeRef beast = Nearest([](const std::string &name) { return name.starts_with("Monster_"); });
			return beast && Hunt(player, beast);
		}
		if (!Expedition::GoTo(player, place) || !See("OutMapHunterShopPanel")) return Expedition::Answer(player);
		Pass(1);
		StayOn("OutMapHunterShopPanel");
		player.Note("trades for " + PropModule::GetPropName(PropType::Equipment, tool));
		// The shop's list goes by the id of the offer, while the search above matched
		// exchange_normal_id; the two are not interchangeable.
		Tap(Format("OutMapHunterShopPanel/Left/Viewport/Content/{0}", offer.id()));
		Tap("OutMapHunterShopPanel/Button");
		Tap("OutMapHunterShopPanel/Ret");
		return true;
	}
	return false;
}

/// Works at one of an event's things; without a tool for it he first gets one.
bool WorkAt(Player &player, int event) {
	constexpr int Knife = 20000, Prise = 12, FirstTool = 5011, EachTool = 1000; // axe, pickaxe, sickle
	auto *row = CSV::survive_instance_event::Get(event);
	NodeRef thing = ThingOf(event);
	if (!thing) return false;
	// Types 5, 6 and 7 give the tools 5011, 6011 and 7011. He trades as soon as the durability
	// left is below what the event needs, even if he still has such a tool.
	if (int type = OutMapUtil::GetEquipType(event);
	    type > 0 && OutMapUtil::GetAllEquipDurable(event) < row->need_durability())
		return TradeFor(player, row->event_type() == Prise ? Knife : FirstTool + (type - 5) * EachTool);
	bool isFish = bool(thing->Get<NewMap_2::FishController>());
	// Comes before the hunt, because TakeInHand can only turn to a harpoon that he already
	// carries.
	if (isFish && Bag().GetPropCount(PropType::Equipment, NewMap_2::MapItems::Harpoon) == 0) {
		constexpr int LeftAtTheLake = 702108;
		return ThingOf(LeftAtTheLake) ? Expedition::Visit(player, ThingOf(LeftAtTheLake))
		                              : TradeFor(player, NewMap_2::MapItems::Harpoon);
	}
	return isFish || thing->name.starts_with("Monster_") ? Hunt(player, thing) : Expedition::Visit(player, thing);
}

/// From whatever gives it there.
bool Gather(Player &player, int type, int id) {
	int map = PlayerData::GetHero()->MoveState.MapID;
	// Several events may drop the same thing. One that has nothing standing on the map makes
	// WorkAt return false, and the search goes on; the first that works ends it.
	for (const auto &event : CSV::survive_instance_event::ms_table) {
		auto *drop = event.survive_instance_id() == map ? CSV::drop_def::Find(event.drop_id()) : nullptr;
		for (int i = 0; drop && i < drop->item_id().size(); i++)
			if (drop->item_type()[i] == type && drop->item_id()[i] == id && WorkAt(player, event.id())) return true;
	}
	return false;
}

/// Draws the plan of a building by hand, or gets something that it takes.
bool DrawPlan(Player &player, int building) {
	constexpr int ByHand = 200000;
	for (const auto &recipe : CSV::device_make::ms_table) {
		if (recipe.make_device() != ByHand || recipe.disp_id() != building) continue;
		for (int i = 0; i < recipe.request_material_id().size(); i++) {
			int type = recipe.request_material_type()[i], id = recipe.request_material_id()[i];
			// Stops at the first material that is short, so each call fetches for one of them.
			// Only when the bag holds all of them does he reach the drawing, and the next call
			// finds the plan in PutUp.
			if (Bag().GetPropCount(type, id) < recipe.request_material_num()[i]) return Gather(player, type, id);
		}
		player.Note(Format("draws the plan of building {0}", building));
		Tap("OutMapMainPanel/LeftDown/Buttons/FabricationStand");
		Tap(Format("OutMapDrugHousePanel/Center/Left/Scroll View/Viewport/Content/{0}", recipe.id()));
		Tap("OutMapDrugHousePanel/Center/Right/Button");
		Tap("OutMapDrugHousePanel/Ret");
		return true;
	}
	return false;
}

/// The stone figures of the Cinder Path want to be touched in the order that their tablet tells.
bool TouchFigures(Player &player, int relic) {
	NodeRef figures = See(Format("NewSceneMapPanel/Map/Objects/{0}", relic));
	if (!figures || !Expedition::GoTo(player, figures) || !See("LavaRelic3Panel")) return false;
	player.Note("reads the tablet of the stone figures");
	Tap("LavaRelic3Panel/Content/ShitaiCounty");
	// The riddle has to be gone before the figures are touched.
	WaitFor([] { return !See("LavaRelic3Panel/Riddle"); }, 20);
	// The order is fixed here and not read from the tablet, so another riddle would need other
	// numbers.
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
	// A state beyond Done leaves nothing to do for this task, and LookAround turns to the things
	// that lie about.
	if (!row || Task().TaskState > MainTaskInfo::Done) return false;
	if (row->task_type() == Building) return PutUp(player, row->type_para2()) || DrawPlan(player, row->type_para2());
	if (row->task_type() == Relic) return TouchFigures(player, row->type_para1());
	// Asked before the hunt, and only while the beast has not been called, so that repeated calls
	// do not wake it again.
	if (row->type_para1() == LavaBeast && !NewMap_2::LavaMap::LavaRelicManager::Instance->IsCalledBoss)
		WakeBeast(player);
	return row->task_type() == Event && WorkAt(player, row->type_para1());
}

/// Until he has had enough. He goes to each thing once.
int LookAround(Player &player) {
	constexpr int Enough = 12;
	int found = 0;
	std::vector<std::string> seen;
	Eat(player);
	Sleep(player);
	Dress(player);
	// Twelve finds are enough, and the task is tried only in the first 36 turns. Later turns go to
	// unseen things alone. Each of these enters the list of seen names whether it brought
	// something or not, so the loop runs out even if every visit fails.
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
	// A used-up map only passes the turn on, and the next step tries the one after it. The returns
	// below leave the turn as it is, so the same map is tried again.
	if (!IsOpen(map)) return void(visits++);
	if (player.Recover() || !WorldMap::Enter(player)) return;
	player.Note(Format("sets out for map {0}", map));
	Tap("WorldMapPanel/Fog/4");
	Tap(Format("OutMapListPanel/Scroll View/Viewport/Content/{0}/GoBtn", map));
	if (See("OutChoosePetPanel")) {
		Tap("OutChoosePetPanel/Pets/Scroll View/Viewport/Content/0");
		Tap("OutChoosePetPanel/Go");
	}
	constexpr double LongestWay = 200;
	// A dialog ends the wait as well, since it may stand in the way of arriving.
	WaitFor([] { return Screens::IsExploring() || !Screens::TopDialog().empty(); }, LongestWay);
}

} // namespace

bool BeyondTheFog::IsOffered() {
	// Being out there counts as an offer by itself. Otherwise the pastime could be withdrawn in
	// the middle of a visit, when the last open map is used up.
	return IsUrgent() || (WorldRecords::IsPassed(MapIds::Storehouse) && std::ranges::any_of(InTurn, IsOpen));
}

bool BeyondTheFog::IsUrgent() { return bool(See("OutMapMainPanel")); }

bool BeyondTheFog::Play(Player &player) {
	if (!IsUrgent()) return SetOut(player), false;
	// The map is read before he looks around, because he may be elsewhere by the time it is noted.
	int map = PlayerData::GetHero()->MoveState.MapID, found = LookAround(player);
	visits++;
	player.Note(Format("has found {0} things on map {1}", found, map));
	if (See("OutMapMainPanel")) Screens::LeaveExploration();
	// Any find starts the count again: after visits with 0, 0, 5, 0, 0 and 0 finds, only the sixth
	// ends the evening's search. The count is cleared before the throw, so the next evening begins
	// with three fresh chances.
	hasHadEnough = found > 0 ? 0 : hasHadEnough + 1;
	if (hasHadEnough < int(std::size(InTurn))) return found > 0;
	hasHadEnough = 0;
	throw EnoughForToday("he finds nothing more beyond the fog");
}

// Only HandIn raises this count, so finds without a finished task do not reach the goal.
bool BeyondTheFog::IsGoalReached() { return tasks > 0; }
