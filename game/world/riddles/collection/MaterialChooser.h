#pragma once

#include "engine/ui/Panel.h"
#include "game/world/riddles/collection/BaseUnitData.h"

/// A box over a puzzle in which the player picks one of the materials that he holds. Layouts place it with <chooser>.
class MaterialChooser : public Panel {
public:
	using Material = Puzzle::BaseUnitData;
	struct Question {
		std::vector<Material> materials; ///< those of which he has none are left out
		int confirmText = 0;
		bool showsNeed = true;     ///< "3/5" instead of "3"
		bool refusesShort = false; ///< one of which he has too few cannot be tapped
		/// Whether the box may close.
		std::function<bool(const Material &)> confirm;
	};
	void Ask(Question next);

	void Created() override;

private:
	void AddEntry(const Material &material);
	void Highlight(NodeRef entry, const Material &material);
	void OnClickSure();

	Question question;
	NodeRef switchItem;
	Material highlighted;
};
