/*
 * Runs the map of the invaded home: it draws what stands there, sends taps to the placing layer or
 * to a panel, and switches between arranging and fighting. Created sets up the components and the
 * records they need, and FirstFrame draws and either takes up a run that is still going or opens
 * the panel for placing. A start goes through BeginRun and then OpenInvasion, which hides the
 * standing lists and hands over to the view; CloseInvasion turns that back. Frame keeps the gauge,
 * the tutorial, the defenders and the offer to start up to date. Records are shared with the
 * rules, so Redraw has to follow a change to them.
 */
#include "game/home/invasion/HomePanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/SetLanguage.h"
#include "game/fight/encounters/FightAnimationPanel.h"
#include "game/home/MapLatticeData.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeBuildPlacePanel.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomeInvasionSkill.h"
#include "game/home/invasion/care/DefendBuildPanel.h"
#include "game/home/invasion/care/HomeReductionPanel.h"
#include "game/home/invasion/guards/HomePetInfoPanel.h"
#include "game/home/invasion/map/BirthPoints.h"
#include "game/home/invasion/map/HomeBuildPanel.h"
#include "game/home/invasion/map/InvasionView.h"
#include "game/home/invasion/map/UnitItems.h"
#include "game/home/invasion/placing/PlacingLayer.h"
#include "game/home/invasion/placing/PlacingPanel.h"
#include "game/home/invasion/results/InvasionSettlePanel.h"
#include "game/home/invasion/results/TaskChallengePanel.h"
#include "game/home/invasion/rules/HomeBuildModule.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/home/invasion/rules/HomeObstacles.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/home/invasion/units/bullets/BulletPool.h"
#include "game/items/sheet/PlayerHandPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/HintPlotType.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/ScreenFit.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/MonsterInfo.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapMove.h"
#include "game/world/scenes/widgets/MapWidgets.h"
#include "game/world/scenes/widgets/WidgetClicks.h"
#include "tables/instance_def.h"

#include <algorithm>

// The world's factor is 1 only while the placing layer is at None; in its other modes it is 0 and
// the world stands still.
COMPONENT_NAME(HomePanel)
SCREEN(HomePanel,
    .parts = {{"Image/BirthPoint/1/Guide", Screen::Guided},
              {"Image/OperationModel/VirtualList/ModelTrue", Screen::Guided}},
    .world = [] { return HomePanel::Me->Placing()->Now() == PlacingLayer::None ? 1.0f : 0.0f; }, .isMap = true,
    .isQuiet = true, .stays = true, .under = "PlayerHandPanel")

using namespace InvasionRecords;
using WorldRecords::Progress;

namespace {

// The names without a number count on from the one before: SeeBirthPoint is 106 and OpenList 107,
// NotNow is 3019 and AtTheGate 3020. One put in between would shift those after it.
enum Steps { DragTheMap = 105, SeeBirthPoint, OpenList, ConfirmModel = 110 };
enum { IsTaken = 344, DefendNow = 3018, NotNow, AtTheGate, OnlyUnhurt = 15902 };

bool IsTelling() { return LoadPanel::PanelIsActive(2, {"HintPlotPanel", "PlotPanel"}); }

/// By a dialog, or by another map such as the museum's.
bool IsCovered() { return LoadPanel::ExistenceOtherPanel("HomePanel") || Screen::AnyOpen(&Screen::hidesHealth); }

} // namespace

Ref<PlacingLayer> HomePanel::Placing() const { return placing; }

void HomePanel::Created() {
	Me = this; // what is added here asks for it
	picture = At("Image");
	MapLatticeData::SetMapCheckX(Truncate(picture->Size().x));
	MapLatticeData::SetMapCheckY(Truncate(picture->Size().y));
	// The free skills get their records before ResetBuildHp, since skills add to the life of the
	// defences.
	HomeInvasionSkill::LearnFreeOnes();
	PetData::GetHomePetProjection();
	DefendBuildModule::ResetBuildHp();
	HomeBuildModule::DropUnsound();
	HomeInvasionModule::HoldWaitForTutorial();
	assists = LevelAssists(Invasion().Lv);

	// ShowMap and Redraw reach for HomeObstacles::Me, so it has to be there before the first
	// frame.
	node->Add<HomeObstacles>();
	placing = picture->Add<PlacingLayer>();
	births = picture->Add<BirthPoints>();
	view = At("Image/InvasionList")->Add<InvasionView>();
	widgets = picture->Add<MapWidgets>();
	widgets->Begin(MapInfoModule::OnInvadedHome, Invasion().MapID, At("Image/WidgetList"), At("Image/WidgetItem"));
	BindButtons();
	SetLanguage::changed->Add(*this, [this] { ResetWidgetName(); });
}

