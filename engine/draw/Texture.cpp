/*
 * Keeps a picture's pixels in memory and their copies on the graphics device, and makes both on
 * demand. Each change through Put raises a version, by which uploads and derived looks notice that
 * they are stale. Pixels that a source function can make again are let go after an upload, unless
 * they were changed.
 */
#include "engine/draw/Texture.h"

#include "engine/base/Report.h"
#include "engine/draw/Device.h"
#include "engine/draw/IsSolid.h"

#include <algorithm>
#include <atomic>

Texture::Texture(int width, int height, Pixel fill) : Texture(Bitmap(width, height, fill)) {}

Texture::Texture(Bitmap pixels) : width(pixels.width), height(pixels.height), bitmap(std::move(pixels)) {}

Texture::Texture(int width, int height, std::function<Bitmap()> source)
    : width(width), height(height), source(std::move(source)) {}

uint64_t Texture::Next() {
	static std::atomic<uint64_t> made = 0;
	return ++made;
}

Texture::~Texture() { DropUploads(); }

const Bitmap &Texture::Pixels() const {
	if (bitmap.pixels.empty() && source) {
		bitmap = source();
		// A file may have changed since its size was read.
		if (bitmap.width != width || bitmap.height != height) bitmap = bitmap.Scaled(width, height);
	}
	return bitmap;
}

Pixel Texture::Get(int x, int y) const {
	if (x < 0 || y < 0 || x >= width || y >= height) return {};
	// Callers count rows from the bottom, the bitmap from the top: of 10 rows, y = 0 is row 9.
	return Pixels().At(x, height - 1 - y);
}

void Texture::Put(int x, int y, Pixel pixel) {
	if (x < 0 || y < 0 || x >= width || y >= height) return;
	// Released pixels must be back before the write below, which goes to the bitmap directly.
	Pixels();
	bitmap.At(x, height - 1 - y) = pixel;
	version++;
}

std::shared_ptr<Texture> Texture::Copy() const { return std::make_shared<Texture>(Pixels()); }

void Texture::ReleasePixels() {
	// A version of 0 means that Put never changed anything; otherwise the source could not bring
	// the pixels back.
	if (source && version == 0) bitmap = {};
}

void Texture::ReleaseUnused(int frames) {
	if (Device::Frame() - drawn < frames) return;
	DropUploads();
	// Ends the album's hold on textures that As returned, so references to them must not be kept
	// across frames.
	looks.clear();
	ReleasePixels();
}

Texture &Texture::As(Look look, int band) {
	Derived &derived = looks[{look, band}];
	if (derived.texture && derived.version == version) return *derived.texture;
	Bitmap changed = Pixels();
	if (look == Look::Grey)
		changed.TakeColors();
	else {
		if (look == Look::Edge) changed.KeepEdge(band);
		for (Pixel &p : changed.pixels) p.r = p.g = p.b = 255;
	}
	derived = {std::make_shared<Texture>(std::move(changed)), version};
	return *derived.texture;
}

std::shared_ptr<Texture> Texture::FromPicture(std::string_view bytes) {
	auto bitmap = Bitmap::FromPng(bytes);
	if (!bitmap) return nullptr;
	bitmap->SpreadColors();
	return std::make_shared<Texture>(std::move(*bitmap));
}

void Texture::DropUploads() {
	for (Upload &upload : uploads) Device::Free(upload.texture, device);
	uploads.clear();
}

SDL_Texture *Texture::Uploaded(int level) {
	// Must come before the new number is stored, since DropUploads passes the old one to
	// Device::Free.
	if (device != Device::Number()) DropUploads();
	device = Device::Number();
	drawn = Device::Frame();
	if (int(uploads.size()) <= level) uploads.resize(level + 1);
	Upload &upload = uploads[level];
	if (upload.texture && upload.version == version) return upload.texture;
	const Bitmap &whole = Pixels();
	Bitmap smaller;
	// Each level halves the sides, down to 1 at least: 100 by 30 becomes 3 by 1 at level 5.
	if (level) smaller = whole.Scaled(std::max(1, width >> level), std::max(1, height >> level));
	const Bitmap &now = level ? smaller : whole;
	if (!upload.texture) upload.texture = Device::MakeTexture(now.width, now.height);
	if (upload.texture) {
		Device::Write(upload.texture, now);
		Device::SetSolid(upload.texture, IsSolid(now));
	}
	upload.version = version;
	// Comes last because `whole` refers to the very pixels that this may drop.
	ReleasePixels();
	return upload.texture;
}
