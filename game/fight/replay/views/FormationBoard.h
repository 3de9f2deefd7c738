#pragma once

#include "engine/scene/Node.h"
#include "engine/ui/Panel.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"

#include <functional>

/// The two halves of the grid with their units, for fights, line-ups and whoever only shows a side. Layouts place it
/// with <formation>. Its cells are called "Cells/column_line" and "EnemyCells/column_line".
class FormationBoard : public Panel {
public:
	/// Is given the picture of each unit that was drawn.
	using Drawn = std::function<void(NodeRef view, const std::shared_ptr<FightUnit> &unit)>;

	bool showsHp = false;

	void Created() override;
	/// Draws one side anew. Its items are called "column_index", with `suffix` behind.
	void Show(const std::shared_ptr<NewFightData> &data, bool players, std::string_view suffix = "",
	          const Drawn &drawn = {});
	/// Gives a <fightunit> the size, colour, picture and name of a unit.
	void Dress(NodeRef item, const FightUnit &unit) const;
	/// Covers the player's columns behind that one.
	void CloseBehind(int lastOpenColumn);
	void ShowCells(bool on);
};
