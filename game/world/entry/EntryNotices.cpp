/*
 * Turns what the player missed into windows for PopupWindowManager, each with one function that
 * opens a panel and one that tells when it is gone. On entry a coroutine queues the time away and
 * the moved pets, waits for the main map, then gathers the remaining notices into one list. After
 * a sleep the seconds add up in OfflineCatchUp::slept until a single queued report takes them.
 * What a window needs is captured by value or looked up when it opens, since its turn may come
 * much later.
 */
#include "game/world/entry/EntryNotices.h"

#include "engine/App.h"
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/MainApp.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/login/accounts/ResetNamePanel.h"
#include "game/login/news/ActivityAnnouncementPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/remademap/MapStores.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/dialogs/PaginationHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/entry/OfflineCatchUp.h"
#include "game/world/entry/OfflinePanel.h"
#include "tables/pet_awake_def.h"
#include "tables/pet_def.h"

static constexpr float Pause = 0.1f;

/// A panel that closes itself.
static PopupWindow Screen(const char *panel) {
	// Both functions keep only the pointer, so the name has to be a string literal or live as
	// long. Whoever replaces popup must still open this same panel, or finished would watch the
	// wrong one.
	return {
	    .popup = [panel] { LoadPanel::AddPanel(panel); },
	    .finished = [panel] { return !LoadPanel::PanelIsActive(panel); },
	    .awaitSeconds = Pause,
	};
}

/// A message with nothing but a button to confirm it.
static PopupWindow Notice(std::string text) {
	PopupWindow notice = Screen("SmallHintPanel");
	notice.popup = [text = std::move(text)] {
		auto panel = Open<SmallHintPanel>();
		if (!panel) return;
		panel->Init_2(Word(Words::Note), text, Word(Words::OK), "", nullptr);
		panel->HoldWorld();
	};
	return notice;
}

static void Queue(PopupWindowManager::Windows windows) {
	if (!windows.empty()) Singleton<PopupWindowManager>::Instance->PopupWindow(std::move(windows));
}

void EntryNotices::Tell(std::string text) { Queue({Notice(std::move(text))}); }

static void TellAway(const OfflineCatchUp::Away &away) {
	if (auto panel = Open<OfflinePanel>()) panel->Init(away.since, away.minute, away.realMinute);
}

void EntryNotices::ShowOfflinePanel() {
	// The catching up happens right here and only the report waits for its turn. Zero minutes mean
	// that this absence was dealt with before, that no moment of leaving is recorded, or that it
	// was too short.
	OfflineCatchUp::Away away = OfflineCatchUp::CatchUp();
	if (away.minute == 0) return;
	auto report = Screen("OfflinePanel");
	report.popup = [away] { TellAway(away); };
	Queue({std::move(report)});
}

/// Herds do not grow under the player's hands: whatever he was doing comes to its end first.
static void CatchUpSleep() {
	// Emptied before the work, so that the next sleep is counted from zero and gets a report of
	// its own.
	OfflineCatchUp::Sleep sleep = std::exchange(*OfflineCatchUp::slept, {});
	if (auto away = OfflineCatchUp::CatchUp(sleep.since, sleep.seconds); away.minute) TellAway(away);
}

/// There diamonds hurry what the time away has brought already, and he would not see it before he leaves.
static void CloseWhatIsOutdated() {
	for (const char *panel : {"ProcessingPanel", "RaceInfoPanel"}) LoadPanel::ClosePanel(panel);
}

bool EntryNotices::MayWait() { return MainApp::Me && MainApp::Me->IsCanStart && !PeakPVP::PeakPVP::IsAwaited(); }

void EntryNotices::WakeUp(double seconds) {
	App::Paused()(true);
	OfflineCatchUp::Sleep &slept = *OfflineCatchUp::slept;
	// Seconds still kept from an earlier sleep mean that its report is in the queue. Another sleep
	// then only adds to them: 600 and 900 seconds, if both reach Shortest, become 1500 from the
	// first since, told by one window.
	bool isAwaited = slept.seconds > 0;
	// CatchUp sets showOfflineTime when it deals with the absence before entry; until then no
	// sleep is recorded here.
	bool isPlaying = MainApp::Me && MainApp::Me->IsCanStart && PlayerData::Me->hero->showOfflineTime;
	if (isPlaying && seconds >= OfflineCatchUp::Shortest)
		slept = {isAwaited ? slept.since : int64_t(TimeFormat::GetNowSecondsTime()), slept.seconds + int64_t(seconds)};
	Clock::Skip(seconds);
	App::Paused()(false); // which saves
	if (isPlaying) ServicesDataMethod::LookForNewerGames();
	if (slept.seconds > 0) CloseWhatIsOutdated();
	if (isAwaited || slept.seconds == 0) return;
	auto report = Screen("OfflinePanel");
	report.popup = CatchUpSleep;
	Queue({std::move(report)});
}

