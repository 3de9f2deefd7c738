/*
 * Leads from a new, loaded or revived game to an open map with everything around it running. The
 * work is a table of steps: each row says which games it is for, what to do and why. Enter goes
 * through it from top to bottom and skips the rows that are not for this game. The steps hand
 * nothing to each other directly but work on the shared save and on the open panels, so the order
 * of the rows is part of the logic. What a step may change but a later one still needs as it was
 * is put into Left beforehand.
 */
#include "game/world/entry/EnterGameModule.h"

#include "engine/base/Random.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "game/app/MainApp.h"
#include "game/fight/death/Inheritance.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/SleepPanel.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/login/channels/Channels.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/expedition/causeway/CausewayVisit.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapMainPanel.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/remademap/MapMaster.h"
#include "game/modes/remademap/MapStores.h"
#include "game/modes/volcanic_island/VolcanicIslandMapPanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/pets/PetLeaving.h"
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
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "game/units/hero/BuffModule.h"
#include "game/world/MapIds.h"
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
#include "game/world/worldmap/WorldMapPanel.h"
#include "tables/Boss_of_World_def.h"
#include "tables/instance_def.h"

using RemakeMap::MapType;
using WorldRecords::Progress;

namespace {

/// How the game was left.
struct Left {
	MapType island; ///< who was on the other one steps over at the end
	// CorrectPlace and ResumeGuide judge by this and not by `Progress().GuideID`, which MoveGuide
	// may have changed before them.
	int guide;      ///< the step of the tutorial, also when it has moved since
};

// The first steps

void InitAdverts() {
	MainApp::Me->AddAdComponent();
	if (FileSaveData::Me->Platform == "VIVO") MobShareSDKModule::Init();
	AdManager::InitAD();
}

void AskHonorForLostOrders() {
	// The name of the platform alone is not enough, since its service object may not be there.
	if (FileSaveData::Me->Platform == "HONOR" && Android_Honor::Me) Android_Honor::Me->CheckLoseOrder();
}

void BeginWeather() {
	WeatherMoudle::InitSeason();
	WeatherMoudle::UpdateWeather();
	WeatherMoudle::GetTempIn();
	WeatherMoudle::GetTempOut();
	WeatherMoudle::FullMoonTime();
}

void CloseOffers() {
	// Steps are guarded one by one, so the main screen of the step before may have failed to open;
	// then there is nothing to close.
	if (!MainPanel::Me) return;
	// Cleared along with the panels that are closed below, whose Screen settings mark them as
	// offers.
	MainPanel::Me->isShowRecommend = false;
	LoadPanel::CloseAll(&Screen::isOffer);
}

void GiveName() {
	std::string &name = PlayerData::GetHero()->Name;
	// `name` refers to the save itself, so the new name lands there. The letters may become 417,
	// for example; a name without them stays as it is.
	name = Replace(name, "SVR", AsText(Random::Range(100, 1000)));
}

// The map

void CorrectPlace(const Left &left) {
	// Step 10 itself still belongs to the first scene; from step 11 on his place is left as it
	// was.
	constexpr int LastStepOnFirstScene = 10;
	HeroMoveState &place = PlayerData::GetHero()->MoveState;
	const HomeInvasionInfo &invasion = *PlayerData::Me->homeInvasion;
	// All three places are set together, so that no journey from or to somewhere else is left
	// over.
	if (left.guide <= LastStepOnFirstScene && place.MapID != MapIds::FirstScene)
		place.MapID = place.StartPlaceID = place.DestinationID = MapIds::FirstScene;
	// Chooses between the two versions of the home. If `invasion.MapID` is 0, he gets the plain
	// one in any case. Otherwise one of three signs is enough for the invaded one: he was there
	// already, the invasion is happening, or its state is 1. So a hero saved at home wakes up in
	// the invaded one if an invasion has begun meanwhile, and one saved in the invaded home
	// returns to the plain one when `invasion.MapID` has gone back to 0.
	if (HeroMoveState::IsHome(place.MapID))
		place.MapID = invasion.MapID && (place.MapID == MapIds::InvadedHome || invasion.InvasionIsHappen ||
		                                 invasion.InvasionState == 1)
		                  ? MapIds::InvadedHome
		                  : MapIds::Home;
	// Without a bed he cannot be asleep; OpenHisMap would otherwise look for a building with the
	// id 0 to show him sleeping in.
	if (PlayerData::GetHero()->heroState.bedID == 0) PlayerData::GetHero()->heroState.IsSleep = false;
}

/// Only at home there is a bed; and who is nowhere finds himself there.
void OpenHisMap() {
	HeroInfo &hero = *PlayerData::GetHero();
	// A reference, so the correction below changes the save and not just the map that is opened.
	int &map = hero.MoveState.MapID;
	// Survival maps have their own panels and are done here; neither the correction of unknown
	// maps nor the rules about sleep below touch them.
	if (hero.MoveState.OnSurvivalMap()) {
		if (auto panel = Open<NewMap_2::NewSceneMapPanel>()) panel->Init(map, false);
		Open<NewMap_2::OutMapMainPanel>();
		return NewMap_2::OutMapEventSettlePanel::GoOn();
	}
	// Four maps are known by name: the world map, the volcano and the two versions of the home.
	// Any other has to be a row of instance_def, or he is sent home.
	bool isPlace = map == MapIds::WorldMap || map == MapIds::Volcano || HeroMoveState::IsHome(map);
	if (!isPlace && !CSV::instance_def::Find(map)) map = MapIds::Home;
	switch (map) {
	case MapIds::WorldMap:
		// A hero without health keeps the state he was saved in.
		if (hero.Hp > 0) Hero::SetMoveState(); // something on the way may have halted him when the game ended
		Open<WorldMapPanel>();
		// Opened after the world map, so that the chapter's scene lies above it.
		if (hero.MoveState.state == PlayerState::ChapterScenario) {
			if (auto panel = Open<ChapterScenarioPanel>()) panel->Init(ChapterOpening::Next());
		}
		break;
	case MapIds::InvadedHome: Open<HomePanel>(); break;
	case MapIds::Home: Open<HomeFunctionPanel>(); break;
	case MapIds::Volcano: Open<VolcanicIslandMapPanel>(); break;
	// What is left here is a row of instance_def, as unknown maps were replaced above.
	default: Open<SceneMapPanel>();
	}
	// Both versions of the home count, so a sleeper goes on sleeping through an invasion; anywhere
	// else the flag is cleared in the save.
	if (!HeroMoveState::IsHome(map)) hero.heroState.IsSleep = false;
	if (!hero.heroState.IsSleep) return;
	// `bedID` is not 0 here after CorrectPlace has run, which wakes up a hero without a bed.
	if (auto panel = Open<SleepPanel>()) panel->Init(BuildGenerate::GetFunctionBuild(hero.heroState.bedID));
}

void ResumeGuide(const Left &left) {
	const GuideRange &part = GuideRange::For(left.guide);
	// A part need not have anything to resume, and the one found may end before this step; in both
	// cases the tutorial is left alone.
	if (part.resume && left.guide <= part.last) part.resume();
}

void OpenFirstScene() {
	HeroMoveState &place = PlayerData::GetHero()->MoveState;
	// A new game's counterpart to CorrectPlace, which is a step for old games only.
	place.MapID = place.StartPlaceID = place.DestinationID = MapIds::FirstScene;
	Open<SceneMapPanel>();
	// Has to be set before the panel is asked to start the tutorial on the next line.
	Progress().GuideID = -1;
	if (auto panel = Open<GuidePanel>()) panel->InitStartGuideID();
}

// Other steps

void GetBossRanks() {
	// If the table has no such row, no ranks are asked for.
	if (auto *boss = CSV::Boss_of_World_def::Get(1)) ServicesDataMethod::GetRankList(boss->rank_list_id());
}

void OfferToShare() {
	// The invaded home has another id, so nobody is asked to share during an invasion. ResumeGuide
	// is an earlier step, so a tutorial that goes on has its panel by now.
	if (PlayerData::GetHero()->MoveState.MapID == MapIds::Home && !GuidePanel::Me)
		ShareMoudel::ShowPropupUI(2, 0, 0, 0);
}

void NeedNoCorrections() {
	// The corrections that these marks belong to are for old games, and this one will be an old
	// game the next time it is loaded. The marks keep it from being taken for a save that still
	// needs them.
	EquipManager::Me().SetIsCheck(true);
	PlayerData::Me->eventHappenTimes->ChapterIIReset = true;
	Progress().ResetGuideTimes = 1;
}

// The list

/// Which games a step is for.
enum Games : unsigned { New = 1, Loaded = 2, Revived = 4, Old = Loaded | Revived, All = New | Old };

// One row of the table below. Exactly one of the two function pointers is set, depending on the
// constructor, and Enter calls that one.
struct Step {
	// A mask of Games bits. It is a plain unsigned because `New | Loaded` gives a number and not a
	// Games value.
	unsigned games;
	void (*rule)() = nullptr;
	// For steps that must know how the game was left. A new game has nothing to tell here, so such
	// a step belongs into rows for old games.
	void (*ruleOfLeft)(const Left &left) = nullptr;
	const char *why; ///< also tells in the log which one has failed

