/*
 * Ties the buttons in the corners of the main screen to what they open. Created binds them once in
 * four groups: the hero's and the world's values, the screens, the lists above the lower row, and
 * the handles that fold things away. Most screens need only a name and stand in a table; those
 * that take values, wait for progress or leave a mark have a handler. Folding and lists are passed
 * on to CornerGroups, IconStrip and PopOutLists on the same node, which have to be there before
 * Created runs.
 */
#include "game/world/mainscreen/buttons/CornerButtons.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/InvasionLvHintPanel.h"
#include "game/home/invasion/levels/InvasionChooseLvPanel.h"
#include "game/home/yard/HomeAdornmentPanel.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/forever_equipment/ArtifactPanel.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/worldboss/BossOfWorldPanel.h"
#include "game/pets/growth/AwakenPanel.h"
#include "game/pets/house/BuddyCabinBookPanel.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/pets/house/assist/BuddyCabinFormUpPanel.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/tasks/pass/CodexPanel.h"
#include "game/tasks/story/MainTaskPanel.h"
#include "game/tasks/story/SideTaskPanel.h"
#include "game/tasks/story/TaskPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/world/WorldRecords.h"
#include "game/world/elements/notices/GoToLostLandPanel.h"
#include "game/world/mainscreen/CornerGroups.h"
#include "game/world/mainscreen/buttons/IconStrip.h"
#include "game/world/mainscreen/buttons/PopOutLists.h"
#include "game/world/mainscreen/popups/MainAttribInfoPanel.h"
#include "game/world/mainscreen/popups/PausePanel.h"
#include "tables/Boss_of_World_def.h"
#include "tables/function_open_def.h"
#include "tables/instance_def.h"

using WorldRecords::Progress;
static HomeInvasionInfo &Invasion() { return *PlayerData::Me->homeInvasion; }

/// Opens a screen and fills it.
template<class Screen, class... Args> static void OpenWith(Args... args) {
	// Init is skipped if no screen came of the opening, so callers need not check for that
	// themselves.
	if (auto screen = Open<Screen>()) screen->Init(args...);
}

void CornerButtons::Created() {
	BindStatus();
	BindScreens();
	BindLists();
	BindFolding();
}

void CornerButtons::BindStatus() {
	static constexpr std::pair<const char *, int> Pages[] = {
	    {"UpLeft/Hp", 1},       {"UpLeft/Vigor", 2}, {"UpLeft/Food", 3},    {"UpRight/Season", 4},
	    {"UpRight/Weather", 5}, {"UpRight/Temp", 6}, {"UpRight/TimeBG", 7},
	};
	// All seven open the same panel and differ only in the page, which is copied into the handler
	// because the loop variable is gone by the time of a tap.
	for (auto [button, page] : Pages)
		Bind(button, Lockable, [page] { OpenWith<MainAttribInfoPanel>(page, OperationPlace::Normal); });
	Bind("UpRight/Stop", Always, &CornerButtons::OnClickStop);
}

/// Stops the world, and lets it go on.
void CornerButtons::OnClickStop() {
	// One button does both: if the panel is open the tap closes it, otherwise it opens it.
	if (LoadPanel::PanelIsActive("PausePanel"))
		LoadPanel::ClosePanel("PausePanel");
	else
		Open<PausePanel>();
}

// Screens

