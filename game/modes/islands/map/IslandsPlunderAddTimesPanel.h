#pragma once

#include "game/modes/islands/IslandsPlunder.h"
#include "game/ui/dialogs/Dialog.h"

namespace IslandsPlunder {

/// Sells one more try of the day, or one more island at the same time, and tells which card brings them as well.
class IslandsPlunderAddTimesPanel : public Dialog<IslandsPlunderAddTimesPanel> {
public:
	void Init_AddDayFightTimes();
	/// Closes at once when the player has as many as there can be.
	void Init_OccupyLimit();
	void Created() override;

private:
	void Show(IslandsPlunder::TimesType what, std::string desc, int price, bool isSold, std::string card, bool hasCard);
	void OnClickBuy();
	void OnClickCard();

	IslandsPlunder::TimesType type = IslandsPlunder::OneTry;
	int price = 0;
};

} // namespace IslandsPlunder
