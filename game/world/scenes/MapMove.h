#pragma once

#include "engine/scene/Node.h"

/// Lets a finger move a map's picture, as far as it still covers the screen. A press on the picture begins that; for a
/// press on something that stands on it, the map's screen does (see ListenMapElementClick).
class MapMove : public Component {
public:
	void MoveStart();
	/// The map stays where it is, though the finger may still be down.
	void MoveEnd();
	/// No drag begins for a second.
	void MoveSleep();
	/// After something else has moved the map.
	void SetOldPosition() { OldPosition = node->LocalPos(); }
	Vec2 GetMapSize() const { return node->Size(); }
	/// The place nearest to that one at which a picture covers the canvas; at its own scale, or another.
	static Vec2 Covering(const Node &map, Vec2 position) { return Covering(map, position, map.scale); }
	static Vec2 Covering(const Node &map, Vec2 position, Vec2 scale);

	void PointerDown(const PointerEvent &) override { MoveStart(); }
	void Frame() override;

private:
	bool EndsTutorialDrag() const;

	Vec2 OldPosition; ///< of the picture when the drag began
	Vec2 fingerBegin; ///< in pixels
	bool isDragging = false;
	double wakeTime = -1; ///< game time
	Vec2 window;          ///< the canvas that the map was last seen to cover
};
