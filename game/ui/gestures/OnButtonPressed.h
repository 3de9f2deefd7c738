#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

/// Says what is being done to a button, for owners that ask in every frame: an action on `LongPressed` repeats as long
/// as the button is held.
class OnButtonPressed : public Component {
public:
	Signal<> ButtonDownEvent;
	Signal<NodeRef> ButtonDownObjEvent;

	bool knowsLongPress = true; ///< else that is a click, too

	enum State { None, Clicked, LongPressed, Moved };
	/// A click and a release after moving are told once.
	State Getstate();
	bool GetIsDown() const { return isDown; }

	void PointerDown(const PointerEvent &event) override;
	void PointerUp(const PointerEvent &) override;
	void PointerExit(const PointerEvent &) override { isDown = false; }
	void Frame() override;

private:
	State state = None;
	bool isDown = false;
	double lastIsDownTime = 0;
};
