/*
 * Scales, blends, recolours and blurs pictures whose colours are stored without their opacity.
 * Wherever pixels are averaged, colours are first multiplied by opacity, summed, and divided again
 * at the end, so clear pixels lend no colour. Draw picks the way by the matrix: upright pictures
 * that don't grow are resized to whole pixels and copied, the others are read backwards through
 * the inverse matrix, after a first shrinking if they get much smaller. Both ways end in Blend
 * unless a pixel can simply be replaced. PNG data passes the size check of PngSize before memory
 * is taken for it.
 */
#include "engine/draw/Bitmap.h"

#include "engine/draw/IsSolid.h"
#include "engine/draw/LargePages.h"

#include <bit>
#include <png.h>

namespace {

/// Larger pictures are refused: 8192 × 8192.
constexpr int64_t MaxPixels = int64_t(1) << 26;

// Needs four readable bytes. The step over uint8_t matters where char is signed: a byte of 0x80 or
// more would otherwise fill the upper bits with ones.
uint32_t BigEndian(const char *at) {
	auto byte = [&](int i) { return uint32_t(uint8_t(at[i])); };
	return byte(0) << 24 | byte(1) << 16 | byte(2) << 8 | byte(3);
}

/// The four values of a pixel, calculated with at once.
using Channels [[gnu::vector_size(16)]] = float;

/// A share of the pixel, its colours multiplied by the opacity, so that clear pixels add no colour.
Channels ShareOf(Pixel p, float share) {
	using Bytes [[gnu::vector_size(4)]] = uint8_t;
	// The last factor below is the bare share, so the fourth sum becomes opacity times share,
	// which is just what the colour sums must be divided by.
	float opacity = p.a * share;
	return __builtin_convertvector(std::bit_cast<Bytes>(p), Channels) * Channels{opacity, opacity, opacity, share};
}

// Half an opaque red and half a clear pixel give sum {32512.5, 0, 0, 127.5} and weight 1, so Get
// returns red 255 with opacity 128: half as opaque, but no darker.
struct Average {
	Channels sum{};
	float weight = 0;

	void Add(Pixel p, float share) {
		sum += ShareOf(p, share);
		weight += share;
	}
	Pixel Get() const {
		float a = sum[3];
		// Only clear pixels were added, or none at all; dividing would be by zero.
		if (a <= 0 || weight <= 0) return {};
		auto round = [](float value) { return uint8_t(std::min(255.0f, value + 0.5f)); };
		return {round(sum[0] / a), round(sum[1] / a), round(sum[2] / a), round(a / weight)};
	}
};

/// The average of two pixels and of those below them, in whole numbers; only where none of them is clear.
bool HalveSolid(const Pixel *upper, int width, Pixel &result) {
	const Pixel &a = upper[0], &b = upper[1], &c = upper[width], &d = upper[width + 1];
	// The bits of all four opacities survive together only if each is 255. Then no weighting by
	// opacity is needed.
	if ((a.a & b.a & c.a & d.a) != 255) return false;
	// Adding 2 rounds to the nearest: 10, 10, 11 and 11 sum to 42 and give 11.
	auto mean = [](int sum) { return uint8_t((sum + 2) / 4); };
	result = {mean(a.r + b.r + c.r + d.r), mean(a.g + b.g + c.g + d.g), mean(a.b + b.b + c.b + d.b), 255};
	return true;
}

/// Without the call that std::floor costs.
int Floor(float value) {
	// The conversion cuts towards zero, so -0.25 becomes 0, which is greater than the value, and
	// one is taken off: -1.
	int whole = int(value);
	return whole - (float(whole) > value);
}

// Lays one pixel over another. With opacity 0.5 on 0.5, rest is 0.25 and sum 0.75, so the upper
// colour counts two thirds and the lower one third.
void Blend(Pixel &under, Pixel over, Color tint) {
	float alpha = over.a / 255.0f * tint.a;
	if (alpha <= 0) return;
	auto byte = [](float value) { return uint8_t(std::clamp(value + 0.5f, 0.0f, 255.0f)); };
	// A clear pixel below may still hold a colour, which must not mix in, so it is replaced just
	// as under an opaque one.
	if (alpha >= 1 || under.a == 0) {
		under = {byte(over.r * tint.r), byte(over.g * tint.g), byte(over.b * tint.b), byte(alpha * 255)};
		return;
	}
	float rest = under.a / 255.0f * (1 - alpha), sum = alpha + rest;
	auto mix = [&](uint8_t below, float above) { return byte((above * alpha + below * rest) / sum); };
	under = {mix(under.r, over.r * tint.r), mix(under.g, over.g * tint.g), mix(under.b, over.b * tint.b),
	         byte(sum * 255)};
}

} // namespace

