/*
 * Ties three food IDs to the day on which the hero last ate each, and to the attribute each is
 * eaten for. The days lie in HeroInfo, and DayOf also decides what counts as a heart.
 */
#include "game/items/using/HeartFood.h"

#include "game/app/text/TimeFormat.h"
#include "game/items/PropType.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"

/// When one was last eaten; null for other food.
static int *DayOf(int food) {
	HeroInfo &hero = *PlayerData::GetHero();
	switch (food) {
	case 13: return &hero.EatRedHeartDay;
	case 14: return &hero.EatGreenHeartDay;
	case 15: return &hero.EatBlowHeartDay;
	default: return nullptr;
	}
}

bool HeartFood::Is(int Type, int ID) { return Type == PropType::Food && DayOf(ID); }

bool HeartFood::WasEatenToday(int ID) {
	const int *day = DayOf(ID);
	// A day of 0 means not eaten yet, so it never matches today.
	return day && *day != 0 && *day == TimeFormat::GetNowDay();
}

bool HeartFood::IsNeeded(int ID) {
	const HeroInfo &hero = *PlayerData::GetHero();
	switch (ID) {
	case 13: return hero.Hp < Hero::GetHeroAttrib(Attributes::Hp, true);
	case 14: return hero.Vigor < Hero::GetHeroAttrib(Attributes::Vigour, true);
	// Every ID but 13 and 14 is measured by food.
	default: return hero.Food < Hero::GetHeroAttrib(Attributes::Food, true);
	}
}

void HeartFood::NoteEaten(int ID) {
	if (int *day = DayOf(ID)) *day = TimeFormat::GetNowDay();
}
