#include "engine/draw/Painter.h"

#include "engine/draw/Device.h"
#include "engine/draw/GlyphAtlas.h"
#include "engine/base/Global.h"

#include <SDL.h>

#include <array>

namespace {

Global<GlyphAtlas> atlas;

SDL_Color ToSdl(Color color) {
	Pixel p = ToPixel(color);
	return {p.r, p.g, p.b, p.a};
}

/// How much larger than in its own units something appears.
float ScaleOf(const Matrix &place) { return std::sqrt(std::abs(place.a * place.d - place.b * place.c)); }

/// The part of the box that a filled picture covers.
Rect Filled(Rect box, const Fill &fill) {
	float amount = std::clamp(fill.amount, 0.0f, 1.0f);
	if (fill.way == Fill::Way::Horizontal) return {fill.origin == 1 ? box.x + box.w * (1 - amount) : box.x, box.y, box.w * amount, box.h};
	if (fill.way == Fill::Way::Vertical) return {box.x, fill.origin == 1 ? box.y + box.h * (1 - amount) : box.y, box.w, box.h * amount};
	return box;
}

/// A stretch of a box along one axis, and the pixels of the texture that it shows.
struct Span {
	float begin, end, from, to;

	bool Empty() const { return end <= begin; }
	Span Cut(float low, float high) const {
		if (Empty()) return *this;
		float pixels = (to - from) / (end - begin), left = std::max(begin, low), right = std::min(end, high);
		return {left, right, from + (left - begin) * pixels, from + (right - begin) * pixels};
	}
};

/// First border, middle and last border; borders shrink where the box is smaller than both.
std::array<Span, 3> Divide(float begin, float length, float pixels, float first, float last, float toPixels) {
	float fit = std::min(1.0f, length / std::max(first + last, 0.001f));
	float a = begin + first * fit, b = begin + length - last * fit;
	float from = first * toPixels, to = pixels - last * toPixels;
	return {Span{begin, a, 0, from}, Span{a, b, from, to}, Span{b, begin + length, to, pixels}};
}

} // namespace

Painter::Painter(int width, int height) : width(width), height(height) {
	atlas->Trim();
	ApplyClip();
}

Painter::~Painter() { SDL_RenderSetClipRect(Device::Renderer(), nullptr); }

void Painter::Piece(SDL_Texture *texture, Part part, float textureWidth, float textureHeight, const Matrix &place,
	Rect box, Color tint, bool wholePixels) {
	SDL_Renderer *renderer = Device::Renderer();
	Vec2 low = place.Apply({box.x, box.y}), high = place.Apply({box.x + box.w, box.y + box.h});
	SDL_Color color = ToSdl(tints.empty() ? tint : tint * tints.back());
	if (place.b == 0 && place.c == 0 && place.a > 0 && place.d > 0) {
		SDL_FRect to{low.x, height - high.y, high.x - low.x, high.y - low.y};
		if (wholePixels || Device::Software()) {
			float right = std::round(to.x + to.w), bottom = std::round(to.y + to.h);
			to.x = std::round(to.x), to.y = std::round(to.y);
			to.w = right - to.x, to.h = bottom - to.y;
		}
		if (to.w <= 0 || to.h <= 0 || to.x >= width || to.y >= height || to.x + to.w <= 0 || to.y + to.h <= 0) return;
		if (!texture) {
			SDL_SetRenderDrawColor(renderer, color.r, color.g, color.b, color.a);
			SDL_RenderFillRectF(renderer, &to);
			return;
		}
		SDL_SetTextureColorMod(texture, color.r, color.g, color.b);
		SDL_SetTextureAlphaMod(texture, color.a);
		SDL_Rect from{part.x, part.y, part.w, part.h};
		SDL_RenderCopyF(renderer, texture, &from, &to);
		return;
	}
	auto corner = [&](float x, float y, float u, float v) {
		Vec2 p = place.Apply({box.x + box.w * x, box.y + box.h * y});
		return SDL_Vertex{{p.x, height - p.y}, color,
			{(part.x + part.w * u) / textureWidth, (part.y + part.h * v) / textureHeight}};
	};
	SDL_Vertex corners[] = {corner(0, 1, 0, 0), corner(1, 1, 1, 0), corner(1, 0, 1, 1), corner(0, 0, 0, 1)};
	static constexpr int Order[] = {0, 1, 2, 0, 2, 3};
	if (texture) SDL_SetTextureColorMod(texture, 255, 255, 255), SDL_SetTextureAlphaMod(texture, 255);
	SDL_RenderGeometry(renderer, texture, corners, 4, Order, 6);
}

