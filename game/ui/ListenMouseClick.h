#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"
#include "game/ui/Screen.h"

/// What the tutorial lets through. `Screen::TakesTap` asks it for the buttons of screens that say so; handlers need
/// not. During a step of the tutorial only the button that it points at works, and pressing that one leads the tutorial
/// on; so nobody asks twice for one click. Also plays the sound of pressed buttons.
class ListenMouseClick : public Component {
public:
	static Global<Ref<ListenMouseClick>> Me;
	void Created() override;
	void Frame() override;

	static bool GetButtonIsCanClick();
	/// False when a button of the home's function list was pressed, which is no reason to close that list.
	static bool CloseHomeFunctionList();
	/// The button that was tapped last takes no second tap of a double one: it has just cost something dear, and the
	/// player has not seen yet what for.
	static void LetButtonRest();
	/// Something of the player's has just gone. If his tap has done that, a second quick one on the same button does
	/// not take more, nor what has moved up to its place. Whoever wants it again taps again; from the third quick tap
	/// on each one counts.
	static void NoteCost();

private:
	/// In real seconds, so that a dialog over a paused game can still be left.
	static Global<double> LastClickBtnTime;
};
