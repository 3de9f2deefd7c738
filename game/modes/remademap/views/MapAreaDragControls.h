#pragma once

#include "engine/scene/Node.h"

namespace RemakeMap {

/// Lets a finger move a map as far as the area in focus stays on the screen.
class MapAreaDragControls : public Component {
public:
	bool IsEnableDrag = false;
	FIELDS(IsEnableDrag)

	/// The middle and the size of that area, in the units of what holds the map.
	void SetRectData(Vec2 rectCenter, Vec2 raceSize);
	void MoveStart();
	void MoveEnd();
	/// No drag begins for a second.
	void MoveSleep();
	void SetOldPosition();

	void Created() override { SetOldPosition(); }
	void PointerDown(const PointerEvent &) override;
	void Frame() override;

private:
	Vec2 OldPosition, fingerBegin; ///< the map's when the drag began, and the finger's in pixels
	Vec2 Max, Min;                 ///< of the map's place
	double SleepTime = -1;         ///< real second of the last pause
	bool isDragging = false;
};

} // namespace RemakeMap
