/*
 * Finds sprites by path, makes each at its first request and keeps it in one album. The album
 * opens at first use and reads the index of packed pictures and the text files of composed ones; a
 * search goes through sprites made before, then packed pictures, then composed ones. A sprite's
 * size is settled at once, while its texture gets a function that loads or draws the pixels when
 * they are needed. Compositions may ask for one another, so they share a depth count that ends
 * circles.
 */
#include "engine/draw/Pictures.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/draw/DrawText.h"
#include "engine/draw/PackedPicture.h"
#include "engine/draw/PictureList.h"
#include "engine/files/Files.h"
#include "engine/files/MappedFile.h"
#include "engine/files/Paths.h"

#include <fstream>
#include <map>
#include <set>
#include <sstream>

namespace {

std::string Folder() { return Paths::Packaged() + "/pictures/"; }

/// A tile that tells the name of the picture that is missing.
Bitmap Tile(std::string_view path) {
	// The hash takes in the whole path, so two pictures with the same last part can still differ
	// in tint.
	uint32_t hash = 2166136261;
	for (char c : path) hash = (hash ^ uint8_t(c)) * 16777619;
	auto channel = [&](int shift) { return 0.35f + (hash >> shift & 255) / 255.0f * 0.35f; };
	constexpr int Size = 128, Radius = 20;
	Bitmap tile(Size, Size);
	Pixel fill = ToPixel({channel(0), channel(8), channel(16), 1});
	for (int y = 0; y < Size; y++)
		for (int x = 0; x < Size; x++) {
			// Distance from the inner square that spans 20 to 107, zero within it. Pixel (0, 0)
			// gets 20 and 20; 800 is more than 400, so the corner stays unfilled.
			int dx = std::max({Radius - x, x - (Size - 1 - Radius), 0}),
			    dy = std::max({Radius - y, y - (Size - 1 - Radius), 0});
			if (dx * dx + dy * dy <= Radius * Radius) tile.At(x, y) = fill;
		}
	TextStyle style;
	style.size = 22;
	DrawText(tile, path.substr(path.rfind('/') + 1), style, {6, 6, Size - 12, Size - 12});
	return tile;
}

/// What is known of a packed picture before it is loaded.
struct Packed {
	float scale = 1;
	Edges border, outside;
};

struct Album {
	// A null in `sprites` marks a path that was searched for in vain. Placeholders stay apart in
	// `missing`, so that Find still returns none for such a path.
	std::map<std::string, std::unique_ptr<Sprite>, std::less<>> sprites, missing;
	std::map<std::string, Packed, std::less<>> packed;
	PictureList composed;
	int depth = 0; ///< compositions that are being drawn for one another

	Album() {
		ReadPacked();
		for (const std::string &file : Files::FilesIn(Folder()))
			if (file.ends_with(".txt"))
				composed.Add(Files::Read(Folder() + file).value_or(""), [&](int line, const std::string &error) {
					ReportError("pictures/" + file + ", line " + AsText(line) + ": " + error);
				});
	}
	Album(Album &&) = default;
	Album &operator=(Album &&) = default;

private:
	/// The index that packing leaves beside the pictures: scale, borders and what lies outside, path.
	void ReadPacked() {
		auto index = Files::Read(Folder() + "index");
		if (!index) ReportError("No pictures in " + Folder());
		std::istringstream lines(index.value_or(""));
		for (std::string line; std::getline(lines, line);) {
			std::istringstream words(line);
			Packed p;
			std::string name;
			// Once a number can't be read the stream stays failed, so the one test below covers
			// all nine numbers and the path. The path is the rest of the line and may contain
			// blanks.
			for (float *number : {&p.scale, &p.border.left, &p.border.right, &p.border.top, &p.border.bottom,
			                      &p.outside.left, &p.outside.right, &p.outside.top, &p.outside.bottom})
				words >> *number;
			std::getline(words >> std::ws, name);
			// The scale becomes pixelsPerUnit, by which Sprite::Size divides, so zero must not get
			// through.
			if (words && p.scale > 0)
				packed[name] = p;
			else
				ReportError("pictures/index: " + line);
		}
	}
};
Global<std::optional<Album>> album;

// The optional counts as empty until Album's constructor has returned, so nothing that the
// constructor runs may call this.
Album &Open() {
	std::optional<Album> &all = *album;
	if (!all) all.emplace();
	return *all;
}

std::unique_ptr<Sprite> LoadPacked(const std::string &path, const Packed &packed) {
	std::string file = Folder() + path + std::string(PackedPicture::Ending), head(PackedPicture::HeadLength, 0);
	// Reads no more than the head, which tells the size; the pixels wait for `load`.
	std::ifstream(file, std::ios::binary).read(head.data(), std::streamsize(head.size()));
	auto size = PackedPicture::SizeOf(head);
	if (!size) {
		ReportError("Picture " + file + " is missing or damaged");
		return nullptr;
	}
	// Holds copies of its strings because it runs after this function has returned, and again
	// whenever released pixels are needed. Texture::Pixels scales the tile to the size from the
	// head.
	auto load = [file, path] {
		if (auto bitmap = PackedPicture::Unpack(MappedFile(file).Bytes())) return std::move(*bitmap);
		ReportError("Picture " + file + " is damaged");
		return Tile(path);
	};
	auto sprite = std::make_unique<Sprite>();
	sprite->name = path;
	sprite->texture = std::make_shared<Texture>(size->first, size->second, load);
	sprite->pixelsPerUnit = packed.scale;
	sprite->border = packed.border;
	sprite->outside = packed.outside;
	return sprite;
}

/// The picture that a composition of one layer shows just as it is, as large maps do with their grounds: both then
/// share its pixels. None when something is to be drawn.
const Sprite *OnlyLayer(const Composition &composition) {
	if (composition.layers.size() != 1) return nullptr;
	const Composition::Layer &layer = composition.layers.front();
	int &depth = Open().depth;
	if (!layer.IsPlain() || layer.what.starts_with('"') || layer.what.find('/') == layer.what.npos || depth > 8)
		return nullptr;
	// Find stores a sprite only after making it, so single layers that name each other in a circle
	// would come back here without end. Beyond a depth of 8 the test above gives up sharing.
	depth++;
	const Sprite *only = Pictures::Find(layer.what);
	depth--;
	// The caller takes over the texture alone, so the picture must have no borders and exactly the
	// composition's pixels: 100 by 50 units at 2 pixels per unit need a texture of 200 by 100.
	Vec2 pixels = composition.size * composition.pixelsPerUnit;
	bool fits = only && !only->border.Any() && only->texture->Width() == int(std::lround(pixels.x)) &&
	            only->texture->Height() == int(std::lround(pixels.y));
	return fits ? only : nullptr;
}

std::unique_ptr<Sprite> Compose(const std::string &path, const Composition &composition) {
	if (!composition.same.empty()) {
		// Another name gets a copy of the sprite that shares its texture. Names that lead back to
		// themselves end at the ninth step with a placeholder; Get never returns null, so the copy
		// below is valid.
		int &depth = Open().depth;
		depth++;
		const Sprite *other = depth > 8 ? Pictures::Placeholder(path) : Pictures::Get(composition.same);
		depth--;
		auto sprite = std::make_unique<Sprite>(*other);
		sprite->name = path;
		return sprite;
	}
	// Runs when the pixels are first needed, long after the caller's composition is gone, hence
	// the copies. The depth is therefore looked up and tested anew here.
	auto draw = [path, composition] {
		int &depth = Open().depth;
		if (depth > 8) {
			ReportError("Picture " + path + " contains itself");
			return Tile(path);
		}
		depth++;
		Bitmap bitmap = composition.Draw();
		depth--;
		bitmap.SpreadColors();
		return bitmap;
	};
	auto sprite = std::make_unique<Sprite>();
	sprite->name = path;
	sprite->pixelsPerUnit = composition.pixelsPerUnit;
	if (const Sprite *only = OnlyLayer(composition)) {
		sprite->texture = only->texture;
		return sprite;
	}
	Vec2 pixels = composition.size * composition.pixelsPerUnit;
	sprite->texture = std::make_shared<Texture>(int(std::lround(pixels.x)), int(std::lround(pixels.y)), draw);
	return sprite;
}

} // namespace

