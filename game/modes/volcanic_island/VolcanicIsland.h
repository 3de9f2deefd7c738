#pragma once

#include "game/modes/volcanic_island/Viticulture.h"
#include "game/save/InSlot.h"
#include "game/world/MapIds.h"
#include "game/world/places/PuzzleRecords.h"

#include <functional>

struct HerdTeam;

namespace VolcanicIsland {

/// How far the player is on the volcanic island. Its nine scenes lie on one map, and each opens when the one before it
/// is passed. What its single riddles do stands in riddles/.
class VolcanicIsland : public InSlot<VolcanicIsland> {
public:
	static constexpr int FirstInstanceTabID = MapIds::Volcano, LastInstanceTabID = MapIds::LastOfVolcano;
	static constexpr int StelePasswordLength = 5;
	/// What the vents beside it puff, which element 500025 tells.
	static constexpr const char *CorrectStelePassword = "31524";
	static constexpr int Unset = -100000; ///< of the map's position

	int currentSceneID = FirstInstanceTabID; ///< the furthest that is open
	int position_X = Unset, position_Y = Unset;
	bool volcanicIslandAnimation = false, isShowOpenDesc = false; ///< the world map has shown it, and told of it
	bool init = false;                                            ///< its herds have been made
	std::string stelePassword;                                    ///< typed so far
	SudokuInfo sudokuInfo;
	bool isOpenSudoku = false;
	Viticulture viticulture;
	SpectrumInfo spectrumInfo;
	OrderedMap<std::string, Counts> shopBuyTimes; ///< by the trader's element, then by offer
	std::vector<int> makePigmentList;
	bool activeEnergyBall = false;                ///< the trader has been visited
	bool fourPigment = false, threeAltar = false; ///< once reached, they stay so
	bool firstIntoMapPlot = false;
	bool worldMapLanNiPlot = false; ///< the guard of the blue mud has said her piece
	bool patch_1 = false;           ///< a game that had passed all of it before has got what came later

	SAVED(volcanicIslandAnimation, init, position_X, position_Y, currentSceneID, stelePassword, isOpenSudoku,
	      firstIntoMapPlot, worldMapLanNiPlot, patch_1, sudokuInfo, viticulture, spectrumInfo, shopBuyTimes,
	      makePigmentList, activeEnergyBall, fourPigment, threeAltar, isShowOpenDesc)
	void Loaded();

	static bool IsScene(int id) { return id >= FirstInstanceTabID && id <= LastInstanceTabID; }
	static int GetSceneID(int areaID) { return areaID + FirstInstanceTabID; }
	bool IsOpen(int scene) const { return scene <= currentSceneID; }
	/// Opens a scene whose conditions hold, with all before it. False when they do not.
	bool AreaIsUnlock(int areaID);
	static std::string GetAreaUnlockDesc(int areaID) { return ""; }
	/// The scene after a passed one is open from now on.
	void Passed(int scene);

	/// What follows on the island when an event was passed.
	void EventPass(int EventID);
	/// What a used thing tells that gives something again once its owner is beaten; 0 for all others.
	static int HowToRefill(int widget);
	/// Some herds are there only while others are, or are not.
	static bool EventIsShow(int eventID);
	/// A herd appears anew.
	static void AddRace(int RaceID);
	/// Before the first attack on her, the guard of the blue mud speaks, and then the attack goes on. False for all
	/// others, and later.
	bool HearsGuardFirst(const HerdTeam &team, std::function<void()> then);

	/// Both draw only what is not drawn yet, or what nobody could solve.
	void InitSudokuInfo();
	void InitSpectrumInfo();

	bool IsFinishFourPigment(); ///< all four pigments have been made
	bool IsFinishThreeAltar();  ///< all three altars have been used
};

} // namespace VolcanicIsland
