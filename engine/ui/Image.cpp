/*
 * Draws a sprite, or a plain area without one, and decides which taps hit it. Drawing and tapping
 * share PictureBox, so both agree on where the picture lies.
 */
#include "engine/ui/Image.h"

#include "engine/base/Texts.h"
#include "engine/draw/FrameParts.h"
#include "engine/draw/Pictures.h"
#include "engine/scene/Node.h"
#include "engine/ui/Control.h"

void Image::NativeSize() {
	if (sprite) node->SetSize(sprite->Size());
}

void Image::Show(std::string_view path) { sprite = Pictures::Get(path); }

Rect Image::PictureBox() const {
	Rect box = node->Box();
	if (!sprite || !(keepAspect || cover)) return box;
	Vec2 own = sprite->Size();
	if (own.x <= 0 || own.y <= 0) return box;
	float wide = box.w / own.x, high = box.h / own.y;
	// In a box of 200 × 100 a picture of 50 × 50 could grow by 4 or by 2: keepAspect takes 2 and
	// leaves the sides empty, cover takes 4 and reaches 50 over the top and the bottom. If both
	// are set, cover wins.
	float scale = cover ? std::max(wide, high) : std::min(wide, high);
	Vec2 middle = box.Center(), size = own * scale;
	return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}

bool Image::Covers(Vec2 point) {
	Rect box = PictureBox();
	if (!hit || !box.Contains(point)) return false;
	if (hitAlpha <= 0 || !sprite || !sprite->texture) return true;
	Vec2 own = sprite->Size();
	float x = (point.x - box.x) / box.w * own.x + sprite->outside.left;
	float y = (point.y - box.y) / box.h * own.y + sprite->outside.bottom;
	// Alpha in the texture runs to 255, so a hitAlpha of 0.5 needs at least 128.
	return sprite->texture->Get(int(x * sprite->pixelsPerUnit), int(y * sprite->pixelsPerUnit)).a >= hitAlpha * 255;
}

void Image::Draw(Painter &painter, const Matrix &place) {
	if (!sprite) {
		painter.Plain(place, Filled(node->Box(), fill), color);
		return;
	}
	const Sprite *now = Control::StateLook(*node);
	// The box still comes from the usual sprite, so a pressed picture of another size does not
	// make it jump.
	painter.Picture(now ? *now : *sprite, place, PictureBox(), color, fill, material.get());
}

bool FromText(std::string_view text, const Sprite *&value) {
	value = text.empty() ? nullptr : Pictures::Get(text);
	return true;
}

bool FromText(std::string_view text, Fill &value) {
	// Filled in apart, so that an unknown word leaves value untouched.
	Fill fill;
	for (const std::string &word : Split(text, " ")) {
		if (auto amount = ReadFloat(word))
			fill.amount = *amount;
		else if (word == "left")
			fill.way = Fill::Way::Horizontal;
		else if (word == "right")
			fill.way = Fill::Way::Horizontal, fill.origin = 1;
		else if (word == "bottom")
			fill.way = Fill::Way::Vertical;
		else if (word == "top")
			fill.way = Fill::Way::Vertical, fill.origin = 1;
		else if (word == "round")
			fill.way = Fill::Way::Round, fill.origin = 2;
		else
			return false;
	}
	value = fill;
	return true;
}
