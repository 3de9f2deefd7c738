/*
 * Flies a story row's picture to a point on another screen and then hands control back to whoever
 * tells the story. Both Init overloads store whose story it is and call Begin, which puts the
 * picture where the story panel had it, looks up the target and sets the speed. Frame then moves a
 * straight flight, while the coroutine IconMove2 handles the one that scrolls the map. Each route
 * ends in AnimationFinish, which closes this panel before it opens the next row or lets the task
 * go on.
 */
#include "game/tasks/plots/MainTaskAnimation.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/home/invasion/CameraJitter.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/PlotPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/world/OpenMap.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/scenes/MapMoveByPosition.h"
#include "tables/plot_def.h"

Global<Ref<MainTaskAnimation>> MainTaskAnimation::Me;

COMPONENT_NAME(MainTaskAnimation)

static constexpr int Straight = 1, WithMap = 5; ///< ani_type
static constexpr float FlightTime = 2;          ///< seconds

// The type and the callback are stored before Begin, because Begin may finish at once and
// AnimationFinish reads both.
void MainTaskAnimation::Init(int PlotID, bool, HintPlotType hType, bool isLastPlot, std::function<void()> afterwards) {
	constexpr int SmallPicture = 10010;
	plotType = hType;
	callback = std::move(afterwards);
	const auto *row = CSV::plot_def::Get(PlotID);
	Begin(PlotID, isLastPlot, row && row->res_id() == SmallPicture ? 3 : 1);
}

void MainTaskAnimation::Init(MainTaskInfo &task, int PlotID, bool IsEnd) {
	mainTaskInfo = task.weak_from_this();
	isOfTask = true;
	Begin(PlotID, IsEnd, 1);
}

void MainTaskAnimation::Begin(int PlotID, bool last, float scale) {
	NowPlotID = PlotID;
	isLast = last;
	plot_Def = CSV::plot_def::Get(PlotID);
	if (!plot_Def) return AnimationFinish();
	auto image = Find<Image>("Image");
	ImageTrans = image->node;
	image->sprite = LoadSprite::GetPlotPic(plot_Def->res_id());
	image->NativeSize();
	ImageTrans->scale = {scale, scale, 1};
	ImageTrans->SetLocalPos({0, PlotLines::PictureY(*plot_Def)});

	auto destination = FindDestination();
	if (!destination) return AnimationFinish();
	DestinationPosition = *destination;
	// The speed follows from the distance, so that a flight takes two seconds however far it goes:
	// 600 units give 300 a second. Only x and y count.
	MoveSpeed = Distance(Vec2(ImageTrans->WorldPos()), Vec2(DestinationPosition)) / FlightTime;
	// A straight flight needs no start here, since Frame drives it as long as the row says so. A
	// type that is neither of the two goes on without a flight.
	if (plot_Def->ani_type() == WithMap)
		Run(IconMove2());
	else if (plot_Def->ani_type() != Straight)
		AnimationFinish();
}

/// None when the screen on which it lies is not open.
std::optional<Vec3> MainTaskAnimation::FindDestination() {
	int id = plot_Def->ani_para2(), id2 = plot_Def->ani_para3();
	std::optional<Vec3> place;
	switch (plot_Def->ani_para1()) {
	case 1:
		if (OpenMap::Me) place = OpenMap::Me->GetWightPostion(id);
		return place;
	case 2:
		if (MainPanel::Me) place = MainPanel::Me->GetFunctionBtnPosition(id);
		return place;
	// Here the parameters are local coordinates beside the picture. It is moved there just to read
	// the world position, and put back before the call ends.
	case 3: {
		Vec3 now = ImageTrans->LocalPos();
		ImageTrans->SetLocalPos(Vec3(float(id), float(id2)));
		place = ImageTrans->WorldPos();
		ImageTrans->SetLocalPos(now);
		return place;
	}
	case 4:
		if (HomeFunctionPanel::Me) place = HomeFunctionPanel::Me->GetBuildPostion(id);
		return place;
	case 5:
		if (OpenMap::Me) place = OpenMap::Me->GetMonsterPostion(id, id2, false);
		return place;
	default: return DestinationPosition;
	}
}

void MainTaskAnimation::Frame() {
	if (plot_Def && plot_Def->ani_type() == Straight) IconMove();
}

