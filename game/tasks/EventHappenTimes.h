#pragma once

#include "game/save/Records.h"

/// How often things have happened in this game, and what has happened once.
struct EventHappenTimes {
	bool ChapterIIReset = false; ///< the places of chapter 2 have been reset, once for older games
	bool IsShowSoulStoneHint = false;
	int PVPTimes = 0;
	int LostlandEndTimes = 0;
	int DelegateHandyManTimes = 0;
	int KillHandyManDigBossTimes = 0;
	int OpenBoxTimes = 0; ///< chests of the handymen
	int PlaceSnaresTimes = 0;
	int LookADTimes = 0;
	int FightBissTimes = 0; ///< fights against the world boss
	int DayTaskIntoDay = 0; ///< real day on which the daily tasks were last opened
	bool IntoBirdEvolution = false;
	int GetPetBySnareTimes = 0;
	std::vector<std::string> DayTaskInitList; ///< what has been tapped among the daily tasks
	std::vector<int> CrackPassIds;
	std::vector<int> PuzzelEventStart, PuzzelEventEnd;
	Counts CrackRepeatPassTimes, CrackRepeatFailTimes;
	std::vector<int> PlotPlayed, ClickEvents, FinishPuzzleEvents;
	int clickResourceMonsterTimes = 0, clickResourceMapTimes = 0;
	std::vector<int> FinishCipherEvents;
	int lastLogineDays = 0; ///< real day that was counted last
	int logineDays = 0;     ///< days on which the game was entered
	std::vector<int> BeforeSleep; ///< what the hero had when he last lay down: health, vigour, food and both injuries

	/// Counted in this run only: fights of the islands and the tournament, raids on museums.
	int IslandScrambleTimes = 0, PeakDuelTimes = 0, MuseumLootingTimes = 0;
	Counts wheelBattlePassTimes, wheelBattleFailTimes; ///< by "layer_level"

	SAVED(ChapterIIReset, IsShowSoulStoneHint, PVPTimes, LostlandEndTimes, DelegateHandyManTimes,
	      KillHandyManDigBossTimes, OpenBoxTimes, PlaceSnaresTimes, LookADTimes, FightBissTimes, DayTaskIntoDay,
	      IntoBirdEvolution, GetPetBySnareTimes, DayTaskInitList, CrackPassIds, PuzzelEventStart, PuzzelEventEnd,
	      CrackRepeatPassTimes, CrackRepeatFailTimes, PlotPlayed, ClickEvents, FinishPuzzleEvents,
	      clickResourceMonsterTimes, clickResourceMapTimes, FinishCipherEvents, lastLogineDays, logineDays,
	      BeforeSleep)
};
