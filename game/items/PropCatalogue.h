#pragma once

#include "game/items/PropInfo.h"

struct Snares;

/// What can be said of any item by its type and id: its name, its price, whether it stacks. Nothing or 0 where that is
/// not known. Part of PropModule.
class PropCatalogue {
public:
	/// A new stack. Null, and a line in the log, for equipment that does not exist.
	static std::shared_ptr<PropInfo> CreatProp(int type, int id, int num);
	/// A snare that is being set now in that scene.
	static Snares CreatSnares(int ID, int SceneID);

	static std::string GetPropName(int type, int ID);
	static std::string GetPropDesc(int type, int ID);
	static std::string GetPropTypeDesc(int PropType);
	/// Screens where it can be got, by page of jump_page_def, with their captions.
	static OrderedMap<int, std::string> GetPropGetWay(int type, int ID);

	/// Gold for one.
	static int GetPropSellValue(int type, int ID);
	static float GetPropWeight(int pType, int pID);
	static int GetPropLv(int pType, int pID);
	/// What as many would cost in diamonds, where screens offer to pay for what is missing.
	static int GetEquivalenceDiamond(int type, int id, int count);

	/// 1 when equal ones lie in one stack, 0 when each lies for itself, -1 for a type that is never stored.
	static int PropIsStack(int type, int ID);
	static int PropIsStack(int type);

	/// Opens the pop-up that tells about an item.
	static void ShowPropInfo(int PType, int PID, int PNum);
};
