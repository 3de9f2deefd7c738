/*
 * Carries out what has to happen in the game once the service has confirmed a diamond payment. A
 * purchase known by its text is looked up in a table, which names a special effect or none, and a
 * text outside the table goes on to ordinary shop delivery. A payment known by its enum value goes
 * through a switch that raises a saved total or refreshes a panel. Panels are reached through
 * their Me pointers and left out when there is none, so callers need not know which screens exist.
 */
#include "game/net/facade/FollowUps.h"

#include "game/app/NotYet.h"
#include "game/app/text/NumFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/save/FileSaveData.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/tasks/pass/PassPage.h"
#include "game/ui/Toast.h"
#include "game/world/places/RaceInfoPanel.h"
#include "game/world/places/workdesk/ProcessingPanel.h"

#include <algorithm>

namespace {

enum Texts { BoughtItem = 562, Deposited = 1064 };

void GiveBossTicket(int type, int id, int count) {
	DropModule::AddDropProp(type, id, count, DropPropWay::其他);
	Toast(Format("{0}{1}*{2}", Word(BoughtItem), PropModule::GetPropName(type, id), count));
	NotYet(); // HandymanBigBossPanel::Init
}

/// Reasons that deliver no goods. Where nothing is to be done, the caller's callback has done it.
constexpr struct {
	std::string_view desc;
	// Null marks a known reason with nothing left to do; a text missing from the table means goods
	// instead.
	void (*follow)(int ShopType, int ShopID, int BuyNum);
} Reasons[] = {
    {"帮工巨型Boss挑战道具", GiveBossTicket},

    {"伙伴复活", nullptr},
    {"一键还原", nullptr},
    {"增加家园防守伙伴上限", nullptr},

    {GamePass::LevelsReason, [](int, int, int levels) { PassPage::GetCodexLv(levels); }},

    {"购买抽卡道具", nullptr},
    {"钻石兑换限时道具", nullptr},

    {"货币兑换", nullptr},
    {"重置伙伴强化等级", nullptr},
    {"重置伙伴觉醒等级", nullptr},

    {"帮工派遣扩容", nullptr},
    {"帮工派遣解锁宠物栏", nullptr},
    {"春节钻石兑换", nullptr},
};

} // namespace

void FollowUps::Bought(std::string_view desc, int ShopType, int ShopID, int BuyNum) {
	// The whole text has to match, so a reason worded differently at the call counts as goods.
	auto reason = std::ranges::find_if(Reasons, [desc](auto &one) { return one.desc == desc; });
	if (reason == std::end(Reasons)) {
		// An unlisted text with ShopType 0 names no goods, so nothing is delivered.
		if (ShopType != 0) Deliver(ShopType, ShopID, BuyNum);
	} else if (reason->follow) {
		reason->follow(ShopType, ShopID, BuyNum);
	}
	NotYet(); // LostLandShopPanel::ResetShopInfo
	RefreshFestival(ShopType);
}

void FollowUps::Paid(DiamondBuyType type, int num) {
	// A reference into the save record: assigning to it changes the kept total itself.
	int &saved = FileSaveData::Me->GSystem.SaveDiamondNum;
	switch (type) {
	case DiamondBuyType::迷失之地轮盘钻石抽取: return NotYet(); // LostLandTurntablePanel::UpdateState
	case DiamondBuyType::种族刷新:
		if (RaceInfoPanel::Me) RaceInfoPanel::Me->UpdateState();
		return;
	// The toast shows the amount of this deposit, not the new total.
	case DiamondBuyType::存入钻石: saved = NumFormat::Sum(saved, num); return Toast(Format(Word(Deposited), num));
	case DiamondBuyType::熔炉加速:
		if (ProcessingPanel::Me) ProcessingPanel::Me->UpdateState();
		return;
	default: return;
	}
}

void FollowUps::Deliver(int ShopType, int ShopID, int BuyNum) {
	PurchaseDropModule::PurchaseDrop(ShopType, ShopID, BuyNum, true);
}

void FollowUps::RefreshFestival(int ShopType) {
	NotYet(); // FestivalPanel::BuyProductSuccess for the holiday mall's goods, then FestivalPanel::ResetUI
}

void FollowUps::DiamondsSpent() {
	if (AdFunctionPanel::Me) AdFunctionPanel::Me->Close();
	if (ShopPanel::Me) ShopPanel::Me->ResetShopInfo();
}

void FollowUps::RankListLoaded(bool withBoss) {
	// GetRankListCallBack of RankListPanel, MuseumPanel (false), MuseumRankListPanel and PVPRankListPanel;
	// WildKingMainPanel::GetReward; GetRankListCallback of WheelBattleRankListPanel, WheelBattleChallengePanel and
	// IslandsPlunderRankListPanel; IslandsPlunderMapPanel::GetReward; with the boss,
	// BossOfWorldPanel::GetRankListCallBack
	NotYet();
}
