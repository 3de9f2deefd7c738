/*
 * Draws a text into a bitmap of the asked size and wraps that as a texture.
 */
#include "game/shop/sharing/pictures/TextToImageConverter.h"

#include "engine/draw/DrawText.h"
#include "engine/draw/Texture.h"

std::shared_ptr<Texture> TextToImageConverter::ToImage() const {
	// Fractions are cut off, and a side below 1 becomes 1.
	Bitmap picture(std::max(int(size.x), 1), std::max(int(size.y), 1));
	DrawText(picture, text, style, {0, 0, float(picture.width), float(picture.height)});
	return std::make_shared<Texture>(std::move(picture));
}
