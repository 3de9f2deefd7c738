#pragma once

#include "engine/scene/Component.h"

#include <string>

/// Spreads the characters of the text on its node. No layout of the game carries it.
class TextSpacing : public Component {
public:
	int SpacingSize = 10; ///< letter size of the blank between two characters
	FIELDS(SpacingSize)

	/// Call it whenever the text has changed.
	void ResetSpacing();

private:
	std::string OldDesc; ///< what it made last, which is not spread again
};
