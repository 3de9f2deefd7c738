/*
 * Runs the map's placing and taking back as a small state machine around SetMode, which shows the
 * widgets of a mode, tints the units and refreshes the side list. OpenOperationModel takes a piece
 * in hand; a drag or a tap gives it a cell, and PlaceProp moves it into the pending arrangement
 * with a picture of its own. TruePlace commits that arrangement and CancelPlace drops it. In the
 * other mode, RecoveryBuild passes what is to be taken back to RecyclingPanel.
 */
#include "game/home/invasion/placing/PlacingLayer.h"

#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/home/MapLatticeData.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/care/RecyclingPanel.h"
#include "game/home/invasion/map/UnitItems.h"
#include "game/home/invasion/placing/HomeBuildModeMove.h"
#include "game/home/invasion/placing/PlacingPanel.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/mainscreen/MainPanel.h"

#include <algorithm>

using namespace InvasionRecords;

namespace {

enum { IsTaken = 344, NoMorePlaces = 1953, NotTicked = 12781, TapToTakeBack = 15900, NothingToTakeBack };
constexpr Color Recoverable = Color::Hex(0xAFFF90), Standing = Color::Hex(0x8ED0FB), Blocked = Color::Hex(0xFF0000);

} // namespace

void PlacingLayer::Created() {
	model = At("OperationModel/VirtualList/Model");
	modelButtons = At("OperationModel/VirtualList/ModelTrue");
	newItems = At("OperationModel/VirtualList/New");
	model->Find<HomeBuildModeMove>("")->ModelMoveEvent.Add([this](Cell cell) { SetModelRangeHint(cell); });
	modelButtons->Find<Button>("True")->click.Add([this] { PlaceProp(); });
	modelButtons->Find<Button>("Cancel")->click.Add([this] { ShowModel(false); });
}

void PlacingLayer::Hidden() {
	// The exchange makes sure that the main panel is brought back only when a mode had been on.
	if (std::exchange(mode, None) == None) return;
	if (MainPanel::Me) MainPanel::Me->Show();
}

void PlacingLayer::SetMode(Mode next) {
	if (next == None && mode == None) return;
	// Going from Placing to Placing keeps the pending pieces, so several kinds can be chosen in
	// turn before they are confirmed. The other modes start with nothing pending and nothing in
	// hand.
	if (next != Placing) {
		pending.Clear();
		chosen = {};
		Util::RemoveChildren(newItems);
	}
	mode = next;
	At("Grid")->Show(mode != None);
	At("Obstacles")->Show(mode == Placing);
	At("OperationModel")->Show(mode == Placing);
	At("WidgetList")->Show(mode == None && !IsRunning());
	if (MainPanel::Me) mode == None ? MainPanel::Me->Show() : MainPanel::Me->Hide();
	ShowTints();
	PlacingPanel::Refresh();
}

void PlacingLayer::ShowTints() const {
	auto tint = [](const NodeRef &item, Color color) { item->Find<Image>("Image")->color = color; };
	// While placing, both colours are Standing. While taking back, only what can be taken differs,
	// and outside the modes both are the plain colour.
	Color fixed = mode == None ? Color() : Standing, movable = mode == Recovering ? Recoverable : fixed;
	for (const NodeRef &item : At("BuildList")->Children()) tint(item, fixed);
	for (const NodeRef &item : At("DefendBuildList")->Children()) tint(item, movable);
	auto &guards = Invasion().PlacePetList;
	auto tintGuard = [&](const NodeRef &item) {
		// An item named "3_Pet" stands for the guard at index 3. A result of -1 turns into a huge
		// size_t, fails the check against the list's size and so gets the common colour.
		auto place = size_t(ToInt(std::string_view(item->name).substr(0, item->name.find('_')), -1)); // in the list
		tint(item, mode == None && place < guards.size() ? UnitItems::ColourOf(*guards[place]) : movable);
	};
	for (const NodeRef &item : At("PetList")->Children()) tintGuard(item);
	for (const NodeRef &item : At("InvasionList")->Children())
		if (item->name.ends_with("_Pet")) tintGuard(item);
}

// Placing

bool PlacingLayer::UsesModel() const {
	int type = DefendBuildModule::TypeOf(chosen.BuildID);
	return chosen.pet || type == BuildingType::Door || type == BuildingType::Tower;
}

void PlacingLayer::OpenOperationModel(Arranging::Piece piece) {
	// Refusing comes before chosen is overwritten, so the piece already in hand stays as it was.
	if (piece.pet && !pending.HasRoomForPet()) return Toast(NoMorePlaces);
	chosen = std::move(piece);
	// SetMode refreshes the side list, which marks the chosen entry; chosen must therefore be set
	// before this call.
	SetMode(Placing);
	ShowModel(UsesModel());
	if (!UsesModel()) return;
	ShowChosen(*model);
	// The layer's position is measured from the middle of the screen, so its negative is the point
	// of the map in the middle of the view. The model starts there.
	SetModelRangeHint(GuidePanel::Me ? TutorialCell : Lattice::CellAt(-Vec2(node->LocalPos())));
}

void PlacingLayer::ShowModel(bool isShown) {
	model->Show(isShown);
	modelButtons->Show(isShown);
}

