#pragma once

#include "engine/scene/Node.h"

/// Lies on what can be tapped on a map. When the finger goes away before it is lifted, the map's screen is told that
/// this is a drag of the map and no tap.
class ListenMapElementClick : public Component {
public:
	void PointerDown(const PointerEvent &) override;
	void Frame() override;
	void Hidden() override { Release(); }

private:
	void Release();

	Vec2 fingerBegin;
	bool isTouched = false;
	bool IsMove = false; ///< a screen was told of this touch
};
