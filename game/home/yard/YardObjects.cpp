/*
 * Draws the state of the yard's objects from the player's data and binds their taps. Created binds
 * the doors of YardDoors and a few taps of its own; FirstFrame then brings everything up to date
 * once. After that Frame runs one entry of Updates at a time, so that the cost is spread over
 * several frames. The egg's picture, the artifact's red point, the tombstone and the billboard's
 * skin are not in that round and change only when their methods are called. Show, SetPicture and
 * SetBar do the drawing for most objects.
 */
#include "game/home/yard/YardObjects.h"

#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/IslandTime.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/death/Inheritance.h"
#include "game/fight/death/InheritancePanel.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/yard/Homecoming.h"
#include "game/home/yard/YardDoors.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/modes/forever_equipment/ArtifactShowModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/Ranking.h"
#include "game/modes/tournament/ExternePeakPVPBaseInfo.h"
#include "game/net/SensitiveWords.h"
#include "game/net/ServicesDataMethod.h"
#include "game/pets/house/PetHouseLevel.h"
#include "game/save/GameInfoData.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/tweens/SizeChanges.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/MapMove.h"
#include "tables/group_monster_def.h"
#include "tables/group_monster_gather.h"
#include "tables/home_test.h"
#include "tables/monster_def.h"

COMPONENT_NAME(YardObjects)

using namespace WorldRecords;
using HomeFunction::IsUnlocked;

namespace {

// Entries without a number follow the one before: Couplet is 3031, FestivalShop 3032 and TreeHint
// 3037. A line put in between would shift them to other texts.
enum {
	OwlIsAway = 1091,
	Kumquat = 3030,
	Couplet,
	FestivalShop,
	TreeName = 3036,
	TreeHint,
	AboutTheTree = 3218,
	Nobody = 4402
};
// Both are compared with >, so the egg appears from task 3 on, and the pets' house from task 6 on,
// or earlier for a player who already has something in it.
constexpr int LastTaskWithoutEgg = 2, LastTaskWithoutPets = 5;
constexpr int Places = 3; ///< on a board
constexpr double Hour = 3600;

HomeInvasionInfo &Invasion() { return *PlayerData::Me->homeInvasion; }
int MainTask() { return PlayerData::Me->mainTaskInfo->TaskID; }

/// The one who comes out of the egg; null when the tables do not know him.
const Sprite *TrialMonster(const CSV::home_test &stage) {
	// The same id column serves two tables: with fight type 0 it names a single monster, otherwise
	// a group.
	if (stage.fight_type() == 0) {
		auto *monster = CSV::monster_def::Get(stage.test_monster_id());
		return monster ? LoadSprite::GetUnitPicture(monster->res_id()) : nullptr;
	}
	auto *group = CSV::group_monster_gather::Get(stage.test_monster_id());
	if (!group) return nullptr;
	for (CSV::Ints line : {group->line_1_monster(), group->line_2_monster(), group->line_3_monster(),
	                       group->line_4_monster(), group->line_5_monster()}) {
		// Only the first entry of a line counts, and 0 there means that nobody stands in it. The
		// first line that passes this test decides the picture, even if its monster is then not
		// found.
		if (line.empty() || line[0] == 0) continue;
		auto *monster = CSV::group_monster_def::Get(line[0]);
		return monster ? LoadSprite::GetUnitPicture(monster->group_res_id()) : nullptr;
	}
	return nullptr;
}

/// How much of the wait for the next invasion is over.
float InvasionNearness() {
	int left = Truncate(HomeInvasionModule::GetNextInvationTime());
	double wait = Invasion().InvasionCDTime * Hour;
	// The result is 1 during an invasion, in the last second before it and when there is no wait,
	// which also keeps the division from a zero. With a wait of 10 hours and 9000 seconds left it
	// is (36000 - 9000) / 36000 = 0.75.
	return Invasion().InvasionIsHappen || left < 1 || wait <= 0 ? 1 : float((wait - left) / wait);
}

/// The best of the arena, as far as the game service has told.
std::vector<std::string> ArenaLeaders() {
	constexpr int ArenaRanks = 102;
	std::vector<std::string> names;
	// Before the ranks have been loaded there is no entry, and the list stays empty. Otherwise the
	// first three names are taken in the order of the list, with blocked words treated.
	if (auto *ranks = PlayerData::Me->LoadRankDic.Find(ArenaRanks))
		for (const Json &entry : (*ranks)->NowRankList.Elements())
			if (names.size() < Places) names.push_back(SensitiveWords::BlockSensitiveWords(entry["nickName"].AsText()));
	return names;
}

} // namespace

