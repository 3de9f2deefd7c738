/*
 * Keeps track of whether a control is pressed and shows it, by a picture of its own for that state
 * if there is one, else by a tint.
 */
#include "engine/ui/Control.h"

#include "engine/draw/Painter.h"
#include "engine/draw/Pictures.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

static const Color PressedTint{0.82f, 0.80f, 0.78f, 1}, UnusableTint{0.75f, 0.75f, 0.75f, 0.6f};

void Control::PointerDown(const PointerEvent &) { pressed = usable; }
void Control::PointerUp(const PointerEvent &) { pressed = false; }
void Control::PointerExit(const PointerEvent &) { pressed = false; }
void Control::Hidden() { pressed = false; }

// Where the node has an Image, that decides about taps instead.
bool Control::Covers(Vec2 point) { return !node->Get<Image>() && node->Box().Contains(point); }

void Control::Draw(Painter &painter, const Matrix &) {
	// A picture for the state is not tinted as well.
	bool plain = (usable && !pressed) || StateLook(*node);
	painter.Tint(plain ? Color{} : usable ? PressedTint : UnusableTint);
}

const Sprite *Control::StateLook(Node &node) {
	if (!node.Hears(HearsDown)) return nullptr;
	auto control = node.Get<Control>();
	if (!control || (control->usable && !control->pressed)) return nullptr;
	auto image = node.Get<Image>();
	if (!image || !image->sprite) return nullptr;
	// A sprite named "Ok" leads to "OkPressed", or "OkDisabled" when unusable.
	return Pictures::FindOwn(image->sprite->name + (control->usable ? "Pressed" : "Disabled"));
}

void Control::DrawEnd(Painter &painter, const Matrix &) { painter.Untint(); }
