#include "engine/draw/Pictures.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/draw/TextPicture.h"
#include "engine/files/Paths.h"

#include <fstream>
#include <map>
#include <sstream>

namespace {

std::string ReadFile(const std::string &file, size_t most = ~size_t(0) >> 1) {
	std::ifstream in(file, std::ios::binary);
	std::string bytes;
	if (!in) return bytes;
	char block[65536];
	while (bytes.size() < most && in.read(block, std::streamsize(std::min(most - bytes.size(), sizeof block))).gcount() > 0)
		bytes.append(block, size_t(in.gcount()));
	return bytes;
}

/// A tile that tells the name of the picture that is missing.
Bitmap Placeholder(std::string_view path) {
	uint32_t hash = 2166136261;
	for (char c : path) hash = (hash ^ uint8_t(c)) * 16777619;
	auto channel = [&](int shift) { return 0.35f + (hash >> shift & 255) / 255.0f * 0.35f; };
	constexpr int Size = 128, Radius = 20;
	Bitmap tile(Size, Size);
	Pixel fill = ToPixel({channel(0), channel(8), channel(16), 1});
	for (int y = 0; y < Size; y++)
		for (int x = 0; x < Size; x++) {
			int dx = std::max({Radius - x, x - (Size - 1 - Radius), 0}), dy = std::max({Radius - y, y - (Size - 1 - Radius), 0});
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
	std::map<std::string, std::unique_ptr<Sprite>, std::less<>> sprites, missing;
	std::map<std::string, Packed, std::less<>> packed;
	bool open = false;

	Album() = default;
	Album(Album &&) = default;
	Album &operator=(Album &&) = default;

	/// The list that packing leaves beside the pictures: scale, borders and what lies outside, path.
	void Open() {
		if (open) return;
		open = true;
		std::istringstream lines(ReadFile(Paths::Packaged() + "/pictures/index.txt"));
		for (std::string line; std::getline(lines, line);) {
			std::istringstream words(line);
			Packed p;
			std::string name;
			for (float *number : {&p.scale, &p.border.left, &p.border.right, &p.border.top, &p.border.bottom,
					 &p.outside.left, &p.outside.right, &p.outside.top, &p.outside.bottom})
				words >> *number;
			std::getline(words >> std::ws, name);
			if (words && p.scale > 0) packed[name] = p;
			else ReportError("pictures/index.txt: " + line);
		}
		if (packed.empty()) ReportError("No pictures in " + Paths::Packaged());
	}
};
Global<Album> album;

std::unique_ptr<Sprite> LoadPacked(const std::string &path, const Packed &packed) {
	std::string file = Paths::Packaged() + "/pictures/" + path + ".png";
	auto size = PngSize(ReadFile(file, 24));
	if (!size) {
		ReportError("Picture " + file + " is missing or damaged");
		return nullptr;
	}
	auto load = [file, path] {
		if (auto bitmap = Bitmap::FromPng(ReadFile(file))) {
			bitmap->SpreadColors();
			return std::move(*bitmap);
		}
		ReportError("Picture " + file + " is damaged");
		return Placeholder(path);
	};
	auto sprite = std::make_unique<Sprite>();
	sprite->name = path;
	sprite->texture = std::make_shared<Texture>(size->first, size->second, load);
	sprite->pixelsPerUnit = packed.scale;
	sprite->border = packed.border;
	sprite->outside = packed.outside;
	return sprite;
}

} // namespace

const Sprite *Pictures::Find(std::string_view path) {
	album->Open();
	if (auto found = album->sprites.find(path); found != album->sprites.end()) return found->second.get();
	std::string name(path);
	std::unique_ptr<Sprite> sprite;
	if (auto packed = album->packed.find(path); packed != album->packed.end()) sprite = LoadPacked(name, packed->second);
	return (album->sprites[name] = std::move(sprite)).get();
}

const Sprite *Pictures::Get(std::string_view path) {
	if (const Sprite *found = Find(path)) return found;
	auto &sprite = album->missing[std::string(path)];
	if (!sprite) {
		ReportOnce("No picture " + std::string(path));
		sprite = std::make_unique<Sprite>();
		sprite->name = path;
		sprite->texture = std::make_shared<Texture>(128, 128, [name = std::string(path)] { return Placeholder(name); });
		sprite->pixelsPerUnit = 2;
	}
	return sprite.get();
}

std::vector<const Sprite *> Pictures::Folder(std::string_view folder) {
	album->Open();
	std::vector<const Sprite *> found;
	for (auto at = album->packed.lower_bound(folder); at != album->packed.end() && at->first.starts_with(folder); ++at)
		if (const Sprite *sprite = Find(at->first)) found.push_back(sprite);
	return found;
}

std::shared_ptr<const Sprite> Pictures::Make(std::shared_ptr<Texture> texture, std::string name) {
	auto sprite = std::make_shared<Sprite>();
	sprite->name = std::move(name);
	sprite->texture = std::move(texture);
	return sprite;
}

void Pictures::Trim() {
	for (auto &[name, sprite] : album->sprites)
		if (sprite) sprite->texture->Release();
}
