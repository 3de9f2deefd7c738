/*
 * Packs glyphs onto shared textures in shelves, rows of similar height that fill from left to
 * right. Get draws, places and uploads a glyph when it is first asked for and finds it again
 * later. Room is given back all at once, by Clear, when the renderer has changed or Trim finds too
 * many pages.
 */
#include "engine/draw/GlyphAtlas.h"

#include "engine/draw/Device.h"

namespace {
constexpr int MostPages = 6;
}

void GlyphAtlas::Clear() {
	for (Page &page : pages) Device::Free(page.texture, device);
	pages.clear();
	shelves.clear();
	entries.clear();
	device = Device::Number();
}

void GlyphAtlas::Trim() {
	if (device != Device::Number() || int(pages.size()) > MostPages) Clear();
}

bool GlyphAtlas::Place(Entry &entry) {
	// One spare pixel keeps neighbours apart.
	int width = entry.width + 1, height = entry.height + 1;
	if (width > PageSize || height > PageSize) return false;
	for (Shelf &shelf : shelves) {
		// A glyph that needs 20 rows takes a shelf of 20 to 27, so that low ones don't waste high
		// shelves.
		if (shelf.height < height || shelf.height > height + height / 4 + 2 || shelf.used + width > PageSize) continue;
		entry.page = pages[shelf.page].texture;
		entry.x = shelf.used, entry.y = shelf.y;
		shelf.used += width;
		return true;
	}
	if (pages.empty() || pages.back().used + height > PageSize) {
		SDL_Texture *texture = Device::MakeTexture(PageSize, PageSize);
		if (!texture) return false;
		Device::Write(texture, Bitmap(PageSize, PageSize));
		pages.push_back({texture});
	}
	shelves.push_back({int(pages.size()) - 1, pages.back().used, height});
	pages.back().used += height;
	// The new shelf is empty and exactly high enough, so this second call ends there.
	return Place(entry);
}

const GlyphAtlas::Entry &GlyphAtlas::Get(const Font &font, uint32_t shape, int pixels, int outline) {
	if (device != Device::Number()) Clear();
	auto [found, isNew] = entries.try_emplace({&font, shape, pixels, outline});
	Entry &entry = found->second;
	if (!isNew) return entry;
	Glyph glyph = DrawGlyph(font, shape, pixels, outline);
	entry.width = glyph.bitmap.width, entry.height = glyph.bitmap.height;
	entry.left = glyph.left, entry.top = glyph.top;
	if (!glyph.bitmap.pixels.empty() && Place(entry)) Device::Write(entry.page, glyph.bitmap, entry.x, entry.y);
	return entry;
}