	// The two constructors differ in the signature of the rule alone, so a row simply names a
	// function or a lambda without captures, and the matching field is filled. Lambdas with
	// captures do not turn into function pointers and cannot stand in the table.
	constexpr Step(unsigned games, void (*rule)(), const char *why) : games(games), rule(rule), why(why) {}
	constexpr Step(unsigned games, void (*rule)(const Left &), const char *why)
	    : games(games), ruleOfLeft(rule), why(why) {}
};

using Game = EnterGameModule;

/// From top to bottom. Each paragraph needs those above it. Within one, a step that needs an earlier one says so; the
/// others could change places, and only the seeds of plays would lead elsewhere.
constexpr Step Steps[] = {
    {All, InitAdverts, "adverts, which any screen may offer"},
    {All, [] { GameInfoData::Me->Inheritance->TakeOver(); }, "boxes of a hero who was given up"},
    {Old, AskHonorForLostOrders, "its store knows of paid goods that never came"},

    // The world, before its clock runs and the main screen shows it
    {Old, Game::CheckWeatherAndSeason, "saves whose weather or season has left the tables"},
    {Old, PlayerTipsModule::Mend, "saves without the altar's offering and turtles, or with unknown ones"},
    {New, Monster::MonsterGrow, "herds"},
    {New, Game::InitTaskDic, "achievements, before anything counts for them"},
    {New, BuildGenerate::InitFunctionBuild, "the home's buildings"},
    {New, BeginWeather, "season, weather, temperatures and moon"},
    {New, HomeInvasionModule::InitInvasion, "the wait for the first invasion"},
    {All, [] { TimeSchedule::Me->TimeStartRun(); }, "the world's clock, once there is a world"},
    {Loaded, BuffModule::GoOnAfterStart, "needs the clock; what hunger, cold and wounds cost him every hour"},
    {New, PlayerTipsModule::InitSummonMaterialNum, "the altar's offering"},
    {New, PlayerTipsModule::UpdateTurtlesInfo, "needs the offering: a turtle talks of it"},
    {New, Game::InitExplorationSchedule, "the pocket watch"},
    {Revived, [] { PlayerData::GetHero()->pet = Pet(); }, "a copy of one that is at home, which must not be taken in"},
    {Old, [] { PetData::RecyclingPet(); }, "needs the last one; saves with pets that live outside the pet house"},
    {New, MailSystem::MailBoxSystem::Init, "letters that wait; a loaded game has looked for them"},
    {All, [] { Open<MainPanel>(); }, "needs all of these, and lies below the map"},
    {New, CloseOffers, "a new player is offered nothing yet"},

    // Where the hero is, before his map opens
    {Old, GiveName, "SVR in a name that nobody has chosen becomes a number"},
    {Old, Game::MoveGuide, "saves of the first versions, whose tutorial had fewer steps"},
    {Old, CorrectPlace, "an invasion may have begun or ended, and the tutorial's first steps need the first scene"},
    {Old, Game::BringGoldHome, "saves with gold in the bags of expeditions"},
    {Old, Game::UpdateNewMapData,
     "needs place and gold: who has been on the winter island for a day leaves it, and its bag"},
    {Old, Game::SendSurplusGuardsHome, "saves with more guards than any map of the invasion now has places for"},
    {Old, PetLeaving::UpdateDuties, "needs the last one; guards are copies, which a save parts from their pets"},
    {Old, OpenHisMap, "needs all of these"},

    // What the account owns
    {New, ShopModule::InitShopInfo, "the first offer for a limited time"},
    {All, Game::InitAduio, "music and the weather"},
    {New, Game::DeleteShop, "before the delivery, so that nothing is given that is taken back"},
    {All, Game::InitPurchaseDrop, "what was bought in another game, or on another device"},
    {New, Game::InitAchievementReward, "what other heroes reached"},
    {New, [] { Game::InitialSupplies(PlayerData::GetHero()->ID); }, "what his role brings along"},
    {All, Game::InitGiftPack, "packages, as the drops above"},
    {New, [] { PlayerData::Me->ThisAdvertisementInfo->OwlStartTime = "0"; }, "the owl has not come yet"},
    {New, GetBossRanks, "for the world boss"},
    {Old, ResumeGuide, "needs the map, into which the tutorial points"},
    {Old, Game::InitTaskDic, "achievements that are newer than the save"},
    {Old, Monster::ResetMonsterPosition, "saves whose herds have other places in the tables now"},
    {Old, AdvertisementModule::HandOutChapter2AttribReward, "saves from before this bonus, of who has earned it"},
    {Old, Game::RecordScores, "the rank lists of artifacts and of the crypt"},
    {Old, Game::DeleteShop, "what the service no longer lists"},
    {Old, Game::GetMissOrder, "paid goods that never came"},
    {Old, Game::FindOrder, "the last order, if it has no answer yet"},
    {All, Game::GetStartReward, "a daily gift of the store's game centre"},

    // Tasks and helpers
    {All, TaskbarModule::InitMainTask, "the story goes on where it was, also when its table has changed"},
    {Old, Game::ReplaceSoldCrate, "needs the main task; saves in which the crate was sold that it is about to open"},
    {Old, PetData::PetRestPetStar, "saves whose pets have fewer stars than their species"},
    {All, HandyManModule::InitTrial, "the handymen's trial, which begins once"},
    {All, Game::ResetRoleList, "needs the purchases, some of which are roles"},
    {Old, Game::InitHamdyMan, "needs the main task; saves in which the first one never came"},
    {Old, Game::RecylingAllHomeUnit, "saves in which the home's defence was one list for all maps"},
    {All, Game::InitSideTask, "lists that are newer than the save, or whose conditions hold by now"},
    {All, [] { Warehouse::WarehouseSystem::Instance->Init(); },
     "needs the pets' stars, by which it takes in what is too much"},
    {Old, TaskbarModule::InitSideTask, "needs the side lists; what was interrupted goes on"},
    {All, [] { TimeSchedule::Me->BeginDate(); },
     "needs tasks and warehouse; what is new today, this week and this month"},
    {Old, OfferToShare, "needs the tutorial: not while it runs"},
    {All, [] { MapInfoModule::InitSceneTask(); }, "tasks of scenes that are newer than the save"},
    {Old, CausewayVisit::End, "needs the tasks; saves of who has left the causeway without his things"},
    {All, [] { TalkingDataMoudle::GameEventMonitor("开始进入存档"); }, "tells what the player has by now"},
    {All, ServicesDataMethod::reportPlayerInfo, "how long he has survived"},
    {Old, PetData::ClearPetErrorData, "saves with pets without a species, also from the causeway"},
    {New | Loaded, [] { ServicesDataMethod::GetRankList(102); }, "not after each death"},
    {Loaded, ServicesDataMethod::ZipFileToUp,
     "a game that lies open on another device must not take itself for the newest"},
    {New, ServicesDataMethod::BackUpSoon, "the same, once it has been saved"},
    {Old, Game::UpdateDayTask, "needs the new day's book; tasks that were unlocked since it began"},
    {Old, Game::UpdateWeekTask, "the same for the week's"},

    // Items, pets and limits
    {Old, Game::SetEquipAbrasion, "saves with equipment that lasts longer than the tables now say"},
    {Old, Game::MergeProp, "saves with curiosities or helpers' gear in several stacks"},
    {Old, Game::MendGrowingBells, "saves with bells that were sold as a material"},
    {Old, Game::CheckPetProjectionType, "saves with pets in line-ups that do not exist any more"},
    {All, [] { MonthCardManager::TrySetGetGiftTime(); }, "the day of the card's last gift"},
    {Old, ArmorModule::CorrectionData, "saves with armour or oil above their limits"},
    {Old, HandyManModule::CheckHamdyMan, "saves with handymen who have studied more than they can"},
    {Old, [] { GameInfoData::Me->recordModule.Init(); }, "the log forgets what is out of date"},
    {Old, [] { TimeSchedule::Me->CheckPet(); }, "saves with pets without an id of their own"},
    {Old, [] { MonthCardManager::CheckCard(); }, "the month card may have run out"},
    {Old, [] { PetRecords::Me->SyncPetData(); }, "saves from before there was a history of pets"},
    {Old, Hero::InitPropChangeAttrib, "needs the map: which meals count there"},
    {Old, [] { EquipManager::Me().CheckEquip(); }, "saves from before each map had its own set of equipment"},
    {Old, [] { StrengthenMoudle::CorrectStrengthenAndAdvanced(2); }, "saves with pets' strength above its limits"},
    {All, Game::ReadCurrency, "balances of the last login"},
    {Old, PetData::DeleteNewMapPet,
     "needs the history, which may know them; saves with pets that belong on exploration maps"},

    // The end
    {Old, Game::ChapterIIReset, "saves from before chapter 2 was told anew"},
    {Old, Game::SpareFromFogShape, "saves between the last blow of the shape in the fog and the defeat"},
    {Old, [] { TimeSchedule::Me->ClearObsoleteWords(); }, "saves with abilities that no weapon has any more"},
    {New, OpenFirstScene, "needs all that a scene shows"},
    {New, NeedNoCorrections, "what older saves are put right in once is right in a new one"},
};

// A new game passes no Left and gets an empty one. No step reads it then, because both rules that
// take a Left, CorrectPlace and ResumeGuide, are in rows for old games.
void Enter(Games game, const Left &left = {}) {
	for (const Step &step : Steps) {
		// Old is 2 | 4 = 6, so its rows run for Loaded (6 & 2 = 2) and for Revived (6 & 4 = 4),
		// but not for New (6 & 1 = 0). A row for `New | Loaded` has the mask 3 and is skipped
		// after a death, as 3 & 4 = 0.
		if (!(step.games & game)) continue;
		// Each step has a guard of its own, and its reason becomes part of the text by which a
		// failure can be found. A step must therefore not take for granted that those before it
		// succeeded, and should test what it needs from them, as CloseOffers does with the main
		// screen.
		Guarded(Format("entering a game ({0})", step.why), [&] { step.rule ? step.rule() : step.ruleOfLeft(left); });
	}
}

} // namespace

void EnterGameModule::CreateGame() { Enter(New); }

// With `getRankList` the game counts as loaded, without it as revived. Apart from the rank list
// this also decides about the other rows that are for one of the two, such as the upload of the
// save or the hero's pet.
void EnterGameModule::ContinueGame(bool getRankList) {
	// Has to be read before the switch on the next line, after which it would name the main world.
	const MapType island = RemakeMap::MapManager::GetMapType();
	RemakeMap::MapManager::SwichMapType(MapType::主线地图, 0); // what has come meanwhile belongs into this world
	// The tutorial's step is read here, before any rule runs, so that Left keeps it as it was.
	Enter(getRankList ? Loaded : Revived, {island, Progress().GuideID});
	// Comes after all steps, since they work on the main world. Who was on the remade map when he
	// left is taken back there; for anybody else the map opened by the steps stays.
	if (island == MapType::主线重做) RemakeMap::MapMaster::JumpMap(island, 1);
}
