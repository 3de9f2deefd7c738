#pragma once

#include "game/fight/encounters/EventStage.h"
#include "game/modes/worldboss/BossOfWorldModule.h"
#include "game/ui/dialogs/Dialog.h"

class HeroActionAnimation;

/// A fight against the world boss. What it is worth is known as soon as it opens, and reported at its end or when it is
/// skipped. Leaving before costs nothing.
class BossOfWorldFightPanel : public Dialog<BossOfWorldFightPanel> {
public:
	void Created() override;
	void FirstFrame() override;
	void OnClickPassBtn();

private:
	void ShowFighters();
	void ShowGrades();
	Task Play();
	Task Strike(Ref<HeroActionAnimation> figure, int target, int points);
	void Hurt(Ref<HeroActionAnimation> figure, float damage);
	void Report();

	std::shared_ptr<Pet> pet; ///< null without one
	BossOfWorldModule::Points points;
	int before = 0, shown = 0; ///< points of this week's other fights, and of the strokes so far
	TaskRef show;
};
