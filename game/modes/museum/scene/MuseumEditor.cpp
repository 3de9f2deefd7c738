/*
 * Runs the editing of the museum: placing, moving, taking back, and sweeps over many cells.
 * Placing and taking back are gathered in a MuseumChange and carried out by Confirm, while a move
 * takes effect at once. The mode, the chosen row and `moved` decide what a tap, drag or button
 * means; the model may be shown only while a row is chosen, since its size is read from there. A
 * sweep locks out the other actions until it ends, and `changed` tells listeners to look again.
 */
#include "game/modes/museum/scene/MuseumEditor.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/scene/MuseumMapMove.h"
#include "game/modes/museum/scene/MuseumPlacePanel.h"
#include "game/ui/Toast.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumEditor)

static constexpr Color Recoverable = Color::Hex(0xAFFF90), Standing = Color::Hex(0x8ED0FB),
                       Blocked = Color::Hex(0xFF0000);
static constexpr float Box = MuseumMapData::GridBoxX;
/// Things that one sweep puts up.
static constexpr size_t MostSwept = 101;

/// Lets the finger drag what is about to be put up.
class MuseumPlaceModelMove : public Component {
public:
	void DragBegin(const PointerEvent &) override {}
	void Drag(const PointerEvent &event) override { MuseumEditor::Me->DragModel(event.screen); }
};
COMPONENT_NAME(MuseumPlaceModelMove)

void MuseumEditor::Created() {
	model = At("Model");
	modelButtons = At("ModelTrue");
	modelButtons->Find<Button>("True")->click.Set([this] { OnClickModelTrue(); });
	modelButtons->Find<Button>("Cancel")->click.Set([this] { OnClickModelCancel(); });
	Ref<MuseumScene> scene = Find<MuseumScene>("");
	scene->tapped.Add(*this, [this](PlacedView &view) { OnTap(view); });
	// A double tap begins a move only in View. In other modes it counts as a tap, so that quick
	// taps while taking back are not lost.
	scene->doubleTapped.Add(*this, [this](PlacedView &view) { mode == View ? BeginMove(view) : OnTap(view); });
	map = Find<MuseumMapMove>("");
	map->sweepBegins.Add(*this, [this] { SweepBegins(); });
	map->swept.Add(*this, [this](const std::vector<Coordinate> &cells) { Swept(cells); });
	map->sweepEnds.Add(*this, [this] { SweepEnds(); });
}

void MuseumEditor::Frame() {
	if (!model->Shown()) return;
	// The buttons are under the scaled map, so the inverse keeps their size on the screen: at a
	// map scale of 0.5 they are scaled by 2.
	modelButtons->scale = {1 / node->scale.x, 1 / node->scale.y, 1};
	PlaceModelButtons();
}

void MuseumEditor::Hidden() {
	Dialog::Hidden();
	// What was not confirmed is dropped, and its cached obstacles with it.
	change.Cancel();
}

void MuseumEditor::SetMode(Mode next) {
	if (mode != next) {
		mode = next;
		MuseumScene::Me->Tint(mode == View ? Color() : mode == Recover ? Recoverable : Standing);
		MuseumScene::Me->ShowGrid(mode != View);
	}
	// AbleSweep reads the mode and the chosen row, so callers set or clear `chosen` before they
	// come here. `changed` is called even in the same mode, as another row may be chosen.
	if (!AbleSweep()) SetSweeping(false);
	map->framesSweep = mode == Recover;
	changed();
}

void MuseumEditor::End() {
	// The model is hidden before the row is let go, as Frame reads the size from it. ShowPieces
	// removes the previews only if the change has been emptied before.
	HideModel();
	chosen.reset();
	ShowPieces();
	SetMode(View);
}

void MuseumEditor::Confirm() {
	if (inSweep) return;
	if (moved) return EndMove();
	// A copy, because Confirm empties the list, and the scene still has to remove those views.
	Records<PlacedInfo> gone = change.TakenBack();
	Records<PlacedInfo> placed = change.Confirm();
	for (auto &thing : gone) MuseumScene::Me->Remove(thing);
	for (auto &thing : placed) MuseumScene::Me->Add(thing);
	End();
}

