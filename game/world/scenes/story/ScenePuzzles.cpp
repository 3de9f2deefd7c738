/*
 * Runs the animations, stories and tutorial steps around three riddles on the scene map. Begin and
 * the arrival methods pick what is due; Play starts a coroutine that scrolls the map, waits and
 * starts the animation, whose callback does the rest. They share the flag IsLookPuzzleAnmation:
 * Play sets it and refuses while it is set, and the end of an animation or Hidden clears it.
 * GuideID holds the tutorial's step and decides where the player is led, and LookPuzzleAnmationIDs
 * remembers what was seen.
 */
#include "game/world/scenes/story/ScenePuzzles.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/PropType.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/plots/HintPlotType.h"
#include "game/tasks/plots/PlotStoryPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuidePositions.h"
#include "game/world/guide/GuideRange.h"
#include "game/world/riddles/PuzzleAniamtionPlay.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapMoveByPosition.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "game/world/scenes/widgets/MapWidgets.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/part_respond_event_def.h"

#include <algorithm>
#include <utility>

using namespace WorldRecords;
using enum PuzzleAnimationType;

namespace {

constexpr int Cave = 1011, BehindWhirlpool = 20000; // scenes
constexpr int GiantRabbit = 20022;                  // an event
constexpr ItemKind FireKey{PropType::Riddle, 21};
enum Plot {
	CityOpening = 103,
	CaveStory = 1220,
	WhirlpoolStory = 20030,
	WhirlpoolSequel = 20031,
	FoxStory = 20032,
	RabbitStory = 20034
};
enum Riddle { WhirlpoolRiddle = 1, FireRiddle = 2 };
enum Step { FirstOfEnd = 2001, OpenFind = 2005, LastOfEnd = 2006, DragToFire = 2007, TouchFire = 2008 };

constexpr float ScrollTime = 2, AnimationDelay = 1; // seconds

bool WasSeen(PuzzleAnimationType type) { return Has(Progress().LookPuzzleAnmationIDs, int(type)); }
bool WasTold(int plot) { return Has(Happened().PlotPlayed, plot); }

// A widget without a state counts as unused.
bool IsUsed(int widget) {
	auto state = MapInfoModule::FindMapWidgetNature(widget);
	return state && state->IsUse();
}

Vec2 PlaceOf(int widget) {
	auto *row = CSV::part_respond_event_def::Get(widget);
	return row ? MapWidgets::PlaceOf(*row) : Vec2();
}

} // namespace

void ScenePuzzles::Created() {
	widgets = node->Get<MapWidgets>();
	map = At("Image");
	burntGround = At("Image/PuzzleMapPart/1");
	arrow = At("GuideArraw");
	arrowBox = At("Image/GuideArrawBox");
}

/// An animation that is cut short must not keep the next map from being dragged.
void ScenePuzzles::Hidden() { Progress().IsLookPuzzleAnmation = false; }

void ScenePuzzles::Begin() {
	// Comes before the watch, because it may strike 引水 from the seen list, which WatchWater reads.
	RecordPuzzleState();
	if (Whereabouts().MapID == MapIds::PalmShade) Run(WatchWater());
}

bool ScenePuzzles::IsListed(int id) const {
	// Asks the node itself, so a widget that an animation has hidden does not count as listed.
	NodeRef item = widgets->Item(id);
	return item && item->Shown();
}

// The tutorial of the first puzzle

static Vec3 GetPuzzle1EndGuidePosition(int GuideID) {
	using namespace GuidePositions;
	if (IsTelling(GuideID, GuideID != 2004 || !LoadPanel::PanelIsActive("MapWidgetPanel_7"))) return Nowhere;
	return PointInto({{2002, 2002, "SceneMapPanel"},
	                  {2003, 2003, "MapWidgetPanel_7"},
	                  {2005, 2005, "SceneMapPanel"},
	                  {2006, 2006, "MapWidgetPanel_6"}},
	                 GuideID, Origin);
}

