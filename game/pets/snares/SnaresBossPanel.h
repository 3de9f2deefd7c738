#pragma once

#include "game/pets/snares/SnareBoss.h"
#include "game/ui/dialogs/Dialog.h"

struct Snares;

/// Offers one fight against the boss of a pet that was caught. Whether it is fought or not, the snare's slot is free
/// afterwards.
class SnaresBossPanel : public Dialog<SnaresBossPanel> {
public:
	/// Closes at once for a pet without a boss.
	void Init(std::shared_ptr<Snares> snares);
	/// The fight against its formation is decided: the slot is free, and what a win brings is the player's.
	void FormationIsDecided(bool isWon);
	/// He has seen how the fight ended, and hears what it has brought. A defeat offers the snare's consolation.
	void WasFought(bool isLost);

	void Created() override;

private:
	void OnClickTrueBtn();
	void FightBeast();
	void FightFormation();
	void OnClose();

	std::shared_ptr<Snares> snares;
	std::optional<SnareBoss> boss;
	Records<PropInfo> spoils;
};
