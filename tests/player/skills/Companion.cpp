// Catching a companion, and keeping it.
#include "engine/base/Texts.h"
#include "game/home/buildings/crafting/Recipe.h"
#include "game/pets/growth/PetFeeding.h"
#include "game/pets/growth/levelup/PetLevelUp.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/pets/snares/SnareSlots.h"
#include "game/pets/widgets/PetGrid.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "tables/pet_def.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

// Catches companions with snares and keeps the one he has strong and fed. SetSnare asks
// PlaceForSnare for a scene and slot, travels there and lays the snare; AwaitCatch passes the time
// until something is in it. LookAfter does one thing for the companion at each call and tells
// whether it did, so it has to be called again until it returns false. The screens for one pet are
// reached through OpenListAt, which finds it by its UnitID.
static void OpenList() {
	if (!See("MainPanel/RightDown/List2/PetList")) Tap("MainPanel/RightDown/Pet");
	Tap("MainPanel/RightDown/List2/PetList");
}

/// Opens it with that one chosen.
static void OpenListAt(const Pet &pet) {
	OpenList();
	auto pets = BuddyCabinListPanel::Me->node->Find<PetGrid>("Pets")->Pets();
	auto place = std::ranges::find(pets, pet.UnitID, &Pet::UnitID) - pets.begin();
	// The first place needs no tap. A pet that is not in the grid gives the size, say 3 among
	// three pets, and is not tapped either.
	if (place > 0 && place < int(pets.size()))
		Tap(Format("BuddyCabinListPanel/Pets/Scroll View/Viewport/Content/{0}", place));
}

// Gives the scene and the index of the slot there; an onlyScene of 0 allows every scene he has
// passed. An occupied slot counts when its snare is ready, an empty one only while fewer snares
// are set than he may have.
std::optional<std::pair<int, size_t>> Companion::PlaceForSnare(int onlyScene) {
	bool mayHaveMore = SnareSlots::CountSet() < PetSnares::GetSnaresMaxNum();
	for (int scene : WorldRecords::Progress().PassSceneID) {
		if (onlyScene && scene != onlyScene) continue;
		auto slots = SnareSlots::Of(scene);
		for (size_t i = 0; i < slots.size(); i++) {
			auto set = SnareSlots::Find(slots[i].trapID);
			if (slots[i].IsOpen() && (set ? SnareSlots::IsReady(*set) : mayHaveMore)) return std::pair(scene, i);
		}
	}
	return {};
}

int Companion::BestSnare() {
	constexpr int Simplest = 1, BestFirst[] = {1005, 3, 2};
	for (int snare : BestFirst) {
		auto *recipe = Judgement::RecipeOf({PropType::Snare, snare});
		// A snare he could make now is as good as one in the bag, because SetSnare obtains it
		// first.
		if (Judgement::Owned({PropType::Snare, snare}) > 0 || (recipe && Recipe(*recipe).Materials().AreMet()))
			return snare;
	}
	return Simplest;
}

void Companion::SetSnare(Player &player, int snare, int scene) {
	// The snare comes before the place: obtaining it can take several calls, and the slots may
	// change meanwhile.
	if (player.Obtain({PropType::Snare, snare}, 1)) return;
	auto place = PlaceForSnare(scene);
	if (!place) throw EnoughForToday("all his snares are out");
	if (player.GoTo(place->first)) return;
	player.Note("sets a snare");
	Tap("SceneMapPanel/FunctionBtn/Snares");
	Tap(Format("BuddyCabinCapturePanel/Slots/{0}", place->second));
	// A slot with a ready snare shows the catch instead of the choice of snares, so a new snare
	// has to wait for another call.
	if (!See("BuddyCabinSnaresPanel")) return; // he sees what he has caught
	Tap(Format("BuddyCabinSnaresPanel/Scroll View/Viewport/Content/{0}", snare));
	Tap("BuddyCabinSnaresPanel/True");
}

void Companion::AwaitCatch(Player &player) {
	// GoTo is false once he is there, and from then on he lingers.
	if (!player.GoTo(MapIds::FirstScene)) player.Linger("the snare");
}

void Companion::Strengthen(Player &player, const std::shared_ptr<Pet> &pet) {
	player.Note("strengthens a companion");
	OpenListAt(*pet);
	Tap("BuddyCabinListPanel/Details/Strengthen");
	Tap("BuddyCabinStrengthenPanel/Buttons/LvMax");
	Tap("BuddyCabinStrengthenPanel/MaxUI/True");
}

void Companion::AddStar(Player &player, const std::shared_ptr<Pet> &pet) {
	player.Note("gives a companion a star");
	OpenListAt(*pet);
	Tap("BuddyCabinListPanel/Details/AddStar");
	Tap("BuddyCabinAddStarPanel/True");
}

bool Companion::LookAfter(Player &player) {
	constexpr int Hungry = 60, ForAWeek = 8;
	if (PlayerData::GetPetHouse().empty()) return false;
	auto pet = PetData::GetFightPet();
	if (!pet || pet->ID == 0) {
		player.Note("takes his companion along");
		OpenList();
		Tap("BuddyCabinListPanel/Details/FramUp");
		return true;
	}
	// Levels come before food, so a hungry companion that can rise is strengthened first and fed
	// at a later call.
	if (PetLevelUp::ToMax(*pet).levels > 0) return Strengthen(player, pet), true;
	// The cast keeps the fraction: 45 of a load of 100 is 0.45, where whole numbers would give 0.
	// The lowest share is kept before he feeds it.
	player.leastFeed = std::min(player.leastFeed, double(pet->FoodValue) / CSV::pet_def::Get(pet->ID)->food_load());
	if (pet->FoodValue > Hungry) return false;
	// Without fodder this call only sets about getting some; the feeding follows when it is at
	// hand.
	if (PetFeeding::FodderAtHand(*pet) == 0) return player.Obtain(PetFeeding::Fodder(*pet), ForAWeek);
	player.Note("feeds his companion");
	OpenListAt(*pet);
	Tap("BuddyCabinListPanel/Details/Feed");
	Tap("PetFeedPanel/Count/Max");
	Tap("PetFeedPanel/True");
	return true;
}
