#include "engine/draw/Bitmap.h"

#include <SDL_image.h>

#include <cstring>

namespace {

/// Larger pictures are refused: 8192 × 8192.
constexpr int64_t MaxPixels = int64_t(1) << 26;

uint32_t BigEndian(const char *at) {
	auto byte = [&](int i) { return uint32_t(uint8_t(at[i])); };
	return byte(0) << 24 | byte(1) << 16 | byte(2) << 8 | byte(3);
}

/// Sums colours by their opacity, so that clear pixels add no colour.
struct Average {
	float r = 0, g = 0, b = 0, a = 0, weight = 0;

	void Add(Pixel p, float share) {
		float opacity = p.a * share;
		r += p.r * opacity, g += p.g * opacity, b += p.b * opacity;
		a += opacity, weight += share;
	}
	Pixel Get() const {
		if (a <= 0 || weight <= 0) return {};
		auto round = [](float value) { return uint8_t(std::min(255.0f, value + 0.5f)); };
		return {round(r / a), round(g / a), round(b / a), round(a / weight)};
	}
};

void Blend(Pixel &under, Pixel over, Color tint) {
	float alpha = over.a / 255.0f * tint.a;
	if (alpha <= 0) return;
	float rest = under.a / 255.0f * (1 - alpha), sum = alpha + rest;
	auto mix = [&](uint8_t below, float above) {
		return uint8_t(std::clamp((above * alpha + below * rest) / sum + 0.5f, 0.0f, 255.0f));
	};
	under = {mix(under.r, over.r * tint.r), mix(under.g, over.g * tint.g), mix(under.b, over.b * tint.b),
	         uint8_t(std::min(255.0f, sum * 255 + 0.5f))};
}

} // namespace

