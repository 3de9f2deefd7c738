/*
 * Draws sprites, texts and plain boxes with SDL, from places with y upwards to pixels with y
 * downwards. While `notes` is set it draws nothing and records a fingerprint and a place for what
 * would be seen, so whatever changes the pixels has to enter the fingerprint too. Picture picks
 * the looks a material asks for, Stretched the size and the pieces, and Piece or Triangles hand
 * them to SDL. Clips, tints and masks are stacks with paired calls; what follows a mask goes to a
 * texture of its own until Unmask cuts it to shape and lays it back.
 */
#include "engine/draw/Painter.h"

#include "engine/base/Global.h"
#include "engine/draw/Device.h"
#include "engine/draw/FrameParts.h"
#include "engine/draw/GlyphAtlas.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <span>
#include <vector>

namespace {

Global<GlyphAtlas> atlas;

/// For pictures that hold colours multiplied by their opacity: laid over another, and as its mask.
const SDL_BlendMode Over =
    SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                               SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
// Keeps nothing of the source's colour and multiplies colour and opacity of the target by the
// source's opacity: what is drawn cuts the target to its shape.
const SDL_BlendMode Multiply =
    SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                               SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA, SDL_BLENDOPERATION_ADD);

SDL_Color ToSdl(Color color) {
	Pixel p = ToPixel(color);
	return {p.r, p.g, p.b, p.a};
}

/// How much larger than in its own units something appears.
float ScaleOf(const Matrix &place) { return std::sqrt(std::abs(place.a * place.d - place.b * place.c)); }

/// The nearest whole pixel. Half pixels are common and must go the same way after every calculation.
float Whole(float value) { return std::floor(value + 0.51f); }

/// All that decides how the material looks now.
void AddTo(Fingerprint &what, const Material &material, double seconds) {
	what.Mix(material.shader.data(), material.shader.size());
	// This look moves with time, so its fingerprint changes as the seconds do and it is drawn
	// again; other materials stay equal while their values do.
	if (material.shader == "EffectsShaders/BorderEffect") what.Add(seconds);
	for (const auto &[name, value] : material.values) {
		what.Mix(name.data(), name.size());
		if (auto *texture = std::get_if<std::shared_ptr<Texture>>(&value)) {
			// The version is mixed in because a texture can get new pixels and keep its number.
			if (*texture) what.Add((*texture)->Number(), (*texture)->Version());
		} else if (auto *color = std::get_if<Color>(&value)) {
			what.Add(*color);
		} else {
			what.Add(material.Get(name, 0.0f));
		}
	}
	for (const auto &[name, offset] : material.offsets) what.Add(offset);
}

} // namespace

Painter::Painter(int width, int height, std::optional<Rect> part) : width(width), height(height) {
	// Before the first letter of this painter, since trimming can free the pages that letters are
	// drawn from.
	atlas->Trim();
	// It lies at the bottom of the stack, and Clip cuts with what is on top, so later clips stay
	// inside it.
	if (part) clips.push_back(*part);
	SDL_SetRenderDrawBlendMode(Device::Renderer(), SDL_BLENDMODE_BLEND);
	ApplyClip();
}

Painter::~Painter() {
	// While noting, nothing was set on the renderer that would have to be undone.
	if (notes) return;
	while (!layers.empty()) Unmask(); // whose end was forgotten, or lost to an error
	SDL_RenderSetClipRect(Device::Renderer(), nullptr);
}

// The upright box around the four moved corners, cut to the present clip or the screen. All four
// are needed, since in a turned box any of them can be the outermost. What lies outside gets a
// width or height of 0, not a negative one.
Rect Painter::Seen(const Matrix &place, Rect box) const {
	Vec2 corners[] = {place.Apply({box.x, box.y}), place.Apply({box.x + box.w, box.y}),
	                  place.Apply({box.x, box.y + box.h}), place.Apply({box.x + box.w, box.y + box.h})};
	Vec2 low = corners[0], high = corners[0];
	for (Vec2 corner : corners) {
		low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
		high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
	}
	Rect clip = clips.empty() ? Rect{0, 0, float(width), float(height)} : clips.back();
	low = {std::max(low.x, clip.x), std::max(low.y, clip.y)};
	high = {std::min(high.x, clip.x + clip.w), std::min(high.y, clip.y + clip.h)};
	return {low.x, low.y, std::max(high.x - low.x, 0.0f), std::max(high.y - low.y, 0.0f)};
}

