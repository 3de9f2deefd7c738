#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct SDL_Texture;

/// Pixels that can be read and changed. Row 0 is the bottom row. What changed reaches the screen at the
/// next drawing, once, however many pixels were put.
class Texture {
public:
	struct Pixel {
		uint8_t r = 0, g = 0, b = 0, a = 0;
		bool operator==(const Pixel &) const = default;
	};

	Texture(int width, int height, Pixel fill = {});
	~Texture();
	Texture(const Texture &) = delete;
	Texture &operator=(const Texture &) = delete;

	int Width() const { return width; }
	int Height() const { return height; }
	/// Outside the picture: nothing is put, a clear pixel is got.
	Pixel Get(int x, int y) const;
	void Put(int x, int y, Pixel pixel);
	std::shared_ptr<Texture> Copy() const;

	std::string Png() const;
	/// Nothing when the bytes are no picture that can be read.
	static std::shared_ptr<Texture> FromPicture(std::string_view bytes);

private:
	friend class Painter;
	int width, height;
	std::vector<Pixel> pixels; ///< top row first, as the screen wants them
	SDL_Texture *uploaded = nullptr;
	bool changed = true;
};