void HomePanel::BindButtons() {
	OnClick("Image", [this] {
		if (IsClick) placing->OnClickHomeMap();
	});
	OnClick("FunctionBtn/Export", &HomePanel::GoHome);
	OnClick("Image/Function/Defend", &HomePanel::GoHome);
	OnClick("FunctionBtn/Start", &HomePanel::OnClickStartButton);
	OnClick("FunctionBtn/Reduction", [this] {
		if (!IsPaused() && !IsRunning() && AcceptsTap()) Open<HomeReductionPanel>();
	});
	OnClick("Image/BirthPoint/1/Guide", [] {}); // a tap on it leads the tutorial on
	widgets->tapped.Add([this](int id) {
		if (!IsPaused() && AcceptsTap()) WidgetClicks::Use(MapInfoModule::FindMapWidgetNature(id));
	});
	At("FunctionBtn")->offset.x += ScreenFit::Notch();
}

void HomePanel::FirstFrame() {
	ShowMap();
	births->InitMonsterPosirion();
	Redraw();
	SetWidgetIDList();
	InitWidgetList();
	if (PlayerHandPanel::Me) PlayerHandPanel::Me->ShowIcon(false);
	Hero::InitLiftAttrrib();
	// A run that is still going is taken up again, and any pending result is dropped from the
	// state. Otherwise the result of a finished run is opened on top of the panel for placing.
	if (IsRunning()) {
		Invasion().InvasionState = NothingPending;
		OpenInvasion();
	} else {
		Open<HomeBuildPlacePanel>();
		if (Invasion().InvasionState == Scored) Open<InvasionSettlePanel>();
	}
	if (!GuidePanel::Me) TimeSchedule::UpdateFunction();
	TellPlot();
}

void HomePanel::ShowMap() {
	Vec2 place{Canvas::Size().x / 2 - Canvas::Width, -80}; // where the tutorial has had it dragged
	auto *entrance = CSV::instance_def::Get(MapIds::InvadedHome);
	int step = GuidePanel::Me ? Progress().GuideID : 0;
	// Without a tutorial the step is 0, so the entrance from the table is used; only steps 106 to
	// 110 keep the place above. The signs are turned because the picture moves and not the eye: an
	// entrance at (300, 120) asks for a picture at (-300, -120).
	if (entrance && (step <= DragTheMap || step > ConfirmModel))
		place = {-float(entrance->enter_coordinate_x()), -float(entrance->enter_coordinate_y())};
	picture->SetLocalPos(MapMove::Covering(*picture, place));
	if (CurrentMap()) picture->Get<Image>()->sprite = LoadSprite::GetHomeInvasionMap(Invasion().MapID);
	for (Cell cell : HomeObstacles::Me->HomeFixedObstacles)
		Util::CloneObj(At("Image/RangeHintItem2"), At("Image/Obstacles"))->SetLocalPos(Lattice::MiddleOf(cell));
}

void HomePanel::TellPlot() {
	auto *map = CurrentMap();
	if (!map) return;
	// On a map whose plot is already noted, the side task is triggered instead; a map without a
	// plot that is not noted does neither. The list is only read here.
	if (WorldRecords::Has(Invasion().LookPlotMapList, map->id()))
		return TaskbarModule::SideTaskTigger(MainTaskInfo::AtInvasion, map->id());
	if (map->plot_id() == 0) return;
	if (auto story = Open<HintPlotPanel>()) story->Init(map->plot_id(), 0, HintPlotType::进入入侵地图剧情);
}

// What stands there

