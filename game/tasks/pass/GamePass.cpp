/*
 * Keeps the rules of the game pass: who owns which tier, what a level pays, which tasks are open
 * and what levels cost. The player's state lives in the saved CodexMessage behind Book(). CatchUp
 * brings it up to date with the season, the purchases and the experience, after which Claim pays
 * what Owed lists. HandIn and GrantLevels move the level, and EndSeason settles what is left. The
 * place matters throughout: the tab sells one package, the separate screen one for each paid tier.
 */
#include "game/tasks/pass/GamePass.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/Items.h"
#include "game/items/rewards/GainToast.h"
#include "game/save/GameInfoData.h"
#include "game/shop/Goods.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/books/GamePassBook.h"
#include "game/tasks/books/TaskBooks.h"
#include "tables/gamepass_def.h"
#include "tables/gamepass_lv_def.h"
#include "tables/gamepass_task_def.h"
#include "tables/maintask_def.h"
#include "tables/system_mall_authority_function_def.h"

#include <algorithm>

namespace {

enum { FreeTier = 2180, FromLastSeason = 6800 };
enum Packages { TabPackage = 2500, SecondPackage = 2601, ThirdPackage = 2602 };
enum Rights { SecondRight = 56, ThirdRight = 57 };
constexpr int FirstSeason = 1;
constexpr int ThirdTierLevel = 20; ///< to which that tier lifts its owner

CodexMessage &Book() { return GamePass::Book(); }
bool IsBought(int package) { return PurchaseDropModule::GetBuyNum(ShopType::Package, package) > 0; }

// Returns the saved list itself, because Claim appends to it.
std::vector<int> &ClaimedLevels(GamePass::Tier tier) {
	if (tier == GamePass::Free) return Book().GetFreeRewardIDList;
	return tier == GamePass::Second ? Book().GetExtraRewardIDList : Book().GetExtraReward2IDList;
}

void FollowPurchases(GamePass::Place place) {
	CodexMessage &book = Book();
	if (place == GamePass::OnTab) {
		// From the second season on, a flag once set survives even if the package counts as not
		// bought. In the first season, or when none runs, the purchase count alone decides.
		bool keepsFlag = ActivitiesModule::GetGamePassID() > FirstSeason;
		book.IsBuyAdvance = IsBought(TabPackage) || (keepsFlag && book.IsBuyAdvance);
		return;
	}
	// Both flags are overwritten here, so they can also be cleared. NotePurchases, by contrast,
	// only sets them.
	book.IsBuyAdvance = IsBought(SecondPackage);
	book.IsBuyAdvance2 = IsBought(ThirdPackage);
	// Lifts but never lowers: level 12 becomes 20, level 27 stays.
	if (book.IsBuyAdvance2) book.Lv = std::max(book.Lv, ThirdTierLevel);
}

// Adding 0 points lets experience already gathered turn into levels. This repeats until a call
// changes nothing or the top is reached, as there may be enough for several levels. `before`
// starts at 0 so that a book at level 1 or higher enters the loop.
void Rise() {
	for (int before = 0; Book().Lv != before && GamePass::LevelsLeft() > 0;) {
		before = Book().Lv;
		GamePassBook::GetCodexExp(0);
	}
	Book().Lv = std::min(Book().Lv, GamePass::TopLevel());
}

/// The levels and tiers that are owed, in the order in which they are paid.
std::vector<std::pair<int, GamePass::Tier>> Owed(GamePass::Place place) {
	std::vector<std::pair<int, GamePass::Tier>> owed;
	for (const CSV::gamepass_lv_def &level : CSV::gamepass_lv_def::ms_table) {
		// Stopping here relies on the table being sorted by level.
		if (level.id() > Book().Lv) break;
		for (auto tier : {GamePass::Free, GamePass::Second, GamePass::Third})
			if (tier <= GamePass::LastTier(place) && GamePass::Owns(tier) && !GamePass::IsClaimed(level.id(), tier))
				owed.emplace_back(level.id(), tier);
	}
	return owed;
}

MainTaskInfo *RecordOf(int task) {
	auto *record = Book().ThisTaskDic.Find(AsText(task));
	return record ? record->get() : nullptr;
}

/// How near a task is to being handed in. All that are met are equally near, and nearer than any other.
float Nearness(const GamePass::OpenTask &task) {
	// Works only for tasks from OpenTasks, which has made sure that both the record and the row in
	// maintask_def exist.
	const MainTaskInfo &record = *RecordOf(task.id);
	if (record.TaskState == MainTaskInfo::Done) return std::numeric_limits<float>::max();
	int goal = CSV::maintask_def::Find(task.id)->type_para4();
	// 3 of 4 gives 0.75. A task without a goal counts as furthest away until it is done.
	return goal == 0 ? 0 : float(record.FinishNum) / float(goal);
}

} // namespace

