#pragma once

#include "game/modes/wheelbattle/Suggestions.h"
#include "game/ui/dialogs/Dialog.h"

namespace WheelBattle {

/// The line-ups with which others have passed a stage, one at a time.
class WheelBattleSuggestDataPanel : public Dialog<WheelBattleSuggestDataPanel> {
public:
	void Init(const SuggestLevelData &suggestions);
	void Created() override;

private:
	void Turn(int by);

	SuggestLevelData stage;
	int suggestDataIndex = 0;
};

} // namespace WheelBattle