/// The stone on the map (2008) and its riddle (2009): which of them it is depends on what is open.
static Vec3 GetOpenPuzzle1GuidePosition(int GuideID) {
	using namespace GuidePositions;
	if (IsTelling(GuideID)) return Nowhere;
	bool isRiddleOpen = LoadPanel::PanelIsActive("MapWidgetPanel_7");
	// The step follows the riddle's panel both ways: opening it turns 2008 into 2009, closing it
	// turns 2009 back. `GuideID` is a copy, so the call that moves on to 2009 still points for
	// 2008, and the next one uses the new step.
	if (GuideID == 2008 && LoadPanel::PanelIsActive("SceneMapPanel") && isRiddleOpen) Progress().GuideID = 2009;
	if (GuideID == 2009 && !isRiddleOpen) {
		Progress().GuideID = 2008;
		return Nowhere;
	}
	return PointInto({{2008, 2008, "SceneMapPanel"}, {2009, 2009, "MapWidgetPanel_7"}}, GuideID, Origin);
}

static const GuideRange::Of puzzlesEnd({
    .first = 2000,
    .last = LastOfEnd,
    .position = GetPuzzle1EndGuidePosition,
    .finish =
        [](bool isPass) {
	        // Set however the range ends, since LeadOn needs it to go on to the city's story. The
	        // step is moved here only when the range was not passed.
	        Progress().IsLookPuzzel1Guide = true;
	        if (!isPass) Progress().GuideID = GuideRange::MaxStartGuide + 1;
        },
});
static const GuideRange::Of puzzlesBeginning({
    .first = DragToFire,
    .last = 2009,
    .position = GetOpenPuzzle1GuidePosition,
});

// Arriving

/// Whoever has looked at the fire's find needs no more help, though the game may have ended while he did.
static void EndTutorial() {
	if (!IsUsed(WidgetIds::FireFind)) return;
	int &step = Progress().GuideID;
	Progress().IsLookPuzzel1Guide = true;
	// Only steps 2001 to 2006 are lifted out of the range; someone at 2007 or 2008 keeps his step.
	if (step >= FirstOfEnd && step <= LastOfEnd) step = GuideRange::MaxStartGuide + 1;
}

bool ScenePuzzles::LeadOn() {
	// Must run before the test, as it can set the flag that the test reads.
	EndTutorial();
	// The flag alone is not enough: on a map where the fire's find is not listed, the city's story
	// does not start from here.
	if (!Progress().IsLookPuzzel1Guide || !IsListed(WidgetIds::FireFind)) {
		ResumeTutorial();
		return false;
	}
	return GoOnWithCityStory();
}

bool ScenePuzzles::GoOnWithCityStory() {
	const TechnologySystem &city = *GameInfoData::Me->technologySystem;
	if (!city.IsLookOpenHlot)
		ArrivalPlots::Tell(CityOpening, HintPlotType::科技迷城开场剧情一段);
	else if (!city.IsShowPlotStory)
		Open<PlotStoryPanel>();
	// Neither flag is set here, so a piece that has just been opened still gives true. One call
	// opens at most one piece.
	return !city.IsLookOpenHlot || !city.IsShowPlotStory;
}

void ScenePuzzles::ResumeTutorial() {
	int step = Progress().GuideID;
	bool hasSocket = widgets->IsShown(WidgetIds::FireSocket);
	// The hand points at something that can lie beyond the screen.
	auto begin = [this](int first, int widget) {
		GuidePanel::Begin(first);
		ScrollTo(PlaceOf(widget));
	};
	bool isInTheMiddle = step >= FirstOfEnd && step <= LastOfEnd;
	// While the socket is there, a step from 2001 to 2004 starts over at 2001. Outside the range
	// it takes the key in the backpack to start.
	if (hasSocket && (isInTheMiddle ? step < OpenFind : BackpackModule::GetPropNum(FireKey) > 0))
		begin(FirstOfEnd, WidgetIds::FireSocket);
	else if (isInTheMiddle)
		begin(std::min(step, int(OpenFind)), WidgetIds::FireFind);
	else if (widgets->IsShown(WidgetIds::FireRiddle) && WasSeen(着火) && step <= TouchFire)
		GuidePanel::Begin(DragToFire);
}

void ScenePuzzles::TellWhatHappened() {
	int scene = Whereabouts().MapID;
	// One thing at a time: while the fire's animation is due, the fox's story has to wait for a
	// later call.
	if (scene == MapIds::FirstScene && IsUsed(WidgetIds::FireSlab) && !WasSeen(着火))
		Play(着火);
	else if (scene == MapIds::FirstScene && IsUsed(WidgetIds::FoxDen) && !WasTold(FoxStory))
		ArrivalPlots::Tell(FoxStory, HintPlotType::小狐狸剧情);
	else if (scene == Cave)
		ArrivalPlots::TellOnce(CaveStory);
}

