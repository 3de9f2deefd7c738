#pragma once

/// Counting and taking away what the player owns, of whatever type.
class BackpackModule {
public:
	static int GetPropNum(int type, int ID);
	static void DeleteProp(int type, int ID, int Num);
};
