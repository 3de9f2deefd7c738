#pragma once

#include "engine/ui/Text.h"

/// Makes a dialog's frame no higher than its text needs, which may be short or long, and so high that few are scrolled.
class NoteFrame : public Component {
public:
	struct Room {
		float beside, around; ///< what the frame needs beyond the text, in width and in height
		float least;          ///< height
	};
	static constexpr Room Notice{100, 152, 380}, Page{100, 180, 330};

	/// At once and from then on, since the window can change.
	static void Fit(const NodeRef &frame, const Ref<Text> &text, Room room);
	void Measure() override;

private:
	Ref<Text> text;
	Room room{};
};
