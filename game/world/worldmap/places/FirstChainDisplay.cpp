/*
 * Draws the first chain of riddles from the saved progress and moves it on where a line of light
 * fills up. PlaceElements sets the markers at their map positions and aims the lines. After that
 * InitMapElement, run each frame, derives one stage from the progress, shows that stage's group
 * and calls its InitPlayTips method. Nothing about the stage is kept here: the flags in Progress()
 * are the shared state, written by taps elsewhere and by the two places here where a line becomes
 * full. Positions have to be set before a line is aimed, since the aim is read from them.
 */
#include "game/world/worldmap/places/FirstChainDisplay.h"

#include "engine/draw/Sprite.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "game/app/media/LoadSprite.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/flickers/ImageFlicker.h"
#include "game/ui/widgets/ScreenFit.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/worldmap/WorldMapPanel.h"
#include "game/world/worldmap/places/Beam.h"
#include "tables/monster_riddle_def.h"
#include "tables/stone_table_def.h"

#include <algorithm>
#include <cmath>

using namespace WorldRecords;

// Also the number of rows in PlaceElements' `hidden` and of the flags in IsLocked, so the three
// change together.
static constexpr int HiddenElements = 3;

static bool IsDay() { return PlayerData::GetWorldInfo()->TimeInterval == 1; }

// Elements count from 1. A number other than 1 or 2 reads the third flag.
static bool IsLocked(int element) {
	return element == 1 ? Progress().Prop_1_IsLock : element == 2 ? Progress().Prop_2_IsLock : Progress().Prop_3_IsLock;
}

static std::string PathOf(int element) { return "HiddenElement/" + AsText(element); }

static void SetFlicker(Node &marker, bool flickers) { marker.Find<ImageFlicker>("")->FlickerTimes = flickers ? -1 : 0; }

void FirstChainDisplay::Created() {
	PlayTips_1 = At("MapElement/PlayTips_1");
	PlayTips_2 = At("MapElement/PlayTips_2");
	PlayTips_3 = At("MapElement/PlayTips_3");
}

void FirstChainDisplay::PlaceElements() {
	using namespace Places;
	auto put = [](const NodeRef &element, int place) { element->SetLocalPos(GetSceneInfo::GetPosition(place)); };
	NodeRef butterflies = PlayTips_1->At("Butterflies");
	put(butterflies, Tracker);
	for (int lock = 0; lock < Locks; lock++) {
		NodeRef point = PlayTips_1->At("RetPoint_" + AsText(lock + 1));
		put(point, OfLock(lock + 1));
		// Both ends are read back from the nodes, so the butterflies and the lock must have been
		// put in place first.
		Beam::Aim(*butterflies->At("Slider_" + AsText(lock + 1)), butterflies->LocalPos(), point->LocalPos());
	}
	put(PlayTips_1->At("1000"), OfBoss(Bosses::Lizard));

	put(PlayTips_2->At("DataConsole"), Console);
	put(PlayTips_2->At("Bridge"), Bridge);
	for (int turtle = 0; turtle < Turtles; turtle++)
		put(PlayTips_2->At("Turtles")->Child(turtle), OfTurtle(turtle + 1));
	put(PlayTips_2->At("Altars"), Altar);
	put(PlayTips_2->At("1011"), OfBoss(Bosses::Tortoise));

	auto *table = CSV::stone_table_def::Get(1);
	// Without the row the third group keeps the positions it had; the first two groups are already
	// placed by now.
	if (!table) return;
	Vec2 stone{table->stone_table_ratio_x(), table->stone_table_ratio_y()};
	PlayTips_3->At("Stone")->SetLocalPos(stone);
	const Vec2 hidden[] = {{table->position_1_x(), table->position_1_y()},
	                       {table->position_2_x(), table->position_2_y()},
	                       {table->position_3_x(), table->position_3_y()}};
	for (int i = 0; i < HiddenElements; i++) {
		PlayTips_3->At(PathOf(i + 1))->SetLocalPos(hidden[i]);
		Beam::Aim(*PlayTips_3->At(PathOf(i + 1) + "/Slider"), hidden[i], stone);
	}
}