static std::string Describe(const Warehouse::WarehouseSystem::PetPutInWarehouseRecord &pet) {
	auto *species = CSV::pet_def::Get(pet.petID);
	auto *awakening = CSV::pet_awake_def::Get(pet.petAwaken);
	std::string line = Format("{0} {1} {2}:{3} {4}{5}", species ? DescFormat::GetDesc(species->pet_name()) : "",
	                          awakening ? DescFormat::GetDesc(awakening->name()) : "", Word(Words::Level), pet.petLV,
	                          Word(1403), pet.StarGrowVauleString);
	return Replace(line, "：", ":") + "\n";
}

void EntryNotices::ShowWarehouseHint() {
	constexpr size_t PageLines = 19; ///< the first page has one more
	auto &moved = Warehouse::WarehouseSystem::Instance->petPutInWarehouseRecordList;
	if (moved.empty()) return;
	std::vector<PaginationHintPanel::PaginationHint> pages;
	for (size_t i = 0; i < moved.size(); i++) {
		// Pages begin at 0, 20, 39, 58 and so on: pets 0 to 19 make a first page of 20 lines, 20
		// to 38 a second of 19. Without the comparison, pet 1 would start a page too, as 1 % 19 is
		// 1.
		if (i == 0 || (i > PageLines && i % PageLines == 1)) pages.emplace_back();
		pages.back().text += Describe(moved[i]);
	}
	moved.clear();
	auto notice = Screen("PaginationHintPanel");
	notice.popup = [pages = std::move(pages)] {
		if (auto panel = Open<PaginationHintPanel>()) panel->Init(Word(3052), 2, pages);
	};
	Queue({std::move(notice)});
}

/// Opens only if that is still so when its turn comes.
static PopupWindow If(bool (*isSo)(), PopupWindow window) {
	// The former popup is copied into the new one. If the condition no longer holds, nothing
	// opens. Being a plain function pointer, it cannot refer to locals of the coroutine, which may
	// have ended by then.
	window.popup = [isSo, show = window.popup] {
		if (isSo()) show();
	};
	return window;
}

/// The bag is nearly full of equipment; told once a day.
static void AddFullBag(PopupWindowManager::Windows &windows) {
	constexpr int Many = 250;
	auto isDue = [] {
		return FileSaveData::Me->GSystem.ShowEquipNumHintDay != TimeFormat::GetNowDay() &&
		       BackpackModule::GetPropNum(PropType::Equipment) > Many;
	};
	if (!isDue()) return;
	PopupWindow notice = Notice(Word(3040));
	// The day is noted when the message opens, not when it is queued, so one whose turn never came
	// is still due later. If is wrapped around this function and therefore tests isDue before the
	// day changes.
	notice.popup = [show = notice.popup] {
		FileSaveData::Me->GSystem.ShowEquipNumHintDay = TimeFormat::GetNowDay();
		show();
	};
	windows.push_back(If(isDue, std::move(notice)));
}

static void AddWarehouse(PopupWindowManager::Windows &windows) {
	bool &isMoved = Warehouse::WarehouseSystem::Instance->equipPutInWarehouseHint;
	if (isMoved) windows.push_back(Notice(Format(Word(3046), BackpackModule::MaxSameEquips) + "\n" + Word(3058)));
	isMoved = false;
}

Task EntryNotices::PopupWindow() {
	enum { Museum = 11 }; ///< the feature with which the exchange of totems opens
	co_await Seconds(0.6f);
	co_await Frames(5);
	// These two are queued before the wait for the main map, so they are told on the other island
	// as well.
	ShowOfflinePanel();
	ShowWarehouseHint();
	// The other island has neither settings nor anything to exchange.
	co_await Until([] { return RemakeMap::MapManager::GetMapType() == RemakeMap::MapType::主线地图; });

	PopupWindowManager::Windows windows;
	AddFullBag(windows);
	AddWarehouse(windows);
	if (ActivityAnnouncementPanel::videoActivity &&
	    FileSaveData::Me->GSystem.ShowActivityAnnouncementDay != TimeFormat::GetNowDay())
		windows.push_back(Screen("ActivityAnnouncementPanel"));
	// Tests once now, to keep needless windows out of the queue, and again when the turn comes.
	// The word struct is needed because PopupWindow alone would name this method here.
	auto addIf = [&](bool (*isSo)(), struct PopupWindow window) {
		if (isSo()) windows.push_back(If(isSo, std::move(window)));
	};
	addIf([] { return MailSystem::MailBoxSystem::IsShowRedPoint(); }, Notice(Word(3188)));
	addIf([] { return *ResetNamePanel::forceResetNickname; }, Screen("ResetNamePanel"));
	addIf(
	    [] {
		    auto &weapons = *Entry::ArcaneWeaponWarehouse::Instance;
		    return !weapons.IsExchangShopLimit() && !weapons.IsShowed &&
		           Util::ArrayContain(PlayerData::Me->explorationSchedule->OpenFunctionList, Museum);
	    },
	    Screen("TotemExchangePanel"));
	Queue(std::move(windows));
}