void HomePanel::Redraw() {
	NodeRef houses = At("Image/BuildList"), defences = At("Image/DefendBuildList"), pets = At("Image/PetList");
	for (const NodeRef &list : {houses, defences, pets}) Util::RemoveChildren(list);
	for (auto &[key, build] : Invasion().HomeBuildDic) UnitItems::Add(houses, key, build);
	// The key is the place in Defences(), not a count of what is drawn: when number 0 has fallen,
	// number 1 is still added as "1". Renumbering would tie an item to the wrong record.
	for (int i = 0; i < int(Defences().size()); i++)
		if (auto build = Defences()[size_t(i)]; build->Hp > 0 && Lattice::IsSound(*build))
			UnitItems::Add(defences, AsText(i), build);
	auto &guards = Invasion().PlacePetList;
	// Empty entries go before the loop, because it hands out places in this list as keys. Guards
	// on other maps stay in the list and keep their places.
	std::erase_if(guards, [](auto &pet) { return pet->ID < 1; });
	for (int i = 0; i < int(guards.size()); i++)
		if (auto pet = guards[size_t(i)]; pet->MapID == Invasion().MapID && Lattice::IsSound(*pet))
			UnitItems::Add(pets, AsText(i), pet);
	// The cells come after the clean-up of the guards, and before the tints and the placing panel
	// are brought up to date.
	HomeObstacles::Me->ResetObstaclse();
	placing->ShowTints();
	PlacingPanel::Refresh();
}

void HomePanel::ResetMapLv() {
	// Comes before Redraw, so that whatever asks for Assists() while drawing gets those of the new
	// level.
	assists = LevelAssists(Invasion().Lv);
	Redraw();
}

void HomePanel::ShowLists(bool isShown) {
	for (const char *list : {"BuildList", "DefendBuildList", "PetList", "WidgetList"}) picture->At(list)->Show(isShown);
}

void HomePanel::SetWidgetIDList() { widgets->SetWidgetIDList(); }
void HomePanel::InitWidgetList() { widgets->InitWidgetList(); }
void HomePanel::ResetWidgetName() {
	widgets->ResetWidgetName();
	static constexpr std::pair<const char *, int> Captions[] = {{"Export", 5821}, {"Reduction", 1944}, {"Start", 538}};
	for (auto [button, word] : Captions) SetText(Format("FunctionBtn/{0}/Text", button), Word(word));
}

// Taps

bool HomePanel::AcceptsTap() const { return !IsMoveMap && !isStarting && ListenMouseClick::GetButtonIsCanClick(); }

void HomePanel::GoHome() {
	if (!IsPaused() && !IsRunning() && AcceptsTap()) MapJumpModule::MapJump(MapIds::Home, true);
}

void HomePanel::OnClickUnit(const std::shared_ptr<DefenseBuild> &build) {
	if (!AcceptsTap()) return;
	if (placing->Now() == PlacingLayer::Placing)
		return placing->OnClickHomeMap(); // its picture may reach over a free cell
	// Recovering takes back only a whole defence: one with 100 of 100 goes, one with 80 of 100
	// opens its panel with a hint. While a run goes on, such a tap does nothing.
	bool isRecovering = placing->Now() == PlacingLayer::Recovering;
	if (isRecovering && IsRunning()) return;
	if (isRecovering && build->Hp == build->MaxHp) {
		placing->RecoveryBuild(build);
	} else if (auto panel = Open<DefendBuildPanel>()) {
		panel->Init(build);
		if (isRecovering) Toast(OnlyUnhurt);
	}
	Find<MapMove>("Image")->MoveSleep();
}

void HomePanel::OnClickUnit(const std::shared_ptr<HomeBuildInfo> &build) {
	if (!AcceptsTap()) return;
	// With a model in hand the cell counts as taken; without one, the tap is passed on to the map
	// below.
	if (placing->Now() == PlacingLayer::Placing)
		return placing->UsesModel() ? Toast(IsTaken) : placing->OnClickHomeMap();
	if (IsPaused() || IsRunning()) return;
	if (auto panel = Open<HomeBuildPanel>()) panel->Init(*build);
	Find<MapMove>("Image")->MoveSleep();
}

void HomePanel::OnClickUnit(const std::shared_ptr<Pet> &pet) {
	if (!AcceptsTap()) return;
	if (placing->Now() == PlacingLayer::Placing) return Toast(IsTaken);
	bool isRecovering = placing->Now() == PlacingLayer::Recovering;
	// Compared with >= where the defences use ==, so a guard with more life than its maximum can
	// be taken back too.
	if (isRecovering && pet->Hp >= pet->MaxHp) return placing->RecoveryBuild(pet);
	if (auto panel = Open<HomePetInfoPanel>()) panel->InitHomePet(pet);
	if (isRecovering) Toast(OnlyUnhurt);
}

void HomePanel::CancelPlace() { placing->CancelPlace(); }

// A run

void HomePanel::OnClickStartButton() {
	// The button and the question of OfferStart both lead here, so the conditions are checked
	// again: things may have changed between the question and its answer.
	if (IsTelling() || isStarting || IsRunning() || !HomeInvasionModule::IsReady()) return;
	if (Invasion().InvasionState == Scored) { // he is told first how the last one went
		Open<TaskChallengePanel>();
		return;
	}
	BulletPool::ClearPool();
	LoadPanel::ClosePanel("HomeReductionPanel");
	Run(StartInvasionEnumerator());
}

