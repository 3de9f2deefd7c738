#pragma once

#include "game/items/Items.h"
#include "game/items/OperationPlace.h"
#include "game/items/PropInfo.h"

/// What diamonds are spent on, for the game service.
enum class DiamondBuyType : int {
	世界Boss挑战次数,     ///< another try at the world boss
	迷失之地轮盘钻石抽取, ///< a spin of the Lost Land's wheel
	种族刷新,             ///< the return of a kind of beast that had died out
	存入钻石,             ///< a deposit in the bank
	钻石临时购买商品,     ///< a look for the present game alone
	熔炉加速,             ///< less waiting at the work desk
	无                    ///< anything else
};

/// What the player owns of anything, wherever it is kept (see PropType), and the rules of the backpack.
class BackpackModule {
public:
	/// Equipment beyond these goes into the warehouse.
	static constexpr int MaxEquips = 300, MaxSameEquips = 10;

	static int GetPropNum(int Type, int ID);
	static int GetPropNum(ItemKind item) { return GetPropNum(item.type, item.id); }
	static int GetPropNum(int Type); ///< all ids together

	/// Takes some away, or all when there are fewer. Diamonds go only when the game service agrees.
	static void DeleteProp(int Type, int ID, int Usenum);
	static void DeleteProp(ItemKind item, int Usenum) { DeleteProp(item.type, item.id, Usenum); }
	/// The same for one entry of the backpack. Gives how many were taken: none when it does not lie there any more.
	static int DeleteProp(const std::shared_ptr<PropInfo> &prop, int Usenum);
	static void DeleteProp(const std::shared_ptr<PropInfo> &prop); ///< the whole entry
	/// Sells some of an entry. Gives the gold that came of it.
	static int SellProp(const std::shared_ptr<PropInfo> &prop, int Num);
	/// Moves some of an entry to the warehouse. Gives how many; what that does not take stays.
	static int StoreProp(const std::shared_ptr<PropInfo> &prop, int Num);
	static void DeletePropByIndex(int PropIndex, int Usenum);
	static void DeleteEquip(int ID, int Num); ///< the most worn pieces first

	/// Joins equal items where they stack.
	static void PutInBackpack(const std::shared_ptr<PropInfo> &p);
	static std::shared_ptr<PropInfo> GetProp(int Type, int ID); ///< null when there is none
	/// Makes it exactly as many.
	static void ResetPropNum(int Type, int ID, int Num);

	static bool IsHaveEquipbyType(int type);
	/// Puts on the best other piece of the same kind, after one broke.
	static void AutomaticEquip(int EquipID, OperationPlace operationPlace);
	static bool AutomaticEquipByType(int EquipType); ///< the best of a type
	static bool AutomaticEquipByID(int EquipID);

	static void DeleteDiamond(int Num, DiamondBuyType type);

	/// Pools of the salvage for which the player has a ticket.
	static std::vector<int> GetSalvageCanUseDraw();
	/// Delivers what the game service knows as bought and this account has not got.
	static void ResetFunctionShopList();
};
