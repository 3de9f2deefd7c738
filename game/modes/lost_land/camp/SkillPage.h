#pragma once

#include "engine/ui/Panel.h"

namespace CSV {
class lostland_skill_def;
}

/// The skills of the map. Those of the first map grow into a tree by their rows; those of the others have their places
/// in the layout.
class SkillPage : public Panel {
public:
	/// One was learnt.
	void ResetSkillState();

	void Shown() override { ResetSkillState(); }

private:
	void ShowCard(NodeRef card, const CSV::lostland_skill_def &skill);
	void InitSkillItem(const CSV::lostland_skill_def &skill, int column, int row);
	void Connect(Vec2 from, Vec2 to);

	int nextRow = 0; ///< below all that the tree has so far
};
