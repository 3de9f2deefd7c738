#pragma once

#include "engine/ui/Panel.h"

#include <string>
#include <vector>

/// The running account of a fight or a piece of work, in a list that follows its last line. Each line is a text of its
/// own, and only those in view are drawn: a long fight costs no more than a short one.
class EventLog : public Panel {
public:
	/// An empty line is left out.
	void Add(const std::string &line);
	void Clear();
	void ScrollToEnd() { framesToFollow = 2; }

	void LateFrame() override;

private:
	void DrawOnlyWhatIsInView();

	std::vector<Ref<Text>> lines;
	int framesToFollow = 0; ///< a new line has its place only in the next frame
	Vec3 lastView;
};
