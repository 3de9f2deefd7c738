#pragma once

struct PropInfo;

/// What the suit has found lies in a bag of its own until the player takes it. Part of ArmorMiningModule.
class MiningBag {
public:
	/// Searches the present layer once. What it finds is told if somebody looks on.
	static void GetDropReward(bool IsShowHint);
	static void AddPropToAromorBag(int type, int id, int num);
	static void ReceiveAromorBagProp();
};
