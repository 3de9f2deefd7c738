/*
 * Runs the features' regular work in chains of steps, with a frame before each step to spread the
 * load. TimeSchedule starts the day, hour and minute chains when its clock passes such a border,
 * and KeepUp repeats a further chain for as long as the clock goes on. The player's calendar is
 * apart from this: FollowDate compares it with the last date seen and runs the rules for a new
 * date at once, without frames in between. The chains run as tasks of TimeSchedule, so stopping
 * its tasks ends them wherever they are.
 */
#include "game/world/clock/UpdateChains.h"

#include "engine/base/DateTime.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/scene/Clock.h"
#include "game/app/Log.h"
#include "game/app/MainApp.h"
#include "game/app/Util.h"
#include "game/app/text/SavedDate.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/campaign/crack/CrackChallenge.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/strengthen/BuildLvUpPanel.h"
#include "game/home/strengthen/OutPutBuildModule.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapBuildData.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/save/files/GameFilePath.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/ShopModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/offers/gifts/FeastsGiftPanel.h"
#include "game/shop/offers/recharge/AccumulatedRechargeExchangeData.h"
#include "game/shop/salvage/Salvage.h"
#include "game/shop/sharing/ShareMassage.h"
#include "game/shop/sharing/ShareMoudel.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Uncovered.h"
#include "game/units/Hero.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "game/units/hero/BuffModule.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/DateRule.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/entry/EnterGameModule.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/places/Milestones.h"
#include "game/world/places/altar/PlayerTipsModule.h"
#include "game/world/weather/WeatherMoudle.h"
#include "game/world/worldmap/ResourceMapMoudle.h"
#include "tables/holiday_package_def.h"
#include "tables/holiday_package_mall_def.h"
#include "tables/season.h"

#include <algorithm>
#include <span>

Global<Signal<>> UpdateChains::dateChanged;

// One day early on purpose of the count: 2021-01-01 is day 18628, so GetNowDay gives 1 for it.
static constexpr int FirstFestivalDay = 18627; ///< the day before 2021-01-01, in days since 1970
static constexpr int FirstWeek = 18939;        ///< Monday, 2021-11-08

namespace {

/// One feature's part of a chain: a rule, or a task that the chain waits for.
struct Step {
	// Each constructor sets one of the two, and RunSteps takes the task if there is one.
	void (*rule)() = nullptr;
	Task (*task)() = nullptr;