const Sprite *Pictures::Find(std::string_view path) {
	Album &all = Open();
	if (auto found = all.sprites.find(path); found != all.sprites.end()) return found->second.get();
	std::string name(path);
	std::unique_ptr<Sprite> sprite;
	if (auto packed = all.packed.find(path); packed != all.packed.end())
		sprite = LoadPacked(name, packed->second);
	else if (auto composition = all.composed.Find(path))
		sprite = Compose(name, *composition);
	// Stores a null as well, so a path without a picture is searched for only once. A packed
	// picture that fails to load also ends here, without a try among the composed ones.
	return (all.sprites[name] = std::move(sprite)).get();
}

// Asks before calling Find, so a path known only through a range or pattern is neither made nor
// remembered here. A packed picture with a damaged head still gives null.
const Sprite *Pictures::FindOwn(std::string_view path) {
	return Open().packed.contains(path) || Open().composed.Names(path) ? Find(path) : nullptr;
}

const Sprite *Pictures::Get(std::string_view path) {
	if (const Sprite *found = Find(path)) return found;
	ReportOnce("No picture " + std::string(path));
	return Placeholder(path);
}

const Sprite *Pictures::Placeholder(std::string_view path) {
	// One tile for each path, made at its first request. Its 128 pixels at 2 per unit show as 64
	// units.
	auto &sprite = Open().missing[std::string(path)];
	if (!sprite) {
		sprite = std::make_unique<Sprite>();
		sprite->name = path;
		sprite->texture = std::make_shared<Texture>(128, 128, [name = std::string(path)] { return Tile(name); });
		sprite->pixelsPerUnit = 2;
	}
	return sprite.get();
}

std::vector<const Sprite *> Pictures::Folder(std::string_view folder) {
	Album &all = Open();
	std::set<std::string> paths;
	// Paths with a common beginning stand side by side in the sorted map, so the walk stops at the
	// first that differs. No slash is added: "a/b" also finds "a/bc/1".
	for (auto at = all.packed.lower_bound(folder); at != all.packed.end() && at->first.starts_with(folder); ++at)
		paths.insert(at->first);
	for (std::string &path : all.composed.Folder(folder)) paths.insert(std::move(path));
	std::vector<const Sprite *> found;
	// The set has dropped paths known from both sources; those whose picture can't be made are
	// left out here.
	for (const std::string &path : paths)
		if (const Sprite *sprite = Find(path)) found.push_back(sprite);
	return found;
}

// The sprite doesn't enter the album: Find won't know it, Trim won't reach it, and it lives as
// long as its holders.
std::shared_ptr<const Sprite> Pictures::Make(std::shared_ptr<Texture> texture, std::string name) {
	auto sprite = std::make_shared<Sprite>();
	sprite->name = std::move(name);
	sprite->texture = std::move(texture);
	return sprite;
}

void Pictures::Trim(int frames) {
	// Sprites can share a texture, which is then visited more than once; the repeated release
	// changes nothing.
	for (auto &[name, sprite] : Open().sprites)
		if (sprite) sprite->texture->ReleaseUnused(frames);
}
