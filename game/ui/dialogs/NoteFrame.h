#pragma once

#include "engine/ui/Text.h"

/// The frame around a text that may be short or long: no higher than that needs, and so high that few are scrolled.
struct NoteFrame {
	float beside, around; ///< what it needs beyond the text, in width and in height
	float least;          ///< height

	static const NoteFrame Notice, Page;
	void Fit(const NodeRef &frame, Text &text) const;
};