// Clamped before scaling, as values outside 0 to 1 would not fit a byte. 0.5 becomes 128.
Pixel ToPixel(Color color) {
	auto byte = [](float value) { return uint8_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
	return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

Color ToColor(Pixel pixel) { return {pixel.r / 255.0f, pixel.g / 255.0f, pixel.b / 255.0f, pixel.a / 255.0f}; }

// Averages by area: each new pixel covers a box of stepX by stepY old ones, and those cut by its
// border count by the part inside. When enlarging, the box may lie within one pixel, which is then
// repeated.
Bitmap Bitmap::Scaled(int toWidth, int toHeight) const {
	if (toWidth == width && toHeight == height) return *this;
	Bitmap result = LargePages::Picture(std::max(0, toWidth), std::max(0, toHeight));
	if (pixels.empty() || result.pixels.empty()) return result;
	float stepX = float(width) / toWidth, stepY = float(height) / toHeight;
	// The columns that each pixel covers, and how much of them, are the same in every row.
	struct Column {
		int x;
		float wide;
	};
	// One list for all x: those of x run from ends[x - 1] to ends[x]. From 3 columns to 2, stepX
	// is 1.5, the list is (0, 1), (1, 0.5), (1, 0.5), (2, 1) and ends is 2, 4.
	std::vector<Column> columns;
	std::vector<size_t> ends;
	for (int x = 0; x < toWidth; x++) {
		float left = x * stepX, right = left + stepX;
		for (int sx = int(left); sx < std::min(width, int(std::ceil(right))); sx++) {
			float wide = std::min(right, sx + 1.0f) - std::max(left, float(sx));
			if (wide > 0) columns.push_back({sx, wide});
		}
		ends.push_back(columns.size());
	}
	// Exactly half the size means each pixel covers a whole block of 2 × 2, so HalveSolid stays
	// inside the picture and no shares are needed.
	bool isHalf = width == 2 * toWidth && height == 2 * toHeight;
	for (int y = 0; y < toHeight; y++) {
		// The box keeps some height even when a row is enlarged more than a hundredfold.
		float top = y * stepY, bottom = std::max(top + stepY, top + 0.01f);
		int last = std::min(height, int(std::ceil(bottom)));
		for (int x = 0; x < toWidth; x++) {
			if (isHalf && HalveSolid(&At(2 * x, 2 * y), width, result.At(x, y))) continue;
			Average average;
			for (int sy = int(top); sy < last; sy++) {
				float high = std::min(bottom, sy + 1.0f) - std::max(top, float(sy));
				if (high <= 0) continue;
				const Pixel *row = &At(0, sy);
				for (size_t i = x ? ends[x - 1] : 0; i < ends[x]; i++)
					average.Add(row[columns[i].x], columns[i].wide * high);
			}
			result.At(x, y) = average.Get();
		}
	}
	return result;
}

// Expects what Draw has tested: b and c are 0 and d is above 0. Size and position are rounded to
// whole pixels, so nothing is read between pixels and edges stay sharp.
void Bitmap::DrawUpright(const Bitmap &other, const Matrix &place, Color tint) {
	int w = std::max(1, int(std::lround(other.width * std::abs(place.a))));
	int h = std::max(1, int(std::lround(other.height * place.d)));
	Bitmap resized;
	if (w != other.width || h != other.height) resized = other.Scaled(w, h);
	// Without a resize the other picture is read directly, not copied.
	const Bitmap &from = resized.pixels.empty() ? other : resized;
	bool mirrored = place.a < 0, plain = tint == Color();
	// What the tint makes of each value of a colour, for pixels that nothing shines through.
	uint8_t tinted[3][256];
	// Blending onto a clear pixel leaves just the tinted colour, so a table of 256 values per
	// channel replaces the calculation for opaque pixels. It stays unfilled without a tint, where
	// it isn't read.
	for (int value = 0; value < 256 && !plain; value++) {
		Pixel over{uint8_t(value), uint8_t(value), uint8_t(value), 255}, result;
		Blend(result, over, tint);
		tinted[0][value] = result.r, tinted[1][value] = result.g, tinted[2][value] = result.b;
	}
	// A mirrored picture extends to the left of its origin: with tx 100 and w 40 it begins at 60,
	// and its first column there shows column 39.
	int left = int(std::lround(place.tx)) - (mirrored ? w : 0), top = int(std::lround(place.ty));
	// The limits leave only the rows and columns on both pictures; with top -5 the first row read
	// is 5.
	for (int y = std::max(0, -top); y < std::min(h, height - top); y++)
		for (int x = std::max(0, -left); x < std::min(w, width - left); x++) {
			Pixel &under = At(left + x, top + y);
			const Pixel &over = from.At(mirrored ? w - 1 - x : x, y);
			if (plain && over.a == 255)
				under = over;
			else if (over.a == 255 && tint.a >= 1)
				under = {tinted[0][over.r], tinted[1][over.g], tinted[2][over.b], 255};
			else if (over.a)
				Blend(under, over, tint);
		}
}

void Bitmap::Draw(const Bitmap &other, const Matrix &place, Color tint) {
	// The root of the determinant is the mean scale of both directions: 2 across and 0.5 down give
	// 1.
	float scale = std::sqrt(std::abs(place.a * place.d - place.b * place.c));
	// A matrix that flattens the picture to a line has no inverse and covers no pixels.
	if (scale <= 0 || other.pixels.empty()) return;
	bool upright = place.b == 0 && place.c == 0 && place.d > 0;
	if (upright && scale <= 1) return DrawUpright(other, place, tint);
	// Shrunk first where it would lose pixels, then read between its four nearest.
	if (scale < 0.7f) {
		int w = std::max(1, int(std::lround(other.width * scale)));
		int h = std::max(1, int(std::lround(other.height * scale)));
		// Makes up for the shrinking, rounding included: 100 pixels at a scale of 0.333 become 33,
		// and 100 / 33 stretches them back over the same area.
		Matrix grow{float(other.width) / w, 0, 0, float(other.height) / h, 0, 0};
		return Draw(other.Scaled(w, h), place * grow, tint);
	}
	Vec2 corners[] = {place.Apply({0, 0}), place.Apply({float(other.width), 0}), place.Apply({0, float(other.height)}),
	                  place.Apply({float(other.width), float(other.height)})};
	Vec2 low = corners[0], high = corners[0];
	for (Vec2 c : corners)
		low = {std::min(low.x, c.x), std::min(low.y, c.y)}, high = {std::max(high.x, c.x), std::max(high.y, c.y)};
	// Going from each target pixel back to its source leaves no holes, as going forwards would in
	// a turned picture.
	Matrix back = place.Inverse();
	int left = std::max(0, int(std::floor(std::min(low.x, float(width))))),
	    right = std::min(float(width), std::ceil(high.x));
	int top = std::max(0, int(std::floor(std::min(low.y, float(height))))),
	    bottom = std::min(float(height), std::ceil(high.y));
	for (int y = top; y < bottom; y++)
		for (int x = left; x < right; x++) {
			// Pixels are measured at their centres. Taking the half off again puts whole numbers
			// on source pixels, so an unmoved picture reads exactly its own.
			Vec2 from = back.Apply({x + 0.5f, y + 0.5f}) - Vec2{0.5f, 0.5f};
			int fx = Floor(from.x), fy = Floor(from.y);
			// -1 is let through, as such a point still touches the first column or row by a share.
			if (fx < -1 || fy < -1 || fx >= other.width || fy >= other.height) continue;
			float wx = from.x - float(fx), wy = from.y - float(fy);
			// The shares add up to 1: wx 0.25 and wy 0.5 give 0.375, 0.125, 0.375 and 0.125. The
			// bits of i below follow this order, right neighbour first, then lower.
			float shares[] = {(1 - wx) * (1 - wy), wx * (1 - wy), (1 - wx) * wy, wx * wy};
			Channels sum{};
			for (int i = 0; i < 4; i++) {
				int px = fx + (i & 1), py = fy + (i >> 1);
				// Neighbours outside add nothing and their share isn't made up for, so the opacity
				// falls off softly along the edge.
				if (px < 0 || py < 0 || px >= other.width || py >= other.height) continue;
				sum += ShareOf(other.At(px, py), shares[i]);
			}
			float a = sum[3];
			// Would round to opacity 0, and keeps the division below away from zero.
			if (a < 0.5f) continue;
			Pixel mixed{uint8_t(sum[0] / a + 0.5f), uint8_t(sum[1] / a + 0.5f), uint8_t(sum[2] / a + 0.5f),
			            uint8_t(a + 0.5f)};
			if (mixed.a == 255 && tint == Color())
				At(x, y) = mixed;
			else
				Blend(At(x, y), mixed, tint);
		}
}

void Bitmap::SpreadColors() {
	if (IsSolid(*this)) return;
	// Reads from a copy, or colours just filled in would be spread further; this way they reach
	// one pixel far.
	const Bitmap before = *this;
	for (int y = 0; y < height; y++)
		for (int x = 0; x < width; x++) {
			if (before.At(x, y).a) continue;
			int r = 0, g = 0, b = 0, count = 0;
			for (int ny = std::max(0, y - 1); ny <= std::min(height - 1, y + 1); ny++)
				for (int nx = std::max(0, x - 1); nx <= std::min(width - 1, x + 1); nx++)
					if (Pixel p = before.At(nx, ny); p.a) r += p.r, g += p.g, b += p.b, count++;
			// The opacity stays 0, so the picture looks the same until it is scaled or read
			// between pixels.
			if (count) At(x, y) = {uint8_t(r / count), uint8_t(g / count), uint8_t(b / count), 0};
		}
}

// The shares add up to 1, so greys keep their value but for rounding. Pure green becomes 150.
void Bitmap::TakeColors() {
	for (Pixel &p : pixels) p.r = p.g = p.b = uint8_t(p.r * 0.3f + p.g * 0.59f + p.b * 0.11f);
}

void Bitmap::TurnColors(float degrees) {
	// A rotation around the axis of greys that keeps the brightness.
	float c = std::cos(degrees * 0.01745329f), s = std::sin(degrees * 0.01745329f);
	constexpr float R = 0.213f, G = 0.715f, B = 0.072f;
	// Each row adds up to 1, so greys stay grey, and at 0 degrees the matrix changes nothing.
	float m[3][3] = {{R + c * (1 - R) - s * R, G - c * G - s * G, B - c * B + s * (1 - B)},
	                 {R - c * R + s * 0.143f, G + c * (1 - G) + s * 0.140f, B - c * B - s * 0.283f},
	                 {R - c * R - s * (1 - R), G - c * G + s * G, B + c * (1 - B) + s * B}};
	for (Pixel &p : pixels) {
		auto mix = [&](const float *row) {
			// Strong colours can leave the range: pure red turned by 120 degrees has red and blue
			// below 0 and becomes 0, 113, 0.
			return uint8_t(std::clamp(row[0] * p.r + row[1] * p.g + row[2] * p.b + 0.5f, 0.0f, 255.0f));
		};
		p = {mix(m[0]), mix(m[1]), mix(m[2]), p.a};
	}
}

// Averages along rows, then columns, with a running sum, so the time hardly depends on the radius.
// An opaque column with clear ones around it, 0 0 255 0 0, becomes 0 85 85 85 0 after the first
// rows at radius 1.
void Bitmap::BlurAlpha(int radius) {
	std::vector<float> alpha(pixels.size()), soft(pixels.size()), sums;
	for (size_t i = 0; i < alpha.size(); i++) alpha[i] = pixels[i].a;
	// The whole window counts even where it hangs over the border, so the outside acts as clear.
	float share = 1.0f / float(2 * radius + 1);
	for (int pass = 0; pass < 2; pass++) { // twice is close to a bell curve
		for (int y = 0; y < height; y++) {
			const float *from = &alpha[size_t(y) * width];
			float *to = &soft[size_t(y) * width], sum = 0;
			// Starts before the row to fill the window; from x = 0 on the sum holds x - radius to
			// x + radius.
			for (int x = -radius; x < width; x++) {
				if (x + radius < width) sum += from[x + radius];
				if (x - radius > 0) sum -= from[x - radius - 1];
				if (x >= 0) to[x] = sum * share;
			}
		}
		sums.assign(size_t(width), 0.0f); // of each column, row by row
		for (int y = -radius; y < height; y++) {
			// The row that enters the window and the one that leaves it, null while outside the
			// picture.
			const float *in = y + radius < height ? &soft[size_t(y + radius) * width] : nullptr;
			const float *out = y - radius > 0 ? &soft[size_t(y - radius - 1) * width] : nullptr;
			for (int x = 0; x < width; x++) {
				if (in) sums[x] += in[x];
				if (out) sums[x] -= out[x];
				if (y >= 0) alpha[size_t(y) * width + x] = sums[x] * share;
			}
		}
	}
	for (size_t i = 0; i < alpha.size(); i++) pixels[i].a = uint8_t(std::clamp(alpha[i] + 0.5f, 0.0f, 255.0f));
}

void Bitmap::KeepEdge(int edge) {
	Bitmap soft = *this;
	soft.BlurAlpha(edge);
	for (size_t i = 0; i < pixels.size(); i++) {
		// Deep inside the blurred opacity is 255 and depth 0. At 191 it is 128, and from 128 down
		// it stays at 254. Multiplying by the pixel's own opacity keeps the band within the shape.
		int depth = std::clamp(255 - soft.pixels[i].a, 0, 127) * 2; // none from about the width on
		pixels[i].a = uint8_t(pixels[i].a * depth / 255);
	}
}

std::string Bitmap::Png() const {
	png_image image{};
	image.version = PNG_IMAGE_VERSION;
	image.width = png_uint_32(width);
	image.height = png_uint_32(height);
	image.format = PNG_FORMAT_RGBA;
	png_alloc_size_t size = 0;
	// Without a buffer this first call only finds the size; the second one writes.
	if (pixels.empty() || !png_image_write_to_memory(&image, nullptr, &size, 0, pixels.data(), 0, nullptr)) return {};
	std::string bytes(size, 0);
	return png_image_write_to_memory(&image, bytes.data(), &size, 0, pixels.data(), 0, nullptr) ? bytes : "";
}

std::optional<std::pair<int, int>> PngSize(std::string_view head) {
	if (head.size() < 24 || head.substr(0, 8) != "\x89PNG\r\n\x1a\n" || head.substr(12, 4) != "IHDR") return {};
	int64_t width = BigEndian(&head[16]), height = BigEndian(&head[20]);
	// Each side is tested before the product, which then is at most 2^52; two unchecked sides of
	// 32 bits could overflow it.
	if (width < 1 || height < 1 || width > MaxPixels || height > MaxPixels || width * height > MaxPixels) return {};
	return std::pair(int(width), int(height));
}

std::optional<Bitmap> Bitmap::FromPng(std::string_view bytes) {
	auto size = PngSize(bytes);
	png_image image{};
	image.version = PNG_IMAGE_VERSION;
	if (!size || !png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) return {};
	// Makes libpng deliver four bytes for each pixel, in the order of Pixel, whatever the file
	// holds. It must be set between the two calls.
	image.format = PNG_FORMAT_RGBA;
	Bitmap result = LargePages::Picture(size->first, size->second);
	if (!png_image_finish_read(&image, nullptr, result.pixels.data(), 0, nullptr)) return {};
	return result;
}
