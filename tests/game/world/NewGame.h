#pragma once

#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/world/entry/EnterGameModule.h"
#include "game/world/guide/GuidePanel.h"

/// Makes a hero in the first slot and enters the game with him.
inline void EnterNewGame(bool skipsTutorial = true) {
	FileSaveData::Me->FileList[0] = "new";
	PlayerData::Clear();
	Hero::CreateHero(0, 1, "Ann");
	EnterGameModule::CreateGame();
	if (GuidePanel::Me && skipsTutorial) GuidePanel::Me->OnClickPass();
}
