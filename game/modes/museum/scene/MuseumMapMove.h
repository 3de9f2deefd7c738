#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"
#include "game/modes/expedition/Coordinate.h"

#include <vector>

namespace Museum {

/// Lets a finger drag the museum's map, or sweep over its cells.
class MuseumMapMove : public Component {
public:
	bool isSweeping = false;  ///< what a finger on the map does
	bool framesSweep = false; ///< draws a frame around the swept rectangle
	Signal<> tapped;
	/// A sweep begins, has reached another cell, and ends. The rectangle of cells goes out from where it began.
	Signal<> sweepBegins, sweepEnds;
	Signal<const std::vector<Coordinate> &> swept;

	/// At a scale; the map keeps covering the screen, and its middle stays where it is as far as that allows.
	void Zoom(float scale);
	/// Where every museum begins.
	void GoToMiddle();

	void PointerDown(const PointerEvent &event) override;
	void DragBegin(const PointerEvent &) override;
	void Drag(const PointerEvent &event) override;
	void PointerUp(const PointerEvent &) override { EndSweep(); }
	void Click(const PointerEvent &) override { tapped(); }
	void Frame() override;
	void Hidden() override { EndSweep(); }

private:
	void SweepTo(Vec2 screen);
	void EndSweep();

	Vec2 oldPosition; ///< of the map when the drag began
	bool inSweep = false;
	Vec2 sweepStart; ///< on the screen
	Coordinate firstCell, lastCell;
};

}
