#pragma once

#include "engine/draw/TextLayout.h"
#include "engine/scene/Component.h"

#include <string>

/// Shows a text in its node's box. Change its members as you like; it is set again when it is next measured or drawn.
class Text : public Component {
public:
	std::string text;
	const Font *font = nullptr; ///< none: the standard font
	float size = 24;
	float least = 0; ///< 0, or the smallest size to which letters shrink when the text does not fit its box
	Color color = Color::Hex(0x3B2A1A);
	Align align = Align::MiddleCenter;
	float lineGap = 1;
	bool wrap = true, cutBottom = false, justify = false, underline = false;
	float outline = 0, letterGap = 0;
	bool hit = false; ///< takes taps that would else go to what lies behind
	FIELDS(text, font, size, least, color, align, lineGap, wrap, cutBottom, justify, underline, outline, letterGap, hit)

	float PreferredWidth() const;  ///< in one line
	float PreferredHeight() const; ///< at the box's present width
	TextStyle Style() const;
	const TextLayout &Laid() const; ///< as it stands in the box now
	bool Fits() const;              ///< whether all of it stands inside the box

	float NaturalWidth() override { return PreferredWidth(); }
	float NaturalHeight(float width) override;
	bool Covers(Vec2 point) override;
	void Draw(Painter &, const Matrix &place) override;

private:
	struct Measured {
		std::string text;
		TextStyle style;
		float forWidth = -1, size = 0;
		bool Fits(const Text &now, const TextStyle &nowStyle, float width) const;
	};
	mutable Measured width, height;
	mutable Measured laidFor;
	mutable TextLayout laid;
	mutable Vec2 laidBox{-1, -1};
	mutable float laidLeast = 0;
};

/// In a layout: a typeface's resource path ("Font/fzcy").
bool FromText(std::string_view text, const Font *&value);
/// In a layout: "top left", "left", "center", "bottom" …
bool FromText(std::string_view text, Align &value);
/// Where in a larger box something stands: 0 left or bottom, 1 right or top.
Vec2 ToFactors(Align align);
