#pragma once

#include "engine/draw/Texture.h"
#include "engine/scene/Component.h"
#include "game/save/Records.h"

/// A picture of which parts are wiped away. Its pixels are those of the canvas, whatever its fineness.
class ErasablePicture : public Component {
protected:
	/// Makes the picture ready. False while there is none.
	bool Prepare();
	PicturePoint ToPicture(Vec3 world) const;
	/// Clears a square. Gives how many of its pixels were not clear yet.
	int Clear(PicturePoint middle, int halfSide);

	std::shared_ptr<Texture> texRender; ///< what is left of the picture
};
