#pragma once

#include "engine/scene/Node.h"

#include <functional>

/// Lets the player carry its node somewhere with a finger. What follows the finger is a copy on top of the whole panel,
/// so the node may stand in a list, and is back in its place whatever comes of the drop.
class DragPiece : public Component {
public:
	/// Told where in the scene the finger let go. Without it the piece cannot be moved.
	std::function<void(Vec2 place)> dropped;

	/// Gives a node this behaviour, or a new handler.
	static void Bind(NodeRef piece, std::function<void(Vec2 place)> dropped);
	/// Whether a place of the scene is nearer to a node's middle than `reach` in both directions.
	static bool IsNear(Vec2 place, NodeRef target, Vec2 reach);

	void DragBegin(const PointerEvent &event) override;
	void Drag(const PointerEvent &event) override;
	void DragEnd(const PointerEvent &event) override;
	void Hidden() override { PutBack(); }

private:
	void PutBack();

	NodeRef carried;
};
