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
	/// The fight against a formation of that level is over; 1 is a win.
	void FormationWasFought(int result, int level);

	void Created() override;

private:
	void OnClickTrueBtn();
	void FightBeast();
	void FightFormation();
	void OnClose();

	std::shared_ptr<Snares> snares;
	std::optional<SnareBoss> boss;
};