void MuseumEditor::Cancel() {
	if (inSweep) return;
	if (moved) return EndMove();
	// Picked things were only hidden. They are shown again while the list still tells which they
	// were.
	for (auto &thing : change.TakenBack())
		if (auto view = MuseumScene::Me->ViewOf(thing)) view->node->Show(true);
	change.Cancel();
	End();
}

void MuseumEditor::RecoverAll() {
	Cancel();
	MuseumPlacing::RemoveAll();
	MuseumScore::UpdateScore();
	MuseumScore::RecordsRankScore();
	MuseumScene::Me->ShowAll();
	changed();
}

// The model of what is put up or moved

void MuseumEditor::BeginPlacing(PlaceType type, int id) {
	if (inSweep || mode == Move) return;
	chosen = PlaceObject::Get(type, id);
	if (!chosen) return;
	lastCell = Coordinate::none;
	SetMode(Place);
	// While sweeping, the cells come from the finger and no single model is needed. Otherwise it
	// stands centred: a width of 3 around cell 10 begins at 9.
	if (IsSweeping()) return;
	Coordinate middle = MuseumScene::Me->CellAt(Canvas::ScreenSize() / 2);
	ShowModel({middle.x - chosen->size_x / 2, middle.y - chosen->size_y / 2});
}

void MuseumEditor::ShowModel(Coordinate cell) {
	model->Show(true);
	modelButtons->Show(true);
	model->At("Cells")->SetSize({Box * float(chosen->size_x), Box * float(chosen->size_y)});
	model->Find<PlacedView>("Image")->Show(*chosen, cell);
	SetModelCell(cell);
}

void MuseumEditor::HideModel() {
	model->Show(false);
	modelButtons->Show(false);
}

void MuseumEditor::DragModel(Vec2 screen) {
	if (!chosen || !model->Shown()) return;
	if (Coordinate cell = MuseumScene::Me->CellAt(screen); cell != Coordinate::none) SetModelCell(cell);
}

void MuseumEditor::SetModelCell(Coordinate cell) {
	modelCell = cell;
	bool isFree =
	    moved ? MuseumPlacing::AbleMove(*moved, cell) : MuseumPlacing::AblePlace(chosen->type, chosen->id, cell, true);
	Ref<PlacedView> view = model->Find<PlacedView>("Image");
	view->MoveTo(*chosen, cell);
	view->SetColor(isFree ? Color() : Blocked);
	Vec2 corner = MuseumMapData::GetCoordinateLeftDownPosition(cell);
	model->At("Cells")->SetLocalPos(corner);
	PlaceModelButtons();
}

/// Beside the model, but not under the bars of the upper and the lower edge nor beyond the right one. They leave the
/// screen with it, or they would float over other ground.
void MuseumEditor::PlaceModelButtons() {
	constexpr float Bars = 150, Row = 64; ///< the row of buttons above the list, beside which the map is seen
	constexpr Vec2 Reach{80, 62};         ///< to the right and upwards; downwards it is the same
	Vec2 size{Box * float(chosen->size_x), Box * float(chosen->size_y)};
	Vec2 place = MuseumMapData::GetCoordinateLeftDownPosition(modelCell) + Vec2{size.x, size.y / 2};
	modelButtons->SetLocalPos(place);
	// From here on it is in canvas units with the origin in the middle. The list of the place
	// panel covers the lower part, so `lowest` lies above it by the reach of the buttons.
	Vec2 middle = Canvas::FromScreen(Canvas::ToScreen(modelButtons->WorldPos())), edge = Canvas::Size() / 2;
	float covered = MuseumPlacePanel::Me ? MuseumPlacePanel::Me->Height() : 0, lowest = covered + Reach.y - edge.y;
	float left = middle.x - size.x * node->scale.x, half = size.y / 2 * node->scale.y;
	// The model is out of view when its left side is past the right edge, its bottom above the
	// top, or its top below the visible strip beside the row of buttons. The buttons then stay
	// with it.
	if (left > edge.x || middle.y - half > edge.y || middle.y + half < covered - Row - edge.y) return;
	// On a canvas of 1920 by 1080 with 300 covered, x is at most 880 and y lies between -178 and
	// 328.
	Vec2 seen{std::min(middle.x, edge.x - Reach.x), std::min(std::max(middle.y, lowest), edge.y - Bars - Reach.y)};
	// The shift is divided by the scale, as local units shrink with the map: at 0.5, 40 on the
	// canvas need 80 here.
	modelButtons->SetLocalPos(place + Vec2{(seen.x - middle.x) / node->scale.x, (seen.y - middle.y) / node->scale.y});
}

