/*
 * Shows the running exploration as a map with its boxes, the hero, the altar and a list of waiting
 * events. Created builds the nodes, FirstFrame turns the map to the hero, and Frame reads Land()
 * anew each time, so counters and red points need no notice of a change. InitDropIcon gathers
 * finds and lets them fly together, while InitLight only sets a flag that Frame picks up. Taps on
 * boxes and events note the choice in Land() before the panel for it opens, and Conclude ends the
 * exploration and closes the panel.
 */
#include "game/modes/lost_land/LostLandExplorePanel.h"

#include "engine/App.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/MainApp.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/rewards/DropPreview.h"
#include "game/modes/lost_land/LostLandBossPanel.h"
#include "game/modes/lost_land/LostLandEvents.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/altar/LostLandAltarPanel.h"
#include "game/modes/lost_land/altar/LostLandULockAltarPanel.h"
#include "game/modes/lost_land/camp/LostLandChildPanel.h"
#include "game/modes/lost_land/events/LostLandPassPanel.h"
#include "game/modes/lost_land/events/LostLandRewaedEventPanel.h"
#include "game/modes/lost_land/events/LostLandTaskPanel.h"
#include "game/modes/lost_land/events/LostLandTrellisPanel.h"
#include "game/modes/lost_land/events/LostLandTurntablePanel.h"
#include "game/modes/lost_land/events/LostLandUnLockPanel.h"
#include "game/modes/lost_land/run/DropAnimation.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/modes/lost_land/run/LostLandBagPanel.h"
#include "game/modes/lost_land/run/LostLandConclusionPanel.h"
#include "game/modes/lost_land/run/LostLandGridHintShow.h"
#include "game/modes/lost_land/run/LostLandPanel.h"
#include "game/modes/lost_land/run/LostLandSpeedUpPanel.h"
#include "game/modes/lost_land/shop/LostLandShopPanel.h"
#include "game/shop/mall/ShopView.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/PlotSequel.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuidePositions.h"
#include "game/world/guide/GuideRange.h"
#include "game/world/scenes/MapMove.h"
#include "tables/lostland_altar_def.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_grid_def.h"

#include <utility>

COMPONENT_NAME(LostLandExplorePanel)
SCREEN(LostLandExplorePanel, .taps = Screen::Guided, .parts = {{"Image/Altar", Screen::Pausing}}, .hidesHealth = true,
       .places = {{"DeadPanel", "AudioPanel"}})

namespace {

// Numbers of texts, for Word and Toast. Those without a value count on from the one before, so
// EndTheTrip is 1164 and TimeToGoHome 1168; a name put in between would shift all that follow it
// in its group.
enum : int {
	Supplies = 1115,
	SpeedUp = 1123,
	Results = 1163,
	EndTheTrip,
	MuchStillWaits,
	GoBack,
	TripComplete,
	TimeToGoHome,
	Camp = 1245,
	Shop,
	IsOver,
	NotOverYet,
	PurgedAtOnce = 1650,
	FirstKind = 7302, ///< of the events that wait
};

/// The step of the tutorial that points at a button of its own.
constexpr int WhereThingsWait = 202;
/// On this map the altar stands.
constexpr int AltarMap = 10001;

const Sprite *Picture(const std::string &name) { return LoadSprite::GetLostLandRes(name); }

// The subject is the id of a box for the panels of boxes, but an index in EventList for those of
// events. If the panel does not open, nothing happens.
template<class Panel> void Show(int subject) {
	if (auto panel = Open<Panel>()) panel->Init(subject);
}

} // namespace

// Coming and going

void LostLandExplorePanel::Enter() {
	// With no exploration on there is no map to show, so the player gets the panel of maps
	// instead.
	if (Land().IsEndExplore) return void(Open<LostLandPanel>());
	Open<LostLandExplorePanel>();
	LostLandModule::ConclusionExploreReward();
}

