#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The armour suit: its parts, what they add, and what the hero gets of it.
class ArmorPanel : public Dialog<ArmorPanel> {
public:
	void Init();

	void Created() override;

private:
	void ShowTab();
	void ShowAttributes(const NodeRef &lines) const;
	void ShowSuit(const NodeRef &lines) const;
	void OnClickPlace(int place);

	enum Tab { Attributes = 1, SuitEffects };
	int FormIndex = 1, ShowAttribType = Attributes;
};