void MuseumEditor::OnClickModelTrue() {
	constexpr int NoRoomThere = 344;
	if (moved) {
		if (!MuseumPlacing::Move(*moved, modelCell)) return Toast(NoRoomThere);
		return EndMove();
	}
	HideModel();
	MuseumChange::Piece piece{chosen->type, chosen->id, modelCell};
	if (!change.Add(piece)) return Toast(NoRoomThere);
	ShowPieces();
	Coordinate next =
	    change.Left(piece.type, piece.id) > 0 ? MuseumChange::NextCell(piece, lastCell) : Coordinate::none;
	// Remembers this cell so that the next piece goes on in the same direction. With width 2,
	// placing at (4,4) and then (6,4) suggests (8,4). When there is no next one, the row ends and
	// its direction is forgotten.
	lastCell = next == Coordinate::none ? next : piece.cell;
	if (next != Coordinate::none) ShowModel(next);
	changed();
}

void MuseumEditor::OnClickModelCancel() {
	if (moved) return EndMove();
	HideModel();
}

// Tells whether there was a model to drop. During a move this ends the move as well.
bool MuseumEditor::DropModel() {
	bool hasOne = model->Shown();
	if (hasOne) OnClickModelCancel();
	return hasOne;
}

void MuseumEditor::BeginMove(PlacedView &view) {
	if (!Museum::Instance->museumViewData->IsOwn()) return;
	chosen = view.info->Row();
	if (!chosen) return;
	moved = view.info;
	// The model stands in for the thing while it is moved, so its own view is hidden until
	// EndMove.
	view.node->Show(false);
	SetMode(Move);
	ShowModel(moved->Cell());
}

void MuseumEditor::EndMove() {
	auto thing = std::exchange(moved, nullptr);
	if (auto view = MuseumScene::Me->ViewOf(thing)) {
		view->node->Show(true);
		// The cell is read from the thing, so this serves both ends: the new place after a move,
		// the old one after a cancel. `chosen` is still its row, as no other choice is accepted
		// during a move.
		view->MoveTo(*chosen, thing->Cell());
		MuseumScene::Me->Reorder(*view);
	}
	End();
}

// Taking back

void MuseumEditor::BeginRecovery() {
	if (inSweep || mode == Move) return;
	HideModel();
	chosen.reset();
	SetMode(Recover);
}

void MuseumEditor::OnTap(PlacedView &view) {
	if (mode != Recover || inSweep) return;
	Pick(view.info);
	changed();
}

void MuseumEditor::Pick(const std::shared_ptr<PlacedInfo> &thing) {
	// The thing stays in the museum until Confirm; only its view disappears.
	change.TakeBack(thing);
	if (auto view = MuseumScene::Me->ViewOf(thing)) view->node->Show(false);
}

// Sweeps

bool MuseumEditor::AbleSweep() const {
	if (mode == Recover) return true;
	// New pieces can be swept only if they are decorations, and not flags.
	return mode == Place && chosen && chosen->type == PlaceType::Decoration &&
	       !MuseumFlags::IsFlagDecoration(chosen->id);
}

void MuseumEditor::SetSweeping(bool isOn) {
	if (inSweep || map->isSweeping == isOn || (isOn && !AbleSweep())) return;
	map->isSweeping = isOn;
	// A single model and a sweep exclude each other. That is why BeginPlacing shows the model
	// after SetMode, which may come through here.
	HideModel();
	changed();
}

