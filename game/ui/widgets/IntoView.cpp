#include "game/ui/widgets/IntoView.h"

#include "engine/scene/Scene.h"
#include "engine/ui/Scroll.h"

#include <algorithm>

void BringIntoView(const NodeRef &entry) {
	NodeRef list = entry ? entry->Parent() : NodeRef();
	while (list && !list->Get<Scroll>()) list = list->Parent();
	if (!list) return;
	Scene::Arrange();
	auto scroll = list->Get<Scroll>();
	NodeRef content = scroll->Content(), window = content->Parent();
	Rect all = content->Box(), own = entry->Box();
	float top = content->ToWorld().Inverse().Apply(entry->ToWorld().Apply({own.x, own.y + own.h})).y;
	float above = all.y + all.h - top, seen = window->Size().y, hidden = all.h - seen;
	if (hidden <= 0) return;
	float moved = std::min(std::max((1 - scroll->Position().y) * hidden, above + own.h - seen), above);
	scroll->SetPosition({0, 1 - moved / hidden});
}
