#pragma once

enum class ProcedureType : int;

/// What the player did, as features tell it: each kind of event has a number, the same as in the tables' condition
/// types. An event moves his achievements, his main task and the tasks of all books. Raise it right after the records
/// have changed that its condition reads. Screens that show tasks raise some with zeros, which count nothing but let
/// what is true by now be seen. Part of TaskbarModule.
class TaskEvents {
public:
	/// The home: a function building was built or raised to that row of device_def.
	static void UpdateTaskbarState_Type1(int BuildID) { Happened(1, BuildID); }

	/// Scenes, map events and bosses were passed or killed. An event and a first boss are told a second time with their
	/// ids, for the tasks that count them.
	static void UpdateTaskbarState_Type2() { Happened(2); }
	static void UpdateTaskbarState_Type4() { Happened(4); }
	static void UpdateTaskbarState_Type4(int EventID) { CheckAgain(4, EventID); }
	static void UpdateTaskbarState_Type6() { Happened(6); }
	static void UpdateTaskbarState_Type6(int BossID) { CheckAgain(6, BossID); }
	static void UpdateTaskbarState_Type7() { Happened(7); } ///< a map event was passed
	static void UpdateTaskbarState_Type8() { Happened(8); } ///< a resource monster was killed
	static void UpdateTaskbarState_Type9() { Happened(9); } ///< a resource map was passed
	static void UpdateTaskbarState_Type200_201(int EventID) { Happened(200, EventID); } ///< a map event, for counting
	static void UpdateTaskbarState_Type200_2() { CheckAgain(200); }
	static void UpdateTaskbarState_Type245(int widgetID) { Happened(245, widgetID); }     ///< a map widget is finished
	static void UpdateTaskbarState_Type121(int MoveTarget) { Happened(121, MoveTarget); } ///< the hero has arrived

	/// Items: made or exchanged, received, used.
	static void UpdateTaskbarState_Type3(int propType, int propID, int propNum) {
		Happened(3, propType, propID, propNum);
	}
	static void UpdateTaskbarState_Type3_2() { CheckAgain(3); }
	static void UpdateTaskbarState_Type5(int propType, int propID, int propNum) {
		Happened(5, propType, propID, propNum);
	}
	static void UpdateTaskbarState_Type5_2() { CheckAgain(5); }
	static void UpdateTaskbarState_Type222() { Happened(222); } ///< what he owns of a type may have grown
	static void UpdateTaskbarState_Type223(int type, int num) { Happened(223, type, num); }
	static void UpdateTaskbarState_Type62(int UsePropType, int UsePropID, int UsePropNum) {
		Happened(62, UsePropType, UsePropID, UsePropNum);
	}
	static void UpdateTaskbarState_Type205(int Type) { Happened(205, Type); }
	static void UpdateTaskbarState_Type67(int EquipID); ///< a piece was made
	static void UpdateTaskbarState_Type72(int type, int id, int num) { Happened(72, type, id, num); } ///< work desk

	/// Snares: one was placed, and a scene may have all of its own by now.
	static void UpdateTaskbarState_Type64(int ID) { Happened(64, ID); }
	static void UpdateTaskbarState_Type77() { Happened(77); }

	/// The world: its clock ticks, a day begins, a chapter opens.
	static void UpdateTaskbarState_Type68();
	static void UpdateTaskbarState_Type69() { Happened(69); }
	static void UpdateTaskbarState_Type76() { Happened(76); }

	/// Strength of hero and pets, and how far he is in the modes.
	static void UpdateTaskbarState_Type233() { Happened(233); } ///< the hero was strengthened
	static void UpdateTaskbarState_Type237() { Happened(237); } ///< a pet was strengthened
	static void UpdateTaskbarState_Type221() { Happened(221); } ///< the home trial goes on
	static void UpdateTaskbarState_Type225() { Happened(225); } ///< a trial of the handymen
	static void UpdateTaskbarState_Type226() { Happened(226); } ///< fights of the Lost Land
	static void UpdateTaskbarState_Type227() { Happened(227); } ///< a home invasion is settled
	static void UpdateTaskbarState_Type228() { Happened(228); } ///< a research is finished
	static void UpdateTaskbarState_Type231() { Happened(231); } ///< the mining armour is deeper
	static void UpdateTaskbarState_Type240() { Happened(240); } ///< a formation fight was won
	static void UpdateTaskbarState_Type244() { Happened(244); } ///< a level of the wheel battle was passed