void CornerButtons::BindScreens() {
	static constexpr struct {
		const char *button, *panel;
		// A row that names no kind is Plain. The table suits only screens that need nothing but
		// their name; one that wants values from Init must be bound by itself below.
		Kind kind = Plain;
	} Screens[] = {
	    {"RightDown/Achievement", "AchievementPanel", Lockable},
	    {"RightDown/Salvage", "SalvagePanel", Lockable},
	    {"RightDown/Box", "HandymanChestsPanel"},
	    {"UpLeft/Festival", "FestivalPanel"},
	    {"UpLeft/MuseumSignIn", "MuseumSignInPanel"},
	    {"UpRight/FullMoon", "FullMoonDescPanel", Lockable},
	    {"UpRight/Set", "SystemPanel"},
	    {"UpRight/Ad", "AttribAdsPanel"},
	    {"UpRight/RankList", "RankListPanel"},
	    {"UpRight/ResourceRecovery", "InheritancePanel"},
	    {"UpRight/Activity", "ActivityAnnouncementPanel"},
	    {"UpRight/FeastsGift", "FeastsGiftPanel", Always},
	    {"UpRight/TotemExchange", "TotemExchangePanel"},
	    {"IconsIncluded/PVP", "WildKingMainPanel"},
	    {"IconsIncluded/ThreeConsumer", "ThreeConsumerGamePanel"},
	    {"HomeInvasion/Skill", "HomeSkillPanel", Always},
	    {"HomeInvasion/PetList", "HomePetListPanel", Always},
	};
	// The handler keeps a pointer to the name, which stays valid because the names are string
	// literals.
	for (auto &[button, panel, kind] : Screens) Bind(button, kind, [panel] { LoadPanel::AddPanel(panel); });

	// Hero and bag lead to the same screen; only the number given to Init tells them apart.
	Bind("RightDown/Hero", Lockable, [] { OpenWith<PlayerInfoPanel>(1); });
	Bind("RightDown/Bag", Lockable, [] { OpenWith<PlayerInfoPanel>(3); });
	Bind("RightDown/Artifact", Lockable, &CornerButtons::OnClickArtifact);
	Bind("RightDown/BossOfWorld", Lockable, OnClickBossOfWorld);
	Bind("RightDown/IslandsPlunder", Plain, &CornerButtons::OnClickIslandsPlunder);
	Bind("RightDown/Museum", Plain, [] { Museum::Museum::OpenMuseumPanel(); });
	Bind("UpLeft/DayTask", Plain, &CornerButtons::OnClickDayTask);
	Bind("UpLeft/Codex", Plain, &CornerButtons::OnClickCodex);
	Bind("UpRight/HomeInvasion", Lockable, &CornerButtons::OnClickHomeInvasion);
	Bind("UpRight/IslandAssassin", Plain, [] {
		IslandAssassin::IslandAssassin::Instance->IsLook = true;
		LoadPanel::AddPanel("IslandAssassinMainPanel");
	});
	Bind("IconsIncluded/LostLand", Lockable, &CornerButtons::OnClickLostLand);
	Bind("HomeInvasion/Shop", Always, [] { OpenWith<SmallShopPanel>(SmallShopType::家园入侵商店); });
}

/// Opens a screen that waits for a scene to be passed, or tells for which.
static void OpenAfter(int scene, const std::function<void()> &open) {
	// If the scene has been passed the screen opens at once. Otherwise a hint names the scene that
	// is still to be passed; without a row for it the name stays empty, but the hint appears all
	// the same.
	if (Util::ArrayContain(Progress().PassSceneID, scene)) return open();
	auto *row = CSV::instance_def::Get(scene);
	std::string name = row ? DescFormat::GetDesc(row->instance_name()) : "";
	if (auto panel = Open<ShowHintInfoPanel>()) panel->Init(Word(Words::Note), Format(Word(1350), name));
}

void CornerButtons::OnClickArtifact() {
	// The scene that must be passed first is read from row 2 of the table; without that row a tap
	// does nothing.
	if (auto *row = CSV::function_open_def::Get(2))
		OpenAfter(row->function_open_para1(), [] { OpenWith<ArtifactPanel>(); });
}

static bool HomeIsAttacked() {
	constexpr int DriveThemOffFirst = 10960;
	// Tells the player the reason as well as returning the answer, so a caller only has to stop.
	if (Invasion().InvasionIsHappen) Toast(DriveThemOffFirst);
	return Invasion().InvasionIsHappen;
}

void CornerButtons::OnClickBossOfWorld() {
	if (HomeIsAttacked()) return;
	if (auto *row = CSV::Boss_of_World_def::Get(1)) OpenAfter(row->unlock_map(), [] { Open<BossOfWorldPanel>(); });
}

void CornerButtons::OnClickIslandsPlunder() {
	// The flag is what RedPoints reads on its next requested pass. The dot is also put out by
	// hand, as it would otherwise stay lit until such a pass.
	IslandsPlunder::IslandsPlunder::Instance->isIntoIslandsPlunder = true;
	At("RightDown/IslandsPlunder/RedPoint")->Show(false);
	LoadPanel::AddPanel("IslandsPlunderMapPanel");
}

/// From the home's map it is a journey, which nobody begins during an invasion; elsewhere the exploration goes on.
void CornerButtons::OnClickLostLand() {
	if (HomePanel::Me) {
		if (!HomeIsAttacked()) Open<GoToLostLandPanel>();
	} else {
		LostLandExplorePanel::Enter();
	}
}

void CornerButtons::OnClickHomeInvasion() {
	// Once the time has run out, the hint for the current level opens wherever the hero is. While
	// time is left, he can choose a level at home, and elsewhere he gets the advert that speeds up
	// the wait.
	if (HomeInvasionModule::GetNextInvationTime() <= 0)
		OpenWith<InvasionLvHintPanel>(Invasion().Lv, 1);
	else if (HomePanel::Me)
		Open<InvasionChooseLvPanel>();
	else
		OpenWith<AdFunctionPanel>(AdvertisementType::入侵时间加速);
}

void CornerButtons::OnClickDayTask() {
	Open<DayAndWeekTaskPanel>();
	TalkingDataMoudle::GameMonitorByKeyValuePair("月卡", "点击【生命之轮】入口", "*");
}

