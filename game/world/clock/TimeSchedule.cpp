/*
 * LateFrame drives the world. It first tends the calendar and the service's requests, then either
 * moves the world's clock on or, while the world stands, only marks the played time as used.
 * Advancing the clock is what starts the day, hour and minute chains. A new date is looked for
 * after that, and saving comes last, so a save holds what this frame has changed. Delayed calls
 * and the jobs at the end run as tasks of this component.
 */
#include "game/world/clock/TimeSchedule.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Input.h"
#include "game/app/MainApp.h"
#include "game/fight/death/DeadPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/arcane_weapons/EntryWarehouse.h"
#include "game/modes/exploration/OutMapFinishPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/remademap/MapMaster.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdManager.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/PlotPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/places/workdesk/WorkDesk.h"
#include "tables/survive_instance_def.h"

#include <algorithm>
#include <cmath>
#include <utility>

Global<Ref<TimeSchedule>> TimeSchedule::Me;

static constexpr int WorldSecondsPerSecond = 200;
static constexpr double SaveInterval = 0.5, Rest = 1, LongestUnsaved = 60, AdvertInterval = 120; ///< seconds

// Played time in world seconds at normal speed: 1.5 seconds of play are 300.
static double PlayedTime() { return Clock::Game() * WorldSecondsPerSecond; }

void TimeSchedule::TimeStartRun() {
	// A second call while the clock runs must not move St, or the time played since the last frame
	// would be lost to the world.
	if (!TimeIsRun) {
		St = PlayedTime(); // what was played while the clock was stopped belongs to no world
		lastSaveFileTime = Clock::Real();
	}
	TimeIsRun = true;
	if (TimeSystem::Me().PlayGameTime == 0) TimeSystem::Me().PlayGameTime = float(Clock::Game());
	RemakeMap::MapMaster::TimeStart();
}

void TimeSchedule::StopTimeRun() {
	TimeIsRun = false;
	RemakeMap::MapMaster::TimeStop();
}

int TimeSchedule::GetDay() { return PlayerData::GetWorldInfo()->Day(); }
int TimeSchedule::GetHour() { return PlayerData::GetWorldInfo()->Hour(); }

/// What made its monsters stronger does not reach the next one.
static void ForgetFight() {
	// Factors that are set for a fight last only if its screen is open by the end of that frame;
	// otherwise they are back at 1.
	if (Screen::AnyOpen(&Screen::isFight)) return;
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	world.MonsterAttAddOn = world.MonsterDefendAddOn = world.MonsterHpAddOn = 1;
}

void TimeSchedule::LateFrame() {
	TimeSystem::Me().flowRealTime += Clock::RealStep();
	if (TimeSystem::Me().KeepUp()) SetIsGetServiceTime();
	SendRequests();
	WatchPlayTime();
	// St keeps up with the played time while the world stands, so the pause is not made up for in
	// one leap afterwards.
	if (Screen::WorldStands() || StandsStill())
		St = PlayedTime();
	else if (TimeIsRun)
		GoOn();
	// A fight keeps the stage on which it began, and the other island has a bag and a hero of its own.
	if (TimeIsRun && !StandsStill() && !Screen::AnyOpen(&Screen::isFight)) FollowDate();
	ForgetFight();
	CheckNeedSaveFile();
}

/// The remade world has its own clock, and no time passes while a story is told.
bool TimeSchedule::StandsStill() {
	return !RemakeMap::MapManager::OnMainIsland() || HintPlotPanel::Me || PlotPanel::Me;
}

void TimeSchedule::GoOn() {
	Advance();
	KeepUp();
	DeadState();
	CountStay();
	PreloadAdvert();
}

void TimeSchedule::Advance() {
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	TimeSpeedPara = std::clamp(TimeSpeedPara, 0.0f, 100.0f);
	float fastest = PlayerData::GetHero()->heroState.IsSleep ? 10 : 1;
	// Awake, the product is capped at 1, so a TimeSpeedPara of 3 changes nothing. Asleep, it is
	// multiplied by 10 and capped there: a screen that halves the speed leaves 5.
	float factor = std::min(Screen::WorldSpeed() * TimeSpeedPara * fastest, fastest);
	world.TimeSpeed = WorldSecondsPerSecond;

	double now = std::trunc(PlayedTime());
	// Fractions add up in due. If 3 played world seconds come at factor 0.5, due is 1.5: the clock
	// moves on by 1 and 0.5 stays for the next frame. Without that, slow speeds would lose time in
	// each frame.
	due += factor * (now - St);
	St = now;
	auto pass = int64_t(due);
	if (pass < 1) return;
	due -= double(pass);
	world.TheWorldTimeLong += pass;
	WorkDesk::UpdateProcess(pass);
	NoticeChanges();
}

