#pragma once

/// How long the game's timed features take, with the bonuses that shorten them. A time of 0 or less is over at once.
class GameCDManager {
public:
	/// Days of the world's clock.
	static float GetMonsterRaceReliveCD(int MapID, int MonsterID); ///< until a monster's herd is back

	/// Hours of the world's clock.
	static float GetResourceMapCD(int MapID);  ///< until a resource map is full again
	static float GetResourceMonsterCD(int ID); ///< until a resource monster is back

	/// Hours of the calendar.
	static float GetHomeEggsCD(int StateID);        ///< a state of the egg of the home trial
	static float HomeInvationCD();                  ///< between two invasions of the home
	static float GetHandyManCD() { return 8; }      ///< a handyman's exploration
	static float GetHandyManTrialCD() { return 6; } ///< a new trial after a lost one
	static float ArmorRepairTime();                 ///< repair of the broken armour
	static double ArmorFightCDTime();               ///< a new fight after a lost one in the mine

	/// Minutes of the calendar.
	static float GetSnaresCD(int SnaresID); ///< until a trap can be looked after
	static float GetResearchTime(int ProjectID, int TaskID, int TaskLv);
	static float GetAdvanceTime(int ProjectID);

	/// Factors on the times that map elements take to come back and home buildings to produce.
	static float MapWidgetCDPara() { return 1; }
	static float HomeOutputCDPara() { return 1; }
};