void LostLandExplorePanel::Created() {
	LostLandModule::UpdateFinishTask();
	TaskbarModule::UpdateTaskbarState_Type73_75(74);
	BindButtons();
	InitMap();
	InitFunction();
	InitLight();
	At("FunctionBtn/Guide_203")->Show(false);
	// A fight, a skill or the altar may have done a task: the camp's dot tells so.
	Uncovered::screens->Add(*this, [] { LostLandModule::UpdateFinishTask(); });
}

void LostLandExplorePanel::BindButtons() {
	for (auto [button, caption] :
	     {std::pair{"SpeedUp", SpeedUp}, {"SettleBtn", Results}, {"CampBtn", Camp}, {"GiftBtn", Shop}})
		SetText(button + std::string("/Text"), Word(caption));
	OnClick("SpeedUp", [this] { OnClickSpeedUpBtn(); });
	OnClick("SettleBtn", [this] { OnClickSettleBtn(); });
	OnClick("CampBtn", [] { Open<LostLandChildPanel>(); });
	OnClick("GiftBtn", [] { Open<LostLandShopPanel>(); });
	OnClick("Bag", [] { Open<LostLandBagPanel>(); });
	OnClick("Ret", [this] { OnClose(); });
	OnClick("Image/Altar", [this] { OnClickAltar(); });
	OnClick("Image/PlayeIcon", [] {});
	OnClick("FunctionBtn/Guide_203", [this] { At("FunctionBtn/Guide_203")->Show(false); });
}

void LostLandExplorePanel::OnClose() {
	// What is new about boxes is kept only until the panel closes; neither list is saved.
	Land().NewSkillLvUpBoxList.clear();
	Land().NewSkillUnLockList.clear();
	LoadPanel::ClosePanel(node);
}

// The map moves against the place: to look at (300, 100) it is asked to go to (-300, -100), and
// MapMove::Covering has the last word on where it ends up.
static void LookAt(NodeRef map, Vec2 place) { map->SetLocalPos(MapMove::Covering(*map, -place)); }

static void LookAtHero(NodeRef map) {
	const auto &state = Land().lostLandExploreState;
	LookAt(map, {float(state.NowPositionX), float(state.NowPositionY)});
}

static Task LookAtHeroAgain(NodeRef map) {
	// The node comes by value, since the coroutine lives on after FollowHero has returned.
	co_await NextFrame(); // by then he has walked on
	LostLandModule::ResetMovePosition();
	LookAtHero(map);
}

void LostLandExplorePanel::FollowHero() { Run(LookAtHeroAgain(At("Image")), "LookAtHeroAgain"); }

/// The hero is in view when it opens, and when the player comes back to the game.
void LostLandExplorePanel::FirstFrame() {
	LookAtHero(At("Image"));
	// Only the end of a pause matters here; its beginning leaves the map where it is.
	App::Paused().Add(*this, [this](bool isPaused) {
		if (!isPaused) FollowHero();
	});
	BeginGuide();
}

// Its first steps show the player around; one that was broken off goes on.

static Vec3 GetLostLandGuidePosition(int GuideID) {
	using namespace GuidePositions;
	// These steps point at nodes of this panel. If it is not open, it is opened first and the
	// answer for this call is Nowhere; a later call finds the node. While DeadPanel is up, nothing
	// is opened over it.
	bool isOnMap = (GuideID >= 200 && GuideID <= 203) || GuideID == 206;
	if (isOnMap && !LostLandExplorePanel::Me && !LoadPanel::PanelIsActive("DeadPanel")) {
		Open<LostLandExplorePanel>();
		return Nowhere;
	}
	return PointInto({{200, 203, "LostLandExplorePanel"},
	                  {204, 205, "LostLandBagPanel"},
	                  {206, 206, "LostLandExplorePanel"},
	                  {207, 211, "LostLandChildPanel"}},
	                 GuideID, Origin);
}