	constexpr Step(void (*rule)()) : rule(rule) {}
	constexpr Step(Task (*task)()) : task(task) {}
};

// Counts running chains, nested ones included. The guard lives inside the chain's task, so the
// count also falls when a task is destroyed before its end.
Global<int> chainsAtWork;
struct AtWork {
	AtWork() { ++*chainsAtWork; }
	~AtWork() { --*chainsAtWork; }
};

/// Runs the steps with a frame before each.
Task RunSteps(const char *chain, std::span<const Step> steps) {
	AtWork atWork;
	for (const Step &step : steps) {
		// The game goes on between two steps, so a step must look up panels and records itself and
		// not rely on what the one before it saw.
		co_await NextFrame();
		try {
			if (step.task)
				co_await step.task();
			else
				step.rule();
		} catch (...) {
			// A step that throws is reported under the chain's name, and the next one still runs.
			ReportException(chain, true);
		}
	}
}

void Start(Task chain) { TimeSchedule::Me->Run(std::move(chain)); }

// A new world day

int WorldDay() { return PlayerData::Me->timeUpdateInfo->LastUpdateDay; }

void RecordSurvivalDays() {
	int &longest = FileSaveData::Me->GAchievement.SurvivalDays;
	// The record belongs to the device file and outlives a single game: with a record of 30, day
	// 12 of a new game submits nothing.
	if (longest >= WorldDay()) return;
	longest = WorldDay();
	LeaderboardMoudle::SubmitDaysScore(longest);
}

void TellSurvivalDays() {
	static constexpr int Jubilees[] = {1, 3, 10, 30, 70, 100, 200, 500, 800, 1000};
	int day = WorldDay();
	if (HomeFunctionPanel::Me) ShareMoudel::ShowPropupUI(1, day, 0, 0);
	if (Util::ArrayContain(Jubilees, day)) TalkingDataMoudle::GameMonitorByKeyValuePair("存活天数", "天", AsText(day));
	TalkingDataMoudle::GameMonitorByKeyValuePair("生存天数信息", Util::SurvivalDayInterval(day), "*");
}

// The second step starts the chain of NewDay without waiting for it, so the remaining steps here
// run side by side with that one.
constexpr Step DayChanged[] = {
    RecordSurvivalDays,
    +[] { TimeSchedule::Me->UpdateForDay(); },
    TaskbarModule::SideTipsTrigger,
    TaskbarModule::UpdateTaskbarState_Type69,
    +[] { LeaderboardMoudle::RecordsScoreOfRow(1, 1); },
    TellSurvivalDays,
};

constexpr Step NewDay[] = {
    +[] {
	    if (LoadPanel::PanelIsActive("MainPanel") && MainPanel::Me) MainPanel::Me->InitTime();
    },
    Monster::MonsterGrow,
    PetData::ReduceFoodForDay,
    PlayerTipsModule::UpdateTurtlesInfo,
    Uncovered::Tell, // open screens show who has grown hungry, and how many days he has survived
};

/// Whether FileSave.txt still belongs to who is logged in. Offline it belongs to nobody.
bool IsOwnDeviceFile() {
	// Gives true as well when there is no file yet, since nothing then speaks against the player.
	std::string path = GameFilePath::GetfilePath("FileSave.txt");
	if (FileSaveData::UserID().empty() || !Files::Exists(path)) return true;
	try {
		return FileSaveData::CheckFile(PlayerData::ReadData(path), false) ||
		       FileSaveData::Me->GSystem.LoginCallBack.taobaoIntoGame;
	} catch (const std::exception &error) {
		Log::Error("{0}", error.what());
		return true; // damaged, but nobody else's: the save that follows mends it
	}
}

// A new world hour

/// The day's report comes too late for who leaves before it on a Sunday: most rank lists begin anew with the Monday.
void TellLastScores() {
	constexpr int Sunday = 0, Each = 3; // hours, of which one lasts 18 seconds
	// A world hour is 3600 / 200 = 18 real seconds, so at normal speed the scores go out every
	// third hour, about once in 54 seconds, and not with each hour.
	if (TimeFormat::GetNowWeeks() == Sunday && TimeSchedule::GetHour() % Each == 0 &&
	    !PlayerData::Me->RankInfoList.empty())
		ServicesDataMethod::reportAllScore();
}

// The temperatures come after season and weather, so they are worked out when both have been
// brought up to the new hour.
constexpr Step NewHour[] = {
    Hero::EnvironmentEffectForUpdate,
    Hero::UpdateMapEffect,
    WeatherMoudle::UpdateSeason,
    WeatherMoudle::UpdateWeather,
    WeatherMoudle::GetTempIn,
    WeatherMoudle::GetTempOut,
    +[] {
	    if (MainPanel::Me) MainPanel::Me->InitBuffHint();
    },
    +[] { PetRecords::Me->SyncPetData(); },
    TellLastScores,
};

// The widget list is worked out in one frame and the widgets are made in a later one. The map may
// close or change in between, so each step asks for it anew.
constexpr Step MapAfterNewHour[] = {
    +[] {
	    if (OpenMap::Me) OpenMap::Me->SetWidgetIDList();
    },
    +[] {
	    if (OpenMap::Me) OpenMap::Me->InitWidgetList();
    },
};

// Another date on the player's calendar

/// Some days are seldom looked at. One that lies in the future, as after a wrong date, must not wait for that to become
/// the present one.
void BringDaysBack() {
	PlayerData &game = *PlayerData::Me;
	GameInfoData &more = *GameInfoData::Me;
	HandyManSystem &hut = *game.handyManSystem;
	GameSystem &device = FileSaveData::Me->GSystem;
	// The answers of DaysSince are ignored on purpose: what counts here is that it corrects the
	// day it is given. Whether something is due is decided by the feature that owns the day.
	for (int *day :
	     {&hut.LastDay, &hut.DayBossDay, &hut.LastLookAdDay, &device.GetDiamondDay, &device.accumulatedRechargeDay,
	      &FileSaveData::Me->GProperty.Vip.GetVIPGiftDay, &game.ThisAdvertisementInfo->UpdateDrugNumDay,
	      &more.accumulatedRechargeExchangeData_6->UpdateDay, &more.shareMassage->WeekShowDay,
	      &more.monthCardManager->LastUpdateDay, &more.newLimitStoreData->PrizePoolUpdateDay})
		TimeFormat::DaysSince(*day);
	for (auto &[id, counter] : game.ThisFileShopInfo->CurrencyExchangeDic) TimeFormat::DaysSince(counter->UpdateDay);
	for (std::string *date : {&more.crackChallenge->lastAddTimesTime, &more.salvage->lastExtractTime})
		SavedDate::DaysSince(*date);
}

// Runs in this order, with the correction of future days first, so that the rules after it compare
// with days that have been put right.
constexpr void (*NewDate[])() = {
    BringDaysBack,
    +[] { MonthCardManager::CheckCard(); },
    FestivalModule::UpdateSeason, // these two go by the last day that was counted
    ActivitiesModule::RecyclingHolidayProp,
    EnterGameModule::RecordLoginGame,
    EnterGameModule::CountStartDay,
    UpdateChains::UpdateRecord,
    TaskbarModule::UpdateDayTask,
    TaskbarModule::UpdateWeekTask,
    TaskbarModule::UpdateCodexTask,
    FestivalModule::UpdateBuyProductNum,
    ShopModule::UpdateDayShop,
    ShopModule::ClearDayShopNum,
    ShopModule::UpdateWeekShop,
    ShopModule::ClearWeekShopNum,
    OutMapUtil::CountTripsAnew,
    HandyManModule::UpdateBigBoss,
    DateRule::RunAll,
    HomeInvasionModule::LeaveFestival,
};

// A new world minute

void BurnFuel() {
	for (auto &build : OutMapSystem::Instance->outMapBuildDatas)
		if (build->BuildIsCanUse()) build->DeleteDurability();
}

// A world minute is 60 / 200 = 0.3 real seconds at normal speed, so whatever is added here runs
// about three times a second.
constexpr Step NewMinute[] = {BurnFuel, Hero::BurnTorch, Milestones::CatchUp};

// All the time

void Produce() {
	// The output is brought up to date whether or not the panel is open; only the hints need it.
	auto texts = OutPutBuildModule::UpdateOutput();
	if (BuildLvUpPanel::Me) BuildLvUpPanel::Me->AddDropHintText(texts);
}

} // namespace