void Painter::Picture(const Sprite &sprite, const Matrix &place, Rect box, Color tint, const Fill &fill,
	const Material *material) {
	if (!sprite.texture || tint.a <= 0 || box.w <= 0 || box.h <= 0) return;
	Texture &texture = *sprite.texture;
	float unit = sprite.pixelsPerUnit, scale = ScaleOf(place);
	bool framed = sprite.border.Any();
	Rect shown = Filled(box, fill);
	if (sprite.outside.Any()) {
		const Edges &out = sprite.outside;
		float x = framed ? 1 : box.w / sprite.Size().x, y = framed ? 1 : box.h / sprite.Size().y;
		Rect whole{box.x - out.left * x, box.y - out.bottom * y, box.w + (out.left + out.right) * x,
			box.h + (out.top + out.bottom) * y};
		if (shown == box) shown = whole;
		box = whole;
	}

	// How many pixels of the texture fall on one of the screen decides from which size it is drawn.
	float shrink = framed ? unit : std::min(texture.Width() / box.w, texture.Height() / box.h);
	shrink /= std::max(scale, 0.001f);
	int level = 0;
	for (; level < 6 && shrink >= 1.9f && std::min(texture.Width(), texture.Height()) >> (level + 1) > 1; level++) shrink /= 2;
	SDL_Texture *uploaded = texture.Uploaded(level);
	if (!uploaded) return;
	float levelWidth = std::max(1, texture.Width() >> level), levelHeight = std::max(1, texture.Height() >> level);

	// Up to nine parts, between four lines each way.
	const Edges &border = sprite.border;
	float toPixels = unit / (1 << level);
	auto columns = Divide(box.x, box.w, levelWidth, border.left, border.right, toPixels);
	auto rows = Divide(-box.y - box.h, box.h, levelHeight, border.top, border.bottom, toPixels);
	for (int row = 0; row < 3; row++)
		for (int column = 0; column < 3; column++) {
			Span x = columns[column].Cut(shown.x, shown.x + shown.w), y = rows[row].Cut(-shown.y - shown.h, -shown.y);
			if (x.Empty() || y.Empty()) continue;
			Part part{int(std::lround(x.from)), int(std::lround(y.from)), 0, 0};
			part.w = std::max(1, int(std::lround(x.to)) - part.x), part.h = std::max(1, int(std::lround(y.to)) - part.y);
			Piece(uploaded, part, levelWidth, levelHeight, place, {x.begin, -y.end, x.end - x.begin, y.end - y.begin}, tint,
				framed);
		}
}

void Painter::Text(const TextLayout &text, const Matrix &place, Rect box, Color tint, const TextStyle &style) {
	const Font &font = style.font ? *style.font : *Fonts::Standard();
	float scale = ScaleOf(place);
	if (tint.a <= 0 || scale <= 0) return;
	bool upright = place.b == 0 && place.c == 0 && place.a > 0 && place.d > 0;
	Vec2 corner{box.x, box.y + box.h};
	auto draw = [&](const TextLayout::Letter &letter, int outline, Color color) {
		int pixels = std::max(1, int(std::lround(letter.size * scale)));
		const auto &glyph = atlas->Get(font, letter.shape, pixels, outline);
		if (!glyph.page) return;
		Vec2 pen = corner + letter.place;
		Part part{glyph.x, glyph.y, glyph.width, glyph.height};
		if (upright) {
			// On whole pixels, where letters are sharpest.
			Vec2 at = place.Apply(pen);
			Rect to{std::round(at.x) + glyph.left, std::round(at.y) + glyph.top - glyph.height, float(glyph.width),
				float(glyph.height)};
			Piece(glyph.page, part, 1024, 1024, {}, to, color, true);
		} else {
			float unit = 1 / scale;
			Piece(glyph.page, part, 1024, 1024, place,
				{pen.x + glyph.left * unit, pen.y + (glyph.top - glyph.height) * unit, glyph.width * unit, glyph.height * unit},
				color, false);
		}
	};
	if (style.outline > 0) {
		int outline = std::max(1, int(std::lround(style.outline * scale)));
		for (const auto &letter : text.letters)
			if (!letter.emoji) draw(letter, outline, style.outlineColor.WithAlpha(style.outlineColor.a * letter.color.a * tint.a));
	}
	for (const Rect &line : text.underlines)
		Plain(place, {corner.x + line.x, corner.y + line.y, line.w, line.h}, style.color * tint);
	for (const auto &letter : text.letters) draw(letter, 0, letter.emoji ? Color{1, 1, 1, letter.color.a * tint.a} : letter.color * tint);
}

void Painter::Plain(const Matrix &place, Rect box, Color color) {
	if (color.a > 0) Piece(nullptr, {0, 0, 1, 1}, 1, 1, place, box, color, true);
}

void Painter::Line(Vec2 from, Vec2 to, float thickness, Color color) {
	Vec2 way = to - from;
	float length = way.Length();
	if (length <= 0) return;
	Matrix turned{way.x / length, way.y / length, -way.y / length, way.x / length, from.x, from.y};
	Plain(turned, {0, -thickness / 2, length, thickness}, color);
}

void Painter::Clip(Rect pixels) {
	if (!clips.empty()) {
		const Rect &outer = clips.back();
		float right = std::min(pixels.x + pixels.w, outer.x + outer.w), top = std::min(pixels.y + pixels.h, outer.y + outer.h);
		pixels.x = std::max(pixels.x, outer.x), pixels.y = std::max(pixels.y, outer.y);
		pixels.w = std::max(0.0f, right - pixels.x), pixels.h = std::max(0.0f, top - pixels.y);
	}
	clips.push_back(pixels);
	ApplyClip();
}

void Painter::Unclip() {
	if (!clips.empty()) clips.pop_back();
	ApplyClip();
}

void Painter::ApplyClip() {
	if (clips.empty()) {
		SDL_RenderSetClipRect(Device::Renderer(), nullptr);
		return;
	}
	const Rect &clip = clips.back();
	int left = int(std::lround(clip.x)), right = int(std::lround(clip.x + clip.w));
	int top = int(std::lround(height - clip.y - clip.h)), bottom = int(std::lround(height - clip.y));
	SDL_Rect pixels{left, top, right - left, bottom - top};
	// SDL takes an empty rectangle for no clipping at all.
	if (pixels.w <= 0 || pixels.h <= 0) pixels = {-2, -2, 1, 1};
	SDL_RenderSetClipRect(Device::Renderer(), &pixels);
}

void Painter::Tint(Color color) { tints.push_back(tints.empty() ? color : color * tints.back()); }

void Painter::Untint() {
	if (!tints.empty()) tints.pop_back();
}

void Painter::Mask(const Sprite &, const Matrix &, Rect) {}
void Painter::Unmask() {}
