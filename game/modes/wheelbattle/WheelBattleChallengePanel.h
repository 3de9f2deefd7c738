#pragma once

#include "game/modes/wheelbattle/Suggestions.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

namespace WheelBattle {

/// The wheel battle's main screen: the stage that comes next, and the ways to the ranking and to others' line-ups. It
/// works offline too, but for those.
class WheelBattleChallengePanel : public Dialog<WheelBattleChallengePanel>, public GuideTarget {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	Vec3 GetGuidePosition(int GuideID) const override;

private:
	void ShowStage();
	void AskForSuggestions(bool thenShows);
	void OnClickChallenge();
};

} // namespace WheelBattle
