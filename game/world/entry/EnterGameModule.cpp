#include "game/world/entry/EnterGameModule.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/MainApp.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/death/Inheritance.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/SleepPanel.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/items/DropModule.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/login/channels/Channels.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/expedition/causeway/CausewayVisit.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapMainPanel.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/handymen/ArmorMiningPanel.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/ScienceCityPanel.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/modes/remademap/MapMaster.h"
#include "game/modes/remademap/MapStores.h"
#include "game/modes/volcanic_island/VolcanicIslandMapPanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/shop/ShopModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdManager.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/sharing/MobShareSDKModule.h"
#include "game/shop/sharing/ShareMoudel.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuideRange.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/places/altar/PlayerTipsModule.h"
#include "game/world/places/chapters/ChapterOpening.h"
#include "game/world/places/chapters/ChapterScenarioPanel.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/SceneMapPanel.h"
#include "game/world/weather/WeatherMoudle.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "game/world/worldmap/WorldMapPanel.h"
#include "tables/Boss_of_World_def.h"
#include "tables/achievement_start_game_def.h"
#include "tables/instance_def.h"
#include "tables/role_start_data.h"

#include <algorithm>
#include <numeric>

static constexpr int WorldMap = 100, InvadedHome = 101, Home = 1000, FirstScene = 1001, VolcanicIsland = 2000;

using WorldRecords::Progress;

// Both ways

void EnterGameModule::InitAdverts() {
	MainApp::Me->AddAdComponent();
	if (FileSaveData::Me->Platform == "VIVO") MobShareSDKModule::Init();
	AdManager::InitAD();
}

// A new game

void EnterGameModule::CreateGame() {
	InitAdverts();
	GameInfoData::Me->Inheritance->TakeOver();

	Monster::MonsterGrow();
	InitTaskDic();
	BuildGenerate::InitFunctionBuild();
	WeatherMoudle::InitSeason();
	WeatherMoudle::UpdateWeather();
	WeatherMoudle::GetTempIn();
	WeatherMoudle::GetTempOut();
	WeatherMoudle::FullMoonTime();
	HomeInvasionModule::InitInvasion();
	TimeSchedule::Me->TimeStartRun();
	PlayerTipsModule::InitSummonMaterialNum();
	PlayerTipsModule::UpdateTurtlesInfo();
	InitExplorationSchedule();

	Open<MainPanel>();
	if (MainPanel::Me) {
		MainPanel::Me->isShowRecommend = false;
		LoadPanel::CloseAll(&Screen::isOffer);
	}

	ShopModule::InitShopInfo();
	InitAduio();
	DeleteShop();
	InitPurchaseDrop();
	InitAchievementReward();
	InitialSupplies(PlayerData::GetHero()->ID);
	InitGiftPack();
	PlayerData::Me->ThisAdvertisementInfo->OwlStartTime = "0";
	if (auto *boss = CSV::Boss_of_World_def::Get(1)) ServicesDataMethod::GetRankList(boss->rank_list_id());
	GetStartReward();
	TaskbarModule::InitMainTask();
	HandyManModule::InitTrial();
	ResetRoleList();
	InitSideTask();
	TimeSchedule::Me->BeginDate();
	TalkingDataMoudle::GameEventMonitor("开始进入存档");
	MapInfoModule::InitSceneTask();
	ServicesDataMethod::GetRankList(102);
	MonthCardManager::TrySetGetGiftTime();

	HeroMoveState &place = PlayerData::GetHero()->MoveState;
	place.MapID = place.StartPlaceID = place.DestinationID = FirstScene;
	Open<SceneMapPanel>();
	Progress().GuideID = -1;
	if (auto panel = Open<GuidePanel>()) panel->InitStartGuideID();

	Warehouse::WarehouseSystem::Instance->Init();
	ServicesDataMethod::reportPlayerInfo();
	// What older saves have to be put right in is right in a new one.
	EquipManager::Me().SetIsCheck(true);
	PlayerData::Me->eventHappenTimes->ChapterIIReset = true;
	Progress().ResetGuideTimes = 1;
}

/// The pocket watch stopped at a time at which no two of its hands lie on the same number.
void EnterGameModule::InitExplorationSchedule() {
	std::vector<int> numbers(12);
	std::iota(numbers.begin(), numbers.end(), 1);
	auto draw = [&] {
		auto number = numbers.begin() + Random::Range(0, int(numbers.size()));
		int drawn = *number;
		numbers.erase(number);
		return drawn;
	};
	int hour = Random::Range(1, 24);
	std::erase(numbers, hour > 12 ? hour - 12 : hour);
	Progress().PocketWatch_Hour = hour;
	Progress().PocketWatch_Minutes = draw() * 5;
	Progress().PocketWatch_Seconds = draw() * 5;
	Progress().Sunshine_Hour = Random::Range(8, 15);
}