void FirstChainDisplay::ShowPicture(Node &element, const std::string &name) {
	// A reference to the image's own pointer, so the assignment below changes the picture. As this
	// runs each frame, comparing the name first saves a load per frame.
	const Sprite *&sprite = element.Find<Image>("")->sprite;
	if (!sprite || sprite->OwnName() != name) sprite = LoadSprite::GetMapElement(name);
}

void FirstChainDisplay::InitMapElement() {
	// Skips the whole refresh, so lines of light do not grow and flags do not change in such a
	// frame.
	if (LoadPanel::PanelIsActive(2, {"HiddenElementPanel", "EnergyLockPanel"})) return;
	enum { Over, Butterflies, Turtles, Sunbeam };
	// Tested from the last stage backwards, so the furthest progress wins: with the lizard and the
	// tortoise both killed it is Sunbeam, although the lizard's test would hold too.
	int stage = Progress().IsSearchStone     ? Over
	            : IsKilled(Bosses::Tortoise) ? Sunbeam
	            : IsKilled(Bosses::Lizard)   ? Turtles
	                                         : Butterflies;
	// By day the butterflies' group is hidden until the lizard has come; from then on it stays in
	// sight by day as well.
	PlayTips_1->Show(stage == Butterflies && (!IsDay() || Progress().LizardManIsShow));
	PlayTips_2->Show(stage == Turtles);
	PlayTips_3->Show(stage == Sunbeam);
	// In the Turtles stage the fog is set by InitPlayTips_2 instead, and in the Butterflies stage
	// both parts are left as they are.
	if (stage == Over || stage == Sunbeam)
		for (const char *part : {"IsLandFog", "Island"}) At(part)->Show(false);
	if (PlayTips_1->Shown()) InitPlayTips_1();
	if (PlayTips_2->Shown()) InitPlayTips_2();
	if (PlayTips_3->Shown()) InitPlayTips_3();
	if (stage != Over) SetMarkerFlicker();
}

/// What is new flickers until it has been tapped.
void FirstChainDisplay::SetMarkerFlicker() {
	// The taps bound in PlaceClicks set these flags. IsClickBridge is also cleared when the fog
	// returns, so the bridge flickers anew once it can be seen again.
	const ExplorationSchedule &progress = Progress();
	SetFlicker(*PlayTips_1->At("1000"), !progress.IsClickBoss_1000);
	SetFlicker(*PlayTips_2->At("1011"), !progress.IsClickBoss_1011);
	SetFlicker(*PlayTips_2->At("DataConsole"), !progress.IsClickDataConsole);
	SetFlicker(*PlayTips_2->At("Altars"), !progress.IsClickAltars);
	SetFlicker(*PlayTips_2->At("Bridge"), !progress.IsClickBridge);
	SetFlicker(*PlayTips_3->At("Stone"), !progress.IsClickStone);
}

// The butterflies

void FirstChainDisplay::InitPlayTips_1() {
	ExplorationSchedule &progress = Progress();
	// From here on the picture is final: the lizard is shown, both locks look closed whatever
	// their own flags say, and the lines are full.
	bool hasCome = progress.IsShowButterfly && progress.LizardManIsShow;
	bool showsLocks =
	    hasCome || (progress.IsShowButterfly && progress.IsViewTrackerResult && WorldMapPanel::IsShowRedPoint());
	NodeRef butterflies = PlayTips_1->At("Butterflies");
	butterflies->Show(progress.IsShowButterfly);
	ShowPicture(*butterflies, showsLocks ? "Butterflies_2" : "Butterflies_1");
	PlayTips_1->At("1000")->Show(hasCome);
	for (auto [path, isClosed] :
	     {std::pair{"RetPoint_1", progress.IsFinishLocking_1}, {"RetPoint_2", progress.IsFinishLocking_2}}) {
		PlayTips_1->At(path)->Show(showsLocks);
		ShowPicture(*PlayTips_1->At(path), hasCome || isClosed ? "Butterflies_5" : "Butterflies_4");
	}

	bool isCalled = progress.IsShowButterfly && progress.IsViewTrackerResult && progress.IsFinishLocking_1 &&
	                progress.IsFinishLocking_2;
	if (!isCalled && !hasCome) return;
	// A line is full when its steps add up to 1, so steps of 0.25 take four frames. Once the
	// lizard has come, a step of 1 fills it at once, for instance after loading.
	float more = hasCome ? 1 : Clock::Step();
	Beam::Grow(*butterflies->At("Slider_2"), more);
	// Both lines get the same steps, so the first one answers for the two. Leaving when hasCome
	// holds keeps the flag and the two events below to the single frame in which the line becomes
	// full.
	if (!Beam::Grow(*butterflies->At("Slider_1"), more) || hasCome) return;
	progress.LizardManIsShow = true;
	TalkingDataMoudle::GameEventMonitorNullPara("召唤巨型蜥蜴_完成");
	TalkingDataMoudle::GameEventMonitorNullPara("击败巨型蜥蜴_开启");
}