bool Painter::IsSeen(const Matrix &place, Rect box) const {
	Rect seen = Seen(place, box);
	return seen.w > 0 && seen.h > 0;
}

// Strokes that can't be seen are left out. `seen` is mixed in as well, so that a moved clip counts
// as a change even when the stroke itself stays.
void Painter::Note(const Matrix &place, Rect box, Fingerprint what) {
	Rect seen = Seen(place, box);
	if (seen.w <= 0 || seen.h <= 0) return;
	what.Add(place, box, seen);
	// The topmost is enough, since BeginLayer mixes the outer masks into it.
	if (!masks.empty()) what.Add(masks.back());
	notes->push_back({what.value, seen});
}

Fingerprint Painter::Of(const Sprite &sprite) {
	Fingerprint what;
	if (!sprite.texture) return what;
	return what.Add(sprite.texture->Number(), sprite.texture->Version(), sprite.border, sprite.outside,
	                sprite.pixelsPerUnit);
}

using Triangle = std::array<SDL_Vertex, 3>;

static SDL_Vertex Between(const SDL_Vertex &a, const SDL_Vertex &b) {
	// The sum is an int and can't overflow: 200 and 250 give 225.
	auto middle = [](Uint8 x, Uint8 y) { return Uint8((x + y) / 2); };
	return {{(a.position.x + b.position.x) / 2, (a.position.y + b.position.y) / 2},
	        {middle(a.color.r, b.color.r), middle(a.color.g, b.color.g), middle(a.color.b, b.color.b),
	         middle(a.color.a, b.color.a)},
	        {(a.tex_coord.x + b.tex_coord.x) / 2, (a.tex_coord.y + b.tex_coord.y) / 2}};
}

/// The software renderer multiplies a triangle's area with places in its texture, in whole numbers of 32 bits. What is
/// too large for them, and would be read from anywhere, comes in halves. What lies outside the screen is left out.
static void DrawInPieces(SDL_Texture *texture, const Triangle &whole, float texels, Vec2 screen) {
	constexpr float Largest = 1 << 28;
	auto [a, b, c] = std::array{whole[0].position, whole[1].position, whole[2].position};
	auto [left, right] = std::minmax({a.x, b.x, c.x});
	auto [top, bottom] = std::minmax({a.y, b.y, c.y});
	// Asked again for every half, so a huge triangle costs no more pieces than those near the
	// screen.
	if (right < 0 || bottom < 0 || left > screen.x || top > screen.y) return;
	float area = std::abs((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x));
	// The product is twice the triangle's area. At 1,000,000 with a texture of 1024 it comes to
	// 1,024,000,000, against a limit of 268,435,456; two rounds of halving bring it to
	// 256,000,000, in four pieces.
	if (area * texels < Largest) { // it comes alone, since SDL takes some pairs for a rectangle that are none
		SDL_RenderGeometry(Device::Renderer(), texture, whole.data(), 3, nullptr, 0);
		return;
	}

	auto length = [&](int side) {
		SDL_FPoint from = whole[side].position, to = whole[(side + 1) % 3].position;
		return std::hypot(to.x - from.x, to.y - from.y);
	};
	// The longest side is cut, so that the halves don't become ever thinner slivers.
	int side = length(0) >= length(1) ? 0 : 1;
	if (length(2) > length(side)) side = 2;
	const SDL_Vertex &from = whole[side], &to = whole[(side + 1) % 3], &across = whole[(side + 2) % 3];
	SDL_Vertex middle = Between(from, to);
	// Both halves share the new corner and keep the direction of the whole, so no gap opens
	// between them.
	DrawInPieces(texture, {from, middle, across}, texels, screen);
	DrawInPieces(texture, {middle, to, across}, texels, screen);
}

/// The corners bring their own colours.
static void Prepare(SDL_Texture *texture) {
	// Piece leaves its tint on the texture, and it would be multiplied with the colours of the
	// corners.
	if (texture) SDL_SetTextureColorMod(texture, 255, 255, 255), SDL_SetTextureAlphaMod(texture, 255);
	Device::Blend(texture, true);
}