void EnterGameModule::CountStartDay() {
	GameAchievement &reached = FileSaveData::Me->GAchievement;
	int today = TimeFormat::GetNowBeijingDayTime();
	if (TimeFormat::DaysSince(reached.LastStartDay, today) == 0) return;
	reached.Cumulative++;
	reached.LastStartDay = today;
}

/// What the player reached in other games helps this hero.
void EnterGameModule::InitAchievementReward() {
	CountStartDay();
	const GameAchievement &reached = FileSaveData::Me->GAchievement;
	const int counters[] = {reached.SurvivalDays, reached.OpenChapterNum, reached.KillAnimal, reached.Cumulative};
	auto &attributes = PlayerData::GetHero()->AchievementAddAttrib;
	for (auto &row : CSV::achievement_start_game_def::ms_table) {
		if (row.type() < 1 || row.type() > 4 || counters[row.type() - 1] < row.para_1()) continue;
		for (int i = 0; i < row.change_attribute_id().size(); i++) {
			std::string id = AsText(row.change_attribute_id()[i]);
			int value = row.change_attribute_value()[i];
			if (auto *sum = attributes.Find(id))
				*sum = AsText(ToFloat(*sum) + float(value));
			else
				attributes.Add(id, AsText(value));
		}
		DropModule::AddDropProp(row.award_type(), row.award_id(), row.award_num(), 1, false, DropPropWay::其他);
	}
}

void EnterGameModule::InitialSupplies(int HeroID) {
	auto *row = CSV::role_start_data::Get(HeroID);
	if (!row) return;
	for (int i = 0; i < row->item_type().size(); i++)
		if (int type = row->item_type()[i])
			DropModule::AddDropProp(type, row->item_id()[i], row->item_num()[i], DropPropWay::其他);
}

// A game that goes on

void EnterGameModule::ContinueGame(bool getRankList) {
	using namespace RemakeMap;
	// Who is on the other island steps over at the end. What has come meanwhile belongs into this world.
	const MapType lastSeen = MapManager::GetMapType();
	MapManager::SwichMapType(MapType::主线地图, 0);
	InitAdverts();
	GameInfoData::Me->Inheritance->TakeOver();
	if (FileSaveData::Me->Platform == "HONOR" && Android_Honor::Me) Android_Honor::Me->CheckLoseOrder();
	CheckWeatherAndSeason();
	PlayerTipsModule::Mend();
	TimeSchedule::Me->TimeStartRun();
	// Only an older save brings a pet here that lives nowhere else. After a death it is a copy of one that is at home.
	if (!getRankList) PlayerData::GetHero()->pet = Pet();
	PetData::RecyclingPet(getRankList);
	Open<MainPanel>();

	const int guide = Progress().GuideID;
	PlayerData::GetHero()->Name = Replace(PlayerData::GetHero()->Name, "SVR", AsText(Random::Range(100, 1000)));
	MoveGuide();
	CorrectPlace(guide);
	BringGoldHome();
	UpdateNewMapData();
	SendSurplusGuardsHome();
	OpenMap();
	InitAduio();
	InitPurchaseDrop();
	InitGiftPack();
	ResumeGuide(guide);

	InitTaskDic();
	Monster::ResetMonsterPosition();
	AdvertisementModule::HandOutChapter2AttribReward();
	RecordScores();
	DeleteShop();
	GetMissOrder();
	FindOrder();
	GetStartReward();
	TaskbarModule::InitMainTask();
	ReplaceSoldCrate();
	PetData::PetRestPetStar();
	HandyManModule::InitTrial();
	ResetRoleList();
	InitHamdyMan();
	RecylingAllHomeUnit();
	InitSideTask();
	Warehouse::WarehouseSystem::Instance->Init();
	TaskbarModule::InitSideTask();
	TimeSchedule::Me->BeginDate();
	if (PlayerData::GetHero()->MoveState.MapID == Home && !GuidePanel::Me) ShareMoudel::ShowPropupUI(2, 0, 0, 0);

	MapInfoModule::InitSceneTask();
	CausewayVisit::End();
	TalkingDataMoudle::GameEventMonitor("开始进入存档");
	ServicesDataMethod::reportPlayerInfo();
	PetData::ClearPetErrorData();
	if (getRankList) ServicesDataMethod::GetRankList(102);

	UpdateDayTask();
	UpdateWeekTask();
	SetEquipAbrasion();
	MergeProp();
	MendGrowingBells();
	CheckPetProjectionType();
	MonthCardManager::TrySetGetGiftTime();
	ArmorModule::CorrectionData();
	HandyManModule::CheckHamdyMan();
	GameInfoData::Me->recordModule.Init();
	TimeSchedule::Me->CheckPet();
	MonthCardManager::CheckCard();
	PetRecords::Me->SyncPetData();
	Hero::InitPropChangeAttrib();
	EquipManager::Me().CheckEquip();
	StrengthenMoudle::CorrectStrengthenAndAdvanced(2);
	ReadCurrency();
	PetData::DeleteNewMapPet();
	ChapterIIReset();
	SpareFromFogShape();
	TimeSchedule::Me->ClearObsoleteWords();
	if (lastSeen == MapType::主线重做) MapMaster::JumpMap(lastSeen, 1);
}

