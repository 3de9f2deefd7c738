/*
 * Opens album pages when something in the game meets their term, and pays for sharing them. An
 * opened page is noted in ShareTimeDic as -1 and joins the popup; Share writes the share in
 * progress into the same record and hands the picture on; after the answer GetShareDrop or
 * ADShareFinish reads that record and pays. Rewards are a first one for each page and a weekly one
 * for all pages together. Diamonds are paid by a service and noted for the account, the rest in
 * the game.
 */
#include "game/shop/sharing/ShareMoudel.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/shop/adverts/AidUses.h"
#include "game/shop/adverts/Aids.h"
#include "game/shop/sharing/MobShareSDKModule.h"
#include "game/shop/sharing/ShareMassage.h"
#include "game/shop/sharing/SharePopupPanel.h"
#include "game/shop/sharing/SharingModule.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/Toast.h"
#include "tables/aid_continue_def.h"
#include "tables/game_share.h"

// The order matters: these values are compared with term_ids in the table and with the type that
// callers of ShowPropupUI pass.
enum Trigger { None, WorldDay, ItemOwned, Rank, TileLevel };

static constexpr int Unpaid = -1; ///< a page that is open
static constexpr int WeekGold = 1000, ThankYou = 2259;

static ShareMassage &Record() { return *GameInfoData::Me->shareMassage; }

/// Diamonds are the account's: a page that has paid them in one game pays none in the next.
static Counts &OfAllGames() { return FileSaveData::Me->GProperty.exchangeTimesDic; }
static std::string DiamondsOf(int page) { return Format("share_{0}", page); }

/// Earlier versions noted it in the game alone.
void ShareMassage::Loaded() {
	// Only a positive day means that the reward was taken; -1 is a page that is merely open. Pages
	// that never paid diamonds get an entry too, which changes nothing, since FirstReward asks for
	// it only with diamonds.
	for (auto &[page, day] : ShareTimeDic)
		if (day > 0) OfAllGames()[DiamondsOf(ToInt(page))] = 1;
}

// Pages

static bool IsMet(const CSV::game_share &page, int value) {
	switch (page.term_ids()) {
	case WorldDay: return value >= page.term_paras1();
	case ItemOwned: return BackpackModule::GetPropNum(page.term_paras1(), page.term_paras2()) >= 1;
	case Rank: return value >= 1 && value <= page.term_paras1();
	case TileLevel: return page.term_paras1() == 0 || page.term_paras1() == value;
	default: return false;
	}
}

/// The popup comes when the player has nothing else before him, with all pages that have waited for that.
static void PopUp(int page) {
	static Global<std::weak_ptr<std::vector<int>>> waiting;
	if (SharePopupPanel::Me) return SharePopupPanel::Me->AddShareID(page);
	if (auto pages = waiting->lock()) return pages->push_back(page);
	auto pages = std::make_shared<std::vector<int>>(1, page);
	*waiting = pages;
	PopupWindowManager::Instance->PopupWindow({{
	    .popup =
	        [pages] {
		        auto popup = Open<SharePopupPanel>();
		        if (!popup) return;
		        popup->Init(pages->front());
		        for (size_t i = 1; i < pages->size(); i++) popup->AddShareID((*pages)[i]);
	        },
	    .finished = [] { return !SharePopupPanel::Me; },
	}});
}

void ShareMoudel::ShowPropupUI(int type, int para1, int, int) {
	const std::string &store = FileSaveData::Me->Platform;
	if (store == "OPPO" || store == "MI") return;
	// Add is the last test, so a page is noted only once its type and term fit, and a page noted
	// before is passed over. That is what keeps a page from popping up twice.
	for (auto &page : CSV::game_share::ms_table) {
		if (page.term_ids() != type || !IsMet(page, para1) || !Record().ShareTimeDic.Add(AsText(page.id()), Unpaid))
			continue;
		if (!Record().IsCanPopupUI) return;
		PopUp(page.id());
	}
}

// A date counts as unset when it is empty or begins with 0. A page with neither date is in season
// all year.
static bool IsInSeason(const CSV::game_share &page) {
	auto isSet = [](CSV::Ints date) { return date.size() > 0 && date[0] != 0; };
	if (!isSet(page.share_start_time()) && !isSet(page.share_end_time())) return true;
	return ActivitiesModule::HolidayIsHappen(page.share_start_time(), page.share_end_time());
}

std::vector<const CSV::game_share *> ShareMoudel::Listed() {
	std::vector<const CSV::game_share *> pages;
	for (auto &page : CSV::game_share::ms_table)
		if ((page.term_ids() == None || Record().ShareTimeDic.Contains(AsText(page.id()))) && IsInSeason(page))
			pages.push_back(&page);
	return pages;
}

