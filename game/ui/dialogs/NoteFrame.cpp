/*
 * Sets a frame's height from its text, within a least height and what the canvas leaves, and keeps
 * the width.
 */
#include "game/ui/dialogs/NoteFrame.h"

#include "engine/ui/Canvas.h"

#include <algorithm>

void NoteFrame::Fit(const NodeRef &frame, const Ref<Text> &text, Room room) {
	auto fitting = frame->Get<NoteFrame>();
	if (!fitting) fitting = frame->Add<NoteFrame>();
	fitting->text = text;
	fitting->room = room;
	fitting->Measure();
}

void NoteFrame::Measure() {
	constexpr float Outside = 88;
	if (!text) return;
	float width = node->Size().x, needed = room.around + text->NaturalHeight(width - room.beside);
	// With Notice, a text of 300 needs 452. On a canvas 400 high the limit of 312 is raised to
	// 380, since clamp must not get a maximum below its minimum.
	Vec2 size{width, std::clamp(needed, room.least, std::max(room.least, Canvas::Size().y - Outside))};
	if (size != node->Size()) node->SetSize(size);
}
