#pragma once

#include "game/world/places/crypt/CryptPanel.h"

/// The crypt: the next fight on the way down, and the way to what has gathered meanwhile.
class MonsterCryptPanel : public Dialog<MonsterCryptPanel, CryptPanel> {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	void Init();
	void ShowBand();
	void ShowFighters();

	int shownLevel = 0;
};
