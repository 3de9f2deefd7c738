#pragma once

#include "engine/scene/Component.h"

/// Lets a finger drag its node. No layout of the game carries it.
class ImageDrag : public Component {
public:
	bool m_isPrecision = true; ///< the finger keeps the point that it took hold of; else it holds the middle
	bool m_isDrag = false;     ///< whether it may be dragged
	FIELDS(m_isPrecision, m_isDrag)

	void DragBegin(const PointerEvent &) override;
	void Drag(const PointerEvent &) override;
	void DragEnd(const PointerEvent &event) override { Drag(event); }

private:
	Vec3 m_offset;
};
