#pragma once

#include "engine/ui/Panel.h"
#include "game/fight/lineups/LineUp.h"

#include <string>

/// Base of the dialogs that list who is hurt, and make each whole again. Their layouts have the list "Scroll View", its
/// template "Item" and the text "Null".
class RecoveryScreen : public Panel {
public:
	/// A pet, or null for the hero.
	using Member = LineUp::Member;

	virtual void OnClickResume(const Member &member) = 0;
	static std::string NameOf(const Member &member);

protected:
	/// With a word in place of the list, if that stays empty.
	void ClearHurt(int nobody);
	NodeRef AddHurt(const Member &member);
};
