#pragma once

#include "engine/scene/Component.h"

struct Sprite;

/// Base of everything that the player presses: it looks pressed while a finger is on it, and pale when it cannot be
/// used.
class Control : public Component {
public:
	bool usable = true;
	FIELDS(usable)

	bool Pressed() const { return pressed; }
	/// What a node's picture looks like at this moment because it is pressed or cannot be used: the picture of the same
	/// name with "Pressed" or "Disabled" behind it. None in the usual state or when there is no such picture.
	static const Sprite *StateLook(Node &node);

	void PointerDown(const PointerEvent &) override;
	void PointerUp(const PointerEvent &) override;
	void PointerExit(const PointerEvent &) override;
	void Hidden() override;
	/// The whole box, unless pictures of the node say where it can be tapped.
	bool Covers(Vec2 point) override;
	void Draw(Painter &, const Matrix &place) override;
	void DrawEnd(Painter &, const Matrix &place) override;

private:
	bool pressed = false;
};
