/*
 * Turns a player's intentions into taps on panels and buttons, which are found by the paths of
 * their names. TopDialog tells what lies over the map, Dismiss works at getting rid of it, and the
 * other functions tap their way through a known row of screens. Each tap counts on the screen that
 * the one before has opened, so their order matters; screens that may or may not come up are
 * looked for with See first. Nothing is remembered here between calls: where he is gets read from
 * the open panels and the world's records.
 */
#include "tests/player/Screens.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "game/app/Util.h"
#include "game/fight/encounters/rules/SkillCards.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/device_def.h"
#include "tables/device_make.h"
#include "tables/instance_def.h"
#include "tests/player/Finger.h"

using namespace Finger;

namespace {

// TopDialog passes over these. A panel that stays open during play has to be listed, or it would
// be taken for a dialog and Dismiss would try to tap it away.
constexpr std::string_view Standing[] = {"UICamera",
                                         "OccludedPanel",
                                         "PlayerHandPanel",
                                         "WeatherEffectPanel",
                                         "GameHintPanel",
                                         "AudioPanel",
                                         "RewardAnimation",
                                         "ThunderPanel",
                                         "MainPanel",
                                         "GuidePanel",
                                         "TaskProgressHintPanel",
                                         "SceneMapPanel",
                                         "VolcanicIslandMapPanel",
                                         "NewSceneMapPanel",
                                         "OutMapMainPanel",
                                         "NewSceneMapPanel_Backup",
                                         "OutMapMainPanel_Backup",
                                         "WorldMapPanel",
                                         "HomeFunctionPanel",
                                         "HomePanel",
                                         "HomeBuildPlacePanel",
                                         "PlacePetPanel"};
/// The buttons by which dialogs are left, the most harmless first.
constexpr const char *WaysOut[] = {"Result/Back",
                                   "LotSizeUseUI/Ret",
                                   "ProcessInfoUI/Ret",
                                   "LvUpUI/False",
                                   "FinishUI/True",
                                   "GameStateHintUI/Ret",
                                   "Ret",
                                   "Content/Ret",
                                   "Content/Hint/Ret",
                                   "Single/Ret",
                                   "List/Ret",
                                   "Content/Property/Ret",
                                   "Win/Ret",
                                   "Puzzle_Proof_Block/Ret",
                                   "Win/TrueBtn",
                                   "Fail/RetBtn",
                                   "Play",
                                   "Fail",
                                   "TrueBtn",
                                   "Next",
                                   "BG",
                                   "Tap",
                                   "Button",
                                   "False",
                                   "Cancel",
                                   "True",
                                   "Content/True",
                                   "Content/TrueBtn",
                                   "Content/Scroll View/Viewport/Content/4/Button",
                                   "Frame/Success/True",
                                   "Frame/Failure/True",
                                   "Frame/Ret",
                                   "1/Ret",
                                   "1/True",
                                   "2/True",
                                   "3/True",
                                   "4/True",
                                   "Skip",
                                   "Export",
                                   "FunctionBtn/Export"};

/// A part of the scene that is open.
std::string OnScene(const std::string &path) {
	return (See("VolcanicIslandMapPanel") ? "VolcanicIslandMapPanel/" : "SceneMapPanel/") + path;
}

// A null parent counts as one without children and gives a null reference, so a search inside a
// screen that is not open needs no check of its own. The first child that fits wins, in the order
// of the list.
NodeRef FirstShown(NodeRef parent, const std::function<bool(const std::string &name)> &fits) {
	for (NodeRef child : parent ? parent->Children() : std::vector<NodeRef>())
		if (child->Visible() && !child->Dying() && fits(child->name)) return child;
	return {};
}

/// Whoever comes along eats, which an errand is not worth.
void SetOutAlone() {
	// A slot that shows Cancel is taken; tapping it before Go leaves that companion behind.
	for (int place = 0; place < 5; place++)
		if (std::string slot = Format("OutChoosePetPanel/PetSlot/{0}", place); See(slot + "/Cancel")) Tap(slot);
	Tap("OutChoosePetPanel/Go");
}

// Taps towards the count until it is reached or a tap changes nothing, which means that the
// control has come to its limit. From 1 towards 3 with a limit of 2, it reads 1, then 2, then 2
// again, and stops there. Without the control on the screen, chosen() gives the count itself and
// nothing is tapped.
void ChooseCount(const std::string &control, int count) {
	auto chosen = [&] { return See(control) ? ToInt(See(control)->Find<InputField>("InputField")->Value()) : count; };
	for (int before = -1; chosen() != count && chosen() != before;) {
		before = chosen();
		Tap(control + (before < count ? "/Add" : "/Delete"));
	}
}

/// Gives the name of its screen.
std::string Enter(int device) {
	// The number after the first underscore is the device: "3_1002" gives 1002. Without an
	// underscore, npos + 1 wraps round to 0 and the whole name is read. Types are compared instead
	// of numbers, so another device of the same type will do as well.
	auto isIt = [type = CSV::device_def::Get(device)->device_type()](const std::string &name) {
		auto *row = CSV::device_def::Find(ToInt(name.substr(name.find('_') + 1)));
		return row && row->device_type() == type;
	};
	NodeRef site = FirstShown(See("HomeFunctionPanel/Image/BuildList"), isIt);
	Tap(site ? site->Child("Image") : NodeRef());
	return Screens::TopDialog();
}

// Goes down two levels: the herd whose name begins with the event, then its first shown team,
// whose name is a number. The underscore keeps event 5 from finding the herd of event 50. Null
// when either is missing, which is what CanMeet asks.
NodeRef TeamOf(int event) {
	auto isIt = [&](const std::string &name) { return name.starts_with(AsText(event) + "_"); };
	NodeRef herd = FirstShown(See(OnScene("Image/MonsterList")), isIt);
	NodeRef team = FirstShown(herd, [](const std::string &name) { return ReadInt(name).has_value(); });
	return team ? team->Child("Image") : NodeRef();
}

// The limit is asked again for each card, because the taps for the card before may have used up
// the last place.
void CarryCards() {
	for (int card : SkillCards::All()) {
		if (!SkillCards::IsUsable(card) || SkillCards::IsCarried(card) || SkillCards::Carried() >= SkillCards::Limit())
			continue;
		Tap(Format("SkillSetPanel/HeroSkill/Scroll View/Viewport/Content/{0}/Button", card));
		Tap("SkillSetPanel/SkillInfo/Choose/Click");
		Tap("SkillSetPanel/SkillInfo/Button");
	}
}

} // namespace

