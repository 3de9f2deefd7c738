#pragma once

#include "engine/scene/Task.h"
#include "engine/ui/Input.h"

#include <functional>

/// Lets a unit of a line-up be tapped, held and dragged. In a list a drag along the list is left to that.
class UnitHandle : public Component {
public:
	std::function<void()> tapped, held;
	/// Whether it may be picked up now. Without it, it never moves.
	std::function<bool()> pickUp;
	/// Where in the scene the finger is.
	std::function<void(Vec3)> dragged, dropped;
	bool isInList = false;

	void PointerDown(const PointerEvent &) override;
	void PointerUp(const PointerEvent &) override { Stop(holding); }
	void Click(const PointerEvent &) override;
	void DragBegin(const PointerEvent &event) override;
	void Drag(const PointerEvent &event) override;
	void DragEnd(const PointerEvent &event) override;

private:
	Task AwaitHolding();

	TaskRef holding;
	bool wasHeld = false, isCarried = false;
};
