/*
 * Shows the present festival as a row of tabs over one page at a time. Created fixes the holiday
 * for the life of the screen and picks the first tab. Init is the centre: it notes the tab,
 * rebuilds the row, sets title, hint and time, shows the right page and hands it its row.
 * Deliveries and a new date lead back to Init through ResetUI, while a screen closing above only
 * rebuilds the tabs and their red points. Init, InitTag and Created check that there is a
 * festival; InitTips and ShowTime rely on that.
 */
#include "game/modes/festivals/FestivalPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/holiday/FestivalFightPage.h"
#include "game/modes/festivals/holiday/FestivalShopPage.h"
#include "game/modes/festivals/holiday/FestivalTaskPage.h"
#include "game/modes/festivals/holiday/FestivalTradePage.h"
#include "game/modes/festivals/holiday/FestivalWheelPage.h"
#include "game/save/GameInfoData.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"
#include "game/world/clock/UpdateChains.h"
#include "game/world/elements/MapElementModule.h"
#include "tables/game_para.h"
#include "tables/holiday_def.h"
#include "tables/holiday_shop_layout_def.h"

COMPONENT_NAME(FestivalPanel)
SCREEN(FestivalPanel, .taps = Screen::Guided, .parts = {{"Wheel/Odds", Screen::Free}, {"Wheel/Result", Screen::Free}})

namespace {

// Rows of the text table, counted on from the first: GoneAfterwards is 2473 and Breeding 2474, so
// the order must stay.
enum { UntilWhen = 2472, GoneAfterwards, Breeding };
constexpr int LastWithoutActivities = 2, Beasts = 4; ///< festivals
constexpr int Trades = 1;                            ///< a kind of shop

/// Chinese titles of New Year stand with a gap in their middle, where the lantern hangs.
constexpr size_t Letter = 3; ///< bytes

// Counts three bytes to a letter, as Chinese has in UTF-8; a name that begins with ASCII is
// returned unchanged. Four letters are 12 bytes, and the gap goes in at (4 + 1) / 2 * 3 = 6, after
// the second. Three letters get two spaces at the end to balance them, and the gap at (3 + 1) / 2
// * 3 = 6, again after the second.
std::string WithGap(const std::string &name) {
	if (name.empty() || static_cast<unsigned char>(name[0]) < 0x80) return name;
	std::string title = name;
	if (name.size() / Letter % 2) title += "  ";
	title.insert((name.size() / Letter + 1) / 2 * Letter, "    ");
	return title;
}

} // namespace

void FestivalPanel::Created() {
	TaskbarModule::UpdateTask();
	holiday = ActivitiesModule::GetHappenHolidy();
	holiday_Def = CSV::holiday_def::Find(holiday);
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	// Without a festival nothing is set up, no event is listened to, and FirstFrame closes the
	// screen.
	if (!holiday_Def) return;
	// Has to come before Init, whose tabs and pages read the tasks that this begins. Festivals 1
	// and 2 have none.
	if (holiday > LastWithoutActivities) FestivalModule::UpdateHolidayInfo(holiday);
	Festival &record = *GameInfoData::Me->festival;
	record.IsShowFestivalHint = true;
	record.ShowExHintDay = record.ShowDrawHintDay = record.ShowFightHintDay = TimeFormat::GetNowDay();
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { ResetUI(); });
	Uncovered::screens->Add(*this, [this] { InitTips(); });
	UpdateChains::dateChanged->Add(*this, [this] {
		// A new day of the same festival can change limits and unlocked tasks, so the tab is drawn
		// again. On any other holiday the screen's row is out of date, and it closes.
		if (ActivitiesModule::GetHappenHolidy() == holiday) return ResetUI();
		FestivalModule::CloseOver(node);
	});

	Find<Image>("BG")->sprite = LoadSprite::GetFestivalRes("BG_" + AsText(holiday));
	// Shops go before activities; a first shop of 0 means that the festival has none.
	if (!holiday_Def->shop_id().empty() && holiday_Def->shop_id()[0] != 0)
		Init(FestivalActivitiesType::商店, holiday_Def->shop_id()[0]);
	else if (!holiday_Def->holiday_act_id().empty())
		Init(FestivalActivitiesType(holiday_Def->holiday_act_type()[0]), holiday_Def->holiday_act_id()[0]);
}

void FestivalPanel::FirstFrame() {
	if (!holiday_Def) LoadPanel::ClosePanel(node);
}

void FestivalPanel::Frame() {
	// With type 0 the time is a fixed text that Init has already set, so only running times are
	// renewed with each frame.
	if (TimeShowType) ShowTime();
}

void FestivalPanel::ShowTime() {
	constexpr int Countdown = 3;
	// Type 0 takes the festival's own description, and is reached only from Init, which has
	// checked holiday_Def. Type 3 gets the words for time left, others those for an end. An empty
	// time also drops the words before it.
	std::string time = TimeShowType ? ActivitiesModule::GetHolidayRemainingTimestring(holiday, TimeShowType)
	                                : DescFormat::GetDesc(holiday_Def->continue_desc());
	SetText("Time", time.empty() ? "" : Word(TimeShowType == Countdown ? Words::TimeLeft : UntilWhen) + time);
}

// Tabs

