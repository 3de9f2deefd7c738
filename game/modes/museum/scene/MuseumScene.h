#pragma once

#include "engine/base/Signal.h"
#include "game/modes/museum/scene/PlacedView.h"
#include "game/ui/dialogs/Dialog.h"

#include <unordered_map>

namespace Museum {

/// The map's picture with everything that stands on it. Floors lie below all the rest; of other things, those further
/// down cover those behind them.
class MuseumScene : public Dialog<MuseumScene> {
public:
	Signal<PlacedView &> tapped, doubleTapped;

	/// Shows the whole layout anew.
	void ShowAll();
	/// Shows one thing that has come to it.
	void Add(const std::shared_ptr<PlacedInfo> &info);
	void Remove(const std::shared_ptr<PlacedInfo> &info);
	/// Draws the flags and the showroom anew, which grow where they stand.
	void RedrawGrown();
	Ref<PlacedView> ViewOf(const std::shared_ptr<PlacedInfo> &info) const;
	/// The picture of something that does not stand there yet.
	Ref<PlacedView> Preview(const PlaceObject &thing, Coordinate cell);
	/// Brings a view that was moved to its place between the others.
	void Reorder(const PlacedView &view);

	/// Colours all that stands there, by what the present way of editing can do with it.
	void Tint(Color color);
	/// The cells, and the marks of the areas that are locked.
	void ShowGrid(bool isShown);
	void ShowArea();
	/// The buttons that unlock areas stay as large as they are, however small the map is.
	void KeepButtons(float zoom);

	/// The cell under a place on the screen, or none.
	Coordinate CellAt(Vec2 screen) const;

	void Created() override;

private:
	NodeRef ListOf(const PlaceObject &thing) const;

	std::unordered_map<const PlacedInfo *, Ref<PlacedView>> views;
};

}
