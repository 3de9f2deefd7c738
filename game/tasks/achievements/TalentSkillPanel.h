#pragma once

#include "engine/ui/Panel.h"

/// Talents that the hero learns for good with the points of his achievements, in groups.
class TalentSkillPanel : public Panel {
public:
	void Created() override;

private:
	void InitTips();
	void UpdateTipsBG();
	void InitTaskList();
	void CloneItem(int SkillID);

	void OnClickTips(NodeRef tab);
	void OnClickStudy(NodeRef row);
	void OnClickRet();

	int ClickTipsID = 1; ///< the group that is shown
};