namespace Screens {

// Later children lie over earlier ones, so the search runs from the back.
std::string TopDialog() {
	std::vector<NodeRef> panels = Canvas::Node()->Children();
	for (auto panel = panels.rbegin(); panel != panels.rend(); ++panel)
		if ((*panel)->Shown() && !Util::ArrayContain(Standing, (*panel)->name)) return (*panel)->name;
	return {};
}

// The special cases come before the general search for a button, since on those screens a tap on
// the first way out would be too early or would do the wrong thing. Each call makes one attempt at
// most; the caller looks again and calls again.
void Dismiss(const std::string &dialog, int tries) {
	if (See(dialog + "/Finish") || PlayerData::GetHero()->heroState.IsSleep) return Pass(1);
	// A fight can take long, and has no way out before one of these buttons shows. If the time
	// runs out, the search below goes on all the same.
	if (dialog == "FightEventPanel")
		WaitFor([&] { return See(dialog + "/Ret") || See(dialog + "/Fail"); }, 300);
	if (See(dialog + "/Animation")) return void(WaitFor([&] { return !See(dialog + "/Animation"); }, 10));
	if (dialog == "ScreenPanel") return void(WaitFor([&] { return TopDialog() != dialog; }, 60)); // he is on his way
	if (dialog == "MainTaskPanel" && tries == 0) return Tap("MainTaskPanel/TaskInfo/True"); // somebody has asked him
	if (dialog == "HandymanDayBossPanel" && See(dialog + "/Info/True")) // he can decline on the next screen
		return Tap(dialog + "/Info/True");
	// Turns the pages with the arrow until True shows up beside it, then taps that. With no arrow
	// in sight, the general search takes over.
	if (dialog.ends_with("GuidePanel")) // pages that want to be read to the end
		for (const char *page : {"/Right", "/Content/Right"})
			if (See(dialog + page)) return Tap(dialog + (See(dialog + "/True") ? "/True" : page));
	std::vector<NodeRef> buttons;
	for (const char *way : WaysOut)
		if (NodeRef button = See(dialog + "/" + way)) buttons.push_back(button);
	// On a screen of 1000 by 500 this is the point (20, 350), close to the left edge.
	if (buttons.empty()) return TapAt(Canvas::ScreenSize() * Vec2{0.02f, 0.7f}); // beside it
	// Each way gets four tries in a row before the next has its turn. With three buttons, tries 0
	// to 3 tap the first, 9 / 4 = 2 the third, and 12 comes back to the first.
	if (!TryTap(buttons[tries / 4 % buttons.size()])) Do("back"); // a window of the same screen lies over it
}

void Listen() {
	// One story panel may follow another, so the top is read anew after each tap. The limit of 100
	// keeps a panel that will not close from holding him for good.
	for (int taps = 0; taps < 100 && TopDialog().ends_with("PlotPanel"); taps++) Dismiss(TopDialog(), 0);
}

// A story is tapped away before anything else. Three steps want something dragged, which a tap at
// the hand would not do. Apart from these, GuidePanel::Me must not be null, which the callers in
// Player see to.
void FollowHand() {
	constexpr int DragTheMap = 105, DragTheHero = 1002, DragToTheCorner = 2007; // steps of the tutorial
	int step = WorldRecords::Progress().GuideID;
	if (See("HintPlotPanel/BG")) return Tap("HintPlotPanel/BG");
	if (step == DragTheMap) return Pass(1), Do("bring HomePanel/Image/BirthPoint/1/Icon");
	if (step == DragToTheCorner) return Pass(1), Do("bring SceneMapPanel/Image/GuideArrawBox");
	if (step == DragTheHero)
		return Do("drag [NewFightSquarePanel/UnitList/Scroll View/Viewport/Content/Player] "
		          "NewFightSquarePanel/Square/Cells/1_0");
	Vec2 hand = Canvas::ToScreen(GuidePanel::Me->node->At("Hand")->WorldPos()), screen = Canvas::ScreenSize();
	// While the hand moves or lies outside the screen there is nothing to aim at. The call then
	// just lets a moment pass, and the caller tries again.
	if (!GuidePanel::Me->HandIsMove() && Rect{0, 0, screen.x, screen.y}.Contains(hand)) TapAt(hand);
	Pass(0.3);
}

bool IsExploring() { return See("OutMapMainPanel") || See("OutMapMainPanel_Backup"); }

// An open world map counts for more than the MapID in the records.
int Place() { return See("WorldMapPanel") ? 0 : WorldRecords::Whereabouts().MapID; }

int PlaceOf(int scene) { return VolcanicIsland::VolcanicIsland::IsScene(scene) ? int(MapIds::Volcano) : scene; }

void LeaveExploration() {
	Tap("OutMapMainPanel/RightDown/FunctionBtn/Export");
	if (See("SmallHintPanel")) Tap("SmallHintPanel/True");
	Do("until WorldMapPanel 20");
}

// What is open now decides the leg: out of a scene, the home or an exploration first, then waiting
// while he is under way, and only from a world map at rest a tap on the goal. Call it again until
// Place() gives the goal. From a scene to the home, one call leaves the scene and a later one taps
// Home.
void HeadFor(int place) {
	// Has to stay a reference: the wait below watches IsMoving change, which a copy would never
	// show.
	const HeroMoveState &way = WorldRecords::Whereabouts();
	if (See(OnScene("Image")) || See("HomeFunctionPanel")) {
		Tap(See("HomeFunctionPanel") ? "HomeFunctionPanel/Export" : OnScene("FunctionBtn/Export"));
		if (See("ExitPanel")) Tap("ExitPanel/True");
		if (See("OutChoosePetPanel")) SetOutAlone();
	} else if (See("HomePanel")) {
		Tap("HomePanel/FunctionBtn/Export");
	} else if (See("OutMapMainPanel")) { // where he has arrived while the game was killed
		LeaveExploration();
	} else if (way.IsMoving) {
		WaitFor([&] { return !way.IsMoving; }, 120);
	} else if (place == MapIds::Home) {
		Tap("WorldMapPanel/Home");
		Tap("SceneInfoPanel/Button");
	} else if (place == MapIds::Volcano) {
		Tap("WorldMapPanel/VolcanicIsland/VolcanicIsland");
	} else {
		// Scenes are listed by chapter, so the chapter is opened before the scene can be tapped.
		Tap(Format("WorldMapPanel/Fog/{0}", CSV::instance_def::Get(place)->chapter()));
		Tap(Format("ChapterSceneListPanel/SceneList/Viewport/Content/{0}/Image", place));
	}
}

// The cells are spread over several groups but named by their index in the bag, so each group is
// asked. Groups that are dying are passed over, lest he tap a cell that is about to vanish.
void LookAtInBag(int index) {
	Tap("MainPanel/RightDown/Bag");
	NodeRef list = See("PlayerInfoPanel/Content/BG/1/Right/3/Scroll View/Viewport/Content"), cell;
	for (NodeRef group : list ? list->Children() : std::vector<NodeRef>())
		if (NodeRef found = group->Dying() ? NodeRef() : group->Child(AsText(index) + "/Button")) cell = found;
	Tap(cell);
}

void SellFromBag(int index) {
	LookAtInBag(index);
	Tap("PropInfoPanel/Sell");
	if (See("PropInfoPanel/SellUI/Center/Max")) Tap("PropInfoPanel/SellUI/Center/Max");
	Tap("PropInfoPanel/SellUI/True");
}

void UseFromBag(int index) {
	LookAtInBag(index);
	Tap("PropInfoPanel/Use");
	if (See("PropInfoPanel/LotSizeUseUI")) Tap("PropInfoPanel/LotSizeUseUI/True");
}

// The slider shows while the work goes on. After 10 the call returns even if it is still there.
void Build(int device) {
	std::string screen = Enter(device);
	Tap(screen + "/Top/Button");
	WaitFor([&] { return !See(screen + "/Top/LvUpSlider"); }, 10);
}

// The table names the device at which the recipe is made. ChooseCount may stop below the count, so
// fewer pieces than asked for can come of it.
void Craft(int recipe, int count) {
	std::string screen = Enter(CSV::device_make::Get(recipe)->make_device());
	Tap(Format("{0}/Center/Left/Scroll View/Viewport/Content/{1}", screen, recipe));
	ChooseCount(screen + "/Center/Right/SetNum", count);
	Tap(screen + "/Center/Right/Button");
}

// Without the choice of hours on the screen he does not lie down. Otherwise the result is that of
// the wait for his waking.
bool Sleep(int hours) {
	constexpr int Bed = 1000;
	Enter(Bed);
	if (!See("SleepPanel/Content/1")) return false;
	Tap(Format("SleepPanel/Content/1/{0}", hours));
	return WaitFor([] { return !PlayerData::GetHero()->heroState.IsSleep; }, 60);
}

// ScreenPanel shows while he is on his way, and TopDialog reports it like a dialog, so it has to
// be left out here.
void AwaitArrival() {
	WaitFor([] { return !TopDialog().empty() && TopDialog() != "ScreenPanel"; }, 60);
}

bool CanMeet(int event) { return bool(TeamOf(event)); }

// A fight is preceded by the choice of cards, and the count plays no part in it; other work asks
// how many. With neither screen open, nothing happens.
void AcceptChallenge(int count) {
	if (See("SkillSetPanel")) {
		CarryCards();
		Tap("SkillSetPanel/Fight");
	} else if (See("AutomaticBattlePanel")) {
		ChooseCount("AutomaticBattlePanel/ChooseNum", count);
		Tap("AutomaticBattlePanel/True");
	}
}

void Meet(int event, int count) {
	Tap(TeamOf(event));
	AcceptChallenge(count);
}

void Touch(int widget) {
	Tap(OnScene(Format("Image/WidgetList/{0}/Image", widget)));
	AcceptChallenge(1);
}

void HandInSceneTask(int task) {
	Tap(OnScene("TaskData/Image"));
	Tap(Format("SceneTaskPanel/Task/Scroll View/Viewport/Content/{0}", task));
}

// The story's task may be open already; its tag is tapped only if it is not.
void PressStoryTask() {
	Tap("MainPanel/RightDown/Task");
	if (!See("TaskPanel/TaskInfo")) Tap("TaskPanel/Tag/1");
	Tap("TaskPanel/TaskInfo/True");
}

void PressSideTask(int list) {
	Tap("MainPanel/RightDown/Task");
	if (See("ShowHintInfoPanel")) Tap("ShowHintInfoPanel/Button"); // that the story is told
	Tap("TaskPanel/Tag/2");
	Tap(Format("TaskPanel/SideTaskList/Scroll View/Viewport/Content/{0}/Button", list));
	Tap("TaskPanel/TaskInfo/True");
}

} // namespace Screens
