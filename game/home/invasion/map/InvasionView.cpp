/*
 * Puts the units of a run on the map and keeps them drawn in the right order. Begin clears the
 * node, adds defences, home buildings and pets, and starts a task that lets the monsters in as
 * BirthPoints schedules them. End stops that task and removes the units. The units are the
 * children of this node, and their tags say which layer they belong to; SetSibling sorts by these
 * tags and by height.
 */
#include "game/home/invasion/map/InvasionView.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Util.h"
#include "game/home/MapLatticeData.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/map/BirthPoints.h"
#include "game/home/invasion/map/UnitItems.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/home/invasion/units/PetAI.h"
#include "game/home/invasion/units/buildings/DefendBuildAI.h"
#include "game/home/invasion/units/buildings/HomeBuildAI.h"
#include "game/home/invasion/units/monsters/MonsterAI.h"
#include "game/units/MonsterInfo.h"
#include "game/units/Pet.h"
#include "tables/building_def.h"
#include "tables/monster_def.h"
#include "tables/pet_def.h"

#include <algorithm>

using namespace InvasionRecords;

/// The layers in which units are drawn, as tags of their nodes.
static constexpr const char *OnGround = "ground", *Walking = "monster", *OnTop = "pet";

/// What lies on the ground, then row by row from the top with a monster over a building, then the pets.
using Depth = std::tuple<bool, bool, float, bool>;
// Tuples compare from left to right, and false sorts before true. The height is negated so that
// units higher up are drawn first: a building at y 40 gives -40, a monster at y 10 gives -10, and
// the monster covers it.
static Depth DepthOf(const Node &unit) {
	return {unit.tag != OnGround, unit.tag == OnTop, -unit.LocalPos().y, unit.tag == Walking};
}

void InvasionView::Begin(Ref<BirthPoints> births) {
	// Stops the task and removes the units of an earlier run, so that the two cannot mix.
	End();
	// Has to be set before ResetInvasionPetList below, which does nothing while the view is
	// closed.
	isOpen = true;
	for (int i = 0; i < int(Defences().size()); i++) {
		auto build = Defences()[size_t(i)];
		if (build->Hp <= 0 || !Lattice::IsSound(*build)) continue;
		auto &row = *CSV::building_def::Find(build->ID);
		// Named after the place in Defences, so skipped buildings leave gaps in the numbers.
		NodeRef item = UnitItems::Add(node, Format("{0}_DefendBuild", i), build);
		if (BuildingType::LiesOnGround(row.building_type())) item->tag = OnGround;
		item->Add<DefendBuildAI>()->Init(build, row);
	}
	for (auto &[key, build] : Invasion().HomeBuildDic)
		UnitItems::Add(node, key + "_HomeBuild", build)->Add<HomeBuildAI>()->Init(build);
	ResetInvasionPetList();
	Run(InitMonsterList(births));
	SetSibling();
}

void InvasionView::End() {
	isOpen = false;
	// Without this, InitMonsterList would go on adding monsters to the emptied map.
	StopAll();
	for (const NodeRef &unit : node->Children()) unit->Show(false);
	Util::RemoveChildren(node);
}

void InvasionView::ResetInvasionPetList() {
	if (!isOpen) return;
	for (const NodeRef &unit : node->Children()) {
		if (unit->tag != OnTop) continue;
		// New pets take names such as "0_Pet" again; giving up the old name first keeps the
		// leaving item from being taken for its successor.
		unit->name = "Delete";
		unit->Show(false);
		unit->Remove();
	}
	const auto &pets = Invasion().PlacePetList, &phantoms = Invasion().PhantomsPetList;
	// The index counts all placed pets, also those on other maps, so a pet's name tells its place
	// in PlacePetList.
	for (int i = 0; i < int(pets.size()); i++)
		if (pets[size_t(i)]->MapID == Invasion().MapID) AddPet(pets[size_t(i)], Format("{0}_Pet", i));
	for (const auto &phantom : phantoms) phantom->Hp = 0; // they go with those that called them
}

void InvasionView::AddPet(const std::shared_ptr<Pet> &pet, std::string name) {
	if (!Lattice::IsSound(*pet)) return;
	NodeRef item = UnitItems::Add(node, std::move(name), pet);
	item->tag = OnTop;
	item->Add<PetAI>()->Init(pet, *CSV::pet_def::Find(pet->ID));
}

void InvasionView::AddMonster(const std::shared_ptr<MonsterInfo> &monster, int index) {
	// A monster without life or of unknown kind gets no unit. It is marked dead, so the list holds
	// no living monster that is absent from the map.
	if (monster->Hp < 1 || !CSV::monster_def::Get(monster->ID)) {
		monster->Hp = 0;
		monster->IsDead = true;
		return;
	}
	Cell saved = Lattice::CellOf(*monster), cell = MapLatticeData::RectifiesPosition(saved);
	if (cell != saved) ReportOnce(Format("Invader {0} cannot stand on cell {1}, {2}", monster->ID, saved.x, saved.y));
	// Written back before the item is made, because UnitItems::Add places it by the monster's own
	// cell.
	monster->x = cell.x;
	monster->y = cell.y;
	NodeRef item = UnitItems::Add(node, AsText(index), *monster);
	item->tag = Walking;
	item->Add<MonsterAI>()->Init(monster);
}

/// In a run that is taken up again, those that were on the map are back at once.
Task InvasionView::InitMonsterList(Ref<BirthPoints> births) {
	std::vector<BirthPoints::Entry> newcomers;
	for (const BirthPoints::Entry &entry : births->SetMonsterBirthDic()) {
		auto monster = Invaders()[size_t(entry.monster)];
		// Monsters already on the map, and dead ones, do not wait. They still pass through Enter,
		// or their point would go on counting them as waiting.
		if (!monster->IsIncarnate && monster->Hp > 0) {
			newcomers.push_back(entry);
			continue;
		}
		births->Enter(entry);
		AddMonster(monster, entry.monster);
	}
	for (const BirthPoints::Entry &entry : newcomers) {
		auto monster = Invaders()[size_t(entry.monster)];
		Cell start = births->Enter(entry);
		monster->x = start.x;
		monster->y = start.y;
		AddMonster(monster, entry.monster);
		// Waits only after entries that ask for it. Paused frames take nothing off the time left,
		// so a pause does not bring the next monster closer. A rate of 0 lets it follow at once.
		for (float left = entry.waitsAfter ? CurrentLevel()->monster_refresh_rate() : 0; left > 0;
		     left -= IsPaused() ? 0 : Clock::Step())
			co_await NextFrame();
	}
}

void InvasionView::Frame() {
	// Units move, so the order is renewed, but only after the game clock has advanced by 1 since
	// the last sorting.
	if (isOpen && Clock::Game() - SibingTime >= 1) SetSibling();
}

void InvasionView::SetSibling() {
	SibingTime = Clock::Game();
	std::vector<std::pair<Depth, NodeRef>> order;
	for (const NodeRef &unit : node->Children()) order.emplace_back(DepthOf(*unit), unit);
	// A stable sort keeps units of equal depth in their present order, so they do not swap places
	// from one sorting to the next.
	std::ranges::stable_sort(order, {}, [](auto &entry) { return entry.first; });
	// Goes upwards, so places below i are final already; units that stand right are not moved.
	for (int i = 0; i < int(order.size()); i++)
		if (node->Child(i) != order[size_t(i)].second) order[size_t(i)].second->SetOrder(i);
}