Task ScenePuzzles::WatchWater() {
	// The rabbit must be beaten and its story told, and neither panel may be open. Once the
	// animation has been seen, the condition no longer holds and the wait goes on without playing
	// anything.
	co_await Until([] {
		return !WasSeen(引水) && WasTold(RabbitStory) && Has(Progress().PassEventID, GiantRabbit) &&
		       !LoadPanel::PanelIsActive(2, {"HintPlotPanel", "NewFightPanel"});
	});
	Play(引水);
}

// The animations

void ScenePuzzles::Play(PuzzleAnimationType type) {
	// The range check leaves three types, so the last branch below can only mean 引水. Setting the
	// flag before the coroutine runs keeps a second call from starting another animation.
	if (Progress().IsLookPuzzleAnmation || type < 着火 || type > 引水) return;
	Progress().IsLookPuzzleAnmation = true;
	Run(type == 着火 ? Fire() : type == 漩涡 ? Whirlpool() : Water());
}

void ScenePuzzles::ScrollTo(Vec2 place, std::function<void()> then) {
	// The map moves against the place that is to be seen: for (100, 50) it goes to (-100, -50).
	Find<MapMoveByPosition>("Image")->Init(-place, std::move(then), ScrollTime);
}

void ScenePuzzles::Animate(PuzzleAnimationType type, Vec2 place, float startScale, float seconds,
                           std::function<void()> then) {
	At("Image/PuzzleAnmation")->Show(true);
	Find<PuzzleAniamtionPlay>("Image/PuzzleAnmation/Image")
	    ->PlayAnimation(int(type), startScale, seconds, place, std::move(then));
}

void ScenePuzzles::HideWidget(int id) {
	if (NodeRef item = widgets->Item(id)) item->Show(false);
}

/// Its own view makes the picture opaque again.
void ScenePuzzles::FadeInWidget(int id) {
	NodeRef item = widgets->Item(id);
	if (!item) return;
	item->Show(true);
	item->At("Image")->Show(true);
	item->Find<Image>("Image")->color = {1, 1, 1, 0};
}

void ScenePuzzles::NoteSeen(PuzzleAnimationType type) {
	// The riddles' state is recorded again only when the type is new to the list.
	if (AddOnce(Progress().LookPuzzleAnmationIDs, int(type))) RecordPuzzleState();
}

Task ScenePuzzles::Fire() {
	// The burnt ground and the riddle are hidden, so that they do not show before the fire has
	// uncovered them. AfterFire brings both back.
	Vec2 place = burntGround->LocalPos();
	burntGround->Show(false);
	HideWidget(WidgetIds::FireRiddle);
	ScrollTo(place);
	co_await Seconds(AnimationDelay);
	Animate(着火, place, 0, 0, [this] { Run(AfterFire()); });
}

Task ScenePuzzles::AfterFire() {
	// Cleared first, so that the early return below cannot leave the flag set.
	Progress().IsLookPuzzleAnmation = false;
	// Must come before ShowPuzzleMapPart, which asks whether the fire was seen and would otherwise
	// keep the burnt ground hidden.
	NoteSeen(着火);
	if (!widgets->Item(WidgetIds::FireRiddle)) co_return;
	FadeInWidget(WidgetIds::FireRiddle);
	ShowPuzzleMapPart();
	co_await Seconds(0.5);
	// The story or window that may have come up meanwhile goes first; the guide begins on a free
	// screen.
	co_await Until([] { return PopupWindowManager::ScreenIsFree(); });
	GuidePanel::Begin(DragToFire);
}

Task ScenePuzzles::Whirlpool() {
	constexpr float StartScale = 4.5f, PlayTime = 4;
	Vec2 place = PlaceOf(WidgetIds::Whirlpool);
	HideWidget(WidgetIds::Whirlpool);
	ScrollTo(place);
	co_await Seconds(AnimationDelay);
	Animate(漩涡, place, StartScale, PlayTime, [this] { AfterWhirlpool(); });
}

