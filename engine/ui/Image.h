#pragma once

#include "engine/draw/Painter.h"
#include "engine/scene/Component.h"

#include <memory>

/// Shows a picture in its node's box.
class Image : public Component {
public:
	const Sprite *sprite = nullptr; ///< none: a plain area in the colour
	Color color;
	Fill fill; ///< the amount is kept between 0 and 1
	bool keepAspect = false;
	bool cover = false;   ///< as large as it takes to fill the box in its own proportions; reaches over it
	bool hit = true;    ///< takes taps
	float hitAlpha = 0; ///< only where the picture is at least that opaque
	std::shared_ptr<Material> material;
	FIELDS(sprite, color, fill, keepAspect, cover, hit, hitAlpha, material)

	/// Gives the node the picture's own size.
	void NativeSize();
	/// Shows the picture under a resource path, or a placeholder.
	void Show(std::string_view path);

	bool Covers(Vec2 point) override;
	void Draw(Painter &, const Matrix &place) override;

private:
	Rect PictureBox() const;
};

/// In a layout: a picture's resource path.
bool FromText(std::string_view text, const Sprite *&value);
/// In a layout: where it begins and how much of it shows, such as "left 0.5" or "bottom"; "round" goes clockwise.
bool FromText(std::string_view text, Fill &value);
