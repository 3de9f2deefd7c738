#pragma once

/// The two resource maps, which pay for every pass and then begin anew, and the resource monsters, which come back in
/// the same way.
class ResourceMapMoudle {
public:
	static void InitResourceMonster();
	/// Each is renewed when its time has come.
	static void UpdateRescourceMonster();
	static void UpdateResourceMap_1() { UpdateResourceMap(1); }
	static void UpdateResourceMap_2() { UpdateResourceMap(2); }

	/// A scene was passed, or can be played again. Nothing happens unless it is a resource map.
	static void Passed(int SceneID);
	static void Reopened(int SceneID);
	/// Gives and shows what a pass of map 1 or 2 is worth.
	static void PassReward(int tabid);
	/// Whether that scene's beasts and rewards grow with every pass.
	static bool Grows(int SceneID) { return SceneID == 10002 || SceneID == 10003; }

private:
	static void UpdateResourceMap(int tabid);
};
