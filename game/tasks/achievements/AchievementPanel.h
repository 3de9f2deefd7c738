#pragma once

#include "game/tasks/books/BookWatch.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

class Image;
namespace CSV {
class achievement_role_def;
class achievement_role_function;
}

/// What the hero has achieved and what comes next, in stages. Taking a reward also brings points for talents, to which
/// this screen leads.
class AchievementPanel : public Dialog<AchievementPanel>, public GuideTarget {
public:
	int ClickTipsID = 1; ///< the stage that is shown
	Vec3 GetGuidePosition(int GuideID) const override;

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	void InitTips();
	void UpdateTipsBG();
	void InitTaskList();
	void CloneItem(int TaskID, int index);
	void ShowState(NodeRef row, const CSV::achievement_role_function &achievement);

	void OnClickTips(NodeRef tab);
	void OnClickTask(NodeRef row);
	void OnClickViewAd(NodeRef row);
	void OnClickTalentBtn();
	void OnClickHepBtn();
	void OnClickHelpTrueBtn();
	void OnClickRet();

	BookWatch watch;
};
