/*
 * Brings the current game into line with the purchases of the account. The account's lists in
 * GProperty say what was bought, those in PlayerData what this game has had; the Init methods
 * grant the difference and note it, so running them again grants nothing twice. DeleteShop goes
 * the other way and removes what the login's list of purchases lacks, from the account as well as
 * from the game. FindOrder and GetMissOrder turn to the store for orders that are still open.
 */
#include "game/world/entry/PurchaseDelivery.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/fight/death/DeadPanel.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/host/Stores.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/login/channels/Channels.h"
#include "game/login/channels/WXAPI.h"
#include "game/login/payment/PayCheck.h"
#include "game/modes/festivals/Festival.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/drop_def.h"
#include "tables/holiday_mall.h"
#include "tables/holiday_package_def.h"
#include "tables/small_mall.h"
#include "tables/system_mall_function_def.h"
#include "tables/system_mall_package_def.h"

#include <algorithm>

static constexpr int VIPDrop = 80011;

static GameProperty &Account() { return FileSaveData::Me->GProperty; }
static std::vector<int> &Received() { return PlayerData::Me->InitialPurchaseDrop; }

/// Takes one of them out of a list. False when there is none.
static bool TakeOne(std::vector<int> &list, int id) {
	auto found = std::find(list.begin(), list.end(), id);
	if (found == list.end()) return false;
	list.erase(found);
	return true;
}

/// Grants one roll of a drop but for diamonds, which the account has already. False when there is no such drop: it is
/// tried again at the next entry.
static bool GrantDrop(int DropID) {
	if (!CSV::drop_def::Get(DropID)) return false;
	for (auto &text : DropModule::AnalysisDrop(DropID, 1, 0))
		if (auto item = DropModule::ReadDrop(text); item && item->Type != PropType::Diamond)
			DropModule::AddDropProp(item->Type, item->ID, item->Num, DropPropWay::其他);
	return true;
}

// Drops

void PurchaseDelivery::InitPurchaseDrop() {
	// Works on a copy from which each match is struck, so that repeated purchases count. With
	// 80011 twice in the account and once here, the first is struck and the second granted.
	std::vector<int> before = Received();
	for (int drop : Account().functionAccess.InitialDropIDList)
		if (!TakeOne(before, drop) && GrantDrop(drop)) Received().push_back(drop);

	const Counts &owned = FileSaveData::Me->GSystem.LoginCallBack.ShopList;
	// Without a list from the login the right stays as it was; a missing list must not read as
	// "owns nothing".
	if (!DeadPanel::Me && FileSaveData::Me->GSystem.LoginCallBack.HasShopList)
		Account().functionAccess.collectionCard =
		    owned.Contains("Keldmoor_2_1010_Game") || owned.Contains("Keldmoor_2_1011_Game");
}

void PurchaseDelivery::PurchaseDrop(int DropID) {
	// Nothing is noted on either early return, so InitPurchaseDrop still sees the drop as owed if
	// the account lists it.
	if (PlayerData::Me->IsStartGame && !TimeSchedule::Me->TimeIsRun) return;
	if (!CSV::drop_def::Get(DropID)) return;
	DropModule::AddDropProp(DropModule::AnalysisDrop(DropID, 1, 0));
	// Without this note the next InitPurchaseDrop would grant the same drop again.
	Received().push_back(DropID);
}

// Goods of the shops

static bool HasReceived(const ShoppingInformation &shop) {
	auto &received = PlayerData::Me->ThisFileShopInfo->shopInfoList;
	// Both must match, as goods are told apart by type and number together.
	return std::any_of(received.begin(), received.end(),
	                   [&](auto &one) { return one->ShopID == shop.ShopID && one->ShopType == shop.ShopType; });
}

static void NoteReceived(const ShoppingInformation &shop) {
	PlayerData::Me->ThisFileShopInfo->shopInfoList.push_back(std::make_shared<ShoppingInformation>(shop));
}

void PurchaseDelivery::ToDrop(const ShoppingInformation &shop, int DropID) {
	// Noted only after the grant has worked; a drop without a row leaves the goods open for
	// another try.
	if (!HasReceived(shop) && GrantDrop(DropID)) NoteReceived(shop);
}

static void Grant(int type, int id, int count, bool isShown) {
	DropModule::AddDropProp(type, id, count, DropPropWay::其他);
	if (isShown) DropModule::ShowHint(type, id, count);
}

