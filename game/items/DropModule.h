#pragma once

#include "game/config/CSVRecord.h"
#include "game/items/DropPropWay.h"
#include "game/items/DropTables.h"

/// The one way by which the player is given anything: items, money, pets, rights. What is given goes where its type is
/// kept (see PropType), and the tasks hear of it.
class DropModule : public DropTables {
public:
	static void AddDropProp(int pType, int pID, int pNum, DropPropWay way);
	/// The same for a count that a festival has doubled already.
	static void AddAsItIs(int pType, int pID, int pNum, DropPropWay way);

	/// Lists, with a toast for each item or without.
	static void AddDropProp(const std::vector<std::string> &DropInfoList);
	static void AddDropProp(const Records<PropInfo> &DropInfoList, bool IsShowHint, int DropNum);
	/// Each count is multiplied by `para` and cut to a whole number.
	static void AddDropProp(CSV::Ints pTypes, CSV::Ints pIDs, CSV::Ints pNums, float para, bool IsShowHint,
	                        DropPropWay way);
	/// Rolls a row of drop_def and gives what comes of it.
	static void DropForDropID(int DropID);
	static void DeleteDropProp(const std::vector<std::string> &DropInfoList);

	/// Skins and decorations that only the present game gets.
	static void OtherWayBuyDrop(const std::vector<std::string> &DropInfoList);
	static void DropSkin(int ShopID);
	static void DropHeadframe(int ShopID);
	static void DropHomeSkin(int ShopID);
	static void DropHomeDecorate(int ShopID);

	/// The toast of something received: its name and count.
	static void ShowHint(int type, int ID, int Num);
};