// Chains

bool UpdateChains::AreAtWork() { return *chainsAtWork > 0; }

void UpdateChains::DayChange() { Start(RunSteps("a new day", DayChanged)); }
void UpdateChains::UpdateForDay() { Start(WaitDayUpdate()); }

Task UpdateChains::WaitDayUpdate() {
	co_await RunSteps("a new day", NewDay);
	co_await NextFrame();
	// During an invasion, or while the data exception is on the screen, the day ends without this
	// save, upload and report.
	if (PlayerData::Me->homeInvasion->InvasionIsHappen || LoadPanel::PanelIsActive("DataExceptionPanel")) co_return;
	co_await Seconds(8);
	// Has to come before the save below, which would replace the very file that shows whose it is.
	bool isOwn = IsOwnDeviceFile();
	co_await Seconds(2);
	if (!isOwn) {
		// A file of somebody else is neither saved over nor uploaded by this chain.
		MainApp::DataException(1000001);
		co_return;
	}
	// Saved before the upload, with a frame in between, so that what goes up is the state of the
	// new day.
	MainApp::Me->SaveFile(true);
	co_await NextFrame();
	ServicesDataMethod::ZipFileToUp();
	co_await Seconds(10);
	if (!PlayerData::Me->RankInfoList.empty()) ServicesDataMethod::reportAllScore();
}

void UpdateChains::HourChange() { Start(WaitHourChange()); }

// The map is renewed after the hour's other steps, so its widgets are worked out from the new
// weather and effects.
Task UpdateChains::WaitHourChange() {
	co_await RunSteps("a new hour", NewHour);
	co_await RunSteps("the map in a new hour", MapAfterNewHour);
}

void UpdateChains::BeginDate() {
	constexpr double DaySeconds = 86400;
	// The new date is stored before the rules run, so FollowDate does not begin it again in the
	// next frame.
	int before = std::exchange(date, TimeFormat::GetNowDay());
	for (auto rule : NewDate) Guarded("a new date", rule);
	// Who enters his first game in this run may have left the title open overnight.
	if (before == 0) before = Truncate((TimeFormat::GetNowSecondsTime() - Clock::Real()) / DaySeconds);
	// On the first call, before has become the day on which the program was started. Half an hour
	// past midnight after an hour of running, that is yesterday, so the requests below go out. If
	// the program was started today, the login has told of this day already and nothing more is
	// asked.
	if (before == date) return;
	NewLimitStoreData::UpdateRequest(); // the login told of another day
	MailSystem::MailBoxSystem::LookAgain();
}

