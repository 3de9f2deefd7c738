#pragma once

#include "game/items/PropInfo.h"

/// A research project of the science city. Times are real seconds.
struct ProjectsSystem {
	int ID = 0; ///< row of science_city_project
	int Lv = 0;
	bool IsResearch = false;
	double ResearchST = 0;               ///< when it was last researched
	Counts FinishTopicsDic;              ///< how often each topic was researched
	std::array<int, 3> ResearcherRaic{}; ///< the handymen at work, 0 for a free place

	SAVED(ID, Lv, IsResearch, ResearchST, FinishTopicsDic, ResearcherRaic)
};

/// A topic on its own; topics are counted in their projects.
struct TopicsSystem {
	int ID = 0;
	double ResearchST = 0;

	bool IsFinish = false;

	SAVED(ID, ResearchST)
};

/// Research: what is going on, the projects, and what has been seen.
struct TechnologySystem {
	enum Work { Nothing, Research, Advance };
	bool IsIntoArmor = false, IsShowPlotStory = false;
	int LookShopDay = 0; ///< real day
	int LastClickProjectTips = 0;
	bool IsLookOpenHlot = false;
	bool IsOpenArmor = false;
	Records<ProjectsSystem> ProjectsList;
	std::vector<int> FinishProjectList;
	std::vector<int> LookTalkPlotList;
	int State = Nothing;   ///< researches a task, or advances a project
	int ProjectID = 0;     ///< of what is going on
	int TaskID = 0;        ///< row of science_city_task
	double ResearchST = 0; ///< real second at which it began

	bool IsIntoResearch = false;

	SAVED(IsIntoArmor, IsShowPlotStory, LookShopDay, LastClickProjectTips, IsLookOpenHlot, IsOpenArmor, ProjectsList,
	      FinishProjectList, LookTalkPlotList, State, ProjectID, TaskID, ResearchST)
};

/// The armour suit.
struct ArmorSystem {
	bool IsShowHint = false;
	bool IsResetName = false; ///< the player has named it
	std::string Name = "开拓者";
	std::array<int, 6> EquipBoxLvList{};                  ///< levels of the six places
	OrderedMap<std::string, std::array<int, 6>> EquipDic; ///< by form: the part in each place, 0 for none

	SAVED(IsShowHint, IsResetName, Name, EquipBoxLvList, EquipDic)
};

/// Mining in the tar pits with the armour. Times are real seconds.
struct MiningSystem {
	enum Mode { Rests, Drills, Surveys };
	int ModuleType = Rests; ///< a survey stays at its depth, until LookOil is spent
	bool IsWorking = false;
	double depth = 20;
	int depthInt = 20;
	int Hp = 0, MaxHp = 0;
	int Oil = 0, LookOil = 0, MaxOil = 0;
	int Filling = 0; ///< what each can holds that a survey has taken along
	double MiningST = 0, MiningStopTime = 0;
	double ArmorBadTime = 0; ///< when the armour broke
	double MiningGetRewordTime = 0;
	double ImagePosition = 1; ///< how far the picture of the pit is scrolled, 0 to 1
	int EventID = 0;
	double MiningUpdateTime = 0;
	bool IsMiningEvent4 = false;
	int MiningEvent4ID = 0;
	double MiningEvent4ST = 0;
	std::vector<int> FinishEventList;
	Records<PropInfo> BagList, HangUpReward;
	OrderedMap<std::string, double> EventFailTimeDic; ///< when each event was last lost
	Counts MiningEvent4FinishTimes;

	bool EndOfTheLine = false;

	SAVED(ModuleType, IsWorking, depth, depthInt, Hp, MaxHp, Oil, LookOil, MaxOil, MiningST, MiningStopTime,
	      ArmorBadTime, MiningGetRewordTime, ImagePosition, EventID, MiningUpdateTime, IsMiningEvent4, MiningEvent4ID,
	      MiningEvent4ST, FinishEventList, BagList, HangUpReward, EventFailTimeDic, MiningEvent4FinishTimes,
	      Filling)
};
