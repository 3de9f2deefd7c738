#pragma once

#include "game/fight/engine/records/NewFightData.h"
#include "game/items/PropInfo.h"
#include "game/units/Pet.h"

/// How far the player has come in the campaign.
struct NewFightTowerSystem {
	bool IsOpen = false;
	int NowChapter = 1;
	int Lv = 0;                     ///< layer within the chapter, from 0
	double HangUpTime = 0;          ///< seconds since 1970 from which idle rewards count; 0 before they begin
	Records<PropInfo> DropPropList; ///< those rewards, once they are worked out
	std::vector<int> PlayerPlotChapterList, PassChapterList; ///< chapters whose story was told, and that were passed

	SAVED(IsOpen, NowChapter, Lv, HangUpTime, PlayerPlotChapterList, PassChapterList)
};

/// What a save keeps of formation fights.
struct NewFightTypeSystem {
	bool IsFinishSquareGuide = false, IsFinishFightGuide = false; ///< the tutorials of the line-up and of the fight
	float AnimationSpeedPara = 1;
	/// By enemy line-up: how often it was beaten, and the levels that each unit of each column has gained by that.
	Counts MonsterDeadTimesDic;
	OrderedMap<std::string, std::vector<std::vector<int>>> MonsterLvDic;
	NewFightTowerSystem towerSystem;

	Records<Pet> UnitList; ///< copies of the pets in the campaign's line-up
	/// Older saves kept those pets here instead of in the pet house, where entering the game puts them.
	Records<Pet> OlderUnitList;
	Records<MonsterInfo> MonsterUnitList;
	NewFightTypeUnitInfo HeroUnitInfo;
	std::shared_ptr<NewFightData> fightData = std::make_shared<NewFightData>(); ///< the campaign's last fight

	SAVED(IsFinishSquareGuide, IsFinishFightGuide, HeroUnitInfo, towerSystem, fightData, MonsterLvDic,
	      MonsterDeadTimesDic, (OlderUnitList, NotWritten, Key("UnitList")))
};
