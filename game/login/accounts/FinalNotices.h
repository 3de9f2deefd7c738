#pragma once

#include "game/ui/dialogs/Dialog.h"

// Notices whose only button ends the program.

/// A minor may not play now.
class AntiAddictionPanel : public Dialog<AntiAddictionPanel> {
public:
	enum Type { Limited = 1, WrongHour };
	static void Show(int type);
	void Init(int type);
	void Created() override;
};

/// The store says that a minor has played long enough today.
class ObsessHintPanel : public Dialog<ObsessHintPanel> {
public:
	void Created() override;
};

/// The account has logged in somewhere else.
class LogOutHintPanel : public Dialog<LogOutHintPanel> {
public:
	void Created() override;
};
