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

	/// Gives 1 or -1 for a swipe that is long enough: to the next page, which comes from the right, or back.
	void TurnPages(std::function<void(int)> turn);

	void DragBegin(const PointerEvent &event) override;
	void Drag(const PointerEvent &event) override;
	void DragEnd(const PointerEvent &event) override;

private:
	Vec2 downPosition;
	std::function<void(bool)> dragStateHandler;
	std::function<void(Vec3)> dragingHandler;
	float mistake = 15;
	float swiped = 0; ///< to the right
};