/// Every three numbers name the corners of a triangle. Nothing is drawn if one lies absurdly far away.
static void Triangles(SDL_Texture *texture, Vec2 screen, std::span<const SDL_Vertex> corners,
                      std::span<const int> order) {
	constexpr float Farthest = 1e5f;
	// The negation also catches places that are not a number.
	for (const SDL_Vertex &corner : corners)
		if (!(std::abs(corner.position.x) < Farthest && std::abs(corner.position.y) < Farthest)) return;
	Prepare(texture);
	if (!Device::Software()) {
		SDL_RenderGeometry(Device::Renderer(), texture, corners.data(), int(corners.size()), order.data(),
		                   int(order.size()));
		return;
	}
	int width = 0, height = 0;
	if (texture) SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
	float texels = float(std::max({width, height, 255})); // or shades of a colour
	for (size_t i = 0; i + 2 < order.size(); i += 3)
		DrawInPieces(texture, {corners[order[i]], corners[order[i + 1]], corners[order[i + 2]]}, texels, screen);
}

// Two triangles that share the diagonal from corner 0 to corner 2.
constexpr int AroundAQuad[] = {0, 1, 2, 0, 2, 3};

// Draws one piece in one of three ways. An upright one is copied as a rectangle, or as a quad of
// its visible part where it is far larger than the screen; a turned or mirrored one becomes two
// triangles. `pixels` is the size of the whole texture, by which places in it are divided. Without
// a texture the piece is filled with the colour.
void Painter::Piece(SDL_Texture *texture, const FramePart &part, Vec2 pixels, const Matrix &place, Color tint,
                    bool wholePixels) {
	const Rect &box = part.box;
	SDL_Renderer *renderer = Device::Renderer();
	Vec2 low = place.Apply({box.x, box.y}), high = place.Apply({box.x + box.w, box.y + box.h});
	SDL_Color color = ToSdl(Tinted(tint));
	if (place.b == 0 && place.c == 0 && place.a > 0 && place.d > 0) {
		// SDL counts from the top: on a screen 600 high, a box from 100 to 150 begins at row 450.
		SDL_FRect to{low.x, height - high.y, high.x - low.x, high.y - low.y};
		if (wholePixels || Device::Software()) {
			// The edges are rounded and the size follows from them, so pieces that share an edge
			// still meet. From 10.3 to 20.7 becomes 10 to 21, a width of 11.
			float right = Whole(to.x + to.w), bottom = Whole(to.y + to.h);
			to.x = Whole(to.x), to.y = Whole(to.y);
			to.w = right - to.x, to.h = bottom - to.y;
		}
		float left = std::max(to.x, 0.0f), right = std::min(to.x + to.w, float(width));
		float top = std::max(to.y, 0.0f), bottom = std::min(to.y + to.h, float(height));
		if (!(right > left && bottom > top)) return;
		if (!texture) {
			SDL_FRect seen{left, top, right - left, bottom - top};
			SDL_SetRenderDrawColor(renderer, color.r, color.g, color.b, color.a);
			SDL_RenderFillRectF(renderer, &seen);
			return;
		}
		if (to.w > 2.0f * float(width) || to.h > 2.0f * float(height)) {
			// Only what is seen: the software renderer would first make all of it that large.
			auto corner = [&](float x, float y) {
				// The same share of the way across the pixels as across the box: a quarter from
				// the left of `to` is a quarter from the left of the part.
				Vec2 at{part.x + part.w * (x - to.x) / to.w, part.y + part.h * (y - to.y) / to.h};
				return SDL_Vertex{{x, y}, color, {at.x / pixels.x, at.y / pixels.y}};
			};
			// An upright one is copied as a whole.
			std::array seen{corner(left, top), corner(right, top), corner(right, bottom), corner(left, bottom)};
			Prepare(texture);
			SDL_RenderGeometry(renderer, texture, seen.data(), 4, AroundAQuad, 6);
			return;
		}
		// The fitted copy holds just this piece at its final size, so it is read from its own
		// corner.
		SDL_Rect from{part.x, part.y, part.w, part.h}, onto{int(to.x), int(to.y), int(to.w), int(to.h)};
		if (SDL_Texture *fitted = Device::Fitted(texture, from, onto))
			texture = fitted, from = {0, 0, onto.w, onto.h};
		// Set for every copy, as the texture keeps the tint of its last use.
		SDL_SetTextureColorMod(texture, color.r, color.g, color.b);
		SDL_SetTextureAlphaMod(texture, color.a);
		// An opaque tint lets a picture without clear pixels be copied without mixing.
		Device::Blend(texture, color.a < 255);
		SDL_RenderCopyF(renderer, texture, &from, &to);
		return;
	}
	auto corner = [&](float x, float y, float u, float v) {
		Vec2 p = place.Apply({box.x + box.w * x, box.y + box.h * y});
		return SDL_Vertex{
		    {p.x, height - p.y}, color, {(part.x + part.w * u) / pixels.x, (part.y + part.h * v) / pixels.y}};
	};
	// From the upper left clockwise. Box heights go up and texture heights down, so y = 1 goes
	// with v = 0.
	std::array corners{corner(0, 1, 0, 0), corner(1, 1, 1, 0), corner(1, 0, 1, 1), corner(0, 0, 0, 1)};
	Triangles(texture, {float(width), float(height)}, corners, AroundAQuad);
}

