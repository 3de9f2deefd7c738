#pragma once

#include "engine/ui/Panel.h"

/// The hero on the character sheet: what he looks like and wears, who he is, and what he is able to do.
class HeroPage : public Panel {
public:
	void Created() override;
	void Frame() override;

	/// The left page, beside everything that is about the hero.
	void InitLeft_1();
	void InitRight_1(); ///< who he is
	void InitRight_2(); ///< his attributes
	void InitEquip();

private:
	void InitAttrib();
	void LookAgain();
	void ShowLuck();
	void OnClickEquipIcon(NodeRef slot);
	void OnClickEquipPet();
	/// The red point of a place goes once the player has looked at it.
	void NoteClick(int index);
	void UnLoadEquip();

	int ClickEquipIndex = -1; ///< the place whose piece the pop-up shows
	float sinceShown = 0;     ///< seconds since his attributes were
};
