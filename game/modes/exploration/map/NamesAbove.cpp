#include "game/modes/exploration/map/NamesAbove.h"

#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/map/Destination.h"

#include <cmath>

namespace NewMap_2 {

COMPONENT_NAME(NamesAbove)

/// No name lies over the hero.
static bool IsBehindHero(Vec3 name) {
	constexpr float HalfWidth = 110, Feet = -30, Head = 90;
	if (!RoleController::Me) return false;
	Vec3 hero = RoleController::Me->node->LocalPos();
	return std::abs(name.x - hero.x) < HalfWidth && name.y > hero.y + Feet && name.y < hero.y + Head;
}

void NamesAbove::DrawEnd(Painter &painter, const Matrix &place) {
	for (const NodeRef &item : node->Children()) {
		if (!item->Visible() || item->scale.x == 0) continue;
		for (const char *part : {"Num", "Info"}) // of an event, and of a widget
			if (NodeRef name = item->Child(part);
			    name && name->Shown() && !IsBehindHero(item->LocalPos() + name->LocalPos()))
				Scene::Draw(painter, place * item->ToParent(), *name);
	}
}

Ref<Destination> NamesAbove::Named(Vec2 place) const {
	for (const NodeRef &item : node->Children())
		for (const char *part : {"Num", "Info/Name"})
			if (NodeRef name = item->Child(part); name && name->Visible() && item->scale.x != 0 &&
			                                      name->Box().Contains(name->ToWorld().Inverse().Apply(place)))
				if (auto thing = item->Get<Destination>()) return thing;
	return {};
}

} // namespace NewMap_2
