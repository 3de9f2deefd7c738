#pragma once

#include "engine/draw/FrameMemory.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/TextLayout.h"

#include <functional>
#include <map>
#include <optional>
#include <variant>

struct SDL_Texture;
struct FramePart;

/// A drawing effect, chosen by the name that the game knows it by. What each does and which values it takes:
/// - "Unlit/GrayShader": grey by "_GrayPara" (0 to 1).
/// - "Unlit/Color": only the shape, filled with "_Color".
/// - "EffectsShaders/BorderEffect": a light runs along the edge: "_BorderColor", "_Length" (share of the way round),
///   "_Speed" and "_StartAngle" (degrees a second, degrees), "_Size" (thickness, 0 to 1), "_Alpha".
/// - "mask shader": shows only where the texture "_Mask" is opaque; its offset moves it by shares of the picture's
///   size, and beyond its edges its corner goes on; "_Cutoff" fades the picture out.
/// The texture "_RendTex" of any material is drawn in place of the sprite's own.
struct Material {
	std::string shader;
	std::map<std::string, std::variant<int, float, Color, std::shared_ptr<Texture>>, std::less<>> values;
	std::map<std::string, Vec2, std::less<>> offsets;

	/// The value, also a whole number read as a fraction; `otherwise` where it has another type or is missing.
	template<class T> T Get(std::string_view name, T otherwise) const {
		auto found = values.find(name);
		if (found == values.end()) return otherwise;
		if (const T *value = std::get_if<T>(&found->second)) return *value;
		if constexpr (std::is_same_v<T, float>)
			if (const int *value = std::get_if<int>(&found->second)) return float(*value);
		return otherwise;
	}
};

/// How much of a picture shows.
struct Fill {
	enum class Way { All, Horizontal, Vertical, Round };
	Way way = Way::All;
	float amount = 1; ///< 0 to 1
	int origin = 0;   ///< 0 left or bottom, 1 right or top; for Round 0 bottom, 1 right, 2 top, 3 left
	bool clockwise = true;
};

/// Draws one frame, back to front, on the window or on a picture in memory. Boxes are in the units of the
/// node that draws; `place` leads from there to the screen's pixels (x right, y up).
class Painter {
public:
	/// In pixels.
	Vec2 Size() const { return {float(width), float(height)}; }

	void Picture(const Sprite &sprite, const Matrix &place, Rect box, Color tint = {}, const Fill &fill = {},
	             const Material *material = nullptr);
	/// `box` and `style` are those that the text was laid out for; `tint` colours all of it once more.
	void Text(const TextLayout &text, const Matrix &place, Rect box, Color tint, const TextStyle &style);
	void Plain(const Matrix &place, Rect box, Color color);
	void Line(Vec2 from, Vec2 to, float width, Color color); ///< in screen pixels

	/// Until the matching Unclip nothing outside the rectangle (screen pixels) is drawn; clips nest.
	void Clip(Rect pixels);
	void Unclip();
	/// Until the matching Unmask only what the sprite covers is drawn, as opaque as the sprite is there.
	void Mask(const Sprite &sprite, const Matrix &place, Rect box);
	void Unmask();

	/// Until the matching Untint everything is drawn in that colour, on top of its own; tints nest.
	void Tint(Color color);
	void Untint();

	/// The scene's time, for effects that move.
	double seconds = 0;

	/// Video makes the painters. This one draws on the present target, and only in that part of it.
	Painter(int width, int height, std::optional<Rect> part = {});
	/// This one draws nothing, and notes what it would have drawn.
	Painter(int width, int height, std::vector<FrameMemory::Stroke> &notes)
	    : width(width), height(height), notes(&notes) {}
	~Painter();

private:
	/// What is drawn under a mask: on a picture of its own, until the mask ends.
	struct Layer {
		SDL_Texture *content, *before;
		Sprite mask;
		Matrix place;
		Rect box;
		bool goesOn;    ///< the mask's corner pixel lies all around it
		bool isOutside; ///< of what is drawn now
	};

	/// One piece of a texture that has so many pixels; none for a plain area.
	void Piece(SDL_Texture *texture, const FramePart &part, Vec2 pixels, const Matrix &place, Color tint,
	           bool wholePixels);
	/// The texture in the sprite's shape.
	void Stretched(const Sprite &sprite, Texture &texture, const Matrix &place, Rect box, Color tint, const Fill &fill);
	/// The part between two directions (degrees, against the clock); `tint` is asked for shares of the way.
	void Sector(SDL_Texture *texture, const Matrix &place, Rect box, float start, float turn,
	            const std::function<Color(float)> &tint);
	void RunningLight(Texture &texture, const Matrix &place, Rect box, float alpha, const Material &material);
	void BeginLayer(const Sprite &mask, const Matrix &place, Rect box, bool goesOn);
	/// The screen's pixels within the present clip.
	Rect Seen(const Matrix &place, Rect box) const;
	bool IsSeen(const Matrix &place, Rect box) const;
	void Note(const Matrix &place, Rect box, Fingerprint what);
	void NoteText(const TextLayout &text, const Matrix &place, Vec2 corner, Color tint, const TextStyle &style);
	static Fingerprint Of(const Sprite &sprite);
	SDL_Texture *MakeTarget();
	void BeginTarget(SDL_Texture *target);
	/// Masks on the pixels themselves, for renderers that can't.
	void Combine(SDL_Texture *&content, SDL_Texture *shape);
	void ApplyClip();
	Color Tinted(Color color) const { return tints.empty() ? color : color * tints.back(); }

	int width, height;
	std::vector<Rect> clips;
	std::vector<Color> tints;
	std::vector<Layer> layers;
	std::vector<FrameMemory::Stroke> *notes = nullptr;
	std::vector<uint64_t> masks; ///< of the notes
};