// One entry runs per frame, so with ten of them each object is refreshed every tenth frame, about
// six times a second at 60 frames. Anything that must react at once has to be called directly as
// well.
const YardObjects::Update YardObjects::Updates[] = {
    &YardObjects::SetInvasionCountdown, &YardObjects::UpdateOwl,
    &YardObjects::UpdateDefendState,    &YardObjects::UpdateHuts,
    &YardObjects::UpdateEggState,       &YardObjects::UpdateLostLand,
    &YardObjects::SetScienceRedState,   &YardObjects::UpdateNewFight,
    &YardObjects::UpdatePeakPVP,        &YardObjects::ShowTree,
};

void YardObjects::Created() {
	// The map can refuse a tap, and then the action is not run. The inner function holds its own
	// copy of the action, because the handler outlives Created.
	auto bind = [this](std::string_view path, std::function<void()> action) {
		OnClick(path, [action] {
			if (OpenMap::TakesTap()) action();
		});
	};
	for (const YardDoors::Door &door : YardDoors::All()) bind(door.path, door.open);
	bind("Tree", [this] { OnClickTree(); });
	bind("Billboard/Switch", [this] { OnClickBillboardSwitch(); });
	bind("Tombstone", [this] {
		At("Tombstone/RedPoint")->Show(false);
		Open<Dead::InheritancePanel>();
	});
	// Ranks may arrive after the board was first drawn. The number passed in is ignored, so the
	// board is redrawn for whichever list has come.
	RankLists::loaded->Add(*this, [this](int) { InitPVPRank(); });
}

void YardObjects::FirstFrame() {
	// Without this full round the last objects in the table would keep their initial look for
	// several frames.
	for (Update update : Updates) (this->*update)();
	UpdateEggImage();
	SetArtifactRedPoint();
	InitPVPRank();
	InitBillboardSkin();
	const Dead::Inheritance &left = *GameInfoData::Me->Inheritance;
	ShowDeadTombstone(left.IsEnable && !left.inheritanceDatas.empty());
	// Half transparent while the game is locked and the first scene is not yet passed. This is
	// tested once here and not in the round of updates.
	if (!IsUnlocked(HomeFunction::TileGame) && !IsPassed(MapIds::FirstScene))
		Find<Image>("ThreeConsumer")->color.a = 0.5f;
	At("Visitors/AdOwl/Bubble")->Add<SizeChanges>()->Init({-1, 1, 1}, {-0.5f, 0.5f, 0}, 1, 0);
}

void YardObjects::Frame() {
	(this->*Updates[nextUpdate])();
	// Wraps to 0 after the last entry, so the index stays valid for the table.
	nextUpdate = (nextUpdate + 1) % std::size(Updates);
	peakPVPTimer += Clock::Step();
	if (peakPVPTimer < 1) return;
	// Hands over the time that has really passed and starts again at 0: if the timer stands at
	// 1.02, then 1.02 is passed on and nothing is lost. The early return above also limits the
	// check below to about once a second.
	PeakPVP::ExternePeakPVPBaseInfo::RequstServerData(std::exchange(peakPVPTimer, 0));
	// The flag is set only once the arena's list is found to be foreign, since the right side is
	// not evaluated before that. From then on this panel does not ask again.
	if (Ranking::IsForeign(Ranking::Of(RankLists::Arena)) && !std::exchange(hasAskedForNames, true))
		ServicesDataMethod::GetRankList(RankLists::Arena);
}

void YardObjects::Show(const std::string &object, bool isThere, bool hasNews) {
	At(object)->Show(isThere);
	At(object + "/RedPoint")->Show(hasNews);
}

void YardObjects::SetPicture(std::string_view object, const Sprite *sprite) {
	// Without a sprite the object keeps its former picture and size.
	if (!sprite) return;
	auto image = Find<Image>(object);
	image->sprite = sprite;
	image->NativeSize();
}

// An empty text hides the bar, which is how callers say that there is nothing to count.
void YardObjects::SetBar(const std::string &object, float share, std::string text) {
	At(object + "/Slider")->Show(!text.empty());
	Find<Image>(object + "/Slider/Image")->fill.amount = share;
	SetText(object + "/Slider/Text", std::move(text));
}

// The invasion

void YardObjects::SetInvasionCountdown() {
	// The countdown is a child of this panel's parent, so it is looked up from there and not with
	// At.
	auto countdown = node->Parent()->Find<Text>("InvasionCountdown");
	countdown->node->Show(Progress().IsCleanTower && Invasion().InvasionIsHappen);
	if (!countdown->node->Shown()) return;
	// HappenTime is text on the world's clock, and ContinueTime is in hours. A start at 10000 and
	// 2 hours give an end of 17200, so at world time 16000 there are 1200 seconds left.
	double end = ReadDouble(Invasion().HappenTime).value_or(0) + Invasion().ContinueTime * Hour;
	countdown->text = IslandTime(Truncate(end - double(PlayerData::GetWorldInfo()->TheWorldTimeLong)));
}

