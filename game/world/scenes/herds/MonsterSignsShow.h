#pragma once

#include "engine/ui/Panel.h"
#include "game/world/scenes/herds/HerdTeam.h"

/// Keeps a team's marker up to date: how many they are, which the size of the picture tells too, and its marks.
class MonsterSignsShow : public Panel {
public:
	void Created() override;
	void Frame() override;
	void ShowName();

private:
	void UpdateMonsterNum();

	HerdTeam team;
	int MaxNum = 0;      ///< of the whole herd
	float ImagePara = 0; ///< the share of that at which the picture has half its size
	int shownNum = -1, shownMaxNum = -1;
	NodeRef captureTrans;
};
