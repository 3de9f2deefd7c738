#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// Tells its owner how far its node was dragged, for screens that turn pages.
class ScrollItem : public Component {
public:
	bool isAbleDrag = true;
	bool isDraging = false;
	/// `mistake`: so many pixels are no drag yet.
	void Init(std::function<void(bool)> dragStateHandler, std::function<void(Vec3)> dragingHandler, float mistake = 15);

	void DragBegin(const PointerEvent &event) override;
	void Drag(const PointerEvent &event) override;
	void DragEnd(const PointerEvent &event) override;

private:
	Vec2 downPosition;
	std::function<void(bool)> dragStateHandler;
	std::function<void(Vec3)> dragingHandler;
	float mistake = 15;
};
