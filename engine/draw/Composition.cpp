/*
 * Turns a line of text into layers and draws them back to front into one bitmap. Read splits the
 * text into layers, each led by what it shows and followed by details. With can then put other
 * layers in the place of "*", which must happen before Draw, as that would take the star for a
 * character. Draw gets the content of each layer from DrawContent, fits it into its box with a
 * matrix and lays it over the result, after its shadow. Units and offsets count upwards, bitmap
 * rows downwards, so y is turned over where the two meet.
 */
#include "engine/draw/Composition.h"

#include "engine/base/Texts.h"
#include "engine/draw/DrawText.h"
#include "engine/draw/Font.h"
#include "engine/draw/FrameParts.h"
#include "engine/draw/LargePages.h"
#include "engine/draw/Pictures.h"

#include <algorithm>

namespace {

constexpr float Degree = 3.14159265f / 180;

/// The words between blanks; one in quotes may hold blanks itself and keeps its first quote.
std::vector<std::string> Words(std::string_view text) {
	// The kept first quote is how DrawContent tells a word from a picture. "Hello you" 50% gives
	// two entries, the first without its closing quote.
	std::vector<std::string> words;
	for (size_t at = 0; at < text.size();) {
		if (text[at] == ' ' || text[at] == '\t') {
			at++;
			continue;
		}
		bool quoted = text[at] == '"';
		size_t end = quoted ? text.find('"', at + 1) : text.find_first_of(" \t", at);
		// A quote that is never closed runs to the end of the text.
		if (end == text.npos) end = text.size();
		words.emplace_back(text.substr(at, end - at));
		at = end + quoted;
	}
	return words;
}

std::optional<Color> ReadHex(std::string_view word) {
	if (word.size() != 7 && word.size() != 9) return {};
	size_t used = 0;
	uint32_t value = 0;
	for (char c : word.substr(1)) {
		// Setting bit 32 makes letters small and leaves digits as they are. A character not found
		// gives npos, which is above 15 too.
		size_t digit = std::string_view("0123456789abcdef").find(char(c | 32));
		if (digit > 15) return {};
		value = value << 4 | uint32_t(digit), used++;
	}
	return Color::Hex(value, used == 8);
}

/// Two numbers with `between`, or one that counts for both where `single` allows it.
std::optional<Vec2> ReadPair(std::string_view word, std::string_view between, bool single) {
	// With "x" between, "50x80" gives 50 and 80, and "78" gives 78 twice if single is set. A part
	// that is no number spoils the whole.
	size_t at = word.find(between);
	auto first = ReadFloat(word.substr(0, at));
	if (!first) return {};
	if (at == word.npos) return single ? std::optional(Vec2{*first, *first}) : std::nullopt;
	auto second = ReadFloat(word.substr(at + between.size()));
	return second ? std::optional(Vec2{*first, *second}) : std::nullopt;
}

// True only if the word was understood; a malformed one leaves the layer as it was. What fits none
// of the forms before is tried as an offset.
bool ReadDetail(Composition::Layer &layer, std::string_view word) {
	if (word == "flip") return layer.flip = true;
	if (word == "flat") return layer.flat = true;
	if (word == "grey") return layer.grey = true;
	if (word == "shadow") return layer.shadow = true;
	if (word.starts_with('#')) {
		auto color = ReadHex(word);
		if (color) layer.tint = *color;
		return color.has_value();
	}
	if (word.starts_with("hue")) {
		auto turn = ReadFloat(word.substr(3));
		if (turn) layer.hue = *turn;
		return turn.has_value();
	}
	if (word.ends_with('%')) {
		auto size = ReadPair(word.substr(0, word.size() - 1), "x", true);
		if (size) layer.size = *size / 100;
		return size.has_value();
	}
	if (word.ends_with("°")) {
		// The sign takes more than one byte in UTF-8, so its length is measured.
		auto turn = ReadFloat(word.substr(0, word.size() - std::string_view("°").size()));
		if (turn) layer.turn = *turn;
		return turn.has_value();
	}
	// Hundredths of the whole picture: "0,1" moves the layer up by 1% of the height.
	auto offset = ReadPair(word, ",", false);
	if (offset) layer.offset = *offset / 100;
	return offset.has_value();
}

/// Another picture; one with borders is stretched to the box (pixels), with all that reaches outside of it.
Bitmap DrawPicture(const Sprite &sprite, Vec2 box, float unit) {
	// Copied, as the texture's pixels are released on the next line.
	Bitmap whole = sprite.texture->Pixels();
	sprite.texture->ReleasePixels();
	if (!sprite.border.Any()) return whole;
	Bitmap result(int(std::lround(box.x)), int(std::lround(box.y)));
	const Edges &out = sprite.outside;
	// In units. The parts outside of the frame are taken off the box, so that they end at its
	// border instead of beyond it.
	Rect inner{out.left, out.bottom, box.x / unit - out.left - out.right, box.y / unit - out.top - out.bottom};
	for (const FramePart &part : FrameParts(sprite, inner)) {
		Bitmap piece(part.w, part.h);
		for (int y = 0; y < part.h; y++)
			for (int x = 0; x < part.w; x++) piece.At(x, y) = whole.At(part.x + x, part.y + y);
		// Edges are rounded rather than sizes, so parts that share an edge meet without a gap or
		// overlap. In a box 100 pixels high at 2 pixels per unit, a part from y 0 to 10 covers
		// rows 80 to 100.
		float left = std::round(part.box.x * unit), top = std::round(box.y - (part.box.y + part.box.h) * unit);
		float right = std::round((part.box.x + part.box.w) * unit), bottom = std::round(box.y - part.box.y * unit);
		// A part that rounds to no width or height is left out.
		if (right > left && bottom > top)
			result.Draw(piece.Scaled(int(right - left), int(bottom - top)), {1, 0, 0, 1, left, top});
	}
	return result;
}

Bitmap DrawWord(std::string_view word, float pixels) {
	TextStyle style;
	style.size = std::max(8.0f, pixels);
	style.outline = pixels / 16;
	style.wrap = false;
	// The width leaves room beyond the measured word. DrawContent has divided the box height by
	// 1.3, so the height here comes out close to the box again.
	Bitmap result(int(MeasureWidth(word, style) + pixels / 4) + 2, int(pixels * 1.3f) + 2);
	DrawText(result, word, style, {0, 0, float(result.width), float(result.height)});
	return result;
}

/// What a layer shows, in its own colours, before it is placed.
std::shared_ptr<const Bitmap> DrawContent(const Composition::Layer &layer, Vec2 box, float unit) {
	// The quote is tested before the slash, so a quoted word may contain one. What has neither is
	// drawn as a character.
	Bitmap drawn;
	if (layer.what.starts_with('"'))
		drawn = DrawWord(std::string_view(layer.what).substr(1), box.y / 1.3f);
	else if (layer.what.find('/') != std::string::npos) {
		// An unchanged picture is handed out without a copy: the pointer's deleter holds the
		// texture and releases its pixels when the last user is done.
		const Sprite &sprite = *Pictures::Get(layer.what);
		// Taken where it is, as a large one takes longer to copy than to unpack.
		if (!sprite.border.Any() && layer.hue == 0 && !layer.grey && !layer.flat)
			return {&sprite.texture->Pixels(), [texture = sprite.texture](auto) { texture->ReleasePixels(); }};
		drawn = DrawPicture(sprite, box, unit);
	} else {
		const Font &font = *Fonts::Standard();
		drawn = DrawGlyph(font, ReadCharacter(font, layer.what, 0).shape, 109, 0).bitmap;
	}
	if (layer.hue != 0) drawn.TurnColors(layer.hue);
	if (layer.grey) drawn.TakeColors();
	// White, because the tint is multiplied in later and then comes out as the plain colour. This
	// overrides hue and grey, while the opacity keeps the shape.
	if (layer.flat)
		for (Pixel &p : drawn.pixels) p.r = p.g = p.b = 255;
	return std::make_shared<const Bitmap>(std::move(drawn));
}

/// The shape of a picture as a soft dark spot, so many pixels below it.
void DrawShadow(Bitmap &under, const Bitmap &drawn, const Matrix &place, Color tint, float drop) {
	// Two passes of the blur reach 2 * radius, so this room keeps the spot from being cut. A drop
	// of 10 gives radius 6, reach 12 and room 18.
	int radius = std::max(1, int(drop * 0.6f)), room = radius * 3;
	float w = float(drawn.width), h = float(drawn.height);
	Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
	for (Vec2 corner : {Vec2{0, 0}, Vec2{w, 0}, Vec2{0, h}, Vec2{w, h}}) {
		Vec2 p = place.Apply(corner);
		low = {std::min(low.x, p.x), std::min(low.y, p.y)}, high = {std::max(high.x, p.x), std::max(high.y, p.y)};
	}
	// Whole pixels, so the finished spot is laid down later without being resampled.
	float left = std::floor(low.x) - float(room), top = std::floor(low.y) - float(room);
	Bitmap shape(int(high.x - left) + room, int(high.y - top) + room);
	// Moved so that the spot's upper left corner is at 0, 0. Of the tint only the opacity matters,
	// as the colours become black below.
	shape.Draw(drawn, Matrix{1, 0, 0, 1, -left, -top} * place, tint);
	shape.BlurAlpha(radius);
	top += std::round(drop);
	// Where it reaches the picture's lower edge it fades out instead of being cut off.
	for (int y = 0; y < shape.height; y++) {
		// Full strength from 2 * radius above the lower edge on, none at the edge: with radius 6,
		// a row 6 pixels above it gets half.
		float fade = std::clamp((float(under.height) - top - float(y)) / float(2 * radius), 0.0f, 1.0f);
		for (int x = 0; x < shape.width; x++) shape.At(x, y) = {0, 0, 0, uint8_t(shape.At(x, y).a * 0.38f * fade)};
	}
	under.Draw(shape, {1, 0, 0, 1, left, top});
}

} // namespace

