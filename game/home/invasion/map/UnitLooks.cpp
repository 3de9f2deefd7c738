/*
 * Moves and colours the parts of a map item by comparing this frame's place and life fill with
 * those kept from the last one. LateFrame runs the waddle and the flinch on every call, and the
 * dust only once the picture is hidden. Each effect keeps its own progress, advanced by distance
 * walked or by the clock's step.
 */
#include "game/home/invasion/map/UnitLooks.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"

#include <algorithm>
#include <cmath>

COMPONENT_NAME(UnitLooks)

void UnitLooks::Created() {
	picture = At("Image");
	life = Find<Image>("Hp/Image");
	if (NodeRef dust = node->Child("Puff")) puff = dust->Get<Image>();
	bar = At("Hp");
}

void UnitLooks::LateFrame() {
	if (hidesFullBar) bar->scale.y = life->fill.amount < 1 ? 1 : 0;
	Waddle();
	Flinch();
	if (puff && !picture->Shown()) Puff();
}

void UnitLooks::Waddle() {
	constexpr float Sway = 7, StepsToAUnit = 0.22f, DegreesASecond = 40;
	Vec2 place = node->LocalPos();
	float way = Distance(std::exchange(lastPlace, place), place), &angle = picture->angles.z;
	bool isWalking = way > 0 && way < picture->size.x / 2; // more is a jump to its first cell
	walked += way;
	angle =
	    isWalking ? Sway * std::sin(walked * StepsToAUnit) : MoveTowards(angle, 0.0f, DegreesASecond * Clock::Step());
}

void UnitLooks::Flinch() {
	constexpr float Seconds = 0.2f, Squash = 0.14f;
	bool isHurt = std::exchange(lastLife, life->fill.amount) > life->fill.amount;
	// A wound sets this to 1, which squashes the picture to 0.86 of its height, and 0.2 seconds
	// bring it back.
	flinch = isHurt ? 1 : std::max(flinch - Clock::Step() / Seconds, 0.0f);
	picture->scale.y = 1 - Squash * flinch;
}

void UnitLooks::Puff() {
	constexpr float Seconds = 0.6f, FirstSize = 0.6f;
	puffed = std::min(puffed + Clock::Step() / Seconds, 1.0f);
	puff->node->Show(puffed < 1);
	puff->node->scale.x = puff->node->scale.y = FirstSize + std::sqrt(puffed) * (1.2f - FirstSize);
	puff->color.a = 1 - puffed * puffed;
}
