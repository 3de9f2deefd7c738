#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Shows a riddle item that was found.
class SolvingPuzzlesInfoPanel : public Dialog<SolvingPuzzlesInfoPanel> {
public:
	/// A row of riddle_def.
	void Init(int propID, std::function<void()> onCloseCallback);

	void Created() override;

private:
	void OnClickClose();

	Vec2 pictureRoom; ///< as the layout has it
	std::function<void()> onCloseCallback;
};
