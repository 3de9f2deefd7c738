#include "game/ui/gestures/FingerReach.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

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

/// What is scaled to nothing, because it is yet to come or makes way for the hero, lies under no finger.
template<class Covers> static bool IsOn(Node &part, Vec2 place, Covers covers) {
	Matrix toWorld = part.ToWorld();
	bool isFlat = toWorld.a * toWorld.d == toWorld.b * toWorld.c;
	return part.Visible() && !isFlat && covers(toWorld.Inverse().Apply(place));
}

/// A name is a thing of its own: the map knows whose it is.
bool FingerReach::IsOnAnother(Vec2 point) const {
	NodeRef object = node->Parent(), objects = object ? object->Parent() : NodeRef();
	if (!objects) return false;
	Vec2 place = node->ToWorld().Apply(point);
	auto isOnName = [&](const Ref<Text> &name) {
		return IsOn(*name->node, place, [&](Vec2 at) { return name->node->Box().Contains(at); });
	};
	auto isOnPicture = [&](const Ref<Image> &image) {
		return IsOn(*image->node, place, [&](Vec2 at) { return image->Covers(at); });
	};
	return std::ranges::any_of(objects->Children(), [&](const NodeRef &other) {
		return std::ranges::any_of(other->All<Text>(), isOnName) ||
		       (other != object && std::ranges::any_of(other->All<Image>(), isOnPicture));
	});
}
