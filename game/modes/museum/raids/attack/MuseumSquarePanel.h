#pragma once

#include "game/fight/lineups/SquareBase.h"
#include "game/modes/museum/raids/attack/FightRound.h"
#include "game/ui/dialogs/Dialog.h"

#include <optional>

namespace Museum {

class MuseumCombatProcess;

/// The museum at night: the fight that comes next in a raid. Nobody can be moved any more. It stays below the fights,
/// and reports the raid after the last one.
class MuseumSquarePanel : public Dialog<MuseumSquarePanel, SquareBase> {
public:
	void Init(std::shared_ptr<MuseumCombatProcess> museumCombatProcess);
	void OnClickFightBtn() override;
	/// Counts a fight as soon as it is decided, before anybody has seen it.
	void FightResult(bool isWon, int fightRound);
	void ShowResult();
	/// Goes on, once the player has seen how it went.
	void FightEnd();
	/// Asks first: whoever leaves a raid has lost it.
	void OnClose() override;

	void Created() override;
	void Frame() override;

protected:
	void Apply() override;
	void InitMonsterUnit() override;
	void LoadHero() override;
	void OnClickHelpBtn() override;

private:
	void InitFormationData();
	void Leave();
	/// Of the player's own line-ups, the one that was sent into this round.
	int OwnFormation() const;

	std::shared_ptr<MuseumCombatProcess> museumCombatProcess;
	std::vector<FightRound> fightRoundList;
	size_t current = 0;
	bool isFight = false;   ///< the first one has begun
	bool isDecided = false; ///< the last one, and the player has not gone on yet
	bool isWon = false;     ///< the last one
};

}