void CornerButtons::OnClickCodex() {
	Open<CodexPanel>();
	// The note carries the festival's number, for example "IntoCodexPanel2", so a visit during one
	// festival does not count for the next.
	DayAndWeekTaskPanel::Note("IntoCodexPanel" + AsText(ActivitiesModule::GetHappenHolidy()));
}

// The lists above the lower row

void CornerButtons::BindLists() {
	auto lists = node->Get<PopOutLists>();
	Bind("RightDown/Plot", Plain, [lists, strip = node->Get<IconStrip>()] {
		// The strip makes room first, before the list of the story is asked to open.
		strip->MakeRoom();
		lists->OnClickPlot();
	});
	Bind("RightDown/Pet", Plain, [lists] { lists->OnClickPet(); });
	Bind("RightDown/Task", Plain, [lists] {
		// While the lists hold the tasks, the tap opens no panel.
		if (!lists->isHoldingTasks) Open<TaskPanel>();
	});
	static constexpr std::pair<const char *, const char *> Journals[] = {{"Notice", "DebrisPanel"},
	                                                                     {"Target", "MainTargetPanel"}};
	// The joined path is a temporary that ends with this statement, so Bind can use it only during
	// the call.
	for (auto [entry, panel] : Journals)
		Bind((std::string("RightDown/List1/") + entry).c_str(), Lockable, [lists, panel] {
			// The small list is closed before the panel opens, so it is not left standing when the
			// player comes back.
			lists->CloseSmallUI();
			LoadPanel::AddPanel(panel);
		});
	Bind("RightDown/List1/HomeAdornment", Plain, [] { Open<HomeAdornmentPanel>(); });
	Bind("RightDown/List2/PetList", Plain,
	     [] { OpenWith<BuddyCabinListPanel>(IntoBuddyCabinListPanelType::点击图标, 0); });
	Bind("RightDown/List2/FormUp", Plain, &CornerButtons::OnClickPetFormUp);
	Bind("RightDown/List2/PetPhone", Plain, [] {
		if (auto panel = Open<BuddyCabinBookPanel>()) panel->Init_All();
	});
	Bind("RightDown/List2/Awaken", Plain, &CornerButtons::OnClickAwaken);
	Bind("RightDown/List3/MainTask", Plain, [] {
		if (auto panel = Open<MainTaskPanel>())
			panel->Init(*PlayerData::Me->mainTaskInfo, OpenPanelType::点击主界面图标);
	});
	Bind("RightDown/List3/SideTask", Plain, [] { Open<SideTaskPanel>(); });
}

void CornerButtons::OnClickPetFormUp() {
	enum { TidyUpThePetHouse = 1596, FindACompanion = 11542 }; // who brings the house into the yard
	// Until the pet house is unlocked, the message depends on what is missing: without a companion
	// he is told to find one, and with one to have the house tidied up.
	if (Progress().PetHouseIsUnLock)
		Open<BuddyCabinFormUpPanel>();
	else
		Toast(PlayerData::GetPetHouse().empty() ? FindACompanion : TidyUpThePetHouse);
}

void CornerButtons::OnClickAwaken() {
	// The flag was raised by RedPoints::CheckPetAwakenRedPointHint when it found a companion that
	// can awaken.
	OpenWith<AwakenPanel>(PlayerData::Me->isHaveAbleAwakenPet);
	// Putting out the dots is also how RedPoints learns that the player has looked: at home it
	// takes the dot on the pet button as its record, so both must go together here.
	for (const char *dot : {"RightDown/Pet/Image", "RightDown/List2/Awaken/Image"}) At(dot)->Show(false);
}

// Folding

void CornerButtons::BindFolding() {
	auto groups = node->Get<CornerGroups>();
	auto strip = node->Get<IconStrip>();
	Bind("Retracted", Plain, [groups] { groups->OnClickRetracted(); });
	Bind("UpRight/More", Plain, [groups] { groups->OnClickMore(); });
	Bind("UpLeft/ExpandButton", Plain, [groups] { groups->OnClickUpLeftExpand(); });
	// The three handles share one method, which gets the node of the tapped handle to tell which
	// one it was.
	for (const char *handle : {"Contractility_1", "Contractility_2", "Contractility_3"})
		Bind(handle, Plain, [groups, btn = At(handle)] { groups->OnClickContractility(btn); });
	// Two nodes of this name exist, one of them inside the lower right corner, and both do the
	// same.
	for (const char *button : {"chilun", "RightDown/chilun"})
		Bind(button, Always, [groups] { groups->OnClickChelunBtn(); });
	// Bound with OnClick instead of Bind, so the arrow has no kind.
	OnClick("IconsIncluded/Arrow", [strip] { strip->OnClickArrow(); });
}