// However the tutorial ends, it counts as finished, since the flag handed to finish is ignored. It
// resumes only when the hero is at home and an exploration is on, because its steps need this map.
static const GuideRange::Of tutorial({
    .first = 200,
    .last = 211,
    .position = GetLostLandGuidePosition,
    .finish = [](bool) { WorldRecords::Progress().IsFinishLostLandGuide = true; },
    .resume =
        [] {
	        if (PlayerData::GetHero()->MoveState.MapID == MapIds::Home && !Land().IsEndExplore)
		        LostLandExplorePanel::Enter();
        },
});

void LostLandExplorePanel::BeginGuide() {
	auto &progress = WorldRecords::Progress();
	// A second guide is not begun over one that is already there.
	if (progress.IsFinishLostLandGuide || GuidePanel::Me) return;
	if (auto guide = GuidePanel::Begin(tutorial.Resumed())) guide->InitLostLandGuideID();
	// Created has hidden this node. It appears only while the tutorial has not gone past step 202,
	// which points at it in spite of the 203 in its name; Frame hides it again afterwards.
	At("FunctionBtn/Guide_203")->Show(progress.GuideID <= WhereThingsWait);
}

/// Between the buttons at the bottom and the counters at the top.
static void BringIntoView(const NodeRef &map, const NodeRef &target) {
	// On a screen of 1000 by 2000 the free part reaches from 50 to 950 across and from 400 to 1680
	// upwards. A target inside it leaves the map alone, so the view does not jump without need; a
	// missing target does too.
	Vec2 size = Canvas::ScreenSize();
	Rect free{size.x * 0.05f, size.y * 0.2f, size.x * 0.9f, size.y * 0.64f};
	if (target && !free.Contains(Canvas::ToScreen(target->WorldPos()))) LookAt(map, target->LocalPos());
}

/// He goes on while the player is away from the tutorial, and the map has followed him: it comes back to what the hand
/// points at.
static Vec3 InView(const NodeRef &map, const NodeRef &target) {
	BringIntoView(map, target);
	return GuideTarget::PositionOf(target);
}

Vec3 LostLandExplorePanel::GetGuidePosition(int GuideID) const {
	// The box that step 201 points at is found by its id, as InitMap names the nodes, and differs
	// between the altar's map and the others.
	int target = Land().MapID == AltarMap ? 11008 : 10007;
	NodeRef map = node->Child("Image");
	switch (GuideID) {
	case 200: return InView(map, node->Child("Image/PlayeIcon"));
	case 201: return InView(map, node->Child("Image/Boxes/" + AsText(target)));
	case 202: return PositionOf(node->Child("FunctionBtn/Guide_203"));
	case 203: return PositionOf(node->Child("Bag"));
	case 206: return PositionOf(node->Child("CampBtn"));
	default: return PositionOf({});
	}
}

// The map

void LostLandExplorePanel::InitMap() {
	At("Image/Altar")->Show(Land().MapID == AltarMap);
	Find<Image>("Image/PlayeIcon/Icon")->sprite = LoadSprite::GetRoleHeadRound(PlayerData::GetHero()->ID);
	// Without a row for the map only the altar and the hero's portrait are set; no boxes are made.
	if (!Map()) return;
	std::string id = AsText(Land().MapID);
	auto ground = Find<Image>("Image");
	ground->sprite = Picture("Map_" + id);
	ground->NativeSize();
	auto way = Find<Image>("Image/Way");
	way->sprite = Picture("Way_" + id);
	way->NativeSize();
	Find<Purse>("Experience")->id = Map()->exp_id();

	for (auto *row : LostLandModule::Boxes()) {
		NodeRef box = Util::CloneObj(At("EventItem"), At("Image/Boxes"));
		// The id serves as the node's name. UpdateBoxState, ShowNewBox, GetGuidePosition and Fly
		// all find the box by it.
		box->name = AsText(row->id());
		box->SetLocalPos({float(row->map_x()), float(row->map_y())});
		box->Get<LostLandGridHintShow>()->Show(row->id());
		OnClick("Image/Boxes/" + box->name, [this, id = row->id()] { OnClickGridItem(id); });
	}
}

