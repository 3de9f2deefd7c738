#include "game/modes/exploration/map/NamesAbove.h"

#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/map/Destination.h"

#include <cmath>

namespace NewMap_2 {

COMPONENT_NAME(NamesAbove)

static constexpr const char *Names[] = {"Num", "Info"}; ///< of an event, and of a widget

/// Whether a name covers him or the sign over his head: by that much more than its edge.
static bool CoversHero(const Node &item, const Node &name, float byMore) {
	constexpr float Feet = -30, Head = 90, Sign = 125;
	if (!RoleController::Me) return false;
	Node &hero = *RoleController::Me->node;
	NodeRef part = name.Child("Name"); // of a widget
	float width = (part ? *part : name).Size().x;
	Vec3 from = item.LocalPos() + name.LocalPos() - hero.LocalPos();
	return std::abs(from.x) < width / 2 - byMore && from.y > Feet && from.y < (hero.At("Icon")->Shown() ? Sign : Head);
}

/// Behind him a name shows from behind him. Before him it would lie over him, so it is gone as long as he stands there.
void NamesAbove::LateFrame() {
	constexpr float Edge = 12;
	for (const NodeRef &item : node->Children()) {
		bool isBeforeHero = RoleController::Me && item->LocalPos().y < RoleController::Me->node->LocalPos().y;
		for (const char *part : Names)
			if (NodeRef name = item->Child(part); name && name->Shown())
				name->scale = isBeforeHero && CoversHero(*item, *name, Edge) ? Vec3() : Vec3(1, 1, 1);
	}
}

void NamesAbove::DrawEnd(Painter &painter, const Matrix &place) {
	constexpr float Beside = -20;
	for (const NodeRef &item : node->Children()) {
		if (!item->Visible() || item->scale.x == 0) continue;
		for (const char *part : Names)
			if (NodeRef name = item->Child(part); name && name->Shown() && !CoversHero(*item, *name, Beside))
				Scene::Draw(painter, place * item->ToParent(), *name);
	}
}

/// A name that has made way for him is nowhere.
Ref<Destination> NamesAbove::Named(Vec2 place) const {
	for (const NodeRef &item : node->Children())
		for (const char *part : Names) {
			NodeRef above = item->Child(part);
			if (!above || item->scale.x == 0 || above->scale.x == 0) continue;
			NodeRef name = above->Child("Name") ? above->Child("Name") : above;
			if (!name->Visible() || !name->Box().Contains(name->ToWorld().Inverse().Apply(place))) continue;
			if (auto thing = item->Get<Destination>()) return thing;
		}
	return {};
}

} // namespace NewMap_2
