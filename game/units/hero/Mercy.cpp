#include "game/units/hero/Mercy.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/save/PlayerData.h"
#include "game/ui/GameLink.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "game/world/mainscreen/MainPanel.h"

#include <algorithm>
#include <utility>

namespace {

/// What only darkens the world behind a dialog hides nothing.
bool Hides(const Ref<Image> &image, Vec2 place) {
	constexpr float Solid = 0.9f;
	return image->node->Visible() && image->color.a >= Solid &&
	       image->Covers(image->node->ToWorld().Inverse().Apply(place));
}

/// Whether another screen lies over the main screen's bar of food, the lowest of the hero's three. A map without the
/// main screen shows how he is by itself.
bool BarsAreCovered() {
	if (!MainPanel::Me || GameLink::MainScreenIsCovered()) return false;
	if (MainPanel::Me->IsHide) return true;
	Vec3 bar = MainPanel::Me->node->At("UpLeft/Food")->WorldPos();
	return std::ranges::any_of(Canvas::Node()->Children(), [&](const NodeRef &panel) {
		return panel->Order() > MainPanel::Me->node->Order() &&
		       std::ranges::any_of(panel->All<Image>(), [&](auto &image) { return Hides(image, {bar.x, bar.y}); });
	});
}

bool SeesHowHeIs() { return !Screen::AnyOpen(&Screen::hidesHealth) && !BarsAreCovered(); }

} // namespace

bool Mercy::IsTooMuch(double healthBefore, double heavier) {
	constexpr double Unlucky = 1.5; // chance may make the next one worse
	double health = PlayerData::GetHero()->Hp;
	return health > 0 && health <= (healthBefore - health) * std::max(heavier, 1.0) * Unlucky;
}

bool Mercy::Spares(double harm) {
	constexpr int PainWakes = 11100, AboutToFall = 11101; // texts
	HeroInfo &hero = *PlayerData::GetHero();
	if (hero.Hp <= 0 || hero.Hp > harm) return false;
	bool wasAsleep = std::exchange(hero.heroState.IsSleep, false);
	if (!wasAsleep && !GameLink::StoryIsTold() && SeesHowHeIs()) return false;
	Toast(wasAsleep ? PainWakes : AboutToFall);
	return true;
}