void UpdateChains::FollowDate() {
	// Asked in each frame outside fights, so a date that changes during a fight is taken up when
	// the fight is over.
	if (date == TimeFormat::GetNowDay()) return;
	// The records are renewed first; listeners to dateChanged and the open screens then show the
	// new day's state.
	BeginDate();
	(*dateChanged)();
	Uncovered::Tell();
}

// Nothing waits for the chain before. While the hero sleeps a world minute lasts 0.03 real
// seconds, so at 60 frames a second the next chain can start before these three steps are through.
void UpdateChains::MinuteChange() { Start(RunSteps("a new minute", NewMinute)); }

void UpdateChains::KeepUp() {
	constexpr double Patience = 10;
	// One round at a time. The flag is cleared at the end of a round, which a stopped task does
	// not reach, so after 10 seconds a new round starts regardless; otherwise these updates would
	// stay off.
	if (IsWaitEveryTimeUpdate && Clock::Real() - lastCallWaitEveryTimeUpdateTime <= Patience) return;
	IsWaitEveryTimeUpdate = true;
	lastCallWaitEveryTimeUpdateTime = Clock::Real();
	Start(WaitEveryTimeUpdate());
}

Task UpdateChains::WaitEveryTimeUpdate() {
	static constexpr Step Steps[] = {
	    AdvertisementModule::UpdateOwl,
	    BuffModule::BuffSetUp,
	    HomeInvasionModule::UpdateHomeInvasion,
	    WeatherMoudle::FullMoonHappen,
	    SetTimeInterval,
	    HomeInvasionModule::HoldWaitForTutorial,
	    Monster::MonsterReLive,
	    ResourceMapMoudle::UpdateRescourceMonster,
	    ResourceMapMoudle::UpdateResourceMap_1,
	    ResourceMapMoudle::UpdateResourceMap_2,
	    Produce,
	    UpdateFestivalShop,
	    TaskbarModule::UpdateTaskbarState_Type68,
	    +[] { Museum::Museum::OnUpdateFlag(); },
	    UpdateMonthCard,
	    Hero::UpdataPropChangeAttribByTime,
	    +[] { MonthCardManager::CheckCard(); },
	    +[] { TimeSchedule::Me->UpdateTime(); },
	};
	// The 18 steps have a frame before each, and one more follows, so a round takes at least 19
	// frames. A step here must work from the time that has passed, not from the number of its
	// calls.
	co_await RunSteps("the world's clock", Steps);
	co_await NextFrame();
	TimeSchedule::Me->IsWaitEveryTimeUpdate = false;
}

// Daytime, counts and what the game service is asked for

void UpdateChains::SetTimeInterval() {
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	auto *season = CSV::season::Find(world.SeasonID);
	// A season without a row leaves TimeInterval as it was.
	if (!season) return;
	auto hour = float(TimeSchedule::GetHour());
	// Both ends are left out: with 6 and 18, the hours 7 to 17 are daytime and 6 itself is night.
	world.TimeInterval = season->day_time_begin() < hour && hour < season->day_time_end();
}

void UpdateChains::UpdateRecord() {
	int today = TimeFormat::GetNowDay();
	TodayActivityRecord &daily = *GameInfoData::Me->todayActivityRecord;
	if (TimeFormat::DaysSince(daily.day)) {
		// Assigning a fresh record sets the other counts back to their defaults, and the day keeps
		// this from happening twice.
		daily = {.day = today};
		FestivalModule::ClearTodayShop();
	}
	// Weeks begin on Monday: days 18939 to 18945 are week 0, and 18946 is week 1. A record begun
	// on Sunday 18945 is thus renewed a day later, while one begun on a Monday lasts seven days.
	auto week = [](int day) { return (day - FirstWeek) / 7; };
	TodayActivityRecord &weekly = *GameInfoData::Me->weekActivityRecord;
	if (TimeFormat::DaysSince(weekly.day) && week(weekly.day) < week(today)) weekly = {.day = today};
}

