/*
 * Makes clear bitmaps and, where the system knows the request, asks for large pages for their
 * memory.
 */
#include "engine/draw/LargePages.h"

#include <sys/mman.h>

void LargePages::Ask(void *memory, size_t bytes) {
#ifdef MADV_HUGEPAGE
	constexpr size_t Page = 4096, Least = 4 << 20;
	if (!memory || bytes < Least) return;
	// The request must begin on a page: from address 4100, 4092 bytes are skipped.
	size_t before = (Page - uintptr_t(memory) % Page) % Page;
	// Where the system has none, it stays as it is.
	madvise(static_cast<char *>(memory) + before, (bytes - before) / Page * Page, MADV_HUGEPAGE);
#endif
}

Bitmap LargePages::Picture(int width, int height) {
	Bitmap picture;
	size_t count = size_t(width) * size_t(height);
	picture.width = width, picture.height = height;
	// Ask comes before the resize, which touches the memory.
	picture.pixels.reserve(count);
	Ask(picture.pixels.data(), count * sizeof(Pixel));
	picture.pixels.resize(count);
	return picture;
}
