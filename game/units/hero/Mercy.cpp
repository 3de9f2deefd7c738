#include "game/units/hero/Mercy.h"

#include "game/save/PlayerData.h"
#include "game/ui/GameLink.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"

#include <utility>

bool Mercy::IsTooMuch(double healthBefore) {
	constexpr double Unlucky = 1.5; // the next one may hit harder
	double health = PlayerData::GetHero()->Hp;
	return health > 0 && health <= (healthBefore - health) * Unlucky;
}

bool Mercy::Spares(double harm) {
	constexpr int PainWakes = 11100, AboutToFall = 11101; // texts
	HeroInfo &hero = *PlayerData::GetHero();
	if (hero.Hp <= 0 || hero.Hp > harm) return false;
	bool wasAsleep = std::exchange(hero.heroState.IsSleep, false);
	if (!wasAsleep && !GameLink::StoryIsTold() && !Screen::AnyOpen(&Screen::hidesHealth)) return false;
	Toast(wasAsleep ? PainWakes : AboutToFall);
	return true;
}