// The bridge and the turtles

void FirstChainDisplay::InitPlayTips_2() {
	ExplorationSchedule &progress = Progress();
	bool isWhole = progress.BridgeLv >= progress.MaxBridgeLv;
	// The start is kept as text in seconds and counts as 0 if it can't be read; the duration is in
	// hours. A start of 1000 with 2 hours gives 8200: at 8200 the fog is still away, at 8201 it is
	// back. A whole bridge keeps it away for good.
	double fogReturns =
	    double(ReadInt64(progress.DisperseStartTime).value_or(0)) + progress.DisperseContinueTime * 3600.0;
	if (!isWhole && fogReturns < double(PlayerData::GetWorldInfo()->TheWorldTimeLong))
		progress.IsDisperse = progress.IsClickBridge = false;

	// The order of this stage: fog and console, then the bridge as it is built, then altar and
	// turtles once it is whole, and the tortoise after the summoning.
	bool isClear = isWhole || progress.IsDisperse, isSummoned = isWhole && progress.IsSummoningMutantLizardMan;
	At("IsLandFog")->Show(!isClear);
	PlayTips_2->At("Bridge")->Show(isClear);
	// The clamp keeps the name within the pictures from 0 to the highest level: level 5 of 3 shows
	// Bridge_3.
	ShowPicture(*PlayTips_2->At("Bridge"), "Bridge_" + AsText(std::clamp(progress.BridgeLv, 0, progress.MaxBridgeLv)));
	PlayTips_2->At("DataConsole")->Show(!isWhole);
	PlayTips_2->At("Altars")->Show(isWhole && !isSummoned);
	ShowTurtles(isWhole && !isSummoned);
	PlayTips_2->At("1011")->Show(isSummoned);
}

void FirstChainDisplay::ShowTurtles(bool areThere) {
	const auto &turtles = Progress().TurtlesList;
	for (size_t i = 0; i < Places::Turtles; i++) {
		NodeRef marker = PlayTips_2->At("Turtles")->Child(int(i));
		// A marker beyond the end of the list stays hidden. The row below is looked up for shown
		// markers alone, which keeps that index within the list too.
		marker->Show(areThere && i < turtles.size() && !turtles[i].Turtles_IsDead);
		if (auto *row = marker->Shown() ? CSV::monster_riddle_def::Find(turtles[i].Turtles_ID) : nullptr)
			ShowPicture(*marker, AsText(row->res_id()));
	}
}

// The sunbeam

void FirstChainDisplay::InitPlayTips_3() {
	// Read once, before the loop below can set the flag, so the stone itself appears in the frame
	// after the lines are full.
	bool isFound = Progress().StonePlatformIsShow;
	PlayTips_3->At("Stone")->Show(isFound);
	UpdateSunshine();
	// The lines wait until the three elements are locked. If the stone was found earlier they are
	// filled at once.
	if (!isFound && !(IsLocked(1) && IsLocked(2) && IsLocked(3))) return;
	for (int element = 1; element <= HiddenElements; element++)
		if (Beam::Grow(*PlayTips_3->At(PathOf(element) + "/Slider"), isFound ? 1 : Clock::Step()))
			Progress().StonePlatformIsShow = true;
}