/// The service is asked once on each of the card's days, but not under the eyes of who takes the gift.
void UpdateChains::UpdateMonthCard() {
	int today = MonthCardManager::CardDay();
	if (DayAndWeekTaskPanel::Me || !*MonthCardManager::IsKnown || *MonthCardManager::ToldOn == today) return;
	// The day is noted before the answer is there. Later rounds therefore do not ask again, and
	// neither does a failed request bring another on the same card day.
	if (std::exchange(TimeSchedule::Me->askedForCard, today) == today) return;
	ServicesDataMethod::GetMonthCardInfo([](const Json &answer) {
		if (answer.IsNull()) return;
		MonthCardManager::Init_ServerData(answer["monthCard"]);
		MonthCardManager::TrySetGetGiftTime();
	});
}

// Festivals

int UpdateChains::GetNowDay() { return TimeFormat::GetNowDay() - FirstFestivalDay; }

static const CSV::holiday_package_mall_def *Festival() {
	return CSV::holiday_package_mall_def::Find(FileSaveData::Me->GSystem.LoginCallBack.FestivalID);
}

/// On which day of the sale that one is. A sale of each year counts 365 of them: 29 February is one with the 28th, or
/// all packs after it would change a day early.
static int DayOfSale(CSV::Ints start, int day) {
	constexpr int DaySeconds = 86400;
	// The first day of the sale is 1. A year of 0 in start stands for a sale of each year; one
	// with a fixed year, or one that starts after February, needs no correction.
	int count = day - ActivitiesModule::GetNowYearMonthDay(start) + 1, year = TimeFormat::GetDateTime().year;
	if (start[0] != 0 || start[1] > 2 || Util::GetMonthDays(year, 2) < 29) return count;
	// For a start on 10 February of a leap year, the 28th is day 19, the 29th is 20 - 1 = 19
	// again, and 1 March is 21 - 1 = 20, as in other years.
	return count - (day >= DateTime{year, 2, 29}.Seconds() / DaySeconds);
}

int UpdateChains::GetHoliOpenDay() {
	auto *festival = Festival();
	if (!festival || festival->holiday_start_time().size() < 3) return 0;
	// Counts back from today to the first day of the sale, on the scale of GetNowDay: if today is
	// 1000 and the third day of the sale, that gives 998. After a 29 February it lies a day later
	// than on the calendar, so that the day of the sale comes out right.
	return GetNowDay() + 1 - DayOfSale(festival->holiday_start_time(), TimeFormat::GetNowDay());
}

/// Forgets what was bought of packages that are sold for some days only, once those are over.
Task UpdateChains::UpdateFestivalShop() {
	constexpr int HolidayPackage = 10;
	// Leaves before the day is noted, so the work is done in a later round, once the panel is
	// closed.
	if (FeastsGiftPanel::Me) co_return;
	int today = GetNowDay();
	auto *festival = Festival();
	if (PlayerData::Me->ThisFileShopInfo->FestivalUpdateDay == today || !festival) co_return;
	// Noted before the loop, since that lets frames pass; a round that starts meanwhile finds the
	// day done.
	PlayerData::Me->ThisFileShopInfo->FestivalUpdateDay = today;

	int dayOfSale = today - GetHoliOpenDay() + 1;
	for (int i = 0; i < festival->package_sell_start_time().size(); i++) {
		int package = festival->package_id()[i], start = festival->package_sell_start_time()[i];
		// The last day is included: a start of 3 and 2 days of sale end on day 4.
		int end = start + festival->package_sell_continue()[i] - 1;
		auto *row = CSV::holiday_package_def::Get(package);
		if (row && row->package_type() == 0) {
			auto &bought = PlayerData::Me->ThisFileShopInfo->shopInfoList;
			// Searched from the back, so this finds the latest purchase of the package, and at
			// most one entry is removed for each package in a day.
			auto last = std::find_if(bought.rbegin(), bought.rend(), [&](auto &shop) {
				return shop->ShopType == HolidayPackage && shop->ShopID == package;
			});
			if (last != bought.rend()) {
				int boughtOn = DayOfSale(festival->holiday_start_time(), (*last)->BuyDay);
				// Goes if it was bought before this sale of the package began, as in an earlier
				// year, or if the sale is over. With days 3 to 4, a purchase of day 3 still counts
				// on day 4 and is forgotten on day 5. The base of the next reverse position is the
				// found entry itself.
				if (boughtOn < start || dayOfSale > end) bought.erase(std::next(last).base());
			}
		}
		// The list may change during this frame, which is why it is fetched and searched anew for
		// each package.
		co_await NextFrame();
	}
}
