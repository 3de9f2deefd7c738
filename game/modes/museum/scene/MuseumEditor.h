#pragma once

#include "game/modes/museum/scene/MuseumChange.h"
#include "game/modes/museum/scene/MuseumScene.h"

#include <map>

namespace Museum {

class MuseumMapMove;

/// The three ways of editing the player's own museum: putting things up, taking them back, and moving one. The first
/// two wait until they are confirmed. It lies on the map's picture.
class MuseumEditor : public Dialog<MuseumEditor> {
public:
	enum Mode { View = 1, Place, Recover, Move };

	Mode Now() const { return mode; }
	const MuseumChange &Pending() const { return change; }
	/// What the player chose to put up, or is moving.
	const std::optional<PlaceObject> &Chosen() const { return chosen; }
	/// The mode is another, or what waits.
	Signal<> changed;

	/// Lets the player put up such things, one by one or by a sweep.
	void BeginPlacing(PlaceType type, int id);
	/// The one that is about to be put up goes to that place on the screen.
	void DragModel(Vec2 screen);
	void BeginRecovery();
	/// Only floors, furniture and plants are put up by a sweep; everything can be taken back so.
	bool AbleSweep() const;
	void SetSweeping(bool isOn);
	bool IsSweeping() const;
	void Confirm();
	void Cancel();
	/// Puts away what the player has in hand. False when that is nothing.
	bool DropModel();
	/// Takes back all that stands there, at once.
	void RecoverAll();

	void Created() override;
	void Frame() override;
	void Hidden() override;

private:
	void SetMode(Mode next);
	void End();

	void ShowModel(Coordinate cell);
	void HideModel();
	void SetModelCell(Coordinate cell);
	void PlaceModelButtons();
	void OnClickModelTrue();
	void OnClickModelCancel();
	void BeginMove(PlacedView &view);
	void EndMove();

	void OnTap(PlacedView &view);
	void Pick(const std::shared_ptr<PlacedInfo> &thing);

	/// Shows the pieces that wait, with the cells that they will cover.
	void ShowPieces();
	void SweepBegins();
	void Swept(const std::vector<Coordinate> &cells);
	void Select(const std::vector<Coordinate> &cells);
	void SweepEnds();

	Mode mode = View;
	MuseumChange change;
	std::optional<PlaceObject> chosen;

	NodeRef model, modelButtons;
	Coordinate modelCell, lastCell = Coordinate::none; ///< lastCell: where the one before was put up
	std::shared_ptr<PlacedInfo> moved;

	struct PieceView {
		Ref<PlacedView> view;
		NodeRef cells;
	};
	std::vector<PieceView> pieceViews;

	Ref<MuseumMapMove> map;
	bool inSweep = false;
	size_t beforeSweep = 0;                           ///< so many pieces waited when it began
	std::map<Coordinate, Records<PlacedInfo>> within; ///< what a sweep can take back, by its lower left cell
	Records<PlacedInfo> selected;
};

}
