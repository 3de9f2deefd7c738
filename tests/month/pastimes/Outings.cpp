/*
 * Leads him and his pets against packs of monsters, one fight a visit. Without a living companion,
 * Play spends the visit on GatherCompany and returns false; otherwise he recovers, travels to the
 * scene of the pack and fights. The number of packs beaten decides which comes next and whether
 * the goal is reached.
 */
#include "game/items/PropType.h"
#include "game/modes/expedition/outing/TravelSlots.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "tables/instance_event_def.h"
#include "tables/monster_def.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

namespace {

// Only victories count, so after a defeat he meets the same pack again as long as the list stays
// the same.
int packsBeaten = 0;

/// One after the other, so that he sees them all.
const CSV::instance_event_def *NextPack() {
	std::vector<const CSV::instance_event_def *> packs;
	for (const auto &event : CSV::instance_event_def::ms_table)
		if (auto *kind = CSV::monster_def::Find(event.event_target());
		    kind && kind->monster_gather_id() != 0 && Judgement::IsThere(event))
			packs.push_back(&event);
	// The remainder starts the round again: with three packs and four victories, 4 % 3 = 1 gives
	// the second.
	return packs.empty() ? nullptr : packs[size_t(packsBeaten) % packs.size()];
}

bool HasCompany() {
	return std::ranges::any_of(TravelSlots(ScenarioType::外出场景).Pets(),
	                           [](auto &pet) { return pet->ID > 0 && pet->Hp > 0; });
}

/// At the door of his home, where everybody who comes along recovers.
void GatherCompany(Player &player) {
	constexpr ItemKind Biscuit{PropType::Material, 10080};
	constexpr int Provisions = 6;
	if (player.Obtain(Biscuit, Provisions) || player.GoTo(MapIds::Home)) return;
	Tap("HomeFunctionPanel/Export");
	TravelSlots slots(ScenarioType::外出场景);
	const char *pets = "OutChoosePetPanel/Pets/Scroll View/Viewport/Content/";
	// A pet is tapped only if as many are chosen already as its own number, 0 for the first. If
	// one tap does not raise that count, the later pets are left alone too.
	for (int pet = 0; See(pets + AsText(pet)) && !See("AdFunctionPanel"); pet++)
		if (slots.GetUpPetNum() == pet) Tap(pets + AsText(pet));
	player.Note(Format("sets out with {0} companions", slots.GetUpPetNum()));
	Tap("OutChoosePetPanel/Go");
}

} // namespace

bool Outings::IsOffered() { return !PlayerData::GetPetHouse().empty() && NextPack(); }

bool Outings::Play(Player &player) {
	// Play counts on IsOffered having found a pack, and uses it without another test.
	auto *pack = NextPack();
	if (!HasCompany()) return GatherCompany(player), false;
	if (player.Recover() || player.GoTo(pack->instance_id())) return false;
	if (!WaitFor([&] { return Screens::CanMeet(pack->id()); }, 5)) throw Interrupted("the pack is not to be seen");
	Screens::Meet(pack->id(), 1);
	// Read only now, so that fights on the way here do not pass for this one.
	int fights = player.fights;
	Formation::Fight(player, "OutMapSquarePanel", "SceneFightSettlePanel");
	packsBeaten += bool(See("SceneFightSettlePanel/Win"));
	return player.fights > fights;
}

bool Outings::IsGoalReached() { return packsBeaten > 0; }