// Layers are added to those already there, and the ones before a mistake remain when it returns
// false. The first word of a layer is taken unchecked.
bool Composition::Read(std::string_view text, std::string &error) {
	for (const std::string &part : Split(text, " + ")) {
		auto words = Words(part);
		if (words.empty()) {
			error = "an empty layer";
			return false;
		}
		Layer layer;
		layer.what = words[0];
		for (size_t i = 1; i < words.size(); i++)
			if (!ReadDetail(layer, words[i])) {
				error = "\"" + words[i] + "\" is not known";
				return false;
			}
		layers.push_back(std::move(layer));
	}
	return true;
}

Composition Composition::With(const std::vector<Layer> &inner) const {
	Composition result;
	result.size = size;
	result.pixelsPerUnit = pixelsPerUnit;
	for (const Layer &layer : layers) {
		if (layer.what != "*") {
			result.layers.push_back(layer);
			continue;
		}
		for (Layer part : inner) {
			// Offsets within the group shrink with it: 0.2 in a group of size 0.5 at 0.1 ends at
			// 0.1 + 0.2 * 0.5 = 0.2.
			part.offset = layer.offset + part.offset * layer.size;
			part.size = part.size * layer.size;
			part.tint = part.tint * layer.tint;
			part.turn += layer.turn;
			part.hue += layer.hue;
			// Two flips cancel each other, while the switches below stay on once either side has
			// them.
			part.flip ^= layer.flip;
			part.flat |= layer.flat, part.grey |= layer.grey, part.shadow |= layer.shadow;
			result.layers.push_back(std::move(part));
		}
	}
	return result;
}