Pixel ToPixel(Color color) {
	auto byte = [](float value) { return uint8_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
	return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

Color ToColor(Pixel pixel) { return {pixel.r / 255.0f, pixel.g / 255.0f, pixel.b / 255.0f, pixel.a / 255.0f}; }

Bitmap Bitmap::Scaled(int toWidth, int toHeight) const {
	if (toWidth == width && toHeight == height) return *this;
	Bitmap result(std::max(0, toWidth), std::max(0, toHeight));
	if (pixels.empty() || result.pixels.empty()) return result;
	float stepX = float(width) / toWidth, stepY = float(height) / toHeight;
	for (int y = 0; y < toHeight; y++) {
		float top = y * stepY, bottom = std::max(top + stepY, top + 0.01f);
		for (int x = 0; x < toWidth; x++) {
			float left = x * stepX, right = left + stepX;
			Average average;
			for (int sy = int(top); sy < std::min(height, int(std::ceil(bottom))); sy++) {
				float high = std::min(bottom, sy + 1.0f) - std::max(top, float(sy));
				if (high <= 0) continue;
				for (int sx = int(left); sx < std::min(width, int(std::ceil(right))); sx++) {
					float wide = std::min(right, sx + 1.0f) - std::max(left, float(sx));
					if (wide > 0) average.Add(At(sx, sy), wide * high);
				}
			}
			result.At(x, y) = average.Get();
		}
	}
	return result;
}

void Bitmap::Draw(const Bitmap &other, const Matrix &place, Color tint) {
	float scale = std::sqrt(std::abs(place.a * place.d - place.b * place.c));
	if (scale <= 0 || other.pixels.empty()) return;
	// Shrunk first where it would lose pixels, then read between its four nearest.
	if (scale < 0.7f) {
		int w = std::max(1, int(std::lround(other.width * scale))),
		    h = std::max(1, int(std::lround(other.height * scale)));
		Matrix grow{float(other.width) / w, 0, 0, float(other.height) / h, 0, 0};
		return Draw(other.Scaled(w, h), place * grow, tint);
	}
	Vec2 corners[] = {place.Apply({0, 0}), place.Apply({float(other.width), 0}), place.Apply({0, float(other.height)}),
	                  place.Apply({float(other.width), float(other.height)})};
	Vec2 low = corners[0], high = corners[0];
	for (Vec2 c : corners)
		low = {std::min(low.x, c.x), std::min(low.y, c.y)}, high = {std::max(high.x, c.x), std::max(high.y, c.y)};
	Matrix back = place.Inverse();
	int left = std::max(0, int(std::floor(std::min(low.x, float(width))))),
	    right = std::min(float(width), std::ceil(high.x));
	int top = std::max(0, int(std::floor(std::min(low.y, float(height))))),
	    bottom = std::min(float(height), std::ceil(high.y));
	for (int y = top; y < bottom; y++)
		for (int x = left; x < right; x++) {
			Vec2 from = back.Apply({x + 0.5f, y + 0.5f}) - Vec2{0.5f, 0.5f};
			int fx = int(std::floor(from.x)), fy = int(std::floor(from.y));
			if (fx < -1 || fy < -1 || fx >= other.width || fy >= other.height) continue;
			float wx = from.x - fx, wy = from.y - fy;
			Average average;
			auto add = [&](int px, int py, float share) {
				bool inside = px >= 0 && py >= 0 && px < other.width && py < other.height;
				average.Add(inside ? other.At(px, py) : Pixel{}, share);
			};
			add(fx, fy, (1 - wx) * (1 - wy)), add(fx + 1, fy, wx * (1 - wy));
			add(fx, fy + 1, (1 - wx) * wy), add(fx + 1, fy + 1, wx * wy);
			Blend(At(x, y), average.Get(), tint);
		}
}

void Bitmap::SpreadColors() {
	const Bitmap before = *this;
	for (int y = 0; y < height; y++)
		for (int x = 0; x < width; x++) {
			if (before.At(x, y).a) continue;
			int r = 0, g = 0, b = 0, count = 0;
			for (int ny = std::max(0, y - 1); ny <= std::min(height - 1, y + 1); ny++)
				for (int nx = std::max(0, x - 1); nx <= std::min(width - 1, x + 1); nx++)
					if (Pixel p = before.At(nx, ny); p.a) r += p.r, g += p.g, b += p.b, count++;
			if (count) At(x, y) = {uint8_t(r / count), uint8_t(g / count), uint8_t(b / count), 0};
		}
}

void Bitmap::TakeColors() {
	for (Pixel &p : pixels) p.r = p.g = p.b = uint8_t(p.r * 0.3f + p.g * 0.59f + p.b * 0.11f);
}

void Bitmap::TurnColors(float degrees) {
	// A rotation around the grey axis that keeps the brightness.
	float c = std::cos(degrees * 0.01745329f), s = std::sin(degrees * 0.01745329f);
	float m[3][3] = {
	    {0.299f + 0.701f * c + 0.168f * s, 0.587f - 0.587f * c + 0.330f * s, 0.114f - 0.114f * c - 0.497f * s},
	    {0.299f - 0.299f * c - 0.328f * s, 0.587f + 0.413f * c + 0.035f * s, 0.114f - 0.114f * c + 0.292f * s},
	    {0.299f - 0.300f * c + 1.250f * s, 0.587f - 0.588f * c - 1.050f * s, 0.114f + 0.886f * c - 0.203f * s}};
	for (Pixel &p : pixels) {
		auto mix = [&](const float *row) {
			return uint8_t(std::clamp(row[0] * p.r + row[1] * p.g + row[2] * p.b + 0.5f, 0.0f, 255.0f));
		};
		p = {mix(m[0]), mix(m[1]), mix(m[2]), p.a};
	}
}

void Bitmap::BlurAlpha(int radius) {
	std::vector<float> alpha(pixels.size()), sums(pixels.size());
	for (size_t i = 0; i < alpha.size(); i++) alpha[i] = pixels[i].a;
	auto blur = [&](int length, int lines, int step, int lineStep) {
		for (int line = 0; line < lines; line++) {
			const float *from = &alpha[size_t(line) * lineStep];
			float *to = &sums[size_t(line) * lineStep], sum = 0;
			for (int i = -radius; i < length; i++) {
				if (i + radius < length) sum += from[size_t(i + radius) * step];
				if (i - radius > 0) sum -= from[size_t(i - radius - 1) * step];
				if (i >= 0) to[size_t(i) * step] = sum / float(2 * radius + 1);
			}
		}
		alpha.swap(sums);
	};
	for (int pass = 0; pass < 2; pass++) { // twice is close to a bell curve
		blur(width, height, 1, width);
		blur(height, width, width, 1);
	}
	for (size_t i = 0; i < alpha.size(); i++) pixels[i].a = uint8_t(std::clamp(alpha[i] + 0.5f, 0.0f, 255.0f));
}

void Bitmap::KeepEdge(int edge) {
	Bitmap soft = *this;
	soft.BlurAlpha(edge);
	for (size_t i = 0; i < pixels.size(); i++) {
		int depth = std::clamp(255 - soft.pixels[i].a, 0, 127) * 2; // none from about the width on
		pixels[i].a = uint8_t(pixels[i].a * depth / 255);
	}
}

std::string Bitmap::Png() const {
	if (pixels.empty()) return {};
	SDL_Surface *surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Pixel *>(pixels.data()), width, height, 32,
	                                                          width * 4, SDL_PIXELFORMAT_RGBA32);
	std::string bytes(pixels.size() * 4 + height * 8 + 65536, 0); // enough for pixels that don't compress
	SDL_RWops *file = SDL_RWFromMem(bytes.data(), int(bytes.size()));
	bool good = surface && file && IMG_SavePNG_RW(surface, file, 0) == 0;
	bytes.resize(good ? size_t(SDL_RWtell(file)) : 0);
	if (file) SDL_RWclose(file);
	SDL_FreeSurface(surface);
	return bytes;
}

std::optional<std::pair<int, int>> PngSize(std::string_view head) {
	if (head.size() < 24 || head.substr(0, 8) != "\x89PNG\r\n\x1a\n" || head.substr(12, 4) != "IHDR") return {};
	int64_t width = BigEndian(&head[16]), height = BigEndian(&head[20]);
	if (width < 1 || height < 1 || width > MaxPixels || height > MaxPixels || width * height > MaxPixels) return {};
	return std::pair(int(width), int(height));
}

std::optional<Bitmap> Bitmap::FromPng(std::string_view bytes) {
	if (!PngSize(bytes)) return {};
	SDL_Surface *loaded = IMG_LoadTyped_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1, "PNG");
	if (!loaded) return {};
	SDL_Surface *surface = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0);
	SDL_FreeSurface(loaded);
	if (!surface) return {};
	Bitmap result(surface->w, surface->h);
	for (int y = 0; y < result.height; y++)
		std::memcpy(&result.At(0, y), static_cast<char *>(surface->pixels) + size_t(y) * surface->pitch,
		            result.width * 4);
	SDL_FreeSurface(surface);
	return result;
}
