/*
 * Draws one thing on the museum's map, fits it to its cells and tells single taps from double ones
 * for MuseumScene. Show sets size and scale before MoveTo, which needs both to centre the picture.
 */
#include "game/modes/museum/scene/PlacedView.h"

#include "engine/ui/Image.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/collection/MuseumPicture.h"
#include "game/modes/museum/scene/MuseumScene.h"

namespace Museum {

COMPONENT_NAME(PlacedView)

void PlacedView::Show(const PlaceObject &thing, Coordinate cell) {
	Ref<Image> image = node->Get<Image>();
	// A flag is as large as its cells allow.
	node->SetSize({float(thing.size_x * MuseumMapData::GridBoxX), float(thing.size_y * MuseumMapData::GridBoxY)});
	auto &museum = *Museum::Instance->museumViewData;
	ShowPicture(image, thing, thing.type == PlaceType::Decoration ? museum.GetFlag(thing.id) : nullptr);
	// Without a sprite the picture keeps the size of its cells set above.
	if (image->sprite) image->NativeSize();
	node->scale = {thing.scale, thing.scale, 1};
	MoveTo(thing, cell);
	SetColor(color); // the picture may be a new one
}

void PlacedView::MoveTo(const PlaceObject &thing, Coordinate cell) {
	Vec2 corner = MuseumMapData::GetCoordinateLeftDownPosition(cell);
	// Three cells of 40 give 120; a picture 100 wide at scale 0.8 takes 80, so it moves right by
	// 20. If it is wider than its cells, the room is negative and it juts out equally on both
	// sides.
	float room = float(thing.size_x * MuseumMapData::GridBoxX) - node->Size().x * thing.scale;
	node->SetLocalPos(corner + Vec2{room / 2, 0});
}

void PlacedView::SetColor(Color color) {
	this->color = color;
	TintPicture(node->Get<Image>(), color);
}

void PlacedView::Click(const PointerEvent &) {
	if (!info || !MuseumScene::Me) return;
	bool isSecond = lastClickTime >= 0 && Clock::Real() - lastClickTime < DoubleClick;
	// A second tap clears the time, so a quick third one starts a new pair. The first tap of a
	// pair has already been sent as a single one.
	lastClickTime = isSecond ? -1 : Clock::Real();
	isSecond ? MuseumScene::Me->doubleTapped(*this) : MuseumScene::Me->tapped(*this);
}

}
