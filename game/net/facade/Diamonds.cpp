// The facade's requests that spend or credit diamonds.

#include "engine/base/Jobs.h"
#include "game/app/MainApp.h"
#include "game/app/NotYet.h"
#include "game/app/text/NumFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/modes/arena/ChallengesSystemData.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/facade/FollowUps.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AidUses.h"
#include "game/shop/adverts/Aids.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "tables/Boss_of_World_def.h"
#include "tables/aid_continue_def.h"
#include "tables/pvp_arena_def.h"

using namespace NetServices;

namespace {

enum Texts {
	Diamonds = 443,
	NotOnSale = 1281,
	TooFew = 1282,
	Busy = 1283,
	OneMoreTry = 1345,
	BoughtToday = 2412,
	EventOver = 2413
};
constexpr std::string_view Taken = "10601", Over = "10602"; ///< codes
constexpr const char *ArenaMode = "10";
constexpr int OnlyRow = 1, LastAid = 99;

constexpr const char *ReasonNames[] = {
    "世界Boss挑战次数", "迷失之地轮盘钻石抽取", "种族刷新", "存入钻石", "钻石临时购买商品", "熔炉加速", "无"};

int &Count() { return FileSaveData::Me->GProperty.Diamond; }

/// Screens hear of it in the next frame, and what was bought is saved then.
void Settle(int num) {
	Count() = NumFormat::Sum(Count(), -int64_t(num));
	OnMain([] {
		FollowUps::DiamondsSpent();
		if (MainApp::Me) MainApp::Me->SaveFile(false);
	});
}

HttpRequest Spend(std::string_view name, int num, std::string_view desc, std::function<void()> paid) {
	return {
	    .row = Requests::consumeGoods,
	    .arguments = {name, num, desc},
	    .callback = [num, paid = std::move(paid)](const Json &) { Settle(num), paid(); },
	    .echoes = [num](const Json &answer) { return answer["data"]["numConsumed"].AsText() == AsText(num); },
	    .purpose = Format("consumeGoods {0} {1}", num, desc),
	};
}

/// Diamonds among the costs are paid with the request itself.
void PayBossMaterials(const CSV::Boss_of_World_def &row) {
	BossOfWorld &boss = *FileSaveData::Me->ThisBossOfWorld;
	for (int i = 0; i < row.cost_item_id().size(); i++)
		if (row.cost_item_type()[i] != PropType::Diamond)
			BackpackModule::DeleteProp(row.cost_item_type()[i], row.cost_item_id()[i],
			                           row.cost_item_quantity()[i] +
			                               row.cost_item_quantity_add()[i] * boss.mBoughtTimes);
	boss.HaveFightTimes++;
	boss.mBoughtTimes++;
}

void AddFight(int list) {
	auto *boss = CSV::Boss_of_World_def::Get(OnlyRow);
	auto *arena = CSV::pvp_arena_def::Get(OnlyRow);
	if (boss && list == boss->rank_list_id()) {
		PayBossMaterials(*boss);
		bool isForDiamonds = FileSaveData::Me->ThisBossOfWorld->mBoughtTimes > boss->diamond_cost_times();
		TalkingDataMoudle::GameEventMonitor(isForDiamonds ? "无尽Boss恢复次数_钻石" : "无尽Boss恢复次数_材料");
	} else if (arena && list == arena->rank_list_id()) {
		auto &challenges = GameInfoData::Me->ChallengesSystemDataDic[ArenaMode];
		if (!challenges) challenges = std::make_shared<ChallengesSystemData>();
		challenges->ChallengesTimes++;
		challenges->mBoughtTimes++;
		TalkingDataMoudle::GameMonitorByKeyValuePair("离线PVP", "恢复次数", "*");
		NotYet(); // PVPRecoveryTimesPanel::BuySuccess
	}
}

void TellRefusal(const std::string &code, int whenTaken, int whenOver) {
	if (code == Taken)
		Toast(whenTaken);
	else if (code == Over)
		Toast(whenOver);
	else if (code == Codes::Soft)
		Toast(Busy);
	else if (!code.empty())
		Toast(code);
}

} // namespace

void ServicesDataMethod::deleteDiamondsBuyGoods(int ShopType, int ShopID, int BuyNum, std::string_view name, int num,
                                                std::string_view desc, AdvertisementType type,
                                                std::function<void()> CallBack) {
	Spend(name, num, desc, [=, reason = std::string(desc)] {
		if (CallBack) Guarded("after paying diamonds", CallBack);
		if (type == AdvertisementType::无)
			FollowUps::Bought(reason, ShopType, ShopID, BuyNum);
		else
			UseDiamondEvent(type);
	}).Start();
}

void ServicesDataMethod::deleteGoods(std::string_view name, int num, DiamondBuyType type) {
	Spend(name, num, ReasonNames[int(type)], [=] { FollowUps::Paid(type, num); }).Start();
}

void ServicesDataMethod::consumeDiamond(std::string_view name, int num, DiamondBuyType type) {
	consumeDiamondFinish = false;
	HttpRequest call = Spend(name, num, ReasonNames[int(type)], [type] {
		consumeDiamondFinish = true;
		if (type != DiamondBuyType::世界Boss挑战次数) return;
		if (auto *boss = CSV::Boss_of_World_def::Get(OnlyRow)) PayBossMaterials(*boss);
	});
	call.row.refusal = Request::Dropped;
	std::move(call).Start();
}

void ServicesDataMethod::GetDiamons(int num) {
	auto answered = [num](const Json &answer) {
		if (CodeOf(answer) != Codes::Done) return TellRefusal(CodeOf(answer), NotOnSale, TooFew);
		Count() = NumFormat::Sum(Count(), num);
		Toast(Format("{0}*{1}", Trim(Word(Diamonds)), num));
	};
	HttpRequest{Rows::withdraw, {num}, answered}.Start();
}

void ServicesDataMethod::GetFreeProductIDiamonds(int ShopType, int ShopID) {
	Asks{Rows::getFreeDiamonds}(Format("Keldmoor_{0}_{1}_Game", ShopType, ShopID), [=](const Json &answer) {
		if (CodeOf(answer) == Codes::Done) return FollowUps::Deliver(ShopType, ShopID, 1);
		TellRefusal(CodeOf(answer), BoughtToday, EventOver);
		if (CodeOf(answer) == Taken) FollowUps::RefreshFestival(ShopType);
	});
}

void ServicesDataMethod::buyBossTimes(int rank_list_id, int num) {
	Asks{Rows::buyTimes}(rank_list_id, num, [=](const Json &) {
		if (num > 0) Count() = NumFormat::Sum(Count(), -num);
		AddFight(rank_list_id);
		LoadPanel::ClosePanel("RecoveryTimesPanel");
		Toast(OneMoreTry);
	});
}

void ServicesDataMethod::UseDiamondEvent(AdvertisementType type) {
	auto *row = int(type) <= LastAid ? CSV::aid_continue_def::Get(int(type)) : nullptr;
	if (!row) return;
	Aids::Give(type, row->aidvalue(), Aids::Way::Diamonds);
	AidUses::Count(*row, AccessType::Diamond);
}
