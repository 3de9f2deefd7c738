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

bool Control::Covers(Vec2 point) { return !node->Get<Image>() && node->Box().Contains(point); }

void Control::Draw(Painter &painter, const Matrix &) {
	painter.Tint(!usable ? UnusableTint : pressed && !PressedLook(*node) ? PressedTint : Color{});
}

const Sprite *Control::PressedLook(Node &node) {
	if (!node.Hears(HearsDown)) return nullptr;
	auto control = node.Get<Control>();
	auto image = control && control->pressed ? node.Get<Image>() : Ref<Image>();
	return image && image->sprite ? Pictures::Find(image->sprite->name + "Pressed") : nullptr;
}

void Control::DrawEnd(Painter &painter, const Matrix &) { painter.Untint(); }