/// A story, a look at what the whirlpool has washed up, and another story.
void ScenePuzzles::AfterWhirlpool() {
	// Handed on to the end of the second story, so the flag stays set through both stories and the
	// scroll between them, and Play refuses other animations until then.
	auto end = [] { Progress().IsLookPuzzleAnmation = false; };
	FadeInWidget(WidgetIds::Whirlpool);
	// The story can outlive this panel, hence the reference that is checked before use.
	ArrivalPlots::Tell(WhirlpoolStory, [self = Ref<ScenePuzzles>(this), end] {
		if (!self) return;
		self->FadeInWidget(WidgetIds::WashedUp);
		self->ScrollTo(PlaceOf(WidgetIds::WashedUp), [end] { ArrivalPlots::Tell(WhirlpoolSequel, end); });
	});
	// Noted at once and not after the stories, so a game that ends during them does not play the
	// whirlpool again.
	NoteSeen(漩涡);
}

Task ScenePuzzles::Water() {
	constexpr Vec2 Place{219.1f, 343.7f};
	// A copy of the dam's picture is shown during the scroll. It goes together with the widget
	// itself, 0.1 seconds after the animation has been started.
	if (auto *dam = CSV::part_respond_event_def::Get(WidgetIds::Dam)) {
		auto picture = Find<Image>("Image/PuzzleBG/Image");
		picture->sprite = LoadSprite::GetPartRespond(dam->resource_id());
		picture->NativeSize();
		picture->node->SetLocalPos(MapWidgets::PlaceOf(*dam));
		At("Image/PuzzleBG")->Show(true);
	}
	ScrollTo(Place);
	co_await Seconds(AnimationDelay);
	Animate(引水, Place, 0, 0, [] {
		// No record of a begun or solved riddle depends on 引水, so the list is changed directly,
		// without NoteSeen.
		AddOnce(Progress().LookPuzzleAnmationIDs, int(引水));
		Progress().IsLookPuzzleAnmation = false;
	});
	co_await Seconds(0.1);
	At("Image/PuzzleBG")->Show(false);
	HideWidget(WidgetIds::Dam);
}

// What stays

void ScenePuzzles::RecordPuzzleState() {
	bool isFireSolved = IsListed(WidgetIds::FireFind);
	// The find lies there only after the fire, so its animation counts as seen even if it never
	// played to its end.
	if (isFireSolved) AddOnce(Progress().LookPuzzleAnmationIDs, int(着火));
	auto record = [](int riddle, bool isSolved) {
		AddOnce(Happened().PuzzelEventStart, riddle);
		if (isSolved) AddOnce(Happened().PuzzelEventEnd, riddle);
	};
	if (WasSeen(着火)) record(FireRiddle, isFireSolved);
	if (WasSeen(漩涡)) record(WhirlpoolRiddle, IsPassed(BehindWhirlpool));
	// The water follows the rabbit's event. As long as that is not passed, the entry is taken out,
	// so that WatchWater can still play it.
	if (!Has(Progress().PassEventID, GiantRabbit)) std::erase(Progress().LookPuzzleAnmationIDs, int(引水));
}

void ScenePuzzles::ShowPuzzleMapPart() { burntGround->Show(widgets->IsShown(WidgetIds::FireRiddle) && WasSeen(着火)); }

void ScenePuzzles::ShowGuideArrow() {
	constexpr float BoxInset = 50, Near = 100;
	bool leads = GuidePanel::Me && Progress().GuideID == DragToFire;
	// With the find already on the map there is nothing left to drag to: the guide is passed, and
	// the arrow goes in the same frame.
	if (leads && IsListed(WidgetIds::FireFind)) {
		GuidePanel::Me->OnClickPass();
		leads = false;
	}
	arrow->Show(leads);
	arrowBox->Show(leads);
	if (!leads) return;
	Vec2 corner = (map->Size() - Canvas::Size()) / 2, now = map->LocalPos();
	// Worked out again in every frame, because dragging the map moves the burnt ground beneath the
	// arrow.
	arrow->angles.z = Util::GetAngle(arrow->WorldPos(), burntGround->WorldPos());
	arrowBox->SetLocalPos(corner - Vec2{BoxInset, BoxInset});
	// For a map of 3000 x 2000 on a canvas of 1920 x 1080 the corner is (540, 460). Once the map
	// is left of -440 and below -360, its upper right corner is nearly in view, and step 2007
	// becomes 2008, which also ends the arrow.
	if (now.x < Near - corner.x && now.y < Near - corner.y) Progress().GuideID++;
}