	/// Fights against players, with their result.
	static void UpdateTaskbarState_Type243(int result) { Happened(243, result); } ///< arena
	static void UpdateTaskbarState_Type247(int result) { Happened(247, result); } ///< islands
	static void UpdateTaskbarState_Type248(int result) { Happened(248, result); } ///< tournament
	static void UpdateTaskbarState_Type249(int result) { Happened(249, result); } ///< museum

	/// Modes: the Lost Land's conclusion, a handyman sent out, home defence, exploration maps.
	static void UpdateTaskbarState_Type63() { Happened(63); }
	static void UpdateTaskbarState_Type63_2() { CheckAgain(63); }
	static void UpdateTaskbarState_Type66(int sceneID, int handymanID) { Happened(66, sceneID, handymanID); }
	static void UpdateTaskbarState_Type70(int buildID, int MapID) { Happened(70, buildID, MapID); }
	static void UpdateTaskbarState_Type71(int MapID, int LvID, int StarNum) { Happened(71, MapID, LvID, StarNum); }
	static void UpdateTaskbarState_Type242() { Happened(242); }
	static void UpdateTaskbarState_Type246(int BuildID) { Happened(246, BuildID); }
	/// 73 the furnace got fuel, 74 the Lost Land was explored, 75 the world boss was fought.
	static void UpdateTaskbarState_Type73_75(int type) { Happened(type); }

	/// Puzzles: milestones 100 to 120 and those of the volcanic island, crypt, passwords and procedures of chapter 2,
	/// and what is done only once.
	static void UpdateTaskbarState_Type100_120(int TaskType) { Happened(TaskType); }
	static void UpdateTaskbarState_Type122_N(int TaskType) { Happened(TaskType); }
	static void UpdateTaskbarState_Type116() { Happened(116); }
	static void UpdateTaskbarState_Type250(int id) { Happened(250, id); }
	static void UpdateTaskbarState_Type251(ProcedureType type) { Happened(251, int(type)); }
	static void UpdateTaskbarState_Type1000() { Happened(1000); }
	static void UpdateTaskbarState_Type61() { Happened(61); } ///< a story was told

	/// Things that are only counted, 202 to 239:
	/// 202 woke up, 203 an item crafted, 204 a unit produced, 206 bought or exchanged, 207 advert watched,
	/// 208 home invasion settled, 209 and 210 giant boss fought and beaten, 211 and 212 trial of the handymen fought
	/// and won, 213 and 214 handyman sent out and his finds taken, 215 Lost Land left with nothing, 216 world boss
	/// fought, 217 Lost Land challenged, 218 resource monster and 219 crypt monster fought, 220 resource map passed,
	/// 224 artifact raised, 229 oil for the mining armour, 230 its repair done, 232 idle rewards, 234 widget fought,
	/// 235 work desk started, 236 its unit finished, 238 a pet's star raised, 239 research started.
	static void UpdateTaskbarState_Type202_232(int Type) { Happened(Type); }

	/// An achievement is reached, by its row; its reward waits from then on.
	static void SetTaskFinshState(int TaskID);
	/// The main screen looks again for what can be claimed.
	static void TaskEffect();
	/// Whether a milestone of the exploration has been reached: conditions 100 to 124.
	static bool GetExplorationScheduleState(int type);

	/// An event, or the check without one, reaches the tasks of all books.
	static void SideTaskUpdateProgress(int type, int para1, int para2, int para3);
	static void SideTaskUpdateProgress_2(int type, int para1, int para2, int para3);

private:
	friend class TaskQueries; // looks at many conditions at once
	static void Happened(int type, int para1 = 0, int para2 = 0, int para3 = 0);
	/// Nothing happened, but tasks that wait for a state may be met. Achievements see nothing of it.
	static void CheckAgain(int type, int para1 = 0);
};
