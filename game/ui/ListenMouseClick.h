#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"

/// Decides whether a click may act. A button's handler asks once before it does anything:
///
///     if (!ListenMouseClick::GetButtonIsCanClick()) return;
///
/// During a step of the tutorial only the button that it points at works, and pressing that one leads the tutorial on;
/// so nobody asks twice for one click. Also plays the sound of pressed buttons.
class ListenMouseClick : public Component {
public:
	static Global<Ref<ListenMouseClick>> Me;
	void Created() override { Me = this; }
	void Frame() override;

	static bool GetButtonIsCanClick();
	/// False when a button of the home's function list was pressed, which is no reason to close that list.
	static bool CloseHomeFunctionList();

private:
	/// In real seconds, so that a dialog over a paused game can still be left.
	static Global<double> LastClickBtnTime;
};