void Painter::Picture(const Sprite &sprite, const Matrix &place, Rect box, Color tint, const Fill &fill,
                      const Material *material) {
	// Nothing to show; Stretched also divides by the box's width and height, which therefore can't
	// be 0.
	if (!sprite.texture || tint.a <= 0 || box.w <= 0 || box.h <= 0) return;
	Rect whole = Covered(sprite, box);
	// Everything that decides the look has to go in here: what is left out could change without
	// being drawn again. The place noted includes the shadow outside the box.
	if (notes) {
		Fingerprint what = Of(sprite);
		what.Add(Tinted(tint), fill.way, fill.amount, fill.origin, fill.clockwise);
		if (material) AddTo(what, *material, seconds);
		return Note(place, whole, what);
	}
	if (!IsSeen(place, whole)) return;
	Texture *texture = sprite.texture.get();
	if (!material) return Stretched(sprite, *texture, place, box, tint, fill);

	// The material's own texture replaces the pixels alone; borders, shadow and size still come
	// from the sprite.
	auto own = material->Get<std::shared_ptr<Texture>>("_RendTex", nullptr);
	if (own) texture = own.get();
	if (material->shader == "Unlit/GrayShader") {
		float grey = std::clamp(material->Get("_GrayPara", 1.0f), 0.0f, 1.0f);
		// The grey picture is laid over the coloured one with the opacity `grey`, so at 0.3 most
		// of the colour shows through. At 1 the coloured one would be covered and is skipped.
		if (grey < 1) Stretched(sprite, *texture, place, box, tint, fill);
		Stretched(sprite, texture->As(Texture::Look::Grey), place, box, tint.WithAlpha(tint.a * grey), fill);
	} else if (material->shader == "Unlit/Color") {
		Stretched(sprite, texture->As(Texture::Look::Flat), place, box, tint * material->Get("_Color", Color()), fill);
	} else if (material->shader == "mask shader") {
		auto mask = material->Get<std::shared_ptr<Texture>>("_Mask", nullptr);
		// A sprite without borders, so the mask is stretched evenly over its box.
		Sprite shape;
		shape.texture = mask;
		auto offset = material->offsets.find("_Mask");
		// With an offset of 0.25 and a box 200 wide, the mask is laid 50 further left.
		Vec2 moved = offset == material->offsets.end() ? Vec2() : offset->second;
		// The picture reads the mask at its own place plus the offset, so the mask moves the other way.
		if (mask) BeginLayer(shape, place, {box.x - moved.x * box.w, box.y - moved.y * box.h, box.w, box.h}, true);
		// The cutoff thins the whole picture: 0.25 leaves three quarters of its opacity.
		tint.a *= 1 - std::clamp(material->Get("_Cutoff", 0.0f), 0.0f, 1.0f);
		Stretched(sprite, *texture, place, box, tint, fill);
		// Under the same condition as BeginLayer, or it would end a mask that belongs to someone
		// else.
		if (mask) Unmask();
	} else {
		Stretched(sprite, *texture, place, box, tint, fill);
		if (material->shader == "EffectsShaders/BorderEffect") RunningLight(*texture, place, box, tint.a, *material);
	}
}