void TimeSchedule::NoticeChanges() {
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	TimeUpadteInfo &last = *PlayerData::Me->timeUpdateInfo;
	// Stores the present value and tells whether it differs from the one before. A leap over three
	// hours therefore starts one HourChange, not three. The new value is in place before the chain
	// starts, and the day's steps read it from there.
	auto changed = [](int &seen, int present) { return std::exchange(seen, present) != present; };
	if (changed(last.LastUpdateDay, world.Day())) DayChange();
	if (changed(last.LastUpdateHour, world.Hour())) HourChange();
	if (changed(last.LastUpdateMin, world.Minute())) MinuteChange();
	Heartbeat(world.Hour(), world.Minute());
}

void TimeSchedule::CountStay() {
	// Adds one at a time: after a long pause the stay grows by 1, not by the seconds that went by.
	if (Clock::Game() - StayTimeST <= 1) return;
	PlayerData::Me->StayTime++;
	StayTimeST = Clock::Game();
}

void TimeSchedule::PreloadAdvert() {
	float &last = FileSaveData::Me->GSystem.ThisAdViewInfo.LastLoadAdTime;
	if (last != 0 && Clock::Game() - last <= AdvertInterval) return;
	if (!AdManager::AdIsReady()) AdManager::LoadAD();
	// Moves on even if an advert was ready, so the next look is two minutes away in both cases.
	last = float(Clock::Game());
}

// Death

static void OpenSurvivalMapEnd(int map) {
	auto *row = CSV::survive_instance_def::Find(map);
	const OutMapPlayerData &visit = OutMapSystem::Instance->playerData;
	// The hero may come back if the map's row has quit_reset_def 1 or if he has revivals left;
	// otherwise the visit ends with the finish panel.
	if ((row && row->quit_reset_def() == 1) || visit.reliveTimes < visit.maxReliveTimes) {
		LoadPanel::AddPanel("OutMapDeadPanel");
	} else {
		if (auto panel = Open<NewMap_2::OutMapFinishPanel>()) panel->Init(map, 2, {});
	}
	TalkingDataMoudle::GameMonitorByKeyValuePair("凛冬将至", "玩家死亡_" + AsText(map), "*");
}

void TimeSchedule::DeadState() {
	// This is asked again in each frame while Hp is at 0, so a screen that settles the death must
	// keep a further one from opening.
	if (PlayerData::GetHero()->Hp > 0 || GuidePanel::Me || Screen::AnyOpen(&Screen::settlesDeath)) return;
	LoadPanel::ClosePanel("PropInfoPanel"); // that stays when dialogs are swept away, but his bag goes with them
	const HeroMoveState &place = PlayerData::GetHero()->MoveState;
	if (place.OnSurvivalMap())
		OpenSurvivalMapEnd(place.MapID);
	else
		Open<DeadPanel>();
}

// Saving

void TimeSchedule::NeedSaveFile() {
	// If a save is already due in this frame, a further request becomes a waiting one and brings a
	// second save half a second later.
	if (!needSaveFile && Clock::Real() - lastSaveFileTime > SaveInterval)
		needSaveFile = true;
	else
		hasWaitSaveFile = true;
}

void TimeSchedule::KeepGains() {
	// Leaves out the request when a save is due anyway, which avoids that second save.
	if (Me && Me->TimeIsRun && !Me->needSaveFile) Me->NeedSaveFile();
}