void YardObjects::UpdateDefendState() {
	constexpr int Found = 2, Manned = 3; // pictures of the tower
	const HomeInvasionInfo &invasion = Invasion();
	bool isManned = Progress().IsCleanTower;
	// The saved TowerState picks the picture until IsLookPlot is set; after that only IsCleanTower
	// decides between the last two.
	int state = !invasion.IsLookPlot ? invasion.TowerState : isManned ? Manned : Found;
	SetPicture("Defend", LoadSprite::GetCommen(Format("TowerState_{0}", state)));
	float nearness = isManned ? InvasionNearness() : 0;
	// Truncated, not rounded: 0.996 reads 99%, so 100% does not appear before the wait is over.
	SetBar("Defend", nearness, isManned ? Format("{0}%", Truncate(nearness * 100)) : "");
	// With the tower manned, the red point means that the bar is full. Before that, it means that
	// the tower is built and waits for the first tap.
	Show("Defend", isManned || invasion.IsShowEntrance,
	     isManned ? nearness >= 1 : invasion.IsLookPlot && invasion.TowerIsBuild);
}

void YardObjects::UpdateEggImage() {
	const EggsInfo &egg = *PlayerData::Me->HomeEggsInfo;
	auto *stage = CSV::home_test::Find(egg.StateID);
	At("Egg")->Show(stage && MainTask() > LastTaskWithoutEgg);
	if (!stage) return;
	// The monster takes the egg's place between the end of the wait and its defeat, provided that
	// the stage has one. At other times the stage's own picture is shown.
	bool hasHatched = egg.IsFinishWait && !egg.IsKillMonster && stage->test_monster_id() != 0;
	SetPicture("Egg", hasHatched ? TrialMonster(*stage) : LoadSprite::GetHomeTest(stage->res_id()));
	At("Egg/Name")->Show(!hasHatched); // no beast is an egg
}

void YardObjects::UpdateEggState() {
	EggsInfo &egg = *PlayerData::Me->HomeEggsInfo;
	// The bar is hidden first, so each early return below leaves it hidden and only a running wait
	// brings it back.
	SetBar("Egg", 0, "");
	if (!CSV::home_test::Find(egg.StateID)) return Show("Egg", false, false);
	bool isThere = MainTask() > LastTaskWithoutEgg;
	// Without the material no wait is running, and the red point asks for it. Once the wait is
	// marked as finished there is neither bar nor point.
	if (!egg.IsGiveMaterial || egg.IsFinishWait) return Show("Egg", isThere, !egg.IsGiveMaterial);
	double left = YardDoors::EggWaitLeft(), wait = HomeInvasionModule::GetHomeTestWaitTime(egg.StateID) * Hour;
	// With a wait of 7200 seconds and 1800 left the bar stands at 0.75. A wait of 0 would divide
	// by zero and is left out.
	if (left >= 0 && wait > 0) SetBar("Egg", float((wait - left) / wait), Countdown(left));
	// A negative rest means that the time is up although IsFinishWait is not set yet, so the red
	// point calls for a tap.
	Show("Egg", isThere, left < 0);
}

// Huts, gates and boards

void YardObjects::UpdateOwl() {
	bool isHere = PlayerData::Me->ThisAdvertisementInfo->IsShowOwl;
	At("Owl/Icon")->Show(isHere);
	At("Owl/Text")->Show(!isHere);
	SetText("Owl/Text", isHere ? "" : Word(OwlIsAway) + "\n" + Countdown(AdvertisementModule::GetResidualsTime()));
}

void YardObjects::UpdateHuts() {
	Show("HandyMan", IsUnlocked(HomeFunction::Handymen), HandyManModule::IsNeedRedPoint());
	// The house is only ever switched on here. When neither condition holds, its visibility is
	// left as it was.
	if (MainTask() > LastTaskWithoutPets || !PlayerData::GetPetHouse().empty()) At("PetHouse")->Show(true);
	At("PetHouse/RedPoint")->Show(Progress().PetHouseIsUnLock && PetHouseLevel::PetHouseHaveReward());
}

void YardObjects::UpdateLostLand() {
	const LostLandInfo &land = *PlayerData::Me->ThisLostLandInfo;
	// One of the three signs is enough. Being idle then sets the red point and swaps the running
	// sign for the name.
	bool isIdle = land.IsEndExplore || land.IsFinishExplore || LostLandModule::IsFinishExplor();
	Show("LostLand", IsUnlocked(HomeFunction::LostLand), isIdle);
	At("LostLand/Name")->Show(isIdle);
	At("LostLand/Running")->Show(!isIdle);
}