// Chooses a halved copy of the texture that is close to the size on the screen, and then draws it
// as a sector or in the pieces of FrameParts.
void Painter::Stretched(const Sprite &sprite, Texture &texture, const Matrix &place, Rect box, Color tint,
                        const Fill &fill) {
	// How many pixels of the texture fall on one of the screen decides from which size it is drawn.
	bool framed = sprite.border.Any();
	Vec2 size = sprite.Size();
	// Borders keep their size whatever the box, so for a frame the box doesn't count.
	float shrink = framed ? 1 : std::min(size.x / box.w, size.y / box.h);
	shrink *= sprite.pixelsPerUnit / std::max(ScaleOf(place), 0.001f);
	int level = 0;
	// A picture of 400 units in a box of 100, with one pixel per unit at scale 1, begins at 4 and
	// is halved twice to level 2. At 1.9 the next copy is already near enough. It ends at level 6,
	// or before the shorter side would fall below 2 pixels.
	for (; level < 6 && shrink >= 1.9f && std::min(texture.Width(), texture.Height()) >> (level + 1) > 1; level++)
		shrink /= 2;
	SDL_Texture *uploaded = texture.Uploaded(level);
	if (!uploaded || tint.a <= 0) return;

	if (fill.way == Fill::Way::Round) {
		// Degrees against the clock from the right: the bottom, the right, the top and the left.
		// The mask of 3 keeps other origins inside the table.
		static constexpr float Starts[] = {270, 0, 90, 180};
		// A quarter filled clockwise is a turn of -90 degrees.
		float turn = std::clamp(fill.amount, 0.0f, 1.0f) * (fill.clockwise ? -360.0f : 360.0f);
		return Sector(uploaded, place, box, Starts[fill.origin & 3], turn, [&](float) { return tint; });
	}
	Vec2 pixels{float(std::max(1, texture.Width() >> level)), float(std::max(1, texture.Height() >> level))};
	Rect filled = Filled(box, fill);
	// A frame stays whole when only a part of it is filled: the end of a bar is as round as its beginning. What is
	// shorter than both ends is cut off, since a squeezed one would stand out of the bar.
	if (framed) box = FilledFrame(box, fill, sprite.border);
	// A frame that had to be wider than its filled part is cut back to it; one that fits has that
	// size already.
	bool cut = fill.way != Fill::Way::All && (!framed || box.w > filled.w || box.h > filled.h);
	for (const FramePart &part : FrameParts(sprite, box, cut ? &filled : nullptr, level))
		Piece(uploaded, part, pixels, place, tint, framed);
}

// Draws a fan of triangles from the middle of the box to its edge. `way` runs from 0 at the start
// to 1 at the end of the turn and gives each corner its tint, so colours can change along the arc.
void Painter::Sector(SDL_Texture *texture, const Matrix &place, Rect box, float start, float turn,
                     const std::function<Color(float)> &tint) {
	auto vertex = [&](Vec2 from, float way) {
		Vec2 p = place.Apply({box.x + box.w * (0.5f + from.x / 2), box.y + box.h * (0.5f + from.y / 2)});
		return SDL_Vertex{{p.x, height - p.y}, ToSdl(Tinted(tint(way))), {0.5f + from.x / 2, 0.5f - from.y / 2}};
	};
	constexpr float Step = 7.5f; // degrees; meets the corners of the box
	float sweep = std::abs(turn);
	int steps = int(std::ceil(sweep / Step));
	// Corner 0 is the centre, with the tint of halfway.
	std::vector<SDL_Vertex> corners{vertex({}, 0.5f)};
	std::vector<int> triangles;
	for (int i = 0; i <= steps; i++) {
		// The last step is shortened to end exactly at the turn: 100 degrees take 14 steps, and
		// the fourteenth stops at 100 rather than 105.
		float way = std::min(1.0f, float(i) * Step / std::max(sweep, 0.001f)),
		      angle = (start + turn * way) * 0.01745329f;
		Vec2 direction{std::cos(angle), std::sin(angle)};
		// Dividing by the larger part moves the point from the circle out to the square: at 45
		// degrees it becomes (1, 1), a corner of the box.
		corners.push_back(vertex(direction / std::max(std::abs(direction.x), std::abs(direction.y)), way));
		// Corner i is the previous point on the edge and i + 1 the one just added; the first point
		// has none before it.
		if (i) triangles.insert(triangles.end(), {0, i, i + 1});
	}
	Triangles(texture, {float(width), float(height)}, corners, triangles);
}