/// The tutorial has grown steps since the first versions.
void EnterGameModule::MoveGuide() {
	if (Progress().ResetGuideTimes == 1) return;
	Progress().ResetGuideTimes = 1;
	int &step = Progress().GuideID;
	if (step >= 44 && step <= 48)
		step = 49;
	else if (step >= 41 && step <= 43)
		step += 4;
	else if (step >= 4 && step <= 40)
		step += 2;
}

void EnterGameModule::CorrectPlace(int guide) {
	constexpr int LastStepOnFirstScene = 10;
	HeroMoveState &place = PlayerData::GetHero()->MoveState;
	const HomeInvasionInfo &invasion = *PlayerData::Me->homeInvasion;
	if (guide <= LastStepOnFirstScene && place.MapID != FirstScene)
		place.MapID = place.StartPlaceID = place.DestinationID = FirstScene;
	if (HeroMoveState::IsHome(place.MapID))
		place.MapID =
		    invasion.MapID && (place.MapID == InvadedHome || invasion.InvasionIsHappen || invasion.InvasionState == 1)
		        ? InvadedHome
		        : Home;
	if (PlayerData::GetHero()->heroState.bedID == 0) PlayerData::GetHero()->heroState.IsSleep = false;
}

/// The screen of the map on which the hero is. Only at home there is a bed; and who is nowhere finds himself there.
void EnterGameModule::OpenMap() {
	HeroInfo &hero = *PlayerData::GetHero();
	int &map = hero.MoveState.MapID;
	if (hero.MoveState.OnSurvivalMap()) {
		if (auto panel = Open<NewMap_2::NewSceneMapPanel>()) panel->Init(map, false);
		Open<NewMap_2::OutMapMainPanel>();
		return NewMap_2::OutMapEventSettlePanel::GoOn();
	}
	bool isPlace = map == WorldMap || map == VolcanicIsland || HeroMoveState::IsHome(map);
	if (!isPlace && !CSV::instance_def::Find(map)) map = Home;
	switch (map) {
	case WorldMap:
		Open<WorldMapPanel>();
		if (hero.MoveState.state == PlayerState::ChapterScenario) {
			if (auto panel = Open<ChapterScenarioPanel>()) panel->Init(ChapterOpening::Next());
		}
		break;
	case InvadedHome: Open<HomePanel>(); break;
	case Home: Open<HomeFunctionPanel>(); break;
	case VolcanicIsland: Open<VolcanicIslandMapPanel>(); break;
	default: Open<SceneMapPanel>();
	}
	if (!HeroMoveState::IsHome(map)) hero.heroState.IsSleep = false;
	if (!hero.heroState.IsSleep) return;
	if (auto panel = Open<SleepPanel>()) panel->Init(BuildGenerate::GetFunctionBuild(hero.heroState.bedID));
}

/// Goes on with a tutorial that was interrupted. Those of some features begin again by themselves, when their screen
/// opens.
void EnterGameModule::ResumeGuide(int guide) {
	auto within = [guide](int first, int last) { return guide >= first && guide <= last; };
	auto open = [](void (GuidePanel::*begin)()) {
		Open<GuidePanel>();
		if (GuidePanel::Me) ((**GuidePanel::Me).*begin)();
	};
	if (guide <= GuideRange::MaxStartGuide) {
		open(&GuidePanel::InitStartGuideID);
	} else if (within(100, GuideRange::MaxHomeGuide)) {
		open(&GuidePanel::InitHomeGuideID);
	} else if (within(200, 299) && PlayerData::GetHero()->MoveState.MapID == Home) {
		if (!PlayerData::Me->ThisLostLandInfo->IsEndExplore) LostLandExplorePanel::Enter();
	} else if (within(300, 399)) {
		LoadPanel::AddPanel("ArtifactShowPanel");
	} else if (within(400, 499)) {
		LoadPanel::AddPanel("ForeverEquipMainPanel");
	} else if (within(500, 599) && !Progress().IsFinishMiningGuide) {
		Open<ScienceCityPanel>();
		Open<ArmorMiningPanel>();
	}
}

void EnterGameModule::RecordScores() {
	constexpr int Artifacts = 6, MonsterCrypt = 7;
	if (int stars = ArtifactModule::GetArtifactStart(); stars > 0)
		LeaderboardMoudle::RecordsScoreOfRow(Artifacts, stars);
	if (int level = PlayerData::Me->monsterCryptInfo->Lv; level > 0)
		LeaderboardMoudle::RecordsScoreOfRow(MonsterCrypt, level);
}
