#pragma once

#include "engine/draw/Sprite.h"
#include "engine/draw/TextLayout.h"

#include <map>
#include <variant>

struct SDL_Texture;

/// A drawing effect of a fixed set, chosen by the name that the game knows it by:
/// "EffectsShaders/BorderEffect", "Unlit/GrayShader", "mask shader", "Unlit/Color".
struct Material {
	std::string shader;
	std::map<std::string, std::variant<int, float, Color, std::shared_ptr<Texture>>, std::less<>> values;
	std::map<std::string, Vec2, std::less<>> offsets;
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
	/// Until the matching Unmask only what the sprite covers is drawn.
	void Mask(const Sprite &sprite, const Matrix &place, Rect box);
	void Unmask();

	/// Until the matching Untint everything is drawn in that colour, on top of its own; tints nest.
	void Tint(Color color);
	void Untint();

	/// Video makes the painters.
	Painter(int width, int height);
	~Painter();

private:
	struct Part {
		int x, y, w, h; ///< in pixels of the texture, y down
	};
	void Piece(SDL_Texture *texture, Part part, float textureWidth, float textureHeight, const Matrix &place, Rect box,
		Color tint, bool wholePixels);
	void ApplyClip();

	int width, height;
	std::vector<Rect> clips;
	std::vector<Color> tints;
};