void FestivalPanel::Init(FestivalActivitiesType type, int ShopID) {
	if (!holiday_Def) return;
	// Noted before InitTips, since AddTab compares with these two to mark the tab that is shown.
	ShowShopType = type;
	ShowShopID = ShopID;
	InitTips();
	// Stays null for activities, which hides both shop pages and the purses and sets the time type
	// to 0 below.
	auto *shop = type == FestivalActivitiesType::商店 ? CSV::holiday_shop_layout_def::Get(ShopID) : nullptr;
	bool isTrading = shop && shop->shop_type() == Trades;
	std::string name =
	    DescFormat::GetDesc(shop && holiday == LastWithoutActivities ? shop->shop_name() : holiday_Def->name());
	std::string title = shop && holiday == LastWithoutActivities ? WithGap(name) : name;
	SetText("Title", title);
	constexpr float BesideTheMiddle = 7;
	// The lantern hangs in the gap, so it shows only if WithGap has changed the name.
	At("Title/Lantern")->Show(title != name);
	// With an odd number of letters the gap is not quite in the middle: three letters move the
	// lantern by 7, four leave it at 0.
	At("Title/Lantern")->offset.x = name.size() / Letter % 2 ? BesideTheMiddle : 0;
	bool isLimited = shop && !isTrading && shop->shop_type_page() == FestivalShopPage::Packages;
	auto *faster = holiday == Beasts ? CSV::game_para::Get(46) : nullptr;
	SetText("Hint", isLimited ? Word(GoneAfterwards) : faster ? Format(Word(Breeding), faster->para()) : "");
	TimeShowType = shop ? shop->shop_time_type() : 0;
	ShowTime();
	At("Shop")->Show(shop && !isTrading);
	At("Trade")->Show(isTrading);
	At("Fight")->Show(type == FestivalActivitiesType::挑战);
	At("Task")->Show(type == FestivalActivitiesType::任务);
	At("Wheel")->Show(type == FestivalActivitiesType::抽奖);
	for (const char *purse : {"Gold", "Diamonds"}) At(purse)->Show(shop && !isTrading);
	switch (type) {
	case FestivalActivitiesType::挑战: return Find<FestivalFightPage>("Fight")->InitChallenge(ShopID);
	case FestivalActivitiesType::任务: return Find<FestivalTaskPage>("Task")->InitTask(ShopID);
	case FestivalActivitiesType::抽奖: return Find<FestivalWheelPage>("Wheel")->InitWheelDisc(ShopID);
	default: break;
	}
	// Only shops get here, as the activities have returned from the switch.
	if (isTrading)
		Find<FestivalTradePage>("Trade")->Init(ShopID);
	else if (shop)
		Find<FestivalShopPage>("Shop")->Init(ShopID);
}

void FestivalPanel::InitTag(FestivalActivitiesType type, int tagID) {
	if (!holiday_Def) return;
	bool isShop = type == FestivalActivitiesType::商店;
	CSV::Ints ids = isShop ? holiday_Def->shop_id() : holiday_Def->holiday_act_id();
	CSV::Ints tags = isShop ? holiday_Def->shop_type() : holiday_Def->holiday_act_type();
	// Takes the first row that is not 0 and has the tag. With kinds {1, 2} and tag 2 that is the
	// second activity. Without a match the present tab stays.
	for (int i = 0; i < ids.size(); i++)
		if (ids[i] != 0 && (tagID == 0 || tags[i] == tagID))
			return Init(isShop ? type : FestivalActivitiesType(tags[i]), ids[i]);
}

void FestivalPanel::InitTips() {
	Empty("Tabs");
	for (int id : holiday_Def->shop_id())
		if (auto *shop = id ? CSV::holiday_shop_layout_def::Get(id) : nullptr)
			AddTab(FestivalActivitiesType::商店, id, DescFormat::GetDesc(shop->shop_name()),
			       shop->shop_type() == Trades ? FestivalModule::IsHaveExShop(id) : FestivalModule::IsHaveFreeShop(id));
	for (int i = 0; i < holiday_Def->holiday_act_type().size(); i++) {
		int type = holiday_Def->holiday_act_type()[i], id = holiday_Def->holiday_act_id()[i];
		bool hasNews = false;
		switch (FestivalActivitiesType(type)) {
		// Goes on with the next activity, as shops already have their tabs from the loop above.
		case FestivalActivitiesType::商店: continue;
		case FestivalActivitiesType::挑战:
			hasNews = FestivalModule::IsHaveFightUnit(id) || FestivalModule::IsHaveFightReward(id);
			break;
		case FestivalActivitiesType::任务:
			hasNews = FestivalModule::IsHaveFinishTask() || FestivalModule::IsHaveTaskReward(id);
			break;
		case FestivalActivitiesType::抽奖: hasNews = FestivalModule::IsHaveWheelDiscDraw(id); break;
		}
		AddTab(FestivalActivitiesType(type), id, FestivalModule::GetActivitiesName(type, id), hasNews);
	}
}

void FestivalPanel::AddTab(FestivalActivitiesType type, int id, std::string name, bool hasNews) {
	bool isShown = type == ShowShopType && id == ShowShopID;
	NodeRef tab = AddEntry("Tabs", id);
	// The kind is part of the name because a shop and an activity may have the same number.
	tab->name = Format("{0}_{1}", int(type), id);
	tab->Find<Image>("")->sprite = LoadSprite::GetFestivalRes(Format("TipsBG_{0}_{1}", holiday, isShown ? 2 : 1));
	Put(tab, "Text", std::move(name));
	tab->At("RedPoint")->Show(hasNews);
	tab->Find<Button>("")->click.Set([this, type, id] { Init(type, id); });
}

void FestivalPanel::ShowRewards(int dropID, const std::string &hint) {
	if (auto panel = Open<ShowRewardPanel>())
		panel->Init(Word(Words::RewardsInside), MapElementModule::Roll(dropID).value_or(Records<PropInfo>()), 0, hint,
		            {});
}
