#pragma once

#include "game/home/invasion/InvasionDialog.h"

/// Asks whether to go to the invasion's map now, with a tick that turns the question off. Opened by its name only.
class IntoHomeInvasionHintPanel : public InvasionDialog<IntoHomeInvasionHintPanel> {
public:
	void Created() override;
};

/// Asks whether to go to the invasion's map; any other answer leads home. Opened by its name only.
class JumpHomeInvasionHintPanel : public InvasionDialog<JumpHomeInvasionHintPanel> {
public:
	void Created() override;
};

/// Counts down to the next invasion, and leads to what there is to know about it.
class HomeInvasionHintPanel : public InvasionDialog<HomeInvasionHintPanel> {
public:
	void Init() { InitState_1(); }
	void InitState_1();
	/// A warning with the number of monsters, for as long as none is running.
	void InitState_2();

	void Created() override;
	void Frame() override;
};
