#include "engine/draw/IsSolid.h"

bool IsSolid(const Bitmap &picture) {
	constexpr size_t Some = 4096; // looked at together, which is quicker than to stop at the first
	const std::vector<Pixel> &pixels = picture.pixels;
	for (size_t from = 0; from < pixels.size(); from += Some) {
		uint8_t all = 255;
		for (size_t i = from; i < std::min(from + Some, pixels.size()); i++) all &= pixels[i].a;
		if (all != 255) return false;
	}
	return true;
}