bool MuseumEditor::IsSweeping() const { return map->isSweeping; }

void MuseumEditor::SweepBegins() {
	inSweep = true;
	// Marks where the sweep's own pieces begin, so that they can be replaced without touching
	// earlier ones.
	beforeSweep = change.Added().size();
	within.clear();
	if (mode != Recover) return;
	// Things are filed by their own cell, without those already picked, so each step of the sweep
	// needs only a lookup.
	for (PlaceType type : placeTypes)
		for (auto &thing : Museum::Instance->Placed(type))
			if (!change.TakesBack(thing)) within[thing->Cell()].push_back(thing);
}

void MuseumEditor::Swept(const std::vector<Coordinate> &cells) {
	if (mode == Recover) return Select(cells);
	// The sweep is laid anew from its whole list of cells each time, so a shrinking one gives
	// pieces back. With 5 pieces before, it stops at 106. Cells where Add fails are passed over.
	change.Shorten(beforeSweep);
	for (Coordinate cell : cells) {
		if (change.Added().size() == beforeSweep + MostSwept) break;
		change.Add({chosen->type, chosen->id, cell});
	}
	ShowPieces();
	changed();
}

/// A sweep takes the floor only where nothing stands on it.
void MuseumEditor::Select(const std::vector<Coordinate> &cells) {
	auto tint = [](const Records<PlacedInfo> &things, Color color) {
		for (auto &thing : things)
			if (auto view = MuseumScene::Me->ViewOf(thing)) view->SetColor(color);
	};
	// The last selection gets its usual tint back first, or things that the sweep has left would
	// stay faded.
	tint(selected, Recoverable);
	selected.clear();
	for (Coordinate cell : cells)
		if (auto found = within.find(cell); found != within.end())
			std::ranges::copy(found->second, std::back_inserter(selected));
	auto isFloor = [](const std::shared_ptr<PlacedInfo> &thing) {
		auto row = thing->Row();
		return row && row->IsGround();
	};
	// Three floor pieces and one other thing leave just the other thing; floor alone stays
	// selected.
	if (!std::ranges::all_of(selected, isFloor)) std::erase_if(selected, isFloor);
	tint(selected, Recoverable.WithAlpha(0.5f));
}

void MuseumEditor::SweepEnds() {
	inSweep = false;
	for (auto &thing : std::exchange(selected, {})) Pick(thing);
	// The order among the views was left alone during the sweep, and is set now once for each new
	// piece.
	for (size_t i = beforeSweep; i < pieceViews.size(); i++) MuseumScene::Me->Reorder(*pieceViews[i].view);
	changed();
}

void MuseumEditor::ShowPieces() {
	const auto &pieces = change.Added();
	// Pieces and views match by index. Pieces come and go only at the end of the list, so the
	// surplus views are the last ones.
	for (size_t i = pieces.size(); i < pieceViews.size(); i++) {
		if (pieceViews[i].view) pieceViews[i].view->node->Remove();
		pieceViews[i].cells->Remove();
	}
	pieceViews.resize(pieces.size());
	for (size_t i = 0; i < pieces.size(); i++) {
		auto &[view, cells] = pieceViews[i];
		auto thing = *PlaceObject::Find(pieces[i].type, pieces[i].id);
		// A view is made once and then only moved. This holds in a sweep too, as its pieces are
		// all of the same chosen row, so image and size still fit.
		if (!view) {
			view = MuseumScene::Me->Preview(thing, pieces[i].cell);
			cells = At("CellsItem")->Clone(At("Obstacles"));
			cells->Show(true);
			cells->SetSize({Box * float(thing.size_x), Box * float(thing.size_y)});
			if (!inSweep) MuseumScene::Me->Reorder(*view);
		}
		view->MoveTo(thing, pieces[i].cell);
		cells->SetLocalPos(MuseumMapData::GetCoordinateLeftDownPosition(pieces[i].cell));
	}
}

}
