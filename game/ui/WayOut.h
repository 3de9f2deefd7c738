#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// For something that opens on a screen and is no screen itself, such as a bag beside a map: the back key closes that
/// before it leaves. A list that only folds out names this in its layout, and is hidden; others say how they close.
class OpenPart : public Component {
public:
	std::function<bool()> close = [this] { return Fold(); }; ///< says whether there was anything

private:
	bool Fold();
};

/// What the back key does on a screen: the same as a tap on the topmost screen's own way out.
namespace WayOut {

/// Taps the close button of the topmost thing that is open, or else its "no". What lies below a screen that cannot be
/// left just now stays as it is. False where nothing is open but the place where the player is, and before a game is
/// entered also on a screen without a way out.
bool Take();

} // namespace WayOut
