/*
 * Draws a text into a bitmap, letter by letter, at the places that LayOut gives within the box.
 */
#include "engine/draw/TextPicture.h"

#include "engine/draw/Font.h"

void DrawText(Bitmap &bitmap, std::string_view text, const TextStyle &style, Rect box) {
	const Font &font = style.font ? *style.font : *Fonts::Standard();
	for (const auto &letter : LayOut(text, style, {box.w, box.h}).letters) {
		Glyph glyph = DrawGlyph(font, letter.shape, int(std::lround(letter.size)), 0);
		// Letter places count upwards and bitmap rows downwards, hence the minus.
		Vec2 corner{std::round(box.x + letter.place.x) + glyph.left, std::round(box.y - letter.place.y) - glyph.top};
		bitmap.Draw(glyph.bitmap, {1, 0, 0, 1, corner.x, corner.y}, letter.emoji ? Color{1, 1, 1, letter.color.a} : letter.color);
	}
}
