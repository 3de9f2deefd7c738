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
	Color color = Color::Hex(0x3B2A1A);
	Align align = Align::MiddleCenter;
	float lineGap = 1;
	bool wrap = true, cutBottom = false, justify = false, underline = false;
	float outline = 0, letterGap = 0;
	bool hit = false; ///< takes taps that would else go to what lies behind
	FIELDS(text, font, size, color, align, lineGap, wrap, cutBottom, justify, underline, outline, letterGap, hit)

	float PreferredWidth() const;  ///< in one line
	float PreferredHeight() const; ///< at the box's present width
	int VisibleChars() const;      ///< characters that fit into the box
	TextStyle Style() const;

	void Draw(Painter &, const Matrix &place) override;

private:
	const TextLayout &Laid() const;
	mutable TextLayout laid;
	mutable std::string laidText;
	mutable TextStyle laidStyle;
	mutable Vec2 laidBox{-1, -1};
};
