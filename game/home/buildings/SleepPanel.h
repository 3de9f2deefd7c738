#pragma once

#include "game/home/buildings/BuildingPanel.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// The bed. The player chooses how long to sleep, watches the hero do so, is told what it gave, and then has to wait as
/// long again. The screen cannot be left while the hero sleeps; it is what wakes him.
class SleepPanel : public Dialog<SleepPanel, BuildingPanel>, public GuideTarget {
public:
	/// Null stands for the bed that the home has.
	void Init(FunctionBuild *bed);
	Vec3 GetGuidePosition(int GuideID) const override;

	void Created() override;
	void Frame() override;

private:
	/// The views are called by these numbers.
	enum State { Choosing = 1, Sleeping, Awake, Rested };

	Manner Ways() const override { return {.needsDurability = false, .body = "Content"}; }
	void AfterStep() override { Init(ThisBuild.get()); }
	bool IsBusy() const override { return state == Sleeping; }
	void ShowMaterials() override;
	void Enter(State next);
	void GoOn();
	void OnClickSleepBtn(int hours);

	State state = Choosing;
};