void FirstChainDisplay::UpdateSunshine() {
	constexpr int Head = 2, Beads = 10000, SunbeamSeen = 109; // a place to wear things, a piece, a task event
	bool isFound = Progress().StonePlatformIsShow, shines = !isFound && IsDay() && HeroInfo::Wears(Head, Beads);
	NodeRef sun = PlayTips_3->At("Sunshine");
	sun->Show(shines);
	if (shines) TaskbarModule::UpdateTaskbarState_Type100_120(SunbeamSeen);
	// Has to come before the loop, because TurnSunshine also moves the sun, whose position is one
	// end of the line measured there. Without sunshine the end is a mere filler that isLit does
	// not look at.
	Vec2 end = shines ? TurnSunshine() : Vec2();
	auto *table = CSV::stone_table_def::Find(1);
	for (int element = 1; element <= HiddenElements; element++) {
		bool isLit =
		    shines && table &&
		    pointToLine(sun->LocalPos(), end, PlayTips_3->At(PathOf(element))->LocalPos()) <= table->position_r();
		// Finding the stone counts as having locked each element, so they stay in sight without
		// the sunbeam.
		ShowHiddenElement(element, isFound || IsLocked(element), isLit);
	}
}

/// It hangs in the upper right corner and swings between straight down and 80 degrees to the left of that, as the
/// device is tilted. Gives where it meets the lower edge of the screen.
Vec2 FirstChainDisplay::TurnSunshine() {
	constexpr float FullTurn = 360, Leftmost = 280, PastLeftmost = 200, Radian = 57.295784f;
	// Measured from the middle of the screen; taking off the node's offset turns the corner into a
	// position within the node.
	Vec2 half = Canvas::Size() / 2, corner{half.x - 52 - ScreenFit::Notch(), half.y - 59}, from = corner - node->offset;
	NodeRef sun = PlayTips_3->At("Sunshine");
	sun->SetLocalPos(from);
	float &angle = sun->angles.z;
	// The added full turn keeps a small tilt to the left positive: 0 with a tilt of -5 becomes
	// 355.
	angle = std::fmod(angle + Input::TiltX() + FullTurn, FullTurn);
	// The swing covers 280 to 360 degrees, with 0 for straight down. What falls outside goes to
	// the nearer stop: 275 becomes 280, while 3 becomes 0.
	if (angle < Leftmost) angle = angle > PastLeftmost ? Leftmost : 0;
	float height = corner.y + half.y;
	// On a screen 1000 high the corner is at 441 and the height 941. At 315 degrees the slant is
	// 45, so the end lies 941 to the left and 941 below.
	Vec2 end = from - Vec2{height * std::tan((FullTurn - angle) / Radian), height};
	PlayTips_3->At("Sunshine2")->SetLocalPos(end);
	float width = sun->Size().x, across = Distance({}, Canvas::Size());
	// Near 80 degrees the end is far outside the screen, so the picture is cut to the screen's
	// diagonal plus its own width. The end that is returned stays uncut.
	sun->SetSize({width, std::min(Distance(from, end), across) + width}); // no end of it is to be seen
	return end;
}

// A locked element stays visible; one that is merely lit shows picture 1, flickers, and vanishes
// when the beam moves on.
void FirstChainDisplay::ShowHiddenElement(int number, bool isLocked, bool isLit) {
	PlayTips_3->At(PathOf(number))->Show(isLocked || isLit);
	NodeRef picture = PlayTips_3->At(PathOf(number) + "/Image");
	ShowPicture(*picture, isLocked ? "2" : "1");
	SetFlicker(*picture, !isLocked);
}

float FirstChainDisplay::pointToLine(Vec2 p1, Vec2 p2, Vec2 p0) {
	Vec2 line = p2 - p1, way = p0 - p1;
	float square = line.x * line.x + line.y * line.y;
	// The quotient is the share of the way from p1 to p2 at which p0 lies opposite. For (0,0),
	// (10,0) and (5,3) it is 50 / 100, which gives (5,0) and a distance of 3. If both ends
	// coincide, the distance to p1 avoids a division by zero.
	return Distance(p0, square > 0 ? Lerp(p1, p2, (way.x * line.x + way.y * line.y) / square) : p1);
}
