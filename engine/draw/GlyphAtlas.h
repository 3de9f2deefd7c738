#pragma once

#include "engine/draw/Font.h"

#include <map>
#include <unordered_map>
#include <vector>

struct SDL_Texture;

/// Keeps the letters that were drawn lately on large shared textures, each at the exact size in which it is
/// seen.
class GlyphAtlas {
public:
	static constexpr int PageSize = 1024;

	struct Entry {
		SDL_Texture *page = nullptr; ///< none for shapes without pixels, such as blanks
		int x = 0, y = 0, width = 0, height = 0;
		int left = 0, top = 0; ///< from the pen to the upper left corner, y up
	};
	const Entry &Get(const Font &font, uint32_t shape, int pixels, int outline);
	/// Forgets everything once that takes too much room. Only between two frames.
	void Trim();

private:
	struct Key {
		const Font *font;
		uint32_t shape;
		int pixels, outline;
		bool operator==(const Key &) const = default;
	};
	struct Hash {
		size_t operator()(const Key &key) const {
			size_t mixed = reinterpret_cast<size_t>(key.font) ^ (size_t(key.shape) << 20) ^ (size_t(key.pixels) << 4) ^
			               size_t(key.outline);
			return mixed * 0x9E3779B97F4A7C15u >> 7;
		}
	};
	struct Shelf {
		int page, y, height, used = 0;
	};
	struct Page {
		SDL_Texture *texture;
		int used = 0; ///< height taken by shelves
	};
	bool Place(Entry &entry);
	void Clear();

	std::unordered_map<Key, Entry, Hash> entries;
	std::vector<Page> pages;
	std::vector<Shelf> shelves;
	int device = 0;
};
