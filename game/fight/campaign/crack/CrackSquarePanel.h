#pragma once

#include "game/fight/lineups/SquareBase.h"
#include "game/ui/dialogs/Dialog.h"

/// The line-up for a level of the crack: the hero and up to five pets.
class CrackSquarePanel : public Dialog<CrackSquarePanel, SquareBase> {
public:
	void Created() override;
	void Init(int level);
	void OnClickFightBtn() override;

protected:
	bool MayStart() const override;

private:
	void InitMonsterUnit() override;
	void ShowTries();

	int levelID = 0;
};
