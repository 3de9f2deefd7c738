// The facade's requests that spend or credit diamonds.

#include "engine/base/Jobs.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/currency/DiamondCount.h"
#include "game/modes/arena/ChallengesSystemData.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Purposes.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AidUses.h"
#include "game/shop/adverts/Aids.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/pass/PassPage.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "tables/Boss_of_World_def.h"
#include "tables/aid_continue_def.h"
#include "tables/pvp_arena_def.h"

using namespace NetServices;

namespace {

// Ids of texts: Toast takes one as it is, while Word fetches the text first where a number has to
// be filled in, as for Deposited.
enum {
	Deposited = 1064,
	HadToday = 1281,
	TooFew = 1282,
	Busy = 1283,
	OneMoreTry = 1345,
	BoughtToday = 2412,
	EventOver = 2413
};
constexpr std::string_view Taken = "10601", Over = "10602"; ///< codes for what is free
// The same code as Over with another meaning, so an answer must go to the handler of its kind:
// TellRefusal for what is free, UnlessTooFew for what is paid.
constexpr std::string_view TooFewHeld = "10602";            ///< for what is paid
constexpr const char *ArenaMode = "10";
constexpr int OnlyRow = 1, LastAid = 99;

// Indexed by the int value of DiamondBuyType, so the order must follow that enum and a new value
// needs its entry here. The text goes to the service as the reason and becomes part of the
// request's purpose.
constexpr const char *ReasonNames[] = {
    "世界Boss挑战次数", "迷失之地轮盘钻石抽取", "种族刷新", "存入钻石", "钻石临时购买商品", "熔炉加速", "无"};

int &Count() { return FileSaveData::Me->GProperty.Diamond; }

/// Saves what was bought, in the next frame.
void SaveSoon() {
	// Waiting a frame lets the save hold what the caller still changes after this call, such as
	// the goods in Spend. The app may be gone by then, hence the check.
	OnMain([] {
		if (MainApp::Me) MainApp::Me->SaveFile(false);
	});
}

// Wraps a callback so that it runs for a confirmed payment alone. An empty code is passed over in
// silence, too few diamonds go to DiamondCount, and other codes are shown as a refusal.
Callback UnlessTooFew(Callback paid) {
	return [paid = std::move(paid)](const Json &answer) {
		std::string code = CodeOf(answer);
		if (code == Codes::Done) return paid(answer);
		if (code != TooFewHeld) return code.empty() ? void() : HttpRequest::ShowRefusal(answer);
		DiamondCount::Refused(answer);
	};
}

// The views are read while the request is being built. ShopType stays 0 where no shop goods are
// bought, and listeners of diamondsPaid get it as it is.
struct Payment {
	std::string_view name;
	int num;
	std::string_view desc;
	DiamondBuyType type;
	int ShopType = 0;
};

HttpRequest Spend(const Payment &payment, std::function<void()> deliver) {
	// Copied out so that the callback holds plain numbers and not the views in `payment`, whose
	// texts may be gone when the answer comes.
	int num = payment.num, ShopType = payment.ShopType;
	auto paid = [=, type = payment.type, deliver = std::move(deliver)](const Json &) {
		// The diamonds go first, then the goods come, and listeners hear of it last. The number is
		// widened before it is negated, as the lowest int has no positive counterpart.
		Count() = NumFormat::Sum(Count(), -int64_t(num));
		SaveSoon();
		Guarded("after paying diamonds", deliver);
		(*ServicesDataMethod::diamondsPaid)(type, ShopType);
	};
	// The answer must repeat the amount: for 60 diamonds, numConsumed has to read "60". The
	// purpose is made of amount and reason without the name, so two payments alike in both share
	// it.
	HttpRequest call{
	    .row = Requests::consumeGoods,
	    .arguments = {payment.name, num, payment.desc},
	    .callback = UnlessTooFew(paid),
	    .echoes = [num](const Json &answer) { return answer["data"]["numConsumed"].AsText() == AsText(num); },
	    .purpose = Format("consumeGoods {0} {1}", num, payment.desc),
	};
	// UnlessTooFew tells refusals apart by their code, so they have to reach the callback.
	call.row.refusal = Request::Handed;
	return call;
}

/// Diamonds among the costs are paid with the request itself.
void PayBossMaterials(const CSV::Boss_of_World_def &row) {
	BossOfWorld &boss = *FileSaveData::Me->ThisBossOfWorld;
	// The cost lists run in parallel, one entry per material. The price rises with each purchase:
	// a quantity of 10 with 5 added costs 20 after two purchases.
	for (int i = 0; i < row.cost_item_id().size(); i++)
		if (row.cost_item_type()[i] != PropType::Diamond)
			BackpackModule::DeleteProp(row.cost_item_type()[i], row.cost_item_id()[i],
			                           row.cost_item_quantity()[i] +
			                               row.cost_item_quantity_add()[i] * boss.mBoughtTimes);
	// Raised only after the loop, which needs the number of purchases before this one.
	boss.HaveFightTimes++;
	boss.mBoughtTimes++;
}

// Here the shop arguments of deleteDiamondsBuyGoods carry a prop's type, its id and how many to
// give.
void GiveBossTicket(int type, int id, int count) {
	DropModule::AddDropProp(type, id, count, DropPropWay::其他);
	Toast(Format("{0}{1}*{2}", Word(Words::BoughtThese), PropModule::GetPropName(type, id), count));
}

/// Reasons that deliver no goods. Where nothing is to be done, the caller's callback has done it.
constexpr struct {
	// Compared whole with the caller's text, so the two must match to the letter.
	std::string_view desc;
	// Each row reads the three numbers in its own way; the pass, for one, takes the third as
	// levels.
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

void Deliver(int ShopType, int ShopID, int BuyNum) { PurchaseDropModule::PurchaseDrop(ShopType, ShopID, BuyNum, true); }

/// What the reason's text asks for.
void Follow(std::string_view desc, int ShopType, int ShopID, int BuyNum) {
	auto reason = std::ranges::find_if(Reasons, [desc](auto &one) { return one.desc == desc; });
	// A reason that is not listed counts as a purchase of goods. A new one that delivers none
	// needs a row above, or a shop type of 0.
	if (reason == std::end(Reasons)) {
		if (ShopType != 0) Deliver(ShopType, ShopID, BuyNum);
	} else if (reason->follow) {
		reason->follow(ShopType, ShopID, BuyNum);
	}
}

// Spend has already taken the diamonds off the count, so this completes a move: with 300 held and
// 50 deposited, a deposit of 100 leaves 200 and 150.
void Deposit(int num) {
	int &saved = FileSaveData::Me->GSystem.SaveDiamondNum;
	saved = NumFormat::Sum(saved, num);
	Toast(Format(Word(Deposited), num));
}

void AddFight(int list) {
	auto *boss = CSV::Boss_of_World_def::Get(OnlyRow);
	auto *arena = CSV::pvp_arena_def::Get(OnlyRow);
	if (boss && list == boss->rank_list_id()) {
		PayBossMaterials(*boss);
		// PayBossMaterials has counted this purchase already. With diamond_cost_times at 3, the
		// third is still reported as paid with materials and the fourth as paid with diamonds.
		bool isForDiamonds = FileSaveData::Me->ThisBossOfWorld->mBoughtTimes > boss->diamond_cost_times();
		TalkingDataMoudle::GameEventMonitor(isForDiamonds ? "无尽Boss恢复次数_钻石" : "无尽Boss恢复次数_材料");
	} else if (arena && list == arena->rank_list_id()) {
		// A reference, so that the entry made on first use stays in the dictionary.
		auto &challenges = GameInfoData::Me->ChallengesSystemDataDic[ArenaMode];
		if (!challenges) challenges = std::make_shared<ChallengesSystemData>();
		challenges->ChallengesTimes++;
		challenges->mBoughtTimes++;
		TalkingDataMoudle::GameMonitorByKeyValuePair("离线PVP", "恢复次数", "*");
	}
}

// The caller picks the texts for the two codes of free things. An empty code shows nothing, and an
// unknown one is shown itself.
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
                                                std::function<void()> CallBack, std::function<bool()> isMoot) {
	// The reason is copied because the view may not outlive the wait for the answer. The caller's
	// callback runs before the goods or the help are given, and `desc` decides nothing once a help
	// type is set.
	auto deliver = [=, reason = std::string(desc)] {
		if (CallBack) Guarded("after paying diamonds", CallBack);
		type == AdvertisementType::无 ? Follow(reason, ShopType, ShopID, BuyNum) : UseDiamondEvent(type);
	};
	HttpRequest call = Spend({name, num, desc, DiamondBuyType::无, ShopType}, deliver);
	call.isMoot = std::move(isMoot);
	std::move(call).Start();
}

void ServicesDataMethod::deleteGoods(std::string_view name, int num, DiamondBuyType type) {
	// Other types only pay; nothing is given for them here.
	auto deliver = [=] {
		if (type == DiamondBuyType::存入钻石) Deposit(num);
	};
	Spend({name, num, ReasonNames[int(type)], type}, deliver).Start();
}

void ServicesDataMethod::consumeDiamond(std::string_view name, int num, DiamondBuyType type) {
	// Cleared before the request starts, so that a caller who polls it does not see the last
	// payment's result. All callers share the one flag.
	consumeDiamondFinish = false;
	HttpRequest call = Spend({name, num, ReasonNames[int(type)], type}, [type] {
		consumeDiamondFinish = true;
		if (type != DiamondBuyType::世界Boss挑战次数) return;
		if (auto *boss = CSV::Boss_of_World_def::Get(OnlyRow)) PayBossMaterials(*boss);
	});
	// Replaces what Spend has set. After a refusal the flag above stays false.
	call.row.refusal = Request::Dropped;
	std::move(call).Start();
}

void ServicesDataMethod::GetDiamons(const Request &row, int num, std::string purpose, std::function<void(int)> given,
                                    int whenRefused) {
	auto answered = [=](const Json &answer) {
		if (CodeOf(answer) != Codes::Done)
			return TellRefusal(CodeOf(answer), HadToday, whenRefused ? whenRefused : int(TooFew));
		// Without a number from the service, the amount asked for counts. With 200 held and 50
		// asked for, an answer that names neither figure gives 250; a total in "diamonds" goes
		// before that sum.
		int credited = std::max(answer["credited"].Int(num), 0);
		Count() = std::max(answer["diamonds"].Int(NumFormat::Sum(Count(), credited)), 0);
		// Runs before the save, so that what it grants is saved along with the diamonds.
		given(credited);
		PurchaseDropModule::SaveNow();
	};
	HttpRequest{.row = row, .arguments = {num}, .callback = answered, .purpose = std::move(purpose)}.Start();
}

void ServicesDataMethod::GetFreeProductIDiamonds(int ShopType, int ShopID) {
	// Shop type 2 and id 15 give a name ending in "_2_15_Game", which is also what sets the
	// purpose apart.
	std::string goods = Format("Keldmoor_{0}_{1}_Game", ShopType, ShopID);
	auto answered = [=](const Json &answer) {
		if (CodeOf(answer) == Codes::Done) return Deliver(ShopType, ShopID, 1);
		TellRefusal(CodeOf(answer), BoughtToday, EventOver);
		// What was taken already is not delivered a second time, only counted as one purchase and
		// reported to the shop.
		if (CodeOf(answer) != Taken) return;
		FestivalModule::CountPurchase(ShopID, 1);
		PurchaseDropModule::TellDelivered(ShopType, ShopID);
	};
	HttpRequest call{Rows::getFreeDiamonds, {goods}, answered, {}, "free " + goods};
	call.row.expiry = Request::Repeated;
	std::move(call).Start();
}

void ServicesDataMethod::buyBossTimes(int rank_list_id, int num) {
	auto answered = [=](const Json &) {
		// At 0 the count stays as it is, and AddFight still takes the materials of a boss try.
		if (num > 0) Count() = NumFormat::Sum(Count(), -num);
		AddFight(rank_list_id);
		PurchaseDropModule::SaveNow();
		Toast(OneMoreTry);
		(*RankLists::tryBought)(rank_list_id);
	};
	// The purpose names the list but not the price, so tries for one list share it whatever they
	// cost.
	HttpRequest call{.row = Rows::buyTimes,
	                 .arguments = {rank_list_id, num},
	                 .callback = UnlessTooFew(answered),
	                 .purpose = Format("one more try {0}", rank_list_id),
	                 .isMoot = Purposes::ForToday()};
	call.row.refusal = Request::Handed;
	std::move(call).Start();
}

void ServicesDataMethod::UseDiamondEvent(AdvertisementType type) {
	// Types above LastAid are not looked up in the table. Without a row, nothing is given and
	// nothing counted.
	auto *row = int(type) <= LastAid ? CSV::aid_continue_def::Get(int(type)) : nullptr;
	if (!row) return;
	Aids::Give(type, row->aidvalue(), Aids::Way::Diamonds);
	AidUses::Count(*row, AccessType::Diamond);
}
