/*
 * Scrolls the nearest Scroll above an entry just far enough to show it. An entry that is null or
 * stands in no Scroll is left alone.
 */
#include "game/ui/widgets/IntoView.h"

#include "engine/scene/Scene.h"
#include "engine/ui/Scroll.h"

#include <algorithm>

void BringIntoView(const NodeRef &entry) {
	NodeRef list = entry ? entry->Parent() : NodeRef();
	while (list && !list->Get<Scroll>()) list = list->Parent();
	if (!list) return;
	// A newly filled list has to be arranged before its boxes are measured.
	Scene::Arrange();
	auto scroll = list->Get<Scroll>();
	NodeRef content = scroll->Content(), window = content->Parent();
	Rect all = content->Box(), own = entry->Box();
	// The entry's upper left corner, in the content's own coordinates.
	Vec2 corner = content->ToWorld().Inverse().Apply(entry->ToWorld().Apply({own.x, own.y + own.h}));
	auto moved = [](float position, float hidden, float before, float size, float seen) {
		// Works in units, then goes back to a fraction. With 700 hidden, 300 seen and an entry of
		// 100 at 600, position 0 becomes 400 / 700. For an entry larger than the window its
		// beginning wins.
		return hidden <= 0 ? position : std::min(std::max(position * hidden, before + size - seen), before) / hidden;
	};
	Vec2 position = scroll->Position(), seen = window->Size();
	scroll->SetPosition({moved(position.x, all.w - seen.x, corner.x - all.x, own.w, seen.x),
	                     1 - moved(1 - position.y, all.h - seen.y, all.y + all.h - corner.y, own.h, seen.y)});
}