Task HomePanel::StartInvasionEnumerator() {
	// Stands for the run until BeginRun: taps are refused, the buttons hidden and a second start
	// turned away while the warning is showing.
	isStarting = true;
	if (!std::exchange(Invasion().IsInitReductionState, true)) HomeInvasionModule::InitReductionState();
	// exchange gives back the old value and leaves true, so the warning opens only if IsWarn was
	// not yet set. When it does not open, there is no panel to wait for.
	if (!std::exchange(Invasion().IsWarn, true)) Open<FightAnimationPanel>();
	co_await Until([] { return !FightAnimationPanel::Me; });
	for (const char *panel : {"HomePetInfoPanel", "InvasionChooseLvPanel", "DefendBuildPanel"})
		LoadPanel::ClosePanel(panel);
	// hintStart is cleared here, so the question can come again for the next wait. Nothing is
	// awaited from here to OpenInvasion, so no frame sees the panel between starting and running.
	isStarting = hintStart = false;
	HomeInvasionModule::BeginRun();
	OpenInvasion();
	TalkingDataMoudle::GameMonitorByKeyValuePair("vave", "入侵开始", "*");
	TalkingDataMoudle::GameMonitorByKeyValuePair("vave", "关卡", AsText(Invasion().Lv) + "关");
}

void HomePanel::StartTutorialInvasion() {
	// The crystal begins with full durability. Neither the wait nor an unread result is checked on
	// this way, and the run does not wait for the warning to close.
	if (FunctionBuild *crystal = BuildGenerate::GetFunctionBuildByType(DeviceType::Crystal)) {
		crystal->Durable = Truncate(BuildGenerate::GetBuildAttrib(crystal, Attributes::Hp));
		BuildGenerate::RetSetBuidAttrib(crystal);
	}
	if (!std::exchange(Invasion().IsWarn, true)) Open<FightAnimationPanel>();
	HomeInvasionModule::BeginRun();
	OpenInvasion();
}

void HomePanel::OpenInvasion() {
	// Makes a second call harmless, such as one for a run that is already on view.
	if (view->IsOpen()) return;
	CancelPlace();
	// What was being placed has been put down by now. The guards regroup before the cells are
	// noted, and the cells of monsters and home buildings are added for the run on top of those
	// Redraw uses.
	HomeGuards::Regroup();
	HomeObstacles::Me->ResetObstaclse();
	HomeObstacles::Me->SetMonsterObstacles();
	HomeObstacles::Me->SetHomeBuildObstacles();
	ShowLists(false);
	// The view takes over from the lists just hidden; monsters and guards that join later are
	// passed to it as well.
	view->Begin(births);
	if (AudioPanel::Me) AudioPanel::Me->SetEventBGAudio("Fight");
	LoadPanel::ClosePanel("HomeBuildPlacePanel");
	Open<PlacePetPanel>();
}

void HomePanel::CloseInvasion() {
	// This also stops a start that is still waiting for the warning. Such a task never reaches its
	// own reset of isStarting, so that is done here; otherwise the map would go on refusing taps.
	StopAll();
	isStarting = false;
	CancelPlace();
	view->End();
	Util::RemoveChildren(At("Image/BulletList"));
	BulletPool::ClearPool();
	ShowLists(true);
	// Reads the records as the run has left them: defences without life are no longer drawn.
	Redraw();
	if (AudioPanel::Me) AudioPanel::Me->SetBGAudio("BG");
	LoadPanel::ClosePanel("PlacePetPanel");
	Open<HomeBuildPlacePanel>();
}

void HomePanel::InitMonsterItem(const std::shared_ptr<MonsterInfo> &monster, int index) {
	view->AddMonster(monster, index);
}
void HomePanel::InitPetItem(const std::shared_ptr<Pet> &pet, std::string name) { view->AddPet(pet, std::move(name)); }
void HomePanel::ResetInvasionPetList() { view->ResetInvasionPetList(); }

// In every frame

void HomePanel::Frame() {
	UpdateDefendState();
	constexpr float Bar = 90; // in the middle of the screen
	GameHintPanel::KeepBelow(Bar);
	FollowTutorial();
	RenewDefenders();
	OfferStart();
	// Whoever has fallen in a run and got up again has lost it with all dialogs.
	if (view->IsOpen() && !LoadPanel::PanelIsActive(2, {"PlacePetPanel", "DeadPanel"})) Open<PlacePetPanel>();
}

