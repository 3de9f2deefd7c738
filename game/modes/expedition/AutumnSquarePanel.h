#pragma once

#include "game/fight/engine/NewFightType.h"
#include "game/fight/lineups/SquareBase.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>
#include <vector>

/// The line-up before the formation fights of exploration maps and mazes, of the egg's trial and of the snares' bosses.
/// Each fight is told to the callback once: 1 for a win, 2 for a defeat, 4 when it did not come to one.
class AutumnSquarePanel : public Dialog<AutumnSquarePanel, SquareBase> {
public:
	using FightEnd = std::function<void(int result)>;
	static constexpr int NotFought = 4;

	/// Against the event of a row of map_data, with up to two pets of the expedition's bag.
	void Init(int MapDataID, FightEnd callback);
	/// The same for a unit that walks about and has been weakened: factors on its hit points, attack, defence …
	void Init(int MapDataID, std::vector<float> weakened, FightEnd callback);
	/// Against a row of survive_instance_event. It stays where it is, so that the player may leave, unless it came for
	/// him.
	void Init_EventID(int EventID, FightEnd callback, bool mayLeave = true);
	/// Against a row of group_monster_gather that has grown to a level by a row of group_monster_grow, with pets of the
	/// pet house: those species, or all where the first is no id. `petLimitnum` below 1 allows any number.
	void Init_Common(int ID, int gatherID, PetProjectionType lineUpKey, NewFightType fightType, FightEnd callback,
	                 std::vector<int> AstrictPetIDs, bool IsShowHero, int GroupMonsterGrowID, int GroupMonsterGrowLv,
	                 int petLimitnum);

	void OnClickFightBtn() override;
	void OnClose() override;
	void Created() override;

private:
	void FightEvent(int event, PetProjectionType lineUpKey, NewFightType fightType, FightEnd callback);
	void ShowLineUp();
	void InitMonsterUnit() override;
	/// Whoever opened it must not wait for a fight that never comes.
	void GiveUp();

	int EventID = 0, gather = 0, growID = 0;
	std::vector<float> weakened;
	FightEnd FightCallback;
};
