#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// Tells its owner how its node is dragged. Points are places in the scene.
class OnDragHandler : public Component {
public:
	using BeginDrag = std::function<void(NodeRef)>;
	using Moved = std::function<void(NodeRef, Vec2)>;

	bool isAbleDrag = false; ///< the owner opens it after Init; until then drags go to what lies around
	bool isDraging = false;
	void Init(BeginDrag beginDrag, Moved drag, Moved endDrag);

	void DragBegin(const PointerEvent &) override;
	void Drag(const PointerEvent &event) override;
	void DragEnd(const PointerEvent &event) override;

private:
	BeginDrag beginDrag;
	Moved drag, endDrag;
};
