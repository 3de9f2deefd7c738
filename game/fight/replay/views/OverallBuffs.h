#pragma once

#include "engine/ui/Panel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/records/FightProgress.h"
#include "game/fight/engine/records/UnitStates.h"
#include "game/fight/replay/views/UnitCard.h"
#include "game/save/Records.h"

#include <functional>

/// The icons under the bar of a side: its buffs of the day, totems, halos and the buffs of the whole side. A tap on one
/// tells about it, one beside them about all buffs of the side.
class OverallBuffs : public Panel {
public:
	bool players = true;
	FIELDS(players)

	void Show(const FightProgress &fight, NewFightType type, int round, Ref<UnitCard> card);

private:
	void TellOfAll(Records<NewFightBuffInfo> buffs, int round);
	void ShowHalos(const FightProgress &fight, int round);
	void ShowSideBuffs(const Records<NewFightBuffInfo> &buffs, int round);
	/// Does nothing when all slots are taken.
	void AddIcon(const Sprite *picture, std::function<void(UnitCard &)> tell);
	void AddIcon(const Sprite *picture, std::string text);

	Ref<UnitCard> card;
	int used = 0;
};
