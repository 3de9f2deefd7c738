#pragma once

#include "game/app/Singleton.h"

#include <string>
#include <utility>
#include <vector>

/// Tells what the player has got. What comes at once is added up and shares a toast, as far as it has room, and a
/// dialog that lists it keeps it away.
class GainToast : public Singleton<GainToast> {
public:
	static void Tell(const std::string &item, int count);
	/// Nothing of what was got in this frame is told.
	static void Forget();

	void LateFrame() override;

private:
	std::vector<std::pair<std::string, int>> gains;
};
