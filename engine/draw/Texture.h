#pragma once

#include "engine/draw/Bitmap.h"

#include <functional>
#include <map>
#include <memory>

struct SDL_Texture;

/// A picture that can be drawn, and whose pixels can be read and changed. Row 0 is the bottom row. What
/// changed reaches the screen at the next drawing, once, however many pixels were put.
class Texture {
public:
	using Pixel = ::Pixel;

	Texture(int width, int height, Pixel fill = {});
	explicit Texture(Bitmap bitmap);
	/// Pixels that are made when something first needs them, and made again after they were given back.
	Texture(int width, int height, std::function<Bitmap()> source);
	~Texture();
	Texture(const Texture &) = delete;
	Texture &operator=(const Texture &) = delete;

	int Width() const { return width; }
	int Height() const { return height; }
	/// Outside the picture: nothing is put, a clear pixel is got.
	Pixel Get(int x, int y) const;
	void Put(int x, int y, Pixel pixel);
	std::shared_ptr<Texture> Copy() const;

	/// All pixels, top row first.
	const Bitmap &Pixels() const;
	/// Grows with every change.
	int Version() const { return version; }
	/// No other texture of this run has it.
	uint64_t Number() const { return number; }
	/// Gives back the memory of pixels that can be made again. What the renderer has of it stays.
	void ReleasePixels();
	/// The same for all of it, when it was not drawn in the last so many frames.
	void ReleaseUnused(int frames);

	std::string Png() const { return Pixels().Png(); }
	/// Nothing when the bytes are no PNG picture that can be read.
	static std::shared_ptr<Texture> FromPicture(std::string_view bytes);

	/// Pictures derived from this one, made once: without colours, only its shape in white, and a white band of that
	/// many pixels along the inside of its edge.
	enum class Look { Grey, Flat, Edge };
	Texture &As(Look look, int band = 0);

private:
	friend class Painter;
	/// The picture as the renderer has it, halved `level` times for drawing it small.
	SDL_Texture *Uploaded(int level);
	void DropUploads();

	int width, height, version = 0;
	uint64_t number = Next();
	static uint64_t Next();
	mutable Bitmap bitmap;
	std::function<Bitmap()> source;
	struct Upload {
		SDL_Texture *texture = nullptr;
		int version = 0;
	};
	std::vector<Upload> uploads; ///< by level
	int device = 0;              ///< the renderer that has them
	int drawn = 0;               ///< the frame in which it was last drawn
	struct Derived {
		std::shared_ptr<Texture> texture;
		int version = 0;
	};
	std::map<std::pair<Look, int>, Derived> looks;
};
