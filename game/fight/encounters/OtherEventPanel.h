#pragma once

#include "game/fight/encounters/gathering/EventWork.h"
#include "game/fight/encounters/views/EventScreen.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// An event on a map that is no fight, as the player sees it: wood to cut, ore to dig, fruit to pick. The work itself
/// is an EventWork.
class OtherEventPanel : public Dialog<OtherEventPanel, EventScreen>, public GuideTarget {
public:
	/// So many of the target's team, one after the other. Work that cannot begin closes the screen.
	void Init(int EventID, std::shared_ptr<MonsterInfo> mInfo, int num);

	void ShowDropRecord() { work.ShowDropRecord(); }
	Vec3 GetGuidePosition(int GuideID) const override;

	void Created() override;
	void Frame() override;

private:
	/// What he should wear for it, and whether he does. Empty for all but beehives.
	static std::string SpecialNeeds(int MonsterID);
	void SetEquipInfo();

	Encounter &Current() override { return work; }
	bool HasGear() override;
	void Repeat(int times) override { Run(work.Run(times)); }
	void Leave() override;
	int SpeedKind() override { return work.Kind(); }

	Task Act(int unit, FightState action, int target) override;
	void ShowOpponent() override;
	void ShowFallen(int unit) override;
	void ShowState() override;

	EventWork work{*this};
	Ref<HeroActionAnimation> target;
};
