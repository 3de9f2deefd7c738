#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

/// Tells taps, double taps, long presses and drags of one object apart:
///
///     auto gestures = unit->Add<ListenClickEventType>();
///     gestures->ClickOBJEvent.Add([](NodeRef unit) { … });
///
/// A finger that leaves the place where it was pressed drags. An object to which nobody listens for taps is dragged
/// from the first frame on.
class ListenClickEventType : public Component {
public:
	/// The object, and where in the scene the finger is.
	Signal<NodeRef, Vec3> DragMoveEvent; ///< in each frame in which the finger is away from where it was pressed
	Signal<NodeRef, Vec3> DragEndEvent;
	Signal<NodeRef> ClickOBJEvent;
	Signal<NodeRef> LongClickOBJEvent; ///< again and again while it is held
	Signal<NodeRef> DoubleClickEvent;  ///< whoever listens to it gets single taps later
	Signal<> ClickDownEvent, ClickUpEvent, ExitEvent;

	enum State { None, Clicked, LongPressed, Moved, DoubleClicked };
	State state = None; ///< the last gesture

	void PointerDown(const PointerEvent &) override;
	void PointerUp(const PointerEvent &) override;
	void PointerExit(const PointerEvent &) override;
	void Frame() override;
	void Hidden() override;

private:
	void FrameWhileDown();
	bool HasMoved();

	static constexpr float delay = 0.3f; ///< for a second tap
	bool isDown = false;
	bool hasMoved = false;     ///< since it was pressed
	double lastIsDownTime = 0; ///< of the last press or the last long press; 0 for none
	Vec2 lastMousePosition;    ///< only kept when somebody listens for taps
	int ClickTimes = 0;        ///< presses so far that may make a double tap
};