CodexMessage &GamePass::Book() { return *GameInfoData::Me->codexMessage; }

const CSV::gamepass_def *GamePass::Season() {
	int running = ActivitiesModule::GetGamePassID();
	// Between seasons the first season's row stands in. It can still be null, so callers check.
	return CSV::gamepass_def::Get(running != 0 ? running : FirstSeason);
}

int GamePass::TopLevel() {
	auto *season = Season();
	// Without a season the current level is the top, which leaves no levels to gain or buy.
	return std::max(season ? season->lv_max() : Book().Lv, 1);
}

void GamePass::CatchUp(Place place) {
	// Comes first so that purchases and experience are entered into the book of the season now
	// running.
	ActivitiesModule::InitCodexMessage();
	FollowPurchases(place);
	Rise();
}

// Tiers and their rewards

bool GamePass::Owns(Tier tier) { return tier == Free || (tier == Second ? Book().IsBuyAdvance : Book().IsBuyAdvance2); }

int GamePass::GoodsOf(Tier tier, Place place) {
	if (place == OnTab) return TabPackage;
	return tier == Second ? SecondPackage : ThirdPackage;
}

std::string GamePass::NameOf(Tier tier, Place place) {
	if (tier == Free) return Word(FreeTier);
	if (place == OnTab) return Season() ? DescFormat::GetDesc(Season()->name()) : "";
	auto *right = CSV::system_mall_authority_function_def::Get(tier == Second ? SecondRight : ThirdRight);
	return right ? DescFormat::GetDesc(right->name()) : "";
}

std::vector<Prize> GamePass::PreviewOf(Tier tier) {
	auto *season = Season();
	if (!season) return {};
	if (tier == Free) return Prize::Of(season->free_preview_items_type(), season->free_preview_items_id());
	if (tier == Second) return Prize::Of(season->pay_preview_items_type(), season->pay_preview_items_id());
	return Prize::Of(season->pay_preview_items_type2(), season->pay_preview_items_id2());
}

std::vector<Prize> GamePass::PrizesOf(int level, Tier tier) {
	auto *row = CSV::gamepass_lv_def::Find(level);
	if (!row) return {};
	if (tier == Free) {
		// A free tier may have nothing at a level. For the paid tiers an empty level is reported
		// below as an error in the table.
		if (row->base_items_type() < 1) return {};
		return {{row->base_items_type(), row->base_items_id(), row->base_items_num(), row->base_light() == 1}};
	}
	auto prizes =
	    tier == Second
	        ? Prize::Of(row->extra_items_type(), row->extra_items_id(), row->extra_items_num(), row->extra_light())
	        : Prize::Of(row->extra_items_type2(), row->extra_items_id2(), row->extra_items_num2(), row->extra_light2());
	if (prizes.empty()) ReportError(Format("level {0} of the game pass has nothing in tier {1}", level, int(tier)));
	return prizes;
}

bool GamePass::IsClaimed(int level, Tier tier) { return Util::ArrayContain(ClaimedLevels(tier), level); }

bool GamePass::CanClaim(Place place) {
	// Owed levels without any prize do not count, so nothing is announced that would turn out
	// empty.
	return std::ranges::any_of(Owed(place), [](auto &owed) { return !PrizesOf(owed.first, owed.second).empty(); });
}

std::vector<Prize> GamePass::Claim(Place place) {
	std::vector<Prize> granted;
	for (auto [level, tier] : Owed(place)) {
		// Owed has returned a finished list, so marking levels here does not disturb the loop. A
		// level without prizes is marked as well.
		ClaimedLevels(tier).push_back(level);
		for (const Prize &prize : PrizesOf(level, tier)) {
			DropModule::AddDropProp(prize.type, prize.id, prize.count, DropPropWay::游戏内直接掉落);
			granted.push_back(prize);
		}
	}
	// Saved once at the end, so that the marks and the items are written together.
	PurchaseDropModule::SaveNow();
	return granted;
}

void GamePass::NotePurchases() {
	Book().IsBuyAdvance |= IsBought(SecondPackage);
	Book().IsBuyAdvance2 |= IsBought(ThirdPackage);
}

