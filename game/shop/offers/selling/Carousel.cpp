/*
 * Turns through a list of any length on a few cards that keep their names and places. A turn
 * slides the row by one card, then puts it back and refills the cards one entry further on. Arrows
 * call Turn, which starts Move; a drag goes through Follow and ends in Release, which turns or
 * slides back. Init must come first, as it makes the cards that Place and Refill look up by name.
 */
#include "game/shop/offers/selling/Carousel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/ui/gestures/ScrollItem.h"

#include <cmath>

COMPONENT_NAME(Carousel)

namespace {

constexpr float Spacing = 0.8f, Shrinks = 0.3f; ///< of a card's width
constexpr float Follows = 0.4f, LeastMove = 15;
constexpr float TurningDrag = 0.3f; ///< of the screen's width
constexpr float TurnSeconds = 1;

} // namespace

void Carousel::Init(int count, Filler fill) {
	this->count = count;
	this->fill = std::move(fill);
	front = 0;
	reach = count > 1 ? 2 : 0;
	ItemCells::Clear(At("Page"));
	for (int distance = reach; distance >= 0; distance--) {
		ItemCells::Add(At("Page"), AsText(distance));
		if (distance > 0) ItemCells::Add(At("Page"), AsText(-distance));
	}
	for (auto [arrow, step] : {std::pair{"Front", -1}, {"Next", 1}}) {
		At(arrow)->Show(count > 1);
		Find<Button>(arrow)->click.Set([this, step = step] { Turn(step); });
	}
	if (count > 1)
		node->Get<ScrollItem>()->Init([this](bool isDragging) { isDragging ? void(dragged = 0) : Release(); },
		                              [this](Vec3 offset) { Follow(offset.x / Canvas::Scale()); });
	Place(0);
	Refill();
}

void Carousel::Refill() {
	// Adding twice the count keeps the index from going below zero. A list of two with front 0
	// fills cards -2 to 2 with entries 0, 1, 0, 1, 0.
	for (int k = -reach; count > 0 && k <= reach; k++) fill(At(AsText(k)), (front + k + 2 * count) % count, k == 0);
}

void Carousel::Place(float moved) {
	shift = moved;
	for (int k = -reach; count > 0 && k <= reach; k++) {
		NodeRef card = At(AsText(k));
		// Half a card from the middle the size is 0.85; from one card on it stays at 0.7.
		float place = float(k) + shift, size = 1 - Shrinks * std::min(1.0f, std::abs(place));
		card->offset.x = place * Spacing * card->size.x;
		card->scale = {size, size, 1};
	}
}

void Carousel::Turn(int step) {
	if (!isMoving) Run(Move(step));
}

Task Carousel::Move(int step) {
	isMoving = true;
	// Starts from the present shift, so a turn after a drag goes on from where the finger left the
	// row.
	for (float done = std::abs(shift); done < 1; done += float(Clock::Step()) / TurnSeconds) {
		Place(float(-step) * done);
		co_await NextFrame();
	}
	front = (front + step + count) % count;
	isMoving = false;
	Place(0);
	Refill();
}

void Carousel::Follow(float offset) {
	// Offsets up to 37.5 are ignored, since 0.4 of that is the least move of 15.
	if (isMoving || std::abs(offset * Follows) <= LeastMove) return;
	dragged = offset;
	Place(std::clamp(offset * Follows / (Spacing * At("Page")->size.x), -1.0f, 1.0f));
}

void Carousel::Release() {
	if (isMoving) return;
	if (std::abs(dragged) > TurningDrag * Canvas::Size().x)
		Turn(dragged < 0 ? 1 : -1);
	else
		Place(0);
}

/// Hiding ends a turn where it began.
void Carousel::Hidden() {
	// Turn and Follow do nothing while this is set, so it must not outlast the turn.
	isMoving = false;
	Place(0);
}
