#include "game/ui/dialogs/NoteFrame.h"

#include "engine/ui/Canvas.h"

#include <algorithm>

constexpr NoteFrame NoteFrame::Notice{100, 152, 380}, NoteFrame::Page{100, 180, 330};

void NoteFrame::Fit(const NodeRef &frame, Text &text) const {
	constexpr float Outside = 88;
	float width = frame->Size().x, needed = around + text.NaturalHeight(width - beside);
	frame->SetSize({width, std::clamp(needed, least, Canvas::Size().y - Outside)});
}