// The flight is over when another step would not bring the picture nearer. With 3 units left and a
// step of 10 it would land 7 beyond, so it finishes; with 6 left it would land 4 beyond, so it
// still moves.
void MainTaskAnimation::IconMove() {
	constexpr float Shrinking = 0.5f; // a second
	Vec3 now = ImageTrans->WorldPos(), way = DestinationPosition - now;
	float left = way.Length(), step = MoveSpeed * Clock::Step();
	Vec3 next = left > 1e-5f ? now + way * (step / left) : now;
	if (Distance(Vec2(now), Vec2(DestinationPosition)) <= Distance(Vec2(next), Vec2(DestinationPosition)))
		return AnimationFinish();
	ImageTrans->SetWorldPos(next);
	float smaller = Shrinking * Clock::Step();
	// At half a unit a second, a picture of scale 1 has vanished about when it arrives, and one of
	// scale 3 arrives at about 2.
	if (ImageTrans->scale.x > 0) ImageTrans->scale -= {smaller, smaller, smaller};
}

/// The map brings the monster into the middle meanwhile, so the picture flies to something that moves.
Task MainTaskAnimation::IconMove2() {
	auto monster =
	    OpenMap::Me ? OpenMap::Me->GetMonsterPostion(plot_Def->ani_para2(), plot_Def->ani_para3(), true) : std::nullopt;
	if (!monster) co_return AnimationFinish();
	NodeRef map = OpenMap::Me->node->At("Image");
	// The flag is shared because the map's mover may still call back after this coroutine has
	// ended, as when the loop breaks off early.
	auto hasScrolled = std::make_shared<bool>(false);
	map->Add<MapMoveByPosition>()->Init(
	    {-monster->x, -monster->y, monster->z}, [hasScrolled] { *hasScrolled = true; }, FlightTime);

	const Vec3 mapStart = map->WorldPos(), startScale = ImageTrans->scale;
	const float whole = Distance(ImageTrans->WorldPos(), DestinationPosition);
	float travelled = 0;
	// Both must be over, the picture's flight and the map's scrolling, before the story goes on.
	for (bool hasArrived = false; !hasArrived || !*hasScrolled;) {
		auto destination = map ? FindDestination() : std::nullopt;
		if (!destination) break;
		if (!hasArrived) {
			float step = MoveSpeed * Clock::Step();
			ImageTrans->SetWorldPos(MoveTowards(ImageTrans->WorldPos(), *destination, step));
			travelled += step;
			float left = Distance(ImageTrans->WorldPos(), *destination);
			// Picture and target approach each other, so both ways count. With a whole of 400, it
			// has arrived when fewer than 20 are left, or when it has travelled 250 and the map
			// 150. A whole of 0 counts as arrived at once, which also keeps the division below
			// from running.
			hasArrived = left < whole / 20 || whole <= travelled + Distance(mapStart, map->WorldPos());
			ImageTrans->scale = hasArrived ? Vec3() : startScale * (left / whole);
		}
		co_await NextFrame();
	}
	AnimationFinish();
}

/// The panel closes first: what follows may begin another flight.
void MainTaskAnimation::AnimationFinish() {
	LoadPanel::ClosePanel(node);
	if (isOfTask) {
		auto task = mainTaskInfo.lock();
		if (!task) return;
		// Rows are told in steps of one, so the ids of a story have to be consecutive.
		if (isLast) return TaskbarModule::GoOnAfterPlot(*task);
		if (auto panel = Open<PlotPanel>()) panel->Init(*task, NowPlotID + 1);
		return;
	}
	if (plotType == HintPlotType::动物入侵开场剧情) {
		if (CameraJitter::Me) {
			CameraJitter::Me->Init(CameraJitterType::HomeInvasion);
		} else {
			PlayerData::Me->homeInvasion->IsShowEntrance = true;
			PlayerData::Me->homeInvasion->TowerState = 1;
		}
	}
	if (auto panel = Open<HintPlotPanel>()) panel->_FinishCallBack = callback;
	// After row 12 the story resumes at 13; if 12 was the last, it is passed again, with the flag
	// that says so.
	HintPlotPanel::Me->Init(isLast ? NowPlotID : NowPlotID + 1, plotType, isLast);
}
