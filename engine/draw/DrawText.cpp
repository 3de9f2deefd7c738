/*
 * Lays a text out and stamps its glyphs into the bitmap in two passes. Outlines come before the
 * letters, so none covers a neighbouring letter. Emoji get no outline and take over nothing but
 * the opacity of the letter's colour.
 */
#include "engine/draw/DrawText.h"

#include "engine/draw/Font.h"

void DrawText(Bitmap &bitmap, std::string_view text, const TextStyle &style, Rect box) {
	const Font &font = style.font ? *style.font : *Fonts::Standard();
	TextLayout layout = LayOut(text, style, {box.w, box.h});
	auto draw = [&](const TextLayout::Letter &letter, int outline, Color color) {
		Glyph glyph = DrawGlyph(font, letter.shape, int(std::lround(letter.size)), outline);
		// The layout counts y upwards from the box's top edge, the bitmap downwards, hence the
		// minus signs.
		Vec2 corner{std::round(box.x + letter.place.x) + glyph.left, std::round(box.y - letter.place.y) - glyph.top};
		bitmap.Draw(glyph.bitmap, {1, 0, 0, 1, corner.x, corner.y}, color);
	};
	if (style.outline > 0)
		for (const auto &letter : layout.letters)
			if (!letter.emoji) draw(letter, std::max(1, int(std::lround(style.outline))), style.outlineColor);
	for (const auto &letter : layout.letters)
		draw(letter, 0, letter.emoji ? Color{1, 1, 1, letter.color.a} : letter.color);
}
