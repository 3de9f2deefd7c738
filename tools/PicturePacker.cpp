// picturepacker PICTURE.png: packs it again so that the game unpacks it in half the time, in a somewhat larger file.
#include <cstdio>
#include <png.h>
#include <vector>

int main(int count, char **arguments) {
	if (count != 2) return 2;
	png_image image{};
	image.version = PNG_IMAGE_VERSION;
	if (png_image_begin_read_from_file(&image, arguments[1])) {
		image.format = PNG_FORMAT_RGBA;
		std::vector<png_byte> pixels(PNG_IMAGE_SIZE(image));
		if (png_image_finish_read(&image, nullptr, pixels.data(), 0, nullptr)) {
			image.flags |= PNG_IMAGE_FLAG_FAST; // rows as they are: undoing filters takes longer than unpacking
			if (png_image_write_to_file(&image, arguments[1], 0, pixels.data(), 0, nullptr)) return 0;
		}
	}
	std::fprintf(stderr, "%s: %s\n", arguments[1], image.message);
	return 1;
}
