#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// Lets a piece of a puzzle be dragged out of its slot. Where it is dropped the piece removes itself, and the owner
/// makes a new one there.
class UIDragByMocha : public Component {
public:
	/// Type 1: from the list of pieces, a node called "Content"; 2: from elsewhere. The index is the name of its slot.
	using BeginDrag = std::function<void(int type, int index)>;
	/// A place in the layer in which it was dragged.
	using EndDrag = std::function<void(Vec2 position)>;

	bool m_isPrecision = false; ///< it stays under the finger where it was touched, and not with its middle
	FIELDS(m_isPrecision)
	void Init(BeginDrag beginDragCallback, EndDrag endDragCallback, NodeRef parent);

	void DragBegin(const PointerEvent &event) override;
	void Drag(const PointerEvent &event) override;
	void DragEnd(const PointerEvent &event) override;

private:
	Vec3 m_offset;
	BeginDrag beginDragCallback;
	EndDrag endDragCallback;
	NodeRef parent; ///< the layer in which it is dragged
};