void GamePass::EndSeason() {
	// Has to precede the tasks, because OpenTasks lists only those up to the current level.
	if (Owns(Third)) Book().Lv = std::max(Book().Lv, ThirdTierLevel);
	// The list is rebuilt after each task, since the points may raise the level and open more.
	// Finished tasks stand in front, so the first that cannot be handed in ends the loop.
	for (auto tasks = OpenTasks(); !tasks.empty() && HandIn(tasks.front());) tasks = OpenTasks();
	if (LevelsLeft() > 0) Rise();
	// The third tier needs no mention, as its owner has just been lifted above level 1.
	bool hasTakenPart = Book().Lv > 1 || Owns(Second);
	if (!hasTakenPart || !CanClaim(StandAlone)) return;
	GainToast::Reason reason(Word(FromLastSeason));
	for (const Prize &prize : Claim(StandAlone)) DropModule::ShowHint(prize.type, prize.id, prize.count);
}

int GamePass::NextMarkedLevel(int level) {
	for (int next = level + 1, top = TopLevel(); next <= top; next++)
		if (auto *row = CSV::gamepass_lv_def::Find(next); row && row->value_lv_mark() == 1) return next;
	// 0 means that no marked level lies ahead.
	return 0;
}

// Tasks

std::vector<GamePass::OpenTask> GamePass::OpenTasks() {
	std::vector<OpenTask> tasks;
	for (const CSV::gamepass_task_def &level : CSV::gamepass_task_def::ms_table) {
		// Tasks and points are paired by index, so a level's two lists must match in length.
		for (int i = 0; level.id() <= Book().Lv && i < level.maintask_id().size(); i++) {
			int id = level.maintask_id()[i];
			const MainTaskInfo *record = RecordOf(id);
			bool isOpen =
			    record && (record->TaskState == MainTaskInfo::Runs || record->TaskState == MainTaskInfo::Done);
			if (isOpen && CSV::maintask_def::Get(id)) tasks.push_back({id, level.active_points()[i]});
		}
	}
	// Finished tasks come first, then those with the greatest share done. Equal ones keep the
	// order of the table.
	std::ranges::stable_sort(tasks, std::greater(), Nearness);
	return tasks;
}

int GamePass::NextLevelWithTasks() {
	for (const CSV::gamepass_task_def &level : CSV::gamepass_task_def::ms_table)
		if (level.id() > Book().Lv) return level.id();
	return 0;
}

bool GamePass::HandIn(const OpenTask &task) {
	MainTaskInfo *record = RecordOf(task.id);
	if (!record || record->TaskState != MainTaskInfo::Done) return false;
	// Set before the points are given, so a second call for the same task is refused above.
	record->TaskState = MainTaskInfo::HandedIn;
	GamePassBook::GetCodexExp(task.points);
	Rise();
	return true;
}

// Buying levels

int GamePass::LevelPrice() {
	auto *season = Season();
	return season ? std::max(season->every_lv_dia(), 0) : 0;
}

int GamePass::LevelsLeft() { return std::max(TopLevel() - Book().Lv, 0); }

int GamePass::MostLevelsToBuy() {
	int price = LevelPrice();
	// With 450 diamonds and a price of 100 this is 4, or 3 if only three levels are left. A price
	// of 0 means levels are not for sale, and is caught before the division.
	return price == 0 ? 0 : std::clamp(BackpackModule::GetPropNum(Items::Diamond) / price, 0, LevelsLeft());
}

std::vector<Prize> GamePass::PrizesAhead(int levels, const std::vector<Tier> &tiers) {
	std::vector<Prize> ahead, prizes;
	// Starts above the current level: from level 5, two levels cover 6 and 7.
	for (int level = Book().Lv + 1; level <= Book().Lv + levels; level++)
		for (Tier tier : tiers) std::ranges::copy(PrizesOf(level, tier), std::back_inserter(ahead));
	for (const Prize &prize : ahead) {
		// Equal items are added up into one entry, but highlighted ones each keep their own.
		auto same = std::ranges::find_if(prizes, [&](const Prize &other) {
			return !prize.isHighlighted && !other.isHighlighted && other.type == prize.type && other.id == prize.id;
		});
		if (same == prizes.end())
			prizes.push_back(prize);
		else
			same->count = NumFormat::Sum(same->count, prize.count);
	}
	// Moves the highlighted prizes to the front and otherwise leaves the order as it was.
	std::ranges::stable_partition(prizes, &Prize::isHighlighted);
	return prizes;
}

void GamePass::GrantLevels(int levels) {
	ActivitiesModule::InitCodexMessage(); // a season may have ended since the request, and would take them along
	CodexMessage &book = Book();
	// Capped so that the level cannot pass the top, even if fewer are left than when the purchase
	// was requested.
	GamePassBook::GetCodexLv(std::min(levels, LevelsLeft()));
	book.BuyLv += levels;
	TalkingDataMoudle::GameMonitorByKeyValuePair("购买宝典等级", "等级", AsText(book.BuyLv));
	TalkingDataMoudle::GameMonitorByKeyValuePair("宝典等级", "等级", AsText(book.Lv));
	PurchaseDropModule::SaveNow();
}
