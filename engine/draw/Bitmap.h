#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Red, green, blue and opacity, each 0 to 255; the colour is not multiplied by the opacity.
struct Pixel {
	uint8_t r = 0, g = 0, b = 0, a = 0;
	bool operator==(const Pixel &) const = default;
};
Pixel ToPixel(Color color);
Color ToColor(Pixel pixel);

/// Plain pixels in memory, top row first, for pictures that are composed or changed by the program.
struct Bitmap {
	int width = 0, height = 0;
	std::vector<Pixel> pixels;

	Bitmap() = default;
	Bitmap(int width, int height, Pixel fill = {})
	    : width(width), height(height), pixels(size_t(width) * height, fill) {}

	Pixel &At(int x, int y) { return pixels[size_t(y) * width + x]; }
	const Pixel &At(int x, int y) const { return pixels[size_t(y) * width + x]; }

	/// The same picture in another size; every pixel is the average of what it covers.
	Bitmap Scaled(int toWidth, int toHeight) const;
	/// Lays another picture over this one. `place` leads from its pixels to this one's, y downwards.
	void Draw(const Bitmap &other, const Matrix &place, Color tint = {});
	/// Gives clear pixels the colour of their neighbours, so that no dark edge shows when the picture is scaled.
	void SpreadColors();
	/// Turns every colour into the grey that is as bright.
	void TakeColors();
	/// Moves every colour on by so many degrees from red to yellow, green and blue, as bright as it was.
	void TurnColors(float degrees);
	/// Softens the opacity by so many pixels each way; colours stay.
	void BlurAlpha(int radius);
	/// Leaves only a band of that width along the inside of the shape's edge.
	void KeepEdge(int width);

	std::string Png() const;
	/// Nothing when the bytes are no whole PNG picture.
	static std::optional<Bitmap> FromPng(std::string_view bytes);

private:
	void DrawUpright(const Bitmap &other, const Matrix &place, Color tint);
};

/// Width and height that the head of a PNG file tells; nothing when it is none.
std::optional<std::pair<int, int>> PngSize(std::string_view head);