void PlacingLayer::ShowChosen(Node &item) const {
	chosen.pet ? UnitItems::ShowPet(item, *chosen.pet) : UnitItems::ShowBuilding(item, chosen.BuildID);
	NodeRef cells = item.At("RangeHintList");
	Util::RemoveChildren(cells);
	// An empty cell gives the footprint around the origin. The hints are children of the item, so
	// these offsets stay right wherever it is moved.
	for (Cell cell : Arranging::Piece{chosen.BuildID, chosen.pet, {}}.Footprint())
		Util::CloneObj(At("RangeHintItem"), cells)
		    ->SetLocalPos(Vec2{float(cell.x), float(cell.y)} * MapLatticeData::LatticeUnit_X);
}

void PlacingLayer::SetModelRangeHint(Cell cell) {
	chosen.cell = cell;
	model->SetLocalPos(Lattice::MiddleOf(cell));
	KeepButtonsInSight();
	Color free = chosen.pet ? UnitItems::ColourOf(*chosen.pet) : Color();
	model->Find<Image>("Image")->color = pending.IsCanplace(chosen) ? free : Blocked;
}

/// They stand at its right, and near the screen's right edge at its left.
void PlacingLayer::KeepButtonsInSight() {
	constexpr float Width = 76, Above = 72, Below = 40;
	Vec2 map = node->LocalPos(), half = Canvas::Size() / 2, place = model->LocalPos();
	NodeRef picture = model->At("Image");
	float middle = place.x + picture->LocalPos().x, reach = picture->Size().x / 2;
	// With half.x 500, map.x 0 and reach 40, a middle of 380 needs 496 and fits, so the buttons
	// stand at 420. A middle of 400 would need 516, and they go to the left, at 284.
	bool hasRoom = map.x + middle + reach + Width <= half.x;
	modelButtons->SetLocalPos({hasRoom ? middle + reach : middle - reach - Width,
	                           std::clamp(place.y, Below - half.y - map.y, half.y - Above - map.y)});
}

/// The map may have been dragged.
void PlacingLayer::Frame() {
	if (mode == Placing && modelButtons->Shown()) KeepButtonsInSight();
}

void PlacingLayer::OnClickHomeMap() {
	// Pieces with a model are confirmed by its "True" button, so a tap on the map must not put
	// them down as well.
	if (mode != Placing || UsesModel() || GuidePanel::Me) return;
	chosen.cell = HomeBuildModeMove::CellUnderFinger();
	PlaceProp();
}

void PlacingLayer::PlaceProp() {
	if (!chosen.pet && pending.GetBuilNum(chosen.BuildID) <= 0) return Toast(Words::NoneToPlace);
	if (!pending.IsCanplace(chosen)) return Toast(IsTaken);
	// The piece is copied and chosen stays set, so the next tap on the map puts down another of
	// the same kind until GetBuilNum says that none is left.
	pending.Add(chosen);
	NodeRef item = Util::CloneObj(At("OperationModel/VirtualItem"), newItems);
	item->name = AsText(chosen.pet ? chosen.pet->ID : chosen.BuildID);
	item->SetLocalPos(Lattice::MiddleOf(chosen.cell));
	ShowChosen(*item);
	auto isAbove = [&](const NodeRef &other) { return other->LocalPos().y > item->LocalPos().y; };
	// Items lower on the map come later among the children. With others at heights 30, 20 and 10,
	// a new one at 15 has two above it and gets order 2.
	item->SetOrder(int(std::ranges::count_if(newItems->Children(), isAbove)));
	ShowModel(false);
	PlacingPanel::Refresh();
}

void PlacingLayer::TruePlace() {
	// A model still in hand was never added to the pending pieces. The player is told so, and the
	// rest is committed without it.
	if (mode == Placing && model->Shown()) Toast(NotTicked);
	// Commit has to come before SetMode(None), which clears the pending pieces.
	bool hasNewPets = pending.Commit();
	SetMode(None);
	HomePanel::Me->Redraw();
	if (hasNewPets) HomePanel::Me->ResetInvasionPetList();
	// SetMode tinted the items before the map was redrawn, so the colours are set once more.
	ShowTints();
}

void PlacingLayer::CancelPlace() { SetMode(None); }

bool PlacingLayer::DropModel() {
	bool hasOne = mode == Placing && model->Shown();
	if (hasOne) ShowModel(false);
	return hasOne;
}

// Taking back

/// Defences stay where they are while beasts attack.
bool PlacingLayer::CanTakeBack() const {
	return std::ranges::any_of(Invasion().PlacePetList, [](auto &pet) { return pet->MapID == Invasion().MapID; }) ||
	       (!IsRunning() && std::ranges::any_of(Defences(), [](auto &build) { return build->Hp > 0; }));
}

void PlacingLayer::OpenRecoveryModel() {
	if (!CanTakeBack()) return Toast(NothingToTakeBack);
	// Each time the mode is entered, the question is asked afresh for both kinds.
	IsShowRecoveryAllPet = IsShowRecoveryAllBuild = false;
	SetMode(Recovering);
	Toast(TapToTakeBack);
}

void PlacingLayer::RecoveryBuild(const std::shared_ptr<DefenseBuild> &build) {
	// The flag is set when the question is opened, not when it is answered. From the second call
	// on, the defence is recycled without asking.
	if (std::exchange(IsShowRecoveryAllBuild, true)) return RecyclingPanel::Recycle(build, nullptr, false);
	if (auto question = Open<RecyclingPanel>()) question->Init(build, nullptr);
}

void PlacingLayer::RecoveryBuild(const std::shared_ptr<Pet> &pet) {
	if (std::exchange(IsShowRecoveryAllPet, true)) return RecyclingPanel::Recycle(nullptr, pet, false);
	if (auto question = Open<RecyclingPanel>()) question->Init(nullptr, pet);
}
