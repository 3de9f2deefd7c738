/*
 * Plays a maze laid out in a row of maze_def. Init fills the cells and has MazeScreen draw them;
 * MazeScreen then walks the player and calls EventTrigger where he arrives at something, and the
 * cell's BoxType decides what follows. Cells that are done are noted by their coordinates in a
 * FinishEvents list that lies outside the panel, and FillGrid reads it to leave them out next
 * time. Questions, fights and map elements answer later, so their callbacks hold a Ref and check
 * that the panel still exists.
 */
#include "game/modes/minigames/MazePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Slider.h"
#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/exploration/LavaRelicManager.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/AskUntilAnswered.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/widgets/WidgetClicks.h"
#include "game/world/scenes/widgets/WidgetRenewal.h"
#include "tables/maze_def.h"
#include "tables/part_respond_event_def.h"

namespace Maze {

COMPONENT_NAME(MazePanel)
SCREEN(MazePanel, .hidesHealth = true)

using NewMap_2::LavaMap::LavaRelicManager;

namespace {

enum Mazes : int { OfLava = 1, OfValley };
enum : int { OpenDoor = 3616, DoesNotOpen = 3617, OpenForNow = 4210, LeavesMore = 8800 };
constexpr int Relic = 2; ///< of the lava map: its help, and the events of maze 1

} // namespace

void MazePanel::Created() {
	MazeScreen::Created();
	OnClick("Content/Ret", &MazePanel::Leave);
	OnClick("Content/Help", [] {
		auto relic = LavaRelicManager::Instance->GetLavaRelic(Relic);
		relic->InitData();
		if (auto help = Open<LongHintPanel>()) help->Init(Word(Words::Note), relic->GetHelpDesc());
	});
}

void MazePanel::Init(int MazeID, Action action) {
	Await(std::move(action), 0, {});
	mazeID = MazeID;
	FillGrid();
	bool isNear = mazeID == OfValley;
	Find<Slider>("Content/Slider")->SetQuiet(0);
	At("Content/Slider")->Show(!isNear);
	Find<Scroll>("Content/Scroll View")->free = !isNear;
	CreateMaze();
	// Size 1 matches the slider at 0, since MazeScreen adds 1 to its value. Maze 2 has no slider
	// and stays at 5.
	SetMazeSize(isNear ? 5 : 1);
	TalkingDataMoudle::GameMonitorByKeyValuePair("熔岩", "遗迹2进入", "*");
}

void MazePanel::FillGrid() {
	auto *row = CSV::maze_def::Get(mazeID);
	if (!row) return InitGrid(1, 1);
	if (row->res_id() > 1) {
		Find<Image>("Content/Image")->sprite = LoadSprite::GetMazeBG(row->res_id());
		auto around = Find<Image>("Content/Ground");
		around->sprite = LoadSprite::GetMazeBG(AsText(row->res_id()) + "_Around");
		around->color = Color::Hex(0x606060);
	}
	// Changes the template, so it must come before CreateMaze, which copies it for every cell
	// drawn.
	Find<Image>("Content/BoxItem/WallItem")->sprite = LoadSprite::GetMazeWall(row->wall_res_id());
	InitGrid(row->column(), row->row());
	// The box columns of the table belong together by index: entry i of each describes the same
	// cell.
	for (int i = 0; i < row->box_column().size(); i++) {
		MazeBoxData *box = BoxAt({row->box_column()[i], row->box_row()[i]});
		if (!box) {
			Log::Error("maze {0}: its cell {1} lies outside", mazeID, i);
			continue;
		}
		box->BoxType = row->box_type()[i];
		box->BoxEventPara = row->box_para()[i];
		box->IsShow = row->box_event_isshow()[i] == 1;
		if (!IsFinished(*box)) continue;
		box->BoxEventPara = 0;
		// An exit stays an exit, but with event 0. RunEvent then finds nothing to run, and the
		// player gets out at once. Anything else that is done becomes floor.
		if (box->BoxType != Exit) box->BoxType = Floor;
	}
}

// What was done in it

std::vector<std::string> &MazePanel::FinishEvents() const {
	// The keys hold a cell but no maze, so two mazes that shared a list would mix up their cells.
	return mazeID == OfLava ? LavaRelicManager::Instance->GetLavaRelic(Relic)->FinishEvents
	                        : ChapterIIOptimizationData::Instance->FinishEvents;
}

// This text is what the lists store. If its form changed, cells noted earlier would no longer be
// found and would come back.
static std::string KeyOf(const MazeBoxData &box) { return Coordinate{box.x, box.y}.Text(); }

bool MazePanel::IsFinished(const MazeBoxData &box) const { return Util::ArrayContain(FinishEvents(), KeyOf(box)); }

void MazePanel::Complete(MazeBoxData &box) {
	if (!IsFinished(box)) FinishEvents().push_back(KeyOf(box));
	Clear(box);
}

void MazePanel::Finish() {
	LavaRelicManager::Instance->FinishRelic(Relic);
	LoadPanel::ClosePanel(node);
	Won();
}

// Arriving

void MazePanel::EventTrigger(MazeBoxData &box) {
	if (box.BoxType == Door) return EnterDoor(box);
	if (box.BoxType == Widget) return OnClickWidget(box);
	box.BoxType == Exit ? EnterExit() : RunEventOf(box);
}

/// Behind it the maze closes for good.
void MazePanel::EnterExit() {
	auto leave = [this] {
		// From here on he belongs to the exit's cell. Until he agrees, oldLocation is still the
		// cell before it, to which Ask returns him.
		oldLocation = location;
		RunEventOf(*BoxAt(location));
	};
	HoldsMore() ? Ask(LeavesMore, leave) : leave();
}

bool MazePanel::HoldsMore() const {
	return std::ranges::any_of(boxes, [this](const MazeBoxData &box) {
		// An event counts even if IsShow is off and nothing is drawn for it. Finished ones have
		// become floor and no longer count.
		return box.BoxType == Event ||
		       (box.BoxType == Widget && !MapInfoModule::GetMazeWidgetNature(mazeID, box.BoxEventPara)->IsUse());
	});
}

void MazePanel::RunEventOf(const MazeBoxData &box) {
	bool isExit = box.BoxType == Exit;
	// Remembers the cell and looks it up again, because a fight ends long after this call.
	auto won = [self = Ref(this), cell = location, isExit](bool wasFight) {
		if (!self) return;
		self->Complete(*self->BoxAt(cell));
		if (isExit && wasFight) MapInfoModule::DeleteMazeWidgetNature(self->mazeID);
		if (isExit) self->Finish();
	};
	// False means that there was no event. For an exit the maze is then finished directly; any
	// other cell is left as it is.
	if (!RunEvent(box.BoxEventPara, won) && isExit) Finish();
}

bool MazePanel::IsCanPassDoor(int kind) const {
	enum { FromAbove = 1, FromBelow, FromLeft, FromRight, NotFromRight, OnlyFromRight };
	// The last step, from the cell before the door. From (3, 2) to (4, 2) right is 1 and up is 0,
	// which opens kinds 3 and 5. Kind 5 also lets steps up and down through, as right is 0 there.
	int right = location.x - oldLocation.x, up = location.y - oldLocation.y;
	switch (kind) {
	case FromAbove: return up < 0;
	case FromBelow: return up > 0;
	case FromLeft: return right > 0;
	case FromRight:
	case OnlyFromRight: return right < 0;
	case NotFromRight: return right >= 0;
	default: return false;
	}
}

/// Some doors swing. Once the player has opened them the others stay open: in the relic until he leaves, elsewhere for
/// good.
void MazePanel::EnterDoor(MazeBoxData &box) {
	constexpr int FirstSwinging = 5;
	if (!IsCanPassDoor(box.BoxEventPara)) {
		Toast(DoesNotOpen);
		return ReturnTo(oldLocation);
	}
	// Kinds 5 and 6 swing: they ask nothing and are never cleared, so the direction is checked at
	// each passing.
	if (box.BoxEventPara >= FirstSwinging) {
		oldLocation = location;
		return;
	}
	bool isForGood = mazeID != OfLava;
	Ask(isForGood ? OpenDoor : OpenForNow, [this, isForGood] {
		oldLocation = location;
		// Complete notes the door in FinishEvents, while Clear changes only this panel's cells, so
		// in maze 1 FillGrid brings the door back.
		isForGood ? Complete(*BoxAt(location)) : Clear(*BoxAt(location));
	});
}

void MazePanel::Ask(int text, std::function<void()> goOn) {
	// The steps passed in capture a bare this, so they may run only after the check here.
	auto agreed = [self = Ref(this), goOn = std::move(goOn)] {
		if (self) goOn();
	};
	auto stay = [self = Ref(this)] {
		if (self) self->ReturnTo(self->oldLocation);
	};
	// Without an answer he would stand within a closed door.
	Run(AskUntilAnswered(Word(text), Words::Confirm, Words::Cancel, agreed, stay));
}

// Map elements

void MazePanel::OnClickWidget(const MazeBoxData &box) {
	auto *row = CSV::part_respond_event_def::Get(box.BoxEventPara);
	if (!row) return;
	auto state = MapElementModule::Hold(*MapInfoModule::GetMazeWidgetNature(mazeID, row->id()));
	// May renew an element whose time is over, and so has to come before the question whether it
	// is used.
	ShowWidgets();
	if (state->IsUse()) return;
	WidgetClicks::Use(state, [self = Ref(this)] {
		if (!self) return;
		MapInfoModule::DeleteMazeWidgetNature(self->mazeID);
		LoadPanel::ClosePanel(self->node);
		self->Won();
	});
}

/// One that was used looks so, until it comes back.
void MazePanel::ShowWidgets() {
	constexpr int Gone = -1;
	for (const MazeBoxData &box : boxes) {
		auto *row = box.BoxType == Widget ? CSV::part_respond_event_def::Get(box.BoxEventPara) : nullptr;
		if (!row) continue;
		MapWidgetNature &state = *MapInfoModule::GetMazeWidgetNature(mazeID, row->id());
		if (state.IsUse() && WidgetRenewal::ComesBack(state, *row) && !WidgetRenewal::TimeLeft(state, *row))
			WidgetRenewal::Renew(state);
		NodeRef item = Item(box);
		// A hidden element has no item, but it has been renewed above all the same.
		if (!item) continue;
		// While used, an element shows renew_disp, where 0 keeps the usual picture and -1 shows
		// none. With resource 12, a renew_disp of 15 gives 15, and 0 gives 12.
		int picture = state.IsUse() && row->renew_disp() != 0 ? row->renew_disp() : row->resource_id();
		item->At("Utiltem")->Show(picture != Gone);
		if (picture != Gone) item->Find<Image>("Utiltem")->sprite = LoadSprite::GetPartRespond(picture);
	}
}

void MazePanel::Frame() {
	MazeScreen::Frame();
	ShowWidgets();
}

} // namespace Maze