static void GrantPackage(const CSV::system_mall_package_def &row) {
	auto &received = PlayerData::Me->ThisFileShopInfo->GetGiftIDList;
	// These packages are noted by row number in GetGiftIDList, not in shopInfoList as the festival
	// ones are.
	if (row.package_type() != 1 || Util::ArrayContain(received, row.id())) return;
	for (int i = 0; i < row.item_type().size(); i++) {
		int type = row.item_type()[i];
		// Diamonds and the types from Right to HomeDecoration are left out here because they are
		// the account's, not the single game's. Type 0 is an empty place in the row.
		bool isOfAccount = type == PropType::Diamond || (type >= PropType::Right && type <= PropType::HomeDecoration);
		if (type && !isOfAccount) Grant(type, row.item_id()[i], row.item_quantity()[i], false);
	}
	received.push_back(row.id());
}

static void GrantPackage(const CSV::holiday_package_def &row, const ShoppingInformation &shop) {
	if (HasReceived(shop)) return;
	for (int i = 0; i < row.drop_type().size(); i++)
		if (row.drop_type()[i] != PropType::Diamond)
			Grant(row.drop_type()[i], row.drop_id()[i], row.drop_quantity()[i], true);
	NoteReceived(shop);
}

/// The item that the player chose, and those that come with it. The choice belongs to a festival, and is forgotten with
/// it; then only the others are left to give.
static void GrantGoods(const CSV::holiday_mall &row, const ShoppingInformation &shop) {
	if (HasReceived(shop)) return;
	bool isGranted = false;
	// A first type of 0 means that the row offers no choice.
	if (auto types = row.optional_items_type(); !types.empty() && types[0]) {
		const int *choice = GameInfoData::Me->festival->OptionalDic.Find(AsText(row.id()));
		// The choice is an index into the optional lists: with three types 0 to 2 are valid, and
		// anything else is passed over.
		if (choice && *choice >= 0 && *choice < types.size()) {
			Grant(types[*choice], row.optional_items_id()[*choice], row.optional_items_num()[*choice], true);
			isGranted = true;
		}
	}
	if (row.id() != 302 && row.id() != 306) { // these two are the choice alone
		for (int i = 0; i < row.item_type().size(); i++)
			Grant(row.item_type()[i], row.item_id()[i], row.item_quantity()[i], true);
		isGranted = true;
	}
	// For 302 and 306 without a valid choice nothing was given, so nothing is noted and the goods
	// stay open.
	if (isGranted) NoteReceived(shop);
}

/// Delivers one entry of the account's purchases. False for one that the shops do not know any more.
static bool Deliver(const ShoppingInformation &shop) {
	// The result decides whether the account keeps the entry: InitGiftPack erases it on false.
	// True therefore also stands for goods already received and for types that are not delivered
	// here.
	switch (shop.ShopType) {
	case 9: {
		// Asked before the table, so that a package already received stays on the account even
		// when its row is gone.
		if (Util::ArrayContain(PlayerData::Me->ThisFileShopInfo->GetGiftIDList, shop.ShopID)) return true;
		auto *row = CSV::system_mall_package_def::Find(shop.ShopID);
		if (row) GrantPackage(*row);
		return row;
	}
	case 10: {
		auto *row = CSV::holiday_package_def::Find(shop.ShopID);
		if (!row || row->package_type() != 1) return false;
		GrantPackage(*row, shop);
		return true;
	}
	case 11: {
		auto *row = CSV::small_mall::Find(shop.ShopID);
		if (!row || row->limit_type() != 0) return false;
		PurchaseDelivery::ToDrop(shop, row->drop_id());
		return true;
	}
	case 12:
		// True even without a row: entries of this type are never struck from the account here.
		if (auto *row = CSV::holiday_mall::Find(shop.ShopID); row && row->limit_type() == 0) GrantGoods(*row, shop);
		return true;
	case 2:
		if (shop.ShopID == 1009 && PurchaseDropModule::GetExpendsBuyNum(2, 1009) == 0)
			if (auto *row = CSV::system_mall_function_def::Get(1009)) PurchaseDelivery::ToDrop(shop, row->drop_id());
		return true;
	default: return true;
	}
}

void PurchaseDelivery::InitGiftPack() {
	// What is granted may change the account's list.
	for (auto &shop : Records<ShoppingInformation>(Account().shopInfoList))
		if (!Deliver(*shop)) std::erase(Account().shopInfoList, shop);
}