void Painter::RunningLight(Texture &texture, const Matrix &place, Rect box, float alpha, const Material &material) {
	float thickness = std::clamp(material.Get("_Size", 0.4f), 0.0f, 1.0f) * 0.15f;
	// A shorter side of 200 pixels with the size 0.4 gives a band of about 12; tiny textures still
	// get 2.
	int band = std::max(2, int(float(std::min(texture.Width(), texture.Height())) * thickness));
	SDL_Texture *edge = texture.As(Texture::Look::Edge, band).Uploaded(0);
	float length = std::clamp(material.Get("_Length", 0.4f), 0.01f, 1.0f) * 360;
	// The seconds start over each hour so that a float holds them finely enough. At the default
	// speed that is 360,000 degrees or 1000 full turns, so the light doesn't jump. It begins at
	// -head and its tail reaches back against the clock, so a positive speed sends it clockwise.
	float head = std::fmod(
	    material.Get("_StartAngle", 0.0f) + material.Get("_Speed", 100.0f) * float(std::fmod(seconds, 3600)), 360.0f);
	Color color = material.Get("_BorderColor", Color());
	color.a *= alpha * material.Get("_Alpha", 1.0f);
	if (!edge) return;
	SDL_SetTextureBlendMode(edge, SDL_BLENDMODE_ADD);
	// It rises quickly and fades slowly.
	Sector(edge, place, box, -head, length,
	       [&](float way) { return color.WithAlpha(color.a * std::min(way * 8, (1 - way) * 1.1f)); });
	SDL_SetTextureBlendMode(edge, SDL_BLENDMODE_BLEND);
}

void Painter::Text(const TextLayout &text, const Matrix &place, Rect box, Color tint, const TextStyle &style) {
	const Font &font = style.font ? *style.font : *Fonts::Standard();
	float scale = ScaleOf(place);
	if (tint.a <= 0 || scale <= 0) return;
	// Text that is merely moved or enlarged can be set on whole pixels; turned or mirrored text
	// goes through the matrix.
	bool upright = place.b == 0 && place.c == 0 && place.a > 0 && place.d > 0;
	// Letters and underlines are placed from the box's upper left corner.
	Vec2 corner{box.x, box.y + box.h};
	if (notes) return NoteText(text, place, corner, Tinted(tint), style);
	auto draw = [&](const TextLayout::Letter &letter, int outline, Color color) {
		// Letters are drawn at their size on the screen, not stretched from another, and at least
		// one pixel high.
		int pixels = std::max(1, int(std::lround(letter.size * scale)));
		const auto &glyph = atlas->Get(font, letter.shape, pixels, outline);
		// Blanks have no pixels and thus no page.
		if (!glyph.page) return;
		Vec2 pen = corner + letter.place;
		FramePart part{{}, glyph.x, glyph.y, glyph.width, glyph.height};
		Vec2 page{GlyphAtlas::PageSize, GlyphAtlas::PageSize};
		if (upright) {
			// On whole pixels, where letters are sharpest.
			Vec2 at = place.Apply(pen);
			// This box is in screen pixels already, which is why Piece gets a matrix that changes
			// nothing.
			part.box = {Whole(at.x) + glyph.left, Whole(at.y) + glyph.top - glyph.height, float(glyph.width),
			            float(glyph.height)};
			Piece(glyph.page, part, page, {}, color, true);
		} else {
			// The glyph was drawn in screen pixels, so it is taken back into units here before the
			// matrix enlarges it again.
			float unit = 1 / scale;
			part.box = {pen.x + glyph.left * unit, pen.y + (glyph.top - glyph.height) * unit, glyph.width * unit,
			            glyph.height * unit};
			Piece(glyph.page, part, page, place, color, false);
		}
	};
	// Outlines of the whole text come first, so that none lies over a letter. They fade along with
	// their letter and the tint.
	if (style.outline > 0) {
		int outline = std::max(1, int(std::lround(style.outline * scale)));
		for (const auto &letter : text.letters)
			if (!letter.emoji)
				draw(letter, outline, style.outlineColor.WithAlpha(style.outlineColor.a * letter.color.a * tint.a));
	}
	for (const Rect &line : text.underlines)
		Plain(place, {corner.x + line.x, corner.y + line.y, line.w, line.h}, style.color * tint);
	for (const auto &letter : text.letters)
		draw(letter, 0, letter.emoji ? Color{1, 1, 1, letter.color.a * tint.a} : letter.color * tint);
}