void LostLandExplorePanel::UpdateBoxState(int BoxID) {
	// A box that has no node on this map is passed over.
	if (NodeRef box = At("Image/Boxes")->Child(AsText(BoxID))) box->Get<LostLandGridHintShow>()->Show(BoxID);
}

void LostLandExplorePanel::ShowNewBox(int BoxID) {
	// The box is redrawn first, then the map moves, and only if the box lies outside the free part
	// of the screen.
	UpdateBoxState(BoxID);
	BringIntoView(At("Image"), At("Image/Boxes")->Child(AsText(BoxID)));
}

void LostLandExplorePanel::OnClickGridItem(int box) {
	if (GuidePanel::Me) return; // whom the tap has led on
	LostLandInfo &land = Land();
	// Noted before either panel opens, for locked boxes as well.
	land.NowClickGridID = box;
	auto *row = CSV::lostland_grid_def::Get(box);
	// A box is locked only if its first unlock term is not 0 and it is missing from UnLockBox.
	// Boxes without a term are open from the start and need no entry there.
	if (!WorldRecords::Has(land.UnLockBox, box) && row->unlock_term_ids()[0] != 0)
		return Show<LostLandUnLockPanel>(box);
	// From here on the box counts as looked at. Both lists let go of it before it is drawn again.
	std::erase(land.NewSkillUnLockList, box);
	std::erase(land.NewSkillLvUpBoxList, box);
	UpdateBoxState(box);
	Show<LostLandTrellisPanel>(box);
}

// Bound to the same kind of plot that OnClickAltar gives the story, so that the way to the
// unlocking follows from it.
static const PlotSequel::Of altar(HintPlotType::迷失之地祭坛, [] { Open<LostLandULockAltarPanel>(); });

void LostLandExplorePanel::OnClickAltar() {
	const LostLandAltars &altar = Land().lostLandAltars;
	auto *row = LostLandModule::AltarRules();
	if (!row) return;
	// The story comes before all else, even before an altar that is already unlocked. This method
	// does not mark it as seen.
	if (!altar.IsLookPlot) {
		if (auto story = Open<HintPlotPanel>()) story->Init(row->plot_id(), 1, HintPlotType::迷失之地祭坛);
	} else if (LostLandModule::AltarIsUnlocked()) {
		Open<LostLandAltarPanel>();
	} else {
		Open<LostLandULockAltarPanel>();
	}
}

void LostLandExplorePanel::Hidden() {
	Dialog::Hidden();
	// Takes back the strip that Frame keeps free for the counters; otherwise hints would stay
	// lower on other screens.
	GameHintPanel::KeepBelow(0);
}

void LostLandExplorePanel::Frame() {
	constexpr float Counters = 64; // along the upper edge
	GameHintPanel::KeepBelow(Counters);
	const LostLandInfo &land = Land();
	int limit = LostLandModule::GetResourceValueLimit();
	SetText("ResourcesValue/Text", Format("{0}{1}/{2}", Word(Supplies), Truncate(land.ResourceValue), limit));
	// The fill is a share from the supplies and their limit: 45 of 60 give 0.75. A limit of 0
	// shows an empty bar instead of dividing by it.
	Find<Image>("ResourcesValue/Image")->fill.amount = limit > 0 ? float(land.ResourceValue / limit) : 0;
	At("SettleBtn/Image")->Show(land.IsFinishExplore);
	At("GiftBtn/RedPoint")->Show(land.LookShopDay != TimeFormat::GetNowDay());
	At("CampBtn/RedPoint")->Show(LostLandModule::HasReward(land.MapID));
	Find<Image>("Image/Altar")->sprite = Picture(LostLandModule::AltarIsUnlocked() ? "Altar_1" : "Altar_0");
	At("Image/Altar/RedPoint")->Show(LostLandModule::AltarIsShowRedPoint());
	// Hides the tutorial's button as soon as the guide is gone or past step 202, whichever way
	// that came about.
	if (!GuidePanel::Me || WorldRecords::Progress().GuideID > WhereThingsWait) At("FunctionBtn/Guide_203")->Show(false);
	// Reading the flag also clears it, so each new round starts the lights once. A run still going
	// is stopped first, or two would fill the same node with lights.
	if (std::exchange(isWayNew, false)) {
		Stop("ShowWay");
		Run(ShowWay(), "ShowWay");
	}
}

