#pragma once

#include "engine/draw/TextLayout.h"

#include <memory>
#include <string>

class Texture;

/// Turns a text into a picture with a clear ground, to be written onto share pictures.
struct TextToImageConverter {
	std::string text;
	TextStyle style;
	Vec2 size; ///< of the text's box, in pixels

	std::shared_ptr<Texture> ToImage() const;
};