/// Whatever happens to the program, it costs the player his last tap at the most, and a minute of what he only watched.
void TimeSchedule::CheckNeedSaveFile() {
	double age = Clock::Real() - lastSaveFileTime;
	// Holding or lifting the finger renews lastTouch. After a second of rest one save falls due,
	// and the empty lastTouch keeps it from being repeated until the next touch.
	if (Input::Held() || Input::Up())
		lastTouch = Clock::Real();
	else if (lastTouch && Clock::Real() - *lastTouch > Rest)
		lastTouch.reset(), needSaveFile |= TimeIsRun;
	if (TimeIsRun && age > LongestUnsaved) needSaveFile = true;
	if (!needSaveFile) {
		if (!hasWaitSaveFile || age <= SaveInterval) return;
		hasWaitSaveFile = false;
	}
	// Cleared before SaveFile is called, so a request made during the save is not wiped out; with
	// the fresh time it becomes a waiting one.
	needSaveFile = false;
	lastSaveFileTime = Clock::Real();
	MainApp::Me->SaveFile(false);
}

// Delayed calls

TimeSchedule::Delayed TimeSchedule::DelayCallback(float time, std::function<void()> callback) {
	// The task shares the handle, so dropping it cancels nothing. Cancelling does not stop the
	// wait either; the flag is looked at when the wait is over.
	auto handle = std::make_shared<DelayCallbackObject>();
	Run(CallAfter(time, std::move(callback), handle));
	return handle;
}

TimeSchedule::Delayed TimeSchedule::DelayCallback(std::function<bool()> condition, std::function<void()> callback) {
	auto handle = std::make_shared<DelayCallbackObject>();
	Run(CallWhen(std::move(condition), std::move(callback), handle));
	return handle;
}

TimeSchedule::Delayed TimeSchedule::DelayCallbackByFrame(int frame, std::function<void()> callback) {
	auto handle = std::make_shared<DelayCallbackObject>();
	// With 0 the callback has run before the caller gets the handle, so it cannot be cancelled.
	// Negative numbers count as 1.
	if (frame == 0)
		callback();
	else
		Run(CallAfterFrames(std::max(frame, 1), std::move(callback), handle));
	return handle;
}

Task TimeSchedule::CallAfter(float time, std::function<void()> callback, Delayed handle) {
	co_await Seconds(time);
	if (!handle->isCanceled && callback) callback();
}

// The condition is tried before the first wait and then once a frame. An empty one never holds, so
// such a call lasts until it is cancelled or the clock's tasks are stopped.
Task TimeSchedule::CallWhen(std::function<bool()> condition, std::function<void()> callback, Delayed handle) {
	while (!handle->isCanceled && !(condition && condition())) co_await NextFrame();
	if (!handle->isCanceled && callback) callback();
}

Task TimeSchedule::CallAfterFrames(int frames, std::function<void()> callback, Delayed handle) {
	co_await Frames(frames);
	if (!handle->isCanceled && callback) callback();
}

// Jobs

void TimeSchedule::LoadBigPanel() { Run(PreloadPanels()); }

Task TimeSchedule::PreloadPanels() {
	for (const char *panel : {"SkillSetPanel", "ShopPanel", "PlayerInfoPanel"}) {
		co_await Seconds(0.1f);
		LoadPanel::SetPanelDic(panel);
	}
}

void TimeSchedule::CheckPet() { Run(GivePetsIds()); }

Task TimeSchedule::GivePetsIds() {
	Records<Pet> pets = PlayerData::GetPetHouse();
	for (auto &pet : pets) {
		if (!pet->UnitID.empty()) continue;
		PetData::SetPetUnitID(PlayerData::GetPetHouse(), *pet);
		co_await NextFrame();
	}
	co_await NextFrame();
	// Comes last, when the pets without an id have been given theirs.
	PetData::ClearPetSameUnitID();
}

void TimeSchedule::ClearObsoleteWords() {
	auto codes = Entry::ArcaneWeaponManager::GetUseLessEntryCodes();
	if (!codes.empty()) Run(RemoveWords(std::move(codes)));
}

Task TimeSchedule::RemoveWords(std::vector<std::string> codes) {
	co_await NextFrame();
	for (size_t i = 0; i < codes.size(); i++) {
		Entry::EntryWarehouse::Instance->RemoveEntry(codes[i]);
		// Lets a frame pass after the first 101 removals and after each further 100, so a long
		// list does not hold up the screen.
		if (i > 0 && i % 100 == 0) co_await NextFrame();
	}
}
