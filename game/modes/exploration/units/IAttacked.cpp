/*
 * Finds which units a missile or a blast reaches. Both searches walk the map's objects, pass over
 * units that cannot be hit or have no box, and test the rest by their pictures' boxes.
 */
#include "game/modes/exploration/units/IAttacked.h"

#include "game/home/invasion/units/bullets/BulletCollision.h"
#include "game/modes/exploration/NewSceneMapPanel.h"

#include <algorithm>

namespace NewMap_2 {

Rect IAttacked::HitBox() const {
	NodeRef picture;
	for (const char *name : {"Unit", "Image", "Icon"})
		if (!picture) picture = node->Child(name);
	// The empty box has width 0, which ForEachUnit takes as nothing to hit.
	if (!picture || !node->Visible() || node->scale == Vec3()) return {};
	Matrix place = node->ToParent() * picture->ToParent();
	Rect box = picture->Box();
	// A mirrored picture swaps its corners, so they are sorted: x from 40 to -60 becomes x -60,
	// width 100.
	Vec2 one = place.Apply({box.x, box.y}), other = place.Apply({box.x + box.w, box.y + box.h});
	return {std::min(one.x, other.x), std::min(one.y, other.y), std::abs(one.x - other.x), std::abs(one.y - other.y)};
}

template<class Action> static void ForEachUnit(Action action) {
	if (!NewSceneMapPanel::Me) return;
	for (NodeRef thing : NewSceneMapPanel::Me->Objects()->Children())
		if (auto unit = thing->Get<IAttacked>(); unit && unit->CanBeHit())
			if (Rect box = unit->HitBox(); box.w > 0) action(unit, box);
}

std::vector<Ref<IAttacked>> IAttacked::Along(const BulletCollision &flight) {
	std::vector<std::pair<float, Ref<IAttacked>>> met;
	ForEachUnit([&](const Ref<IAttacked> &unit, Rect box) {
		if (auto when = flight.Touches(box)) met.emplace_back(*when, unit);
	});
	// Only the times are compared; units met at the same moment keep their order on the map.
	std::ranges::stable_sort(met, {}, [](auto &one) { return one.first; });
	std::vector<Ref<IAttacked>> units;
	for (auto &[when, unit] : met) units.push_back(unit);
	return units;
}

std::vector<Ref<IAttacked>> IAttacked::Within(Vec2 middle, float radius) {
	std::vector<Ref<IAttacked>> units;
	ForEachUnit([&](const Ref<IAttacked> &unit, Rect box) {
		// The box's point nearest to the middle decides, so a circle that merely touches an edge
		// counts.
		Vec2 nearest{std::clamp(middle.x, box.x, box.x + box.w), std::clamp(middle.y, box.y, box.y + box.h)};
		if (Distance(middle, nearest) <= radius) units.push_back(unit);
	});
	return units;
}

} // namespace NewMap_2