// Notes each letter by itself, so a counter that changes one digit has little more than that digit
// drawn again.
void Painter::NoteText(const TextLayout &text, const Matrix &place, Vec2 corner, Color tint, const TextStyle &style) {
	for (const auto &letter : text.letters) {
		// The place is generous because shapes reach beyond their advance, and pixels outside it
		// would not be renewed. A letter of size 40 with an outline of 2 gets 12 on both sides,
		// and from 20 below the pen to 60 above it.
		float size = letter.size, edge = style.outline + size / 4;
		Fingerprint what;
		what.Add(letter.shape, size, letter.color, letter.emoji, tint, style.font, style.outline, style.outlineColor);
		Vec2 pen = corner + letter.place;
		Note(place, {pen.x - edge, pen.y - size / 2, letter.width + 2 * edge, size * 2}, what);
	}
	for (const Rect &line : text.underlines)
		Note(place, {corner.x + line.x, corner.y + line.y, line.w, line.h}, Fingerprint().Add(style.color, tint));
}

void Painter::Plain(const Matrix &place, Rect box, Color color) {
	if (notes) return color.a > 0 ? Note(place, box, Fingerprint().Add(Tinted(color))) : void();
	// Without a texture the pixels of the part don't matter; 1 stands in for sizes that are
	// divided by.
	if (color.a > 0) Piece(nullptr, {box, 0, 0, 1, 1}, {1, 1}, place, color, true);
}

void Painter::Line(Vec2 from, Vec2 to, float thickness, Color color) {
	Vec2 way = to - from;
	float length = way.Length();
	// Without a length there is no direction, and the division below would fail.
	if (length <= 0) return;
	// The matrix turns the x axis into the direction of the line and moves it to `from`, so the
	// line is a flat box, half its thickness on either side of the axis.
	Matrix turned{way.x / length, way.y / length, -way.y / length, way.x / length, from.x, from.y};
	Plain(turned, {0, -thickness / 2, length, thickness}, color);
}