void YardObjects::SetScienceRedState() {
	const TechnologySystem &city = *GameInfoData::Me->technologySystem;
	// Besides other news, the red point appears on each day on which the shop has not been looked
	// at, as LookShopDay then differs from today.
	Show("ScienceCity", city.IsLookOpenHlot,
	     ScienceCityModule::HasNews() || city.LookShopDay != TimeFormat::GetNowDay());
}

void YardObjects::UpdateNewFight() {
	const NewFightTowerSystem &tower = GameInfoData::Me->newFightTypeSystem->towerSystem;
	Show("NewFight", tower.IsOpen, tower.HangUpTime == 0);
}

void YardObjects::SetArtifactRedPoint() {
	Show("ArtifactShow", IsUnlocked(HomeFunction::ArtifactShow), ArtifactShowModule::IsShowRedPoint());
}

void YardObjects::ShowDeadTombstone(bool isShow) {
	// Passing false changes nothing; the red point goes away when the tombstone is tapped.
	if (isShow) At("Tombstone/RedPoint")->Show(true);
}

void YardObjects::UpdatePeakPVP() {
	using Tournament = PeakPVP::ExternePeakPVPBaseInfo;
	Tournament::OnUpdate();
	std::vector<std::string> names = Tournament::GetRankInfo();
	// Fills up with empty names or cuts the surplus, so that the loop can read three entries and
	// an empty place clears its old text.
	names.resize(Places);
	for (int i = 0; i < Places; i++)
		PanelUtil::SetTextWithEllipsis_OneLine(Find<Text>(Format("PeakPVP/{0}", i)), names[i]);
	std::string state = Tournament::GetStateInfo();
	At("PeakPVP/State")->Show(!state.empty());
	SetText("PeakPVP/State", state);
}

/// The names on the arena's billboard.
void YardObjects::InitPVPRank() {
	constexpr int LongestName = 10;
	std::vector<std::string> names = ArenaLeaders();
	// The nodes of this board count from 1, those of the tournament's board from 0. Places without
	// a name show the word for nobody.
	for (int i = 0; i < Places; i++)
		SetText(Format("Billboard/{0}", i + 1),
		        i < int(names.size()) ? Util::LimitCharacterLength(names[i], LongestName) : Word(Nobody));
}

// The Spring Festival

void YardObjects::InitBillboardSkin() {
	auto &festival = *SpringFestival::SpringFestivalData::Instance;
	SetPicture("Billboard", LoadSprite::GetCommen(Format("Billboard_{0}", festival.BillboardSkinID)));
	At("Billboard/Switch")->Show(festival.IsPasted(0));
}

void YardObjects::OnClickBillboardSwitch() {
	// A reference, so the choice is written to the festival's data and InitBillboardSkin reads it
	// back. Skin 1 becomes 2, and any other value becomes 1.
	int &skin = SpringFestival::SpringFestivalData::Instance->BillboardSkinID;
	skin = skin == 1 ? 2 : 1;
	InitBillboardSkin();
}

void YardObjects::ShowTree() {
	SetText("Tree/Name", Word(TreeName));
	SetText("Tree/Hint", Word(TreeHint));
	SetText("Tree/Menu/Kumquat/Text", Word(Kumquat));
	SetText("Tree/Menu/Couplet/Text", Word(Couplet));
	SetText("Tree/Menu/Shop/Text", Word(FestivalShop));
	// The red point stays until the first tap on the tree sets IsShowHint.
	Show("Tree", SpringFestival::SpringFestivalData::IsOpen(),
	     !SpringFestival::SpringFestivalData::Instance->IsShowHint);
}

void YardObjects::OnClickTree() {
	NodeRef menu = At("Tree/Menu");
	menu->Show(!menu->Shown());
	if (menu->Shown()) { // it may lie above the screen, or behind the main screen's buttons
		// The menu's position is converted to canvas units, and the whole yard is shifted the
		// opposite way to bring the menu towards the canvas origin. From (100, 0) with the menu at
		// (300, 400) the wanted place is (-200, -400), which Covering may still adjust.
		Vec2 place = Canvas::FromScreen(Canvas::ToScreen(menu->WorldPos()));
		node->SetLocalPos(MapMove::Covering(*node, Vec2(node->LocalPos()) - place));
		node->Get<MapMove>()->SetOldPosition();
	}
	// Sets the flag and tests its former value in one step, so the explanation opens on the first
	// tap only. The red point is hidden directly, without waiting for ShowTree's turn.
	if (std::exchange(SpringFestival::SpringFestivalData::Instance->IsShowHint, true)) return;
	At("Tree/RedPoint")->Show(false);
	if (auto hint = Open<SmallHintPanel>())
		hint->Init_2(Word(Words::Note), Word(AboutTheTree), Word(Words::Confirm), "", {});
}