// Rewards

bool ShareMoudel::IsFirstShareDue(int ShareID) {
	const int *day = Record().ShareTimeDic.Find(AsText(ShareID));
	auto *page = CSV::game_share::Find(ShareID);
	return (!day || *day <= 0) && page && !FirstReward(*page).empty();
}

// Asking also resets the week's counter once a new week has begun, so this is more than a plain
// query.
bool ShareMoudel::IsWeekShareDue() {
	if (ActivitiesModule::IsNewWeek(Record().WeekShowDay)) Record().WeekShowTimes = 0;
	return Record().WeekShowTimes == 0;
}

static std::shared_ptr<PropInfo> Item(int type, int id, int count) {
	return std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = count});
}

Records<PropInfo> ShareMoudel::FirstReward(const CSV::game_share &page) {
	Records<PropInfo> items;
	for (int i = 0; i < page.award_type().size(); i++)
		if (page.award_type()[i] != PropType::Diamond || !OfAllGames().Contains(DiamondsOf(page.id())))
			items.push_back(Item(page.award_type()[i], page.award_id()[i], page.award_num()[i]));
	return items;
}

Records<PropInfo> ShareMoudel::WeekReward() { return {Item(PropType::Gold, 1, WeekGold)}; }

// The record must be complete before ToShare, which copies it. The attribute is kept as well, so
// that ADShareFinish can restore it if it has changed by the time the answer comes.
void ShareMoudel::Share(int ShareID, ShareTarget target, AdvertisementType help) {
	auto *page = CSV::game_share::Get(ShareID);
	if (!page) return;
	Record().ShareID = ShareID;
	Record().type = help;
	Record().ParaID = AdvertisementModule::Info().AttribID;
	SharingModule::CreateShareImage(FileSaveData::Me->Platform, AsText(page->res()));
	MobShareSDKModule::ToShare(target, page->res());
}

void ShareMoudel::GetShareDrop() {
	int id = Record().ShareID;
	auto *page = CSV::game_share::Get(id);
	if (!page) return;
	Toast(ThankYou);
	// Worked out before anything is noted, because pay writes the day that ends the first reward.
	Records<PropInfo> items = IsFirstShareDue(id) ? FirstReward(*page) : Records<PropInfo>();
	int diamonds = 0;
	// Diamonds are taken out of the list and summed, since the service grants them and AddDropProp
	// the rest.
	std::erase_if(items, [&](auto &item) {
		if (item->Type == PropType::Diamond) diamonds = NumFormat::Sum(diamonds, item->Num);
		return item->Type == PropType::Diamond;
	});
	// Has to be asked before the next two lines: they move the day to today and raise the counter,
	// after which the weekly reward would no longer be due.
	bool isWeekDue = IsWeekShareDue();
	Record().WeekShowDay = TimeFormat::GetNowDay();
	Record().WeekShowTimes++;
	LoadPanel::ClosePanel("SharePopupPanel");
	if (isWeekDue) DropModule::AddDropProp(WeekReward(), true, 1);
	TalkingDataMoudle::GameEventMonitor("微信分享奖励获取：" + AsText(id));

	// Noted first: what is granted may open a page.
	auto pay = [=] {
		Record().ShareTimeDic[AsText(id)] = TimeFormat::GetNowDay();
		DropModule::AddDropProp(items, true, 1);
	};
	if (!diamonds) return pay();
	// Until the service has agreed, the page can be shared for them again.
	auto given = [=](int credited) {
		DropModule::ShowHint(Items::Diamond.type, Items::Diamond.id, credited);
		OfAllGames()[DiamondsOf(id)] = 1;
		pay();
	};
	std::string purpose = Format("share {0} {1}", FileSaveData::Me->ReadSaveID, id);
	ServicesDataMethod::GetDiamons(NetServices::Requests::withdraw, diamonds, purpose, given);
}

void ShareMoudel::ADShareFinish() {
	using enum AdvertisementType;
	// Takes the type out of the record and leaves 无 behind, so the help does not stay there as one
	// still owed.
	AdvertisementType type = std::exchange(Record().type, 无);
	auto *aid = CSV::aid_continue_def::Get(int(type));
	if (!aid) return;
	AdvertisementModule::Info().AttribID = Record().ParaID;
	// Only the three tile helps are given here; for other types this just restores the attribute
	// and counts the use.
	if (type == 三消道具 || type == 三消复活 || type == 三消重置) Aids::Give(type, aid->aidvalue(), Aids::Way::Share);
	AidUses::Count(*aid, AccessType::Share);
}
