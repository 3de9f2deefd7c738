/*
 * Works out which pixels of a sprite go to which part of a box, in up to nine pieces. Each axis is
 * divided alone into border, middle and border; FrameParts crosses the rows with the columns and
 * cuts them to what is visible. Filled and FilledFrame tell how far a partly filled picture
 * reaches. Boxes count y upwards and pixels downwards, so rows are handled with y negated and
 * turned back at the end.
 */
#include "engine/draw/FrameParts.h"

#include "engine/draw/Painter.h"

#include <algorithm>
#include <array>

namespace {

/// A stretch of a box along one axis, and the pixels that it shows.
struct Span {
	float begin, end, from, to;

	bool Empty() const { return end <= begin; }
	Span Cut(float low, float high) const {
		// An empty span has no length to divide by.
		if (Empty()) return *this;
		// A span from 0 to 100 that shows pixels 0 to 50, cut to 20 to 60, shows pixels 10 to 30.
		// One that lies outside comes back with its end before its begin, which counts as empty.
		float pixels = (to - from) / (end - begin), left = std::max(begin, low), right = std::min(end, high);
		return {left, right, from + (left - begin) * pixels, from + (right - begin) * pixels};
	}
};

/// First border, middle and last border; borders shrink where the box is smaller than both.
std::array<Span, 3> Divide(float begin, float length, float pixels, float first, float last, float toPixels) {
	// Two borders of 30 in a length of 40 shrink to 20 each and leave no middle. Their pixels are
	// not reduced, so the borders are squeezed rather than cut.
	float fit = std::min(1.0f, length / std::max(first + last, 0.001f));
	float a = begin + first * fit, b = begin + length - last * fit;
	float from = first * toPixels, to = pixels - last * toPixels;
	return {Span{begin, a, 0, from}, Span{a, b, from, to}, Span{b, begin + length, to, pixels}};
}

} // namespace

Rect Filled(Rect box, const Fill &fill) {
	// With an origin of 1 the far end is filled: 0.3 of a box from 0 to 100 covers 70 to 100.
	float amount = std::clamp(fill.amount, 0.0f, 1.0f);
	if (fill.way == Fill::Way::Horizontal)
		return {fill.origin == 1 ? box.x + box.w * (1 - amount) : box.x, box.y, box.w * amount, box.h};
	if (fill.way == Fill::Way::Vertical)
		return {box.x, fill.origin == 1 ? box.y + box.h * (1 - amount) : box.y, box.w, box.h * amount};
	return box;
}

Rect FilledFrame(Rect box, const Fill &fill, const Edges &border) {
	Rect filled = Filled(box, fill);
	// With borders of 10 and 10, a filled part 5 wide is widened to 20, but not beyond the box.
	float w = std::max(filled.w, std::min(box.w, border.left + border.right));
	float h = std::max(filled.h, std::min(box.h, border.top + border.bottom));
	bool fromFarEnd = fill.origin == 1;
	return {fromFarEnd ? filled.x + filled.w - w : filled.x, fromFarEnd ? filled.y + filled.h - h : filled.y, w, h};
}

Rect Covered(const Sprite &sprite, Rect box) {
	const Edges &out = sprite.outside;
	Vec2 size = sprite.Size();
	bool framed = sprite.border.Any();
	// The shadow of a sprite without borders is stretched with it: 5 units become 10 when the box
	// is twice as wide. With borders it keeps its size.
	float x = framed || size.x <= 0 ? 1 : box.w / size.x, y = framed || size.y <= 0 ? 1 : box.h / size.y;
	return {box.x - out.left * x, box.y - out.bottom * y, box.w + (out.left + out.right) * x,
	        box.h + (out.top + out.bottom) * y};
}

std::vector<FramePart> FrameParts(const Sprite &sprite, Rect box, const Rect *shown, int level) {
	const Edges &border = sprite.border;
	Rect whole = Covered(sprite, box);
	Rect visible = shown ? *shown : whole;

	float toPixels = sprite.pixelsPerUnit / float(1 << level);
	float width = float(std::max(1, sprite.texture->Width() >> level));
	float height = float(std::max(1, sprite.texture->Height() >> level));
	// Rows run downwards in the pixels, so heights are turned over.
	auto columns = Divide(whole.x, whole.w, width, border.left, border.right, toPixels);
	auto rows = Divide(-whole.y - whole.h, whole.h, height, border.top, border.bottom, toPixels);

	std::vector<FramePart> parts;
	for (const Span &row : rows)
		for (const Span &column : columns) {
			Span across = column.Cut(visible.x, visible.x + visible.w),
			     down = row.Cut(-visible.y - visible.h, -visible.y);
			if (across.Empty() || down.Empty()) continue;
			// Back to y upwards: the lower end of the row is the bottom of the box.
			FramePart part{{across.begin, -down.end, across.end - across.begin, down.end - down.begin},
			               int(std::lround(across.from)),
			               int(std::lround(down.from)),
			               0,
			               0};
			// Both edges are rounded rather than the width, so neighbouring pieces meet without a
			// missing pixel; even the thinnest shows one.
			part.w = std::max(1, int(std::lround(across.to)) - part.x);
			part.h = std::max(1, int(std::lround(down.to)) - part.y);
			parts.push_back(part);
		}
	return parts;
}
