#pragma once

#include "engine/scene/Node.h"

#include <functional>

struct PropSubject;

/// The main part of the item pop-up: a description, or the attributes of whoever can fight.
class PropInfoMain {
public:
	/// `open` is called for the things in a game pass, when they are tapped.
	static void Show(NodeRef panel, const PropSubject &subject, std::function<void(int type, int id, int num)> open);
	/// Its two plainest forms, for other screens: the description in the list's "Text", and a fighter's attributes.
	static void ShowText(NodeRef list, const PropSubject &subject);
	static void ShowFighter(NodeRef list, const PropSubject &subject);
	/// The one of them that suits an item, in what a layout places with <itemsheet>.
	static void ShowAny(NodeRef sheet, int type, int id);
};
