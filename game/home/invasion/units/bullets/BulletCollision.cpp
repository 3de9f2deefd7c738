/*
 * Finds the monsters that a bullet's turned box sweeps over within one step. On each axis it works
 * out during which part of the step the two shadows overlap; the boxes meet only if those parts
 * share a moment. Touched applies this to living, visible monsters and sorts them by that moment.
 */
#include "game/home/invasion/units/bullets/BulletCollision.h"

#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/units/AIModule.h"
#include "game/home/invasion/units/monsters/MonsterBody.h"

#include <algorithm>
#include <cmath>

static float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }

/// Two boxes overlap while their shadows do on all four of their axes.
std::optional<float> BulletCollision::Touches(Rect box) const {
	Vec2 across{-direction.y, direction.x};
	float enters = 0, leaves = 1;
	for (Vec2 axis : {Vec2{1, 0}, Vec2{0, 1}, direction, across}) {
		// Half of both shadows together: a bullet 20 long flying right and a box 40 wide give 30
		// on the x axis.
		float reach = (std::abs(Dot(direction, axis)) * size.x + std::abs(Dot(across, axis)) * size.y +
		               std::abs(axis.x) * box.w + std::abs(axis.y) * box.h) /
		              2;
		float gap = Dot(box.Center() - from, axis), pace = Dot(step, axis);
		// With no motion along this axis the gap stays as it is: it either parts the boxes for the
		// whole step or sets no limit. This also avoids a division by zero.
		if (pace == 0) {
			if (std::abs(gap) > reach) return {};
			continue;
		}
		// With gap 50, reach 30 and pace 40 the shadows meet at 0.5 and part at 2, beyond the
		// step's end. A negative pace swaps the two, hence the min and max.
		float one = (gap - reach) / pace, other = (gap + reach) / pace;
		enters = std::max(enters, std::min(one, other));
		leaves = std::min(leaves, std::max(one, other));
		if (enters > leaves) return {};
	}
	return enters;
}

Records<MonsterInfo> BulletCollision::Touched() const {
	std::vector<std::pair<float, Invader>> met;
	for (const Invader &monster : InvasionRecords::Invaders()) {
		auto body = monster->IsShow && monster->Hp > 0 ? MonsterBody::Of(monster) : nullptr;
		auto box = body ? body->HitBox() : std::nullopt;
		if (auto when = box ? Touches(*box) : std::nullopt) met.emplace_back(*when, monster);
	}
	std::ranges::stable_sort(met, {}, [](auto &one) { return one.first; });
	Records<MonsterInfo> monsters;
	for (auto &[when, monster] : met) monsters.push_back(monster);
	return monsters;
}
