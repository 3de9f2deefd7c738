#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "game/items/PropInfo.h"
#include "game/save/Records.h"
#include "game/shop/mall/limited/LimitShopData.h"

/// The chest store and its wheel, and which pages of the weekly shop were bought. The game service says which period it
/// is, what a chest holds and how many draws the player has; the counts and the wheel belong to one game.
class NewLimitStoreData {
public:
	static constexpr int freeGiftPackID = 1;
	enum SlotType { BigPrize = -1, Chosen, Fixed };
	using Action = std::function<void()>;

	Counts StoreProducts;                           ///< bought in this period, by chest
	Counts PrizePoolRecords;                        ///< wins, by slot
	Counts PrizePoolChooseDic;                      ///< the player's picks, by slot; -1 for none
	int NavigationOrder = 0;                        ///< draws; the service's count holds
	int StoreUpdateDay = 0, PrizePoolUpdateDay = 0; ///< days on which the period and the wheel began
	int BigPrizeTimes = 0;                          ///< draws since it was won
	int PrizePoolID = 0;
	int stage = -1;
	std::vector<int> purchasedIndexList; ///< pages of the weekly shop, in that stage

	SAVED(StoreProducts, PrizePoolRecords, PrizePoolChooseDic, NavigationOrder, StoreUpdateDay, PrizePoolUpdateDay,
	      BigPrizeTimes, PrizePoolID, stage, purchasedIndexList)

	static Global<LimitShopData> newLimitStoreData_V3;
	/// Another period or another wheel has begun.
	static Global<Signal<>> renewed;
	static NewLimitStoreData &OfGame();
	/// The way to it is always there.
	static bool ChestIsShow() { return true; }
	void Loaded();

	// What the service tells

	/// Takes "newLimitStore" and "limitShop_3" from the login's data.
	static void LoggedIn(const Json &loginData);
	/// Takes what an order of a chest or a page holds from the "data" that confirms it, before its delivery. False when
	/// that is missing: delivered now, the order would give nothing.
	static bool OrderConfirmed(int ShopType, int ShopID, const std::string &transactionID, const Json &data);
	/// Asks for the period, at most once a minute. `callback` runs when that is known.
	static void UpdateRequest(Action loading = nullptr, Action callback = nullptr);
	/// The same for the count of draws.
	static void QueryTokens(Action callback);
	/// Begins a new period, and the next wheel, when it is time.
	void ResetByTime();
	void InitStage();

	static std::string GetDayRemainingTime();
	std::string GetStoreUpdateTime() const;
	std::string GetChestUpdateTime() const;
	std::string GetDrawUpdateTime() const;

	// Chests

	static int GetChestIDByType(int Type);
	static int GetChestPrice(int ID);
	static int GetChestLimitNum(int ID);
	static std::string GetDiscountsDesc(int ID);
	static int GetMaxMultiple(int ID);
	static int GetChestDropIDNum(int ID);
	int GetChestInventory(int ID) const;
	/// The next larger one; after the largest, and after 0, the smallest.
	static int GetNextMultiple(int ID, int multiple);
	static Records<PropInfo> GetChestPreviewByID(int ID, int multiple);
	void BuyChest(int ID);
	/// `answered` runs for a refusal too.
	static void BuyFreeRandomMultipleGiftPack(int id, Action answered);

	// The wheel (Wheel.cpp)

	std::vector<int> GetSlotTypes() const;
	int GetBigPrizeIndex() const; ///< -1 on a wheel without one
	/// The other slots whose prizes the player picks.
	std::vector<int> GetChoosePrizeIndex() const;
	/// What the player can pick for a slot.
	Records<PropInfo> GetOptions(int slot) const;
	int GetChooseIndex(int slot) const;
	void SetChooseIndex(int slot, int index);
	/// Null for a slot without a pick.
	std::shared_ptr<PropInfo> GetSlotProp(int slot) const;
	bool IsCanDraw() const;
	/// Spends a token, grants the prize and saves; only then it tells the slot, which is -1 after a refusal.
	static void Draw(std::function<void(int slot)> drawn);
	/// The slot of the next draw.
	int PrizeDraw();
	/// Wins on the present wheel: of the big prize, and all.
	int DrawBigPrizeTimes() const;
	int GetDrawTimes() const;

private:
	static void BuyFreeChest(int ID, const Json &data);
	bool OpenChest(int ID, int multiple, int diamonds);
	void ResetStore() { StoreProducts.Clear(); }
	void AddBuyRecords(int ProductID);
	void BeginAnew();
	void ResetPrizePool();
	void GetDrawReward(int slot);
	void AddPrizeDrawRecord(int slot);
};
