#include "game/home/buildings/crafting/Recipe.h"
#include "game/save/PlayerData.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

/// The best that he can make of what he has, or else the simplest.
static int BestSnare() {
	constexpr int Simplest = 1, BestFirst[] = {1005, 3, 2};
	for (int snare : BestFirst) {
		auto *recipe = Judgement::RecipeOf({PropType::Snare, snare});
		if (Judgement::Owned({PropType::Snare, snare}) > 0 || (recipe && Recipe(*recipe).Materials().AreMet())) return snare;
	}
	return Simplest;
}

bool Trapping::IsOffered() { return bool(Companion::PlaceForSnare()); }

bool Trapping::Play(Player &player) {
	Companion::SetSnare(player, BestSnare());
	return !IsOffered();
}

bool Trapping::IsGoalReached() { return PlayerData::GetPetHouse().size() > 2; }
