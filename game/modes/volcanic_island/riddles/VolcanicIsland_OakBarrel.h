#pragma once

#include "game/items/costs/Costs.h"
#include "game/ui/dialogs/Dialog.h"

#include <optional>

namespace VolcanicIsland {

/// A barrel that wants the right amounts of two things. How much of each, the spectrum tells.
class VolcanicIsland_OakBarrel : public Dialog<VolcanicIsland_OakBarrel> {
public:
	static constexpr int WidgetID = 500016, maxCount = 20;

	void Created() override;

	/// The two things, the left one first, as the game's spectrum has them.
	static Costs Wanted();
	/// Takes them and ends the riddle. False, and nothing is taken, when an amount is wrong or something is missing.
	static bool Mix(int left, int right);

private:
	struct Side {
		const char *path;
		std::optional<int> count;
	};

	void OnClickSetMaterialCount(int side);
	void OnClickConfirmCount(int side);
	void OnClickPuzzle();
	Task ExcessiveAnimation(std::string slot);

	Side sides[2] = {{"Content/Left/Material", {}}, {"Content/Right/Material", {}}};
};

} // namespace VolcanicIsland