// Every clip is stored already cut with the one around it, so the topmost one says everything.
// Clips that don't meet get a size of 0, which draws nothing.
void Painter::Clip(Rect pixels) {
	if (!clips.empty()) {
		const Rect &outer = clips.back();
		float right = std::min(pixels.x + pixels.w, outer.x + outer.w),
		      top = std::min(pixels.y + pixels.h, outer.y + outer.h);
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
	if (notes) return;
	if (clips.empty()) {
		SDL_RenderSetClipRect(Device::Renderer(), nullptr);
		return;
	}
	const Rect &clip = clips.back();
	// Limited before it is rounded, so that even a clip that lies far away fits into an int.
	auto on = [](float pixel, int most) { return pixel > 0 ? int(std::lround(std::min(pixel, float(most)))) : 0; };
	int left = on(clip.x, width), right = on(clip.x + clip.w, width);
	// Clips count y upwards, so the top row comes from the clip's upper edge: on a height of 600,
	// a clip from 100 to 150 covers rows 450 to 500.
	int top = on(float(height) - clip.y - clip.h, height), bottom = on(float(height) - clip.y, height);
	SDL_Rect pixels{left, top, right - left, bottom - top};
	// SDL takes an empty rectangle for no clipping at all.
	if (pixels.w <= 0 || pixels.h <= 0) pixels = {-2, -2, 1, 1};
	SDL_RenderSetClipRect(Device::Renderer(), &pixels);
}

void Painter::Tint(Color color) { tints.push_back(Tinted(color)); }

void Painter::Untint() {
	if (!tints.empty()) tints.pop_back();
}

void Painter::Mask(const Sprite &sprite, const Matrix &place, Rect box) { BeginLayer(sprite, place, box, false); }

// Sends what is drawn next to a clear texture of the screen's size, until Unmask. With `goesOn`,
// the mask's corner colour reaches beyond its box.
void Painter::BeginLayer(const Sprite &mask, const Matrix &place, Rect box, bool goesOn) {
	if (notes) {
		// Mixes in the masks outside this one, so a change to any of them reaches all strokes
		// within.
		masks.push_back(Of(mask).Add(place, box, masks.empty() ? 0 : masks.back()).value);
		return;
	}
	// A mask that goes on can let something through outside its box, so it isn't skipped for lying
	// elsewhere.
	bool isSeen = goesOn || !mask.texture || IsSeen(place, Covered(mask, box));
	if (!isSeen) Clip({}); // nothing of it falls into the part that is drawn
	SDL_Texture *content = isSeen ? MakeTarget() : nullptr;
	// Pushed even without a texture, so that every Unmask finds its own layer. The present target
	// is kept to return to.
	layers.push_back({content, SDL_GetRenderTarget(Device::Renderer()), mask, place, box, goesOn, !isSeen});
	if (layers.back().content) BeginTarget(layers.back().content);
}

SDL_Texture *Painter::MakeTarget() {
	return SDL_CreateTexture(Device::Renderer(), SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, width, height);
}

void Painter::BeginTarget(SDL_Texture *target) {
	SDL_SetRenderTarget(Device::Renderer(), target);
	SDL_RenderSetClipRect(Device::Renderer(), nullptr);
	SDL_SetRenderDrawColor(Device::Renderer(), 0, 0, 0, 0);
	SDL_RenderClear(Device::Renderer());
	// A new target has no clip of ours yet, and what is drawn there has to keep to it as well.
	ApplyClip();
}

void Painter::Unmask() {
	if (notes) {
		if (!masks.empty()) masks.pop_back();
		return;
	}
	if (layers.empty()) return;
	Layer layer = std::move(layers.back());
	layers.pop_back();
	// Takes back the empty clip that BeginLayer set for a mask out of sight.
	if (layer.isOutside) Unclip();
	if (!layer.content) return;
	SDL_Renderer *renderer = Device::Renderer();
	// The mask gets a texture of the same size, so that both can be laid over each other pixel by
	// pixel.
	SDL_Texture *shape = MakeTarget();
	if (shape) {
		BeginTarget(shape);
		auto aside = std::exchange(tints, {}); // they coloured the content already
		if (layer.mask.texture) Stretched(layer.mask, *layer.mask.texture, layer.place, layer.box, {}, {});
		// Beyond the box the mask counts as its upper left pixel. Four strips of 10,000 units
		// surround it; those on the left and right are tall enough to take in the corners.
		if (layer.goesOn && layer.mask.texture) {
			Color corner = ToColor(layer.mask.texture->Get(0, 0));
			const Rect &box = layer.box;
			for (Rect side :
			     {Rect{box.x - 1e4f, box.y - 1e4f, 1e4f, 3e4f}, Rect{box.x + box.w, box.y - 1e4f, 1e4f, 3e4f},
			      Rect{box.x, box.y - 1e4f, box.w, 1e4f}, Rect{box.x, box.y + box.h, box.w, 1e4f}})
				Plain(layer.place, side, corner);
		}
		tints = std::move(aside);
		// Both hold colours that are multiplied by their opacity already.
		if (SDL_SetTextureBlendMode(shape, Multiply) == 0 && SDL_SetTextureBlendMode(layer.content, Over) == 0) {
			// Cuts the content right in its texture, without the clip, so that no part of it
			// escapes the mask. A renderer that refuses these blend modes leaves the work to
			// Combine.
			SDL_SetRenderTarget(renderer, layer.content);
			SDL_RenderSetClipRect(renderer, nullptr);
			SDL_RenderCopy(renderer, shape, nullptr, nullptr);
		} else
			Combine(layer.content, shape);
		SDL_DestroyTexture(shape);
	}
	// Back to the target from before the mask, which may be the texture of an outer one, and to
	// its clip.
	SDL_SetRenderTarget(renderer, layer.before);
	ApplyClip();
	// Combine leaves none when the renderer refuses a new texture.
	if (!layer.content) return;
	SDL_RenderCopy(renderer, layer.content, nullptr, nullptr);
	SDL_DestroyTexture(layer.content);
}

// Does the mask's work in memory: reads both textures back, multiplies the opacities and writes
// the result to a new texture. The content is passed by reference because the caller has to go on
// with that new one.
void Painter::Combine(SDL_Texture *&content, SDL_Texture *shape) {
	SDL_SetRenderTarget(Device::Renderer(), shape);
	Bitmap mask = Device::ReadTarget(width, height);
	SDL_SetRenderTarget(Device::Renderer(), content);
	Bitmap drawn = Device::ReadTarget(width, height);
	// Colours stay as they are, and 128 under a mask of 128 becomes 64. Both bitmaps were read at
	// the same size, so one index serves for both.
	for (size_t i = 0; i < drawn.pixels.size(); i++)
		drawn.pixels[i].a = uint8_t(drawn.pixels[i].a * mask.pixels[i].a / 255);
	SDL_DestroyTexture(content);
	content = Device::MakeTexture(width, height);
	if (content) Device::Write(content, drawn);
}