// Taking back

/// A look that has been taken back is in use in none of the account's games.
static void TakeOffWhatIsGone() {
	SkinInfo &used = *PlayerData::Me->THisSkinInfo;
	const FileShopInfo &game = *PlayerData::Me->ThisFileShopInfo;
	auto check = [](int &look, const std::vector<int> &ofAccount, const std::vector<int> &ofGame) {
		// A look stays if either the account or this game owns it; otherwise it falls back to 0.
		if (!Util::ArrayContain(ofAccount, look) && !Util::ArrayContain(ofGame, look)) look = 0;
	};
	check(used.HeroSkinID, Account().SkinList, game.SkinList);
	check(used.HeroHeadFrameID, Account().HeadframeList, game.HeadframeList);
	check(used.HomeSkinID, Account().HomeSkinList, game.HomeSkinList);
	for (int *decoration : {&used.BedSkin, &used.CrystalSkin})
		check(*decoration, Account().HomeDecorateList, game.HomeDecorateList);
}

void PurchaseDelivery::DeleteShop() {
	const LoginCallBack &login = FileSaveData::Me->GSystem.LoginCallBack;
	// Without this list every purchase would look as if it had been withdrawn.
	if (DeadPanel::Me || !login.HasShopList) return;
	// The names in the list are built from type and number: owns(2, 1000) looks for
	// "Keldmoor_2_1000_Game".
	auto owns = [&](int type, int id) { return login.ShopList.Contains(Format("Keldmoor_{0}_{1}_Game", type, id)); };
	FunctionAccess &rights = Account().functionAccess;

	if (rights.NondestructiveResurrection && !owns(2, 1000)) {
		rights.NondestructiveResurrection = false;
		PurchaseDropModule::DeleteShopNote(2, 1000);
	}
	// Either trace is enough, so that a half-finished removal is completed.
	if ((Account().Vip.IsBuyVIP || PurchaseDropModule::GetBuyNum(3, 1300) > 0) && !owns(3, 1300)) {
		Account().Vip.IsBuyVIP = false;
		PurchaseDropModule::DeleteShopNote(3, 1300);
		TakeOne(rights.InitialDropIDList, VIPDrop);
		// The account's entry goes in any case, but the items are taken only from a game that had
		// noted the drop.
		if (TakeOne(Received(), VIPDrop)) DropModule::DeleteDropProp(DropModule::AnalysisDrop(VIPDrop, 1, 0));
		BackpackModule::DeleteProp(PropType::HeadFrame, 8, 1);
	}
	// Walks a copy, since entries are erased from the account's list inside the loop.
	for (auto &shop : Records<ShoppingInformation>(Account().shopInfoList)) {
		if (owns(shop->ShopType, shop->ShopID) || !PurchaseDropModule::IsCanDelete(shop->ShopType, shop->ShopID))
			continue;
		PurchaseDropModule::DeletePurchaseDrop(shop->ShopType, shop->ShopID, 1, true);
		std::erase(Account().shopInfoList, shop);
	}
	// Comes last, because it compares the looks in use with the lists as the removals above have
	// left them.
	TakeOffWhatIsGone();
}

// Lost orders

void PurchaseDelivery::GetMissOrder() {
	if (FileSaveData::Me->Platform == "VIVO" && Android_Vivo::Me) Android_Vivo::Me->GetMissOrder();
}

void PurchaseDelivery::FindOrder() {
	if (FileSaveData::UserID().empty()) return;
	// These have no call of their own for orders of which the device has never heard, or knows only the last.
	if (Stores::PaysByOrder() || Stores::Is({"MI", "OPPO"})) Util::Communication("CheckLoseOrder");
	UserInformation &user = FileSaveData::Me->GSystem.userInformation;
	// FindOrderTimes is the number of tries left. With 2, the order is handed on in two calls, and
	// the third forgets it.
	if (user.FindOrderTimes < 1) user.OrderString.clear();
	// An order of another game returns before the count goes down, so it uses up no try.
	if (user.OrderString.empty() || PayCheck::IsOfAnotherGame(user.OrderString)) return;
	user.FindOrderTimes--;
	if (StoreChannel::Current)
		StoreChannel::Current->BuyCallBack(std::string(user.OrderString));
	else if (Stores::PaysByOrder())
		WXAPI::ResetPayQuery();
}
