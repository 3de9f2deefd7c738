#pragma once

#include "game/world/MapIds.h"

struct PropInfo;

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
	static bool Grows(int SceneID) {
		return SceneID == MapIds::FirstResourceMap || SceneID == MapIds::SecondResourceMap;
	}
	/// What is found there and grows only at every tenth level.
	static bool IsRare(const PropInfo &item);
	/// Of its reward, what a lost fight against a resource monster pays. By its row of instance_variation_def.
	static float ShareOfLoser(int variationID) { return variationID <= 2 ? 0.6f : 0.7f; }

private:
	static void UpdateResourceMap(int tabid);
};
