#include "engine/base/Texts.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/entry/MapEntry.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/save/GameInfoData.h"
#include "game/units/Attributes.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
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
int visits = 0, finds = 0;
int hasHadEnough = 0; ///< visits in a row that brought nothing

bool IsOpen(int map) { return !MapEntry::IsUsedUp(*OutMapUtil::GetOutMapData(map)); }

/// The nearest of those that he has not been to on this visit.
NodeRef NextThing(const std::vector<std::string> &seen) {
	NodeRef nearest;
	auto away = [](const NodeRef &thing) {
		return Distance(Vec2(thing->LocalPos()), NewMap_2::RoleController::Me->GetDownLocalPosition());
	};
	for (const NodeRef &thing : NewMap_2::NewSceneMapPanel::Me->Objects()->Children())
		if (thing->name.ends_with("_Event") && thing->Visible() && !std::ranges::count(seen, thing->name) &&
		    (!nearest || away(thing) < away(nearest)))
			nearest = thing;
	return nearest;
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

/// Until he has had enough. He goes to each thing once.
int LookAround(Player &player) {
	constexpr int Enough = 12;
	int found = 0;
	std::vector<std::string> seen;
	Eat(player);
	Sleep(player);
	Dress(player);
	while (found < Enough && IsFit() && See("OutMapMainPanel")) {
		NodeRef thing = NextThing(seen);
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
	finds += found;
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

bool BeyondTheFog::IsGoalReached() { return finds > 0; }
