#pragma once

#include "engine/base/Json.h"
#include "engine/ui/Panel.h"
#include "game/fight/engine/records/NewFightData.h"

class FormationBoard;
class UnitCard;

/// One half of the grid with the units that stand there, and a card about the one that is tapped: for whoever shows a
/// line-up without changing it. The front is at the right, whoever's it is. Layouts place it with <sideboard>.
///
///     board->ShowSnapshot(answer); // another player's, from a snapshot or the answer that holds one in "data"
class SideBoard : public Panel {
public:
	void Created() override;
	void Show(std::shared_ptr<NewFightData> data, bool players);
	/// Units that no table knows, and those without a place, are left out.
	void ShowSnapshot(const Json &snapshot);
	/// Of all that are shown.
	int CombatPower() const;

private:
	void OnClickUnit(NodeRef view, FightUnit &unit);

	std::shared_ptr<NewFightData> data;
	bool ofPlayer = false;
	Ref<FormationBoard> board;
	Ref<UnitCard> card;
};
