/*
 * Keeps the cells of a maze, draws them and walks the player over them by the rocker. A derived
 * panel calls InitGrid, fills the cells, calls CreateMaze, and gets EventTrigger when he arrives
 * at something. Frame starts a step with Walk and carries it on with Moving until the target is
 * reached. location is where he stands, cameFrom the cell he left last, and oldLocation the one to
 * which a refusal sends him back. Positions are reckoned at size 1; SetMazeSize scales the whole,
 * and Follow scrolls to him.
 */
#include "game/modes/minigames/MazeScreen.h"

#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Slider.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/modes/expedition/AutumnSquarePanel.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/minigames/MazePanel.h"
#include "game/modes/minigames/RandomMazePanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/gestures/Rocker.h"
#include "game/world/elements/MapElementModule.h"
#include "tables/part_respond_event_def.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"

#include <algorithm>

namespace Maze {

// The view is larger than the maze, which leaves a margin of 48 at the left and right and 25 above
// and below.
static constexpr Vec2 MazeArea{900, 500}, ViewArea{996, 550};
static constexpr const char *View = "Content/Scroll View", *Boxes = "Content/Scroll View/Viewport/Content/Box";

void MazeScreen::Created() {
	rocker = Find<Rocker>("Content/Rocker");
	player = At("Content/Player");
	player->Find<Image>("")->sprite = SkinInfo::FightingPicture();
	Find<Slider>("Content/Slider")->changed.Add([this](float value) { SetMazeSize(value + 1); });
}

// The cells

void MazeScreen::InitGrid(int columns, int rows) {
	width = std::max(columns, 1);
	height = std::max(rows, 1);
	boxes.clear();
	// Row by row, as Box reckons with it: in a maze 10 wide, cell (3, 2) has index 23.
	for (int y = 0; y < height; y++)
		for (int x = 0; x < width; x++) boxes.push_back({x, y});
	Vec2 cell{MazeArea.x / float(width), MazeArea.y / float(height)};
	// These are the templates, so their size must be set before CreateMaze copies them.
	for (NodeRef item : {At("Content/BoxItem"), At("Content/BoxItem/WallItem"), At("Content/BoxItem/Utiltem")})
		item->SetSize(cell);
	player->SetSize(cell * 1.3f); // he is slim, and stands out before the wall behind him
}

const MazeBoxData *MazeScreen::Box(Coordinate cell) const {
	bool isOnGrid = cell.x >= 0 && cell.y >= 0 && cell.x < width && cell.y < height;
	return isOnGrid ? &boxes[cell.y * width + cell.x] : nullptr;
}

MazeBoxData *MazeScreen::BoxAt(Coordinate cell) { return const_cast<MazeBoxData *>(Box(cell)); }

Vec2 MazeScreen::GetBoxPosition(Coordinate cell) const {
	// Measured from the middle of the maze to the middle of the cell. With 10 columns, column 0
	// lies at 900 * (0.05 - 0.5) = -405.
	return MazeArea *
	       (Vec2{(float(cell.x) + 0.5f) / float(width), (float(cell.y) + 0.5f) / float(height)} - Vec2{0.5f, 0.5f});
}

static std::string NameOf(const MazeBoxData &box) { return Format("{0}_{1}", box.x, box.y); }

// Cells are tied to their nodes by name alone. Those for which CreateMaze added nothing give an
// empty reference, so callers have to check.
NodeRef MazeScreen::Item(const MazeBoxData &box) const { return At(Boxes)->Child(NameOf(box)); }

void MazeScreen::CreateMaze() {
	// The player lives among the items, and would be removed with them if he were not taken out
	// first. He returns after they are added, so that he is drawn in front.
	player->MoveTo(At("Content"));
	Util::RemoveChildren(At(Boxes));
	// Events and map elements follow IsShow; one that is hidden still triggers when he steps on
	// it.
	for (const MazeBoxData &box : boxes)
		if (box.BoxType == Event || box.BoxType == Widget ? box.IsShow : box.BoxType != Floor) AddItem(box);
	player->MoveTo(At(Boxes));
	for (const MazeBoxData &box : boxes)
		if (box.BoxType == Start) ReturnTo({box.x, box.y});
	// Gives the first step a cell to go back to.
	oldLocation = location;
	SetMazeSize(mapSize);
}

static const Sprite *PictureOf(const MazeBoxData &box) {
	if (box.BoxType == Door) return LoadSprite::GetMazeDoor(box.BoxEventPara);
	if (box.BoxType == Widget) {
		auto *element = CSV::part_respond_event_def::Get(box.BoxEventPara);
		return element ? LoadSprite::GetPartRespond(element->resource_id()) : nullptr;
	}
	auto *event = box.BoxType == Event ? CSV::survive_instance_event::Get(box.BoxEventPara) : nullptr;
	auto *unit = event ? CSV::survive_monster_def::Get(event->event_target()) : nullptr;
	return unit ? LoadSprite::GetUnitPicture(unit->res_id()) : nullptr;
}

void MazeScreen::AddItem(const MazeBoxData &box) {
	NodeRef item = Util::CloneObj(At("Content/BoxItem"), At(Boxes));
	item->name = NameOf(box);
	item->SetLocalPos(GetBoxPosition({box.x, box.y}));
	item->At("WallItem")->Show(box.BoxType == Wall);
	item->At("Exit")->Show(box.BoxType == Exit);
	const Sprite *picture = PictureOf(box);
	item->At("Utiltem")->Show(picture);
	item->Find<Image>("Utiltem")->sprite = picture;
}

void MazeScreen::Clear(MazeBoxData &box) {
	box.BoxType = Floor;
	box.BoxEventPara = 0;
	if (NodeRef item = Item(box)) item->Show(false);
}

// Walking

void MazeScreen::Frame() {
	if (SmallHintPanel::Me) return; // he stands still while he is asked
	Vec2 direction = rocker->Direction();
	// After an event the rocker must be let go once before he walks on, or a held rocker would
	// carry him away from what he has just met.
	if (direction == Vec2()) isHeldUp = false;
	if (!isMoving && !isHeldUp && direction != Vec2()) Walk(direction);
	if (isMoving) Moving();
}

void MazeScreen::Walk(Vec2 direction) {
	target = location;
	// One cell along the stronger axis, up or down if both are equal: (0.7, -0.3) leads one to the
	// right. A wall or the edge of the grid leaves isMoving false.
	if (std::abs(direction.x) > std::abs(direction.y))
		target.x += direction.x > 0 ? 1 : -1;
	else
		target.y += direction.y > 0 ? 1 : -1;
	const MazeBoxData *box = Box(target);
	isMoving = box && box->BoxType != Wall;
}

void MazeScreen::Moving() {
	constexpr float Speed = 100;
	Vec2 goal = GetBoxPosition(target), now{player->LocalPos().x, player->LocalPos().y};
	Vec2 next = MoveTowards(now, goal, Speed * Clock::Step());
	player->SetLocalPos(next);
	Follow();
	// MoveTowards ends exactly on the goal, so the comparison needs no tolerance.
	if (next != goal) return;
	isMoving = false;
	cameFrom = std::exchange(location, target);
	MazeBoxData &box = *BoxAt(location);
	// At a door or an exit oldLocation stays the cell before it. The door reads from it the side
	// he comes from, and a refusal sends him back there.
	if (box.BoxType != Door && box.BoxType != Exit) oldLocation = location;
	if (box.BoxType == Floor || box.BoxType == Start) return;
	// Set before the event, which may itself move him or open a panel.
	isHeldUp = true;
	EventTrigger(box);
}

void MazeScreen::ReturnTo(Coordinate cell) {
	location = cell;
	player->SetLocalPos(GetBoxPosition(cell));
	Follow();
}

void MazeScreen::SetMazeSize(float nearness) {
	mapSize = nearness;
	At("Content/Scroll View/Viewport/Content")->SetSize(ViewArea * mapSize);
	At(Boxes)->scale = {mapSize, mapSize, 1};
	Follow();
}

/// He stands in the middle, as far as there is more to be seen on both sides.
void MazeScreen::Follow() {
	Vec2 place = Vec2{player->LocalPos().x, player->LocalPos().y} * mapSize;
	Vec2 hidden = ViewArea * mapSize - At(View)->At("Viewport")->Size();
	// Turns the way from the middle into a scroll position from 0 to 1. With 996 hidden, a place
	// 249 to the right gives 0.75. If nothing is hidden it stays at 0.5, which also avoids a
	// division by zero.
	auto share = [](float way, float all) { return all > 0 ? std::clamp(0.5f + way / all, 0.0f, 1.0f) : 0.5f; };
	Find<Scroll>(View)->SetPosition({share(place.x, hidden.x), share(place.y, hidden.y)});
}

bool MazeScreen::IsPlayedNearHome() {
	return (MazePanel::Me || RandomMazePanel::Me) && !ElementBag::Carried().IsOfExploration();
}

// Returns false, without calling won, if there is no such event. A fight calls won later and only
// after a victory; other events call it before this returns, once the reward panel is open.
bool MazeScreen::RunEvent(int eventID, std::function<void(bool wasFight)> won) {
	constexpr int Fight = 1;
	auto *event = eventID ? CSV::survive_instance_event::Get(eventID) : nullptr;
	if (!event) return false;
	if (event->event_type() == Fight) {
		auto ended = [self = Ref(this), won](int result) {
			// Called even if this panel is gone, so won has to check for that itself.
			if (result == FightSimulation::Won) won(true);
			// Moving has already made the event's cell oldLocation, so it is set back to the cell
			// before, together with the player.
			if (result == AutumnSquarePanel::NotFought && self) self->ReturnTo(self->oldLocation = self->cameFrom);
		};
		if (auto lineUp = Open<AutumnSquarePanel>()) lineUp->Init_EventID(eventID, ended);
	} else if (auto reward = Open<NewMap_2::OutMapEventSettlePanel>()) {
		reward->Init(eventID, FightSimulation::Won, {});
		won(false);
	}
	return true;
}

} // namespace Maze
