/*
 * Keeps the pictures of the things on the map and finds them again by the address of their
 * PlacedInfo. ShowAll builds them for the whole layout, while Add and Remove change single ones,
 * and all of them draw through Preview. What covers what follows from the order of the nodes
 * within two lists, one for the ground and one for the rest. The scene also turns places on the
 * screen into cells and shows which areas are locked.
 */
#include "game/modes/museum/scene/MuseumScene.h"

#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/grid/MuseumAreaUnlockPanel.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumScene)

void MuseumScene::Created() {
	for (int area = 1; area <= MuseumFixedObstacle::Areas; area++)
		At("Areas/" + AsText(area))->Find<Button>("Button")->click.Set([area] {
			if (auto panel = Open<MuseumAreaUnlockPanel>()) panel->Init(area);
		});
}

NodeRef MuseumScene::ListOf(const PlaceObject &thing) const {
	return At(thing.IsGround() ? "DecorationGroundList" : "DecorationAndElementList");
}

/// Those behind come first, and of one row the left ones.
static bool IsBehind(const Node &a, const Node &b) {
	// A larger y is further up and so behind: (5, 200) comes before (2, 100), and (2, 100) before
	// (5, 100).
	Vec2 first = a.LocalPos(), second = b.LocalPos();
	return first.y != second.y ? first.y > second.y : first.x < second.x;
}

void MuseumScene::ShowAll() {
	views.clear();
	for (const char *list : {"DecorationGroundList", "DecorationAndElementList"}) Util::RemoveChildren(At(list));
	Records<PlacedInfo> all;
	for (PlaceType type : placeTypes)
		std::ranges::copy(Museum::Instance->museumViewData->Placed(type), std::back_inserter(all));
	// Views are made in this order, back to front, so no Reorder is needed for each of them.
	std::ranges::stable_sort(all, [](auto &a, auto &b) { return a->y != b->y ? a->y > b->y : a->x < b->x; });
	for (auto &info : all)
		if (auto thing = info->Row()) (views[info.get()] = Preview(*thing, info->Cell()))->info = info;
}

void MuseumScene::Add(const std::shared_ptr<PlacedInfo> &info) {
	auto thing = info->Row();
	if (!thing) return;
	Ref<PlacedView> view = Preview(*thing, info->Cell());
	view->info = info;
	views[info.get()] = view;
	// The new node has to be sorted in among those already there, which ShowAll avoids by sorting
	// first.
	Reorder(*view);
}

void MuseumScene::Remove(const std::shared_ptr<PlacedInfo> &info) {
	if (Ref<PlacedView> view = ViewOf(info)) view->node->Remove();
	views.erase(info.get());
}

void MuseumScene::RedrawGrown() {
	for (auto &[info, view] : views) {
		// The view can be gone although its entry is still here, so it is tested before use.
		if (info->type != PlaceType::Decoration || !view) continue;
		if (MuseumFlags::IsFlagDecoration(info->ID) || MuseumCollection::IsShowroomDecoration(info->ID))
			view->Show(*info->Row(), info->Cell());
	}
}

Ref<PlacedView> MuseumScene::ViewOf(const std::shared_ptr<PlacedInfo> &info) const {
	auto found = views.find(info.get());
	return found == views.end() ? Ref<PlacedView>() : found->second;
}

Ref<PlacedView> MuseumScene::Preview(const PlaceObject &thing, Coordinate cell) {
	NodeRef item = At("ObjectItem")->Clone(ListOf(thing));
	item->Show(true);
	item->name = AsText(thing.id);
	Ref<PlacedView> view = item->Get<PlacedView>();
	// The info stays empty here, and PlacedView ignores clicks on such a view until Add or ShowAll
	// fills it in.
	view->Show(thing, cell);
	return view;
}

void MuseumScene::Reorder(const PlacedView &view) {
	auto isBehind = [&](const NodeRef &other) { return other != view.node && IsBehind(*other, *view.node); };
	// The number of siblings behind the view is its index: with three behind it, it becomes the
	// fourth child.
	view.node->SetOrder(int(std::ranges::count_if(view.node->Parent()->Children(), isBehind)));
}

void MuseumScene::Tint(Color color) {
	for (auto &[info, view] : views)
		if (view) view->SetColor(color);
}

void MuseumScene::ShowGrid(bool isShown) {
	for (const char *picture : {"Grid", "FixedObstacles", "Areas"}) At(picture)->Show(isShown);
	// The mark of an area that is already unlocked must be hidden again after the whole group is
	// shown.
	if (isShown) ShowArea();
}

void MuseumScene::ShowArea() {
	for (int area = 1; area <= MuseumFixedObstacle::Areas; area++)
		At("Areas/" + AsText(area))->Show(!MuseumPlacing::IsAreaUnlocked(area));
}

void MuseumScene::KeepButtons(float zoom) {
	for (int area = 1; area <= MuseumFixedObstacle::Areas; area++)
		At("Areas/" + AsText(area))->At("Button")->scale = {1 / zoom, 1 / zoom, 1};
}

Coordinate MuseumScene::CellAt(Vec2 screen) const {
	// Takes off the map's offset, then its scale: a canvas x of 300 with the map at 100 and scale
	// 2 is 100 on the map.
	Vec2 onMap = (Canvas::FromScreen(screen) - Vec2(node->LocalPos())) / node->scale.x;
	return MuseumMapData::GetBoxCoordinate(onMap);
}

}
