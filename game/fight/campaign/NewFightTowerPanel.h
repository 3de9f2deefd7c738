#pragma once

#include "engine/scene/Node.h"
#include "engine/scene/Task.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/ui/dialogs/Dialog.h"

/// The campaign's logbook: the map of the chapter, who waits on the next layer and with what, and the idle rewards.
class NewFightTowerPanel : public Dialog<NewFightTowerPanel> {
public:
	/// Shows the ladder as it is now. A chapter that was completed is rewarded, a new one tells its story.
	void ResetUI();
	/// Tells what opens the next chapter.
	static void TellConditions();

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	Task RewardAndStory();
	void ShowMap();
	void ShowLayer();
	void ShowEnemies();
	void OnClickMonsterItem(NodeRef item, const FightUnit &unit);
	void OnClickFightBtn();
	Task TurnPages();
	void OnClickHangUp();

	NewFightData enemy; ///< only looked at
	TaskRef telling, turning;
	int shownSeconds = -1;
};

/// Fills its picture as the idle time goes by.
class NewFightTowerHangUpSlider : public Component {
public:
	void Frame() override;
};