Bitmap Composition::Draw() const {
	Vec2 pixels = size * pixelsPerUnit;
	const int width = std::max(1, int(std::lround(pixels.x))), height = std::max(1, int(std::lround(pixels.y)));
	Bitmap result;
	for (const Layer &layer : layers) {
		Vec2 box = pixels * layer.size;
		// Must live until the layer is drawn, as `drawn` only refers to its pixels.
		auto content = DrawContent(layer, box, pixelsPerUnit);
		const Bitmap &drawn = *content;
		// Nothing to show, and its size would be a divisor below.
		if (drawn.pixels.empty()) continue;
		// Most large pictures begin with a ground that fills them just as it is.
		if (result.pixels.empty() && layer.IsPlain() && drawn.width == width && drawn.height == height) {
			result = LargePages::Picture(width, height);
			// Copied, since later layers are drawn into the result and the source may be a
			// texture's own pixels.
			result.pixels = drawn.pixels;
			continue;
		}
		// Made only when a layer needs it, so a ground that fills the picture isn't preceded by a
		// clear one.
		if (result.pixels.empty()) result = LargePages::Picture(width, height);
		// As large as fits into the box, around the middle, with rows running downwards.
		float scale = std::min(box.x / float(drawn.width), box.y / float(drawn.height));
		// A picture of 200 × 200 in a box of 100 × 50 gets scale 0.25, which is put into the
		// rotation here.
		float cosine = std::cos(layer.turn * Degree) * scale, sine = std::sin(layer.turn * Degree) * scale;
		float mirror = layer.flip ? -1 : 1;
		Vec2 middle{pixels.x * (0.5f + layer.offset.x), pixels.y * (0.5f - layer.offset.y)};
		// Read from the right: the content's middle goes to 0, 0, is mirrored, scaled and turned
		// there, then moved to its place. Otherwise it would turn around its corner.
		Matrix place = Matrix{cosine * mirror, -sine * mirror, sine, cosine, middle.x, middle.y} *
		               Matrix{1, 0, 0, 1, -drawn.width / 2.0f, -drawn.height / 2.0f};
		// Drawn first, so the picture covers it. It falls by 6% of the box's shorter side.
		if (layer.shadow) DrawShadow(result, drawn, place, layer.tint, std::min(box.x, box.y) * 0.06f);
		result.Draw(drawn, place, layer.tint);
	}
	// No layer had anything to show; the caller still gets a clear picture of the full size.
	if (result.pixels.empty()) return Bitmap(width, height);
	return result;
}
