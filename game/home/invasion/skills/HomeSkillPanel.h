#pragma once

#include "game/home/invasion/InvasionDialog.h"

namespace CSV {
class animal_attack_skill;
}

/// The tree of the defence's skills on two tabs, under the store of skill points. Which skill stands where is told by
/// the layout, whose buttons are named by their ids.
class HomeSkillPanel : public InvasionDialog<HomeSkillPanel> {
public:
	void Init();
	void InitTop();

	void Created() override;
	void FirstFrame() override { Init(); }

private:
	void InitSkillList();
	void ShowSkill(NodeRef item, const CSV::animal_attack_skill &skill);

	int ClickTipsID = 1;
};

/// Lists what it takes to learn a skill, and learns it.
class HomeSkillUnLockPanel : public InvasionDialog<HomeSkillUnLockPanel> {
public:
	void Init(const CSV::animal_attack_skill &skill);
};

/// Raises a learned skill by one level at a time.
class HomeSkillLvUpPanel : public InvasionDialog<HomeSkillLvUpPanel> {
public:
	void Init(const CSV::animal_attack_skill &skill);

private:
	void OnClickTrueBtn(const CSV::animal_attack_skill &skill);
};
