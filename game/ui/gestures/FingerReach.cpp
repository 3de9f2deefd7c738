#include "game/ui/gestures/FingerReach.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

#include <algorithm>

COMPONENT_NAME(FingerReach)

bool FingerReach::Covers(Vec2 point) {
	constexpr float Far = 12, Aslant = 8.5f; // canvas units
	static constexpr Vec2 Ways[] = {{Far, 0},         {-Far, 0},         {0, Far},          {0, -Far},
	                                {Aslant, Aslant}, {-Aslant, Aslant}, {Aslant, -Aslant}, {-Aslant, -Aslant}};
	auto image = node->Get<Image>();
	return image && std::ranges::any_of(Ways, [&](Vec2 way) { return image->Covers(point + way); }) &&
	       !IsOnAnother(point);
}

bool FingerReach::IsOnAnother(Vec2 point) const {
	NodeRef object = node->Parent(), objects = object ? object->Parent() : NodeRef();
	if (!objects) return false;
	Vec2 place = node->ToWorld().Apply(point);
	return std::ranges::any_of(objects->Children(), [&](const NodeRef &other) {
		if (other == object || !other->Shown() || other->scale.x == 0) return false;
		return std::ranges::any_of(other->All<Image>(), [&](const auto &image) {
			return image->node->Visible() && image->Covers(image->node->ToWorld().Inverse().Apply(place));
		});
	});
}