void HomePanel::Hidden() {
	Dialog::Hidden();
	// Frame sets the bar anew each time, so it is taken back when the panel goes; other screens
	// would be left with it.
	GameHintPanel::KeepBelow(0);
}

void HomePanel::UpdateDefendState() {
	constexpr double Hour = 3600;
	bool isFighting = IsRunning() || isStarting, isReady = HomeInvasionModule::IsReady();
	// Whole seconds left against the whole wait: with a wait of 2 hours and 1800.7 seconds left, 1
	// - 1800 / 7200 gives 0.75 and the text 75%. In a fight or when ready it is simply full, so
	// the red point shows then too.
	float waited =
	    isFighting || isReady
	        ? 1
	        : float(1 - std::trunc(HomeInvasionModule::GetNextInvationTime()) / (Invasion().InvasionCDTime * Hour));
	NodeRef gauge = At("Image/Function/Defend");
	gauge->Find<Image>("Image")->fill.amount = waited;
	gauge->Find<Text>("Text")->text = Format("{0}%", Truncate(waited * 100));
	gauge->At("RedPoint")->Show(waited >= 1);
	At("FunctionBtn")->Show(!isFighting && placing->Now() == PlacingLayer::None && !GuidePanel::Me);
	// It lies inside FunctionBtn, so in a fight, while placing or in a tutorial it stays hidden
	// with that, even when ready.
	At("FunctionBtn/Start")->Show(isReady);
}

/// Guards are copies of companions, which screens above the map may have changed, and defences gain life by skills.
void HomePanel::RenewDefenders() {
	bool isCovered = IsCovered();
	// Works on the frame in which the cover goes. The exchange must run in every frame and stand
	// first, as it also keeps the new state; a cover lifted during a run therefore passes without
	// effect.
	if (!std::exchange(wasCovered, isCovered) || isCovered || IsRunning()) return;
	PetData::GetHomePetProjection();
	DefendBuildModule::ResetBuildHp();
	Redraw();
}

/// Once for each wait, and only on a free screen: the question cannot be answered while the clock stands. The result
/// of the last run comes first.
void HomePanel::OfferStart() {
	if (hintStart || IsRunning() || isStarting || !HomeInvasionModule::IsReady() || !CurrentLevel()) return;
	// Leaves hintStart alone, as do the other returns, so the question is only put off.
	if (Invasion().InvasionState == Scored) return;
	if (IsPaused() || GuidePanel::Me || IsTelling() || IsCovered()) return;
	// Set before the answer is known: whoever says no is not asked again until a run started from
	// the button has cleared it.
	hintStart = true;
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(Word(Words::Note), Word(AtTheGate), Word(DefendNow), Word(NotNow), [] {
			// The panel may be gone by the time of the answer, so Me is asked instead of holding
			// on to this.
			if (Me) Me->OnClickStartButton();
		});
}

/// From where the beasts come, the view moves back far enough to show the tower's cell beside the list.
void HomePanel::FollowTutorial() {
	constexpr Vec2 AtTheTower{-60, -80};
	constexpr float Speed = 1400;
	int step = GuidePanel::Me ? Progress().GuideID : 0;
	At("Image/GuideScope")->Show(step == DragTheMap);
	At("Image/GuideScope")->SetLocalPos({Canvas::Width - Canvas::Size().x / 2 + 60, 80});
	At("Image/BirthPoint/1/Guide")->Show(step == SeeBirthPoint);
	// Only steps 107 to 110 move the view. Dragging is ended in each of these frames, so that it
	// does not pull against the move; at 1400 units a second, a way of 700 takes half a second.
	if (step < OpenList || step > ConfirmModel) return;
	Find<MapMove>("Image")->MoveEnd();
	picture->SetLocalPos(
	    MoveTowards(Vec2(picture->LocalPos()), MapMove::Covering(*picture, AtTheTower), Speed * Clock::Step()));
}

Vec3 HomePanel::GetGuidePosition(int GuideID) const {
	if (GuideID == SeeBirthPoint) return PositionOf(At("Image/BirthPoint/1/Guide"));
	// Other steps pass an empty node, as this panel has no place to point at for them.
	return PositionOf(GuideID == ConfirmModel ? At("Image/OperationModel/VirtualList/ModelTrue/True") : NodeRef());
}