/// One light after the other, then all of them three times.
Task LostLandExplorePanel::ShowWay() {
	constexpr float Step = 0.03f, Blink = 0.2f;
	NodeRef way = At("Image/Light");
	Util::RemoveChildren(way);
	way->Show(true);
	// The old lights are already gone here, so a finished exploration shows none.
	if (Land().IsFinishExplore) co_return;
	for (Vec2 point : LostLandModule::GetWayPoint()) {
		Util::CloneObj(At("LightItem"), way)->SetLocalPos(point);
		co_await Seconds(Step);
	}
	// Even steps hide the lights and odd ones show them. The last step is 5, so they stay lit
	// after the third blink.
	for (int i = 0; i < 6; i++) {
		way->Show(i % 2);
		co_await Seconds(Blink);
	}
}

// What happens on the way

void LostLandExplorePanel::InitDropIcon(int BoxID, const std::vector<std::string> &DropList, int EventID) {
	// The task may start before the lists are filled because ShowFinds first waits 0.3 seconds.
	// Further calls within that time add to the same lists, and everything then flies from the box
	// of the first call.
	if (!showing.Running()) showing = Run(ShowFinds(BoxID));
	for (const std::string &text : DropList)
		if (auto find = DropModule::ReadDrop(text)) DropModule::Merge(finds, *find);
	// Each kind of event flies once, however many of it were found. An id without a row adds
	// nothing.
	if (auto *event = CSV::lostland_event_def::Find(EventID)) WorldRecords::AddOnce(waiting, event->event_type());
}

Task LostLandExplorePanel::ShowFinds(int box) {
	co_await Seconds(0.3);
	LostLandModule::UpdateFinishTask(); // some count the stops
	int slot = 0;
	// Taking the lists leaves them empty for the next batch. No wait follows up to the end of the
	// task, so no find can slip in between and be lost. Slots count on from the items to the
	// events, which keeps icons from covering each other.
	for (auto &find : std::exchange(finds, {}))
		Fly(box, slot++, LoadSprite::GetMaterialSprite(find->Type, find->ID, -1),
		    PropModule::GetPropName(find->Type, find->ID), false);
	for (int kind : std::exchange(waiting, {})) Fly(box, slot++, Picture("EventIcon_" + AsText(kind)), "", true);
	if (MainApp::Me) MainApp::Me->SaveFile(false);
}

/// Rows of eight in the middle of the screen.
void LostLandExplorePanel::Fly(int box, int slot, const Sprite *picture, std::string name, bool waits) {
	constexpr int InARow = 8;
	constexpr Vec2 Distance{84, 110};
	NodeRef icon = Util::CloneObj(At("DropAnimation/Item"), At("DropAnimation"));
	icon->Find<Image>("")->sprite = picture;
	icon->Find<Text>("Text")->text = std::move(name);
	NodeRef from = At("Image/Boxes")->Child(AsText(box));
	// Slots fill a row from left to right, centred on eight places. Slot 0 lies at (-294, 0); slot
	// 9 is the second of the second row, at (-210, -110).
	Vec2 place = Distance * Vec2{float(slot % InARow) - float(InARow - 1) / 2, -float(slot / InARow)};
	// Icons start at the box, or at the hero if the box has no node. Only an event's arrival
	// rebuilds the list, so its button does not show before the icon has landed.
	icon->Get<DropAnimation>()->Init(from ? from : At("Image/PlayeIcon"), place,
	                                 At(waits ? "FunctionBtn/Guide_203" : "Bag"), [this, waits] {
		                                 if (waits) InitFunction();
	                                 });
}

void LostLandExplorePanel::InitFunction() {
	NodeRef list = At("FunctionBtn/Scroll View/Viewport/Content");
	// Built anew each time because buttons hold their index in EventList, and those shift when an
	// entry goes. Whoever changes the list has to call this, or a button would open the wrong
	// event.
	Util::RemoveChildren(list);
	// Runs backwards, so the last entry of the list gets the first button.
	for (int index = int(Land().EventList.size()) - 1; index >= 0; index--) {
		auto *event = LostLandEvents::Waiting(index);
		// An event whose row is gone still gets a button, with the look of a reward; a tap on it
		// then removes the entry.
		int kind = event ? event->event_type() : LostLandEvents::Reward;
		NodeRef button = Util::CloneObj(At("FunctionBtn/Item"), list);
		button->name = AsText(index);
		button->Find<Image>("Icon")->sprite = Picture("EventIcon_" + AsText(kind));
		// The captions follow the order of the kinds: Wheel has text 7302, the next kind 7303.
		button->Find<Text>("Text")->text = Word(FirstKind + kind - LostLandEvents::Wheel);
		button->Find<Button>("")->click.Set([this, index] { OnClickEventBtn(index); });
	}
}

void LostLandExplorePanel::OnClickEventBtn(int index) {
	auto *event = LostLandEvents::Waiting(index);
	if (!event) return LostLandModule::DeleteEvent(index); // its row is gone
	Land().ClickEventID = index;
	switch (event->event_type()) {
	case LostLandEvents::Wheel: return Show<LostLandTurntablePanel>(index);
	case LostLandEvents::Reward: return Show<LostLandRewaedEventPanel>(index);
	case LostLandEvents::Path: return Show<LostLandPassPanel>(index);
	case LostLandEvents::Delivery: return Show<LostLandTaskPanel>(index);
	case LostLandEvents::Boss: break;
	default: return;
	}
	// With a purge left the boss is settled at once and its panel stays shut; otherwise the panel
	// gets the monster and a preview of the drop.
	if (Land().PurgingTimes >= 1) {
		Toast(PurgedAtOnce);
		return LostLandEvents::LostLandBossReward(index);
	}
	if (auto panel = Open<LostLandBossPanel>())
		panel->Init(Truncate(event->event_paras1()[0]), DropPreview(event->drop_id()), FightType::迷失之地Boss);
}

// The end

void LostLandExplorePanel::TellEnd() { Run(TellEndAfterFight()); }

/// Whoever fights may want to run away, and then looks at his spoils.
Task LostLandExplorePanel::TellEndAfterFight() {
	// The hint waits until no screen of a fight is open, so it cannot cover one.
	co_await Until([] { return !Screen::AnyOpen(&Screen::isFight); });
	if (auto hint = Open<ShowHintInfoPanel>()) hint->Init(Word(TripComplete), Word(TimeToGoHome));
}

void LostLandExplorePanel::OnClickSpeedUpBtn() {
	if (Land().IsFinishExplore) return Toast(IsOver);
	Open<LostLandSpeedUpPanel>();
}

void LostLandExplorePanel::OnClickSettleBtn() {
	bool isWaiting = !Land().EventList.empty();
	// Ends without asking only if the time is up and no event waits. With the time up and two
	// events left, the player is still asked, and told that much waits.
	if (!isWaiting && Land().IsFinishExplore) return Conclude();
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(Word(EndTheTrip), Word(isWaiting ? MuchStillWaits : NotOverYet), Word(GoBack),
		                 Word(Words::Cancel), [self = Ref(this)] {
			                 // The exploration may have finished by itself while the question
			                 // stood open, so this is looked up now and not when asking. The panel
			                 // may be gone by then too, hence the Ref.
			                 if (!Land().IsFinishExplore) LostLandModule::Finish();
			                 if (self) self->Conclude();
		                 });
}

void LostLandExplorePanel::Conclude() {
	// The rules conclude first, then the result opens, and this panel closes last.
	LostLandModule::Conclude();
	Open<LostLandConclusionPanel>();
	OnClose();
}
